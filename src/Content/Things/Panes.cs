namespace LastOrders.Content;

/// <summary>Glass that stands in its frame until somebody flies through it.</summary>
public static class Panes
{
    private const float StrikesFrom = 2; // units a second of a hand: whoever only looks out of a window breaks none

    public static readonly Template Window = new("GlassPane", static () =>
    {
        var pane = Model.Load("things/GlassPane.glb").Build();
        pane.Name = "GlassPane";
        var pieces = new Pieces(pane, mass: 4, Stuff.Glass);
        pieces.FlyFrom(new Vector3(0, 2.2f, -2));       // out onto the street
        foreach (var part in pane.Children) if (part.Has<Collider>()) part.Layer = Layers.Scene;
        pane.Add(new RigidBody { IsKinematic = true });
        pane.Add(new ExploderObject { eforce = pieces.Push });
        pane.Add(new StaticDestructibleObject { explodeAudio = Sounds.GlassBreaks[1], StartShatteringVelocity = 3, leastHandSpeed = StrikesFrom });
        return pane;
    });

    /// <summary>Something on a wall that is shut by glass. Whatever is in it is got at by force only.</summary>
    /// <param name="yaw">Which way it looks, in radians.</param>
    /// <param name="glass">Its size.</param>
    /// <param name="middle">Of the glass, above the case's foot.</param>
    public static (SceneObject Case, SceneObject Glass) Case(string model, Vector3 at, float yaw, Vector3 glass, float middle)
    {
        var box = Fittings.Of(model, at, yaw);
        box.Add(new RigidBody { IsKinematic = true });
        var pane = box.Below("part.glass")!;
        pane.SetParent(null); // what breaks stands on its own
        var pieces = new Pieces(pane, mass: 1, Stuff.Glass);
        pane.Layer = Layers.Scene;
        pane.Add(new BoxCollider { Size = glass, Center = new(0, middle, 0) });
        pane.Add(new RigidBody { IsKinematic = true });
        pane.Add(new ExploderObject { eforce = pieces.Push });
        pane.Add(new StaticDestructibleObject { explodeAudio = Sounds.GlassBreaks[1], StartShatteringVelocity = 3, leastHandSpeed = StrikesFrom });
        pane.Add(new StrikeTarget { radius = 0.5f, middle = new(0, middle, -0.4f) }); // through it, not onto it
        return (box, pane);
    }

    /// <summary>For emergencies: nobody gets at the bat before the glass is broken.</summary>
    /// <inheritdoc cref="Case"/>
    public static SceneObject[] Bat(Vector3 at, float yaw)
    {
        var (box, glass) = Case("BatCase", at, yaw, new(0.84f, 2.76f, 0.06f), middle: 1.48f);
        var bat = Furniture.BaseballBat.Build();
        var hook = box.Below("marker.bat")!;
        bat.SetPose(hook.Position, box.Rotation);
        bat.Get<RigidBody>()!.IsKinematic = true;
        bat.Add(new ChangeRigidBodyOnGrab());
        glass.Add(new EnableCollidersOnBreak { collidersToEnable = [.. bat.GetAllBelow<Collider>()] });
        return [box, glass, bat];
    }
}
