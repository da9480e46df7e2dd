namespace LastOrders.Content;

/// <summary>A lit hall for whoever wants to try something out: stairs, a ramp, crates, a door in a frame, a lamp on a rope.</summary>
public sealed class ItemTest : Venue
{
    private static readonly Material Wood = new("crate")
    {
        Colour = new(0.75f, 0.6f, 0.45f, 1), Roughness = 0.6f,
        Picture = Engine.Model.Load("things/Chair.glb").Find("whole")?.Mesh?.Materials.FirstOrDefault(static m => m.Picture is not null)?.Picture,
    };

    private static readonly Material Brass = new("brass") { Colour = new(0.8f, 0.55f, 0.2f, 1), Roughness = 0.3f, Metal = 1 };
    private static readonly Material Bulb = new("bulb") { Glow = new(5, 3.6f, 2) };

    public override string Name => "ItemTestScene";
    public override GameScene Scene => GameScene.DebugItems;

    protected override void Furnish(Markers place)
    {
        base.Furnish(place);
        for (int i = 0; i < 6; i++) Crate(new Vector3(-0.8f + i % 3 * 1.5f + i / 3 * 0.75f, 0.7f + i / 3 * 1.4f, 0));
        SwingDoor(new Vector3(0, 0, 8.5f));
        HangingLamp(new Vector3(-4.5f, 12, -3), links: 7);
        foreach (var thing in PracticeRow.Build(place["player"][0])) Add(thing);
    }

    private void Crate(Vector3 at)
    {
        var size = new Vector3(1.4f);
        Add(new SceneObject("crate", new MeshView(Shapes.Box(size, Wood)), new BoxCollider { Size = size }, new RigidBody { Mass = 5 })
        {
            LocalPosition = at, Layer = Layers.PropsLayer,
        });
    }

    private void SwingDoor(Vector3 at)
    {
        foreach (int side in (int[])[-1, 1])
        {
            var post = new Vector3(0.3f, 7.2f, 0.3f);
            Add(new SceneObject("door post", new MeshView(Shapes.Box(post, Wood)), new BoxCollider { Size = post })
            {
                LocalPosition = at + new Vector3(side * 2, post.Y / 2, 0), Layer = Layers.Scene, IsStatic = true,
            });
        }
        var size = new Vector3(3.6f, 6.8f, 0.15f);
        Add(new SceneObject("door", new MeshView(Shapes.Box(size, Wood)), new BoxCollider { Size = size },
            new RigidBody { Mass = 12, AngularDamping = 0.6f }, new HingeJoint { Anchor = new(-1.8f, 0, 0), Limits = (-100, 100) })
        {
            LocalPosition = at + new Vector3(0, 3.5f, 0), Layer = Layers.PropsLayer,
        });
    }

    private void HangingLamp(Vector3 ceiling, int links)
    {
        const float Length = 0.7f;
        var link = Shapes.Turned(Brass, 6, (-Length / 2, 0.04f), (Length / 2, 0.04f));
        RigidBody? above = null;
        for (int i = 0; i < links; i++)
        {
            var body = new RigidBody { Mass = 0.5f, AngularDamping = 0.4f };
            Add(new SceneObject("rope", new MeshView(link), new CapsuleCollider { Radius = 0.05f, Height = Length }, body,
                new BallJoint { Connected = above, Anchor = new(0, Length / 2, 0) })
            {
                LocalPosition = ceiling - new Vector3(0, Length * (i + 0.5f), 0), Layer = Layers.Ropes,
            });
            above = body;
        }
        var lamp = Add(new SceneObject("lamp", new MeshView(Shapes.Turned(Brass, 20, (0, 0.9f), (0.5f, 0.25f), (0.7f, 0.1f), (0.7f, 0))),
            new CylinderCollider { Radius = 0.9f, Height = 0.7f, Center = new(0, 0.35f, 0) }, new RigidBody { Mass = 2, AngularDamping = 0.4f },
            new BallJoint { Connected = above, Anchor = new(0, 0.7f, 0) })
        {
            LocalPosition = ceiling - new Vector3(0, Length * links + 0.7f, 0), Layer = Layers.PropsLayer,
        });
        lamp.Add(new SceneObject("bulb", new MeshView(Shapes.Turned(Bulb, 12, (0, 0), (0.1f, 0.3f), (0.3f, 0.3f), (0.4f, 0))), new GlowCard { cone = 6 }));
    }
}
