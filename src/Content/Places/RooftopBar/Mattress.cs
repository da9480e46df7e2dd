using static LastOrders.ItemComponent.ActivationEventType;

namespace LastOrders.Content;

/// <summary>
/// Somebody drifts about the pool, fast asleep. A blow at him or at what carries him lets the air out, and so does he, when a fight beside
/// him goes on for too long. And the pool ends where the roof does.
/// </summary>
internal static class Mattress
{
    public const string Clip = "LieAsleep";

    private const float Thick = 0.36f, FromTheWall = 1.3f; // units

    /// <param name="patron">His number.</param>
    public static SceneObject On(SceneObject water, int patron, Template splash)
    {
        const ItemComponent.ActivationEventType bursts = OnCustomActionOne;
        var mattress = Model.Load("things/AirMattress.glb").Build();
        float surface = water.Position.Y + water.Scale.Y / 2, near = water.Position.X + water.Scale.Z / 2;
        mattress.SetPose(new(near - FromTheWall, surface - Thick / 2, water.Position.Z - 1), Yaw.Turn(0.12f));
        foreach (var collider in mattress.GetAllBelow<Collider>()) collider.Object.Layer = Layers.PropsLayer;
        mattress.Add(new RigidBody { IsKinematic = true });
        mattress.Add(new BaseItem { canBeDestroyedOffCamera = false });
        var place = mattress.Add(new SceneObject("sleeper") { LocalPosition = new(0, Thick, 0), LocalRotation = Yaw.Turn(MathF.PI) });
        mattress.Add(new CollisionDetectionComponent
        {
            activationEventList = [OnStart], useVelocityOfColliderAgent = true, minimumCollisionVelocity = 4,
            customActivationEventTypeOnEnter = bursts,
        });
        var carries = mattress.Add(new NPCControllerComponent
        {
            npcID = patron, snapPoint = place, reactionDatum = [Sleep.On(Clip)], bears = 40, activationEventList = [OnStart],
            deactivationEventList = [bursts],
        });
        mattress.Add(new NPCEventReceiverComponent { npcID = patron, maxCalls = 1, eventToCall = bursts, activationEventList = [OnStart] });
        carries.deactivateEvents.Add(() => // for everybody who plays along
        {
            SoundManager.instance.OrNull()?.playSound(Bangs.Pop, mattress.Position, 1);
            splash.Make(mattress.Position, Rotations.Facing(Vector3.UnitY));
            mattress.Destroy();
        });
        return mattress;
    }
}
