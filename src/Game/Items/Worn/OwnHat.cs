namespace LastOrders;

/// <summary>The hat with which somebody came. On his head it is only a picture: it becomes a thing when it leaves that.</summary>
public sealed class OwnHat : Component
{
    private const float Low = 1.4f;  // units over the floor: lying, he would have it half in there
    private const float Roll = 1.2f; // N·s

    /// <summary>The same hat to be taken, thrown and worn.</summary>
    public required Template thing;

    public required Bipedal whose;

    private HatProp? lost;

    public bool IsOn => Object.ActiveSelf;

    /// <summary>What lies there, or sits on somebody else, is this one.</summary>
    public bool Is(BaseWearable loose) => loose.Object.Name == thing.Name;

    /// <summary>Its top, above the place where a head's hats sit.</summary>
    public float Height(SceneObject crown) => crown.ToLocal(Object.ToWorld(Object.Get<MeshView>()!.Mesh!.Bounds.Max)).Y;

    /// <summary>Whoever has been floored by something else loses it as he lands.</summary>
    protected override void OnStep()
    {
        if (!whose.isFallDown || Object.Position.Y > whose.GetFloorHeight() + Low || ComeOff() is not { } loose) return;
        loose.Get<RigidBody>()!.AddImpulse((Object.Up + SimGlobals.upAxis) * Roll);
        loose.Object.Add(new FliesOff());
    }

    /// <summary>From where it sits. Played together, this happens where its wearer is moved, and the others are told.</summary>
    public HatProp? ComeOff()
    {
        if (!IsOn || whose.isNetworked || Conduit.Spawn(thing, Object.Position, Object.Rotation)?.Get<HatProp>() is not { } loose) return null;
        Vanish();
        // Who loses one each round would fill the place.
        if (lost.Exists() && !lost.isBeingWorn && !lost.Get<objectController>()!.isGrabbed) lost.Object.Destroy();
        lost = loose;
        ThingDeeds.SendBipedalPropPickOff(whose, loose);
        return loose;
    }

    /// <summary>It is somewhere else now.</summary>
    public void Vanish() => Object.SetActive(false);

    /// <summary>Whoever comes back to a night without an end comes with another just like it.</summary>
    public void PutOnAgain()
    {
        if (IsOn || BaseWearable.Latest<HatProp>(whose) is not null) return;
        Object.SetActive(true);
        if (!whose.isNetworked) ThingDeeds.SendBipedalPropWear(whose, null);
    }
}
