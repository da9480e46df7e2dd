namespace LastOrders.Content;

/// <summary>Glass that stands in its frame until somebody flies through it.</summary>
public static class Panes
{
    public static readonly Template Window = new("GlassPane", static () =>
    {
        var pane = Model.Load("things/GlassPane.glb").Build();
        pane.Name = "GlassPane";
        var pieces = new Pieces(pane, mass: 4, Stuff.Glass);
        pieces.FlyFrom(new Vector3(0, 2.2f, -2));       // out onto the street
        foreach (var part in pane.Children) if (part.Has<Collider>()) part.Layer = Layers.Scene;
        pane.Add(new RigidBody { IsKinematic = true });
        pane.Add(new ExploderObject { eforce = pieces.Push });
        pane.Add(new StaticDestructibleObject { explodeAudio = Sounds.GlassBreaks[1], StartShatteringVelocity = 3 });
        return pane;
    });
}
