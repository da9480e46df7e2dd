namespace LastOrders.Content;

/// <summary>
/// Where things are tried out: a hall with stairs, a ramp, crates, a door in a frame and people to hit; and beside it the store with one
/// of everything, a target, water and a fire.
/// </summary>
public sealed class ItemTest : Venue
{
    private static readonly Material Wood = new("crate")
    {
        Colour = new(0.75f, 0.6f, 0.45f, 1), Roughness = 0.6f,
        Picture = Model.Load("things/Chair.glb").Find("whole")?.Mesh?.Materials.FirstOrDefault(static m => m.Picture is not null)?.Picture,
    };

    private static readonly Material Brass = new("brass") { Colour = new(0.8f, 0.55f, 0.2f, 1), Roughness = 0.3f, Metal = 1 };
    private static readonly Material Bulb = new("bulb") { Glow = new(5, 3.6f, 2) };
    private static readonly Material Iron = new("iron") { Colour = new(0.05f, 0.05f, 0.055f, 1), Roughness = 0.6f, Metal = 0.5f };
    private static readonly Material Water = new("water") { Colour = new(0.2f, 0.5f, 0.6f, 0.35f), Roughness = 0.05f, IsGlass = true };

    public override string Name => "ItemTestScene";
    public override GameScene Scene => GameScene.DebugItems;
    public override int Number => 100;

    protected override void Furnish(Markers place)
    {
        base.Furnish(place);
        for (int i = 0; i < 6; i++) Crate(new Vector3(-0.8f + i % 3 * 1.5f + i / 3 * 0.75f, 0.7f + i / 3 * 1.4f, 0));
        SwingDoor(new Vector3(0, 0, 8.5f));
        HangingLamp(new Vector3(-4.5f, 12, -3), links: 7);
        foreach (var thing in Store.Fill(place)) Add(thing);
        Plates(place);
        Add(Ruler(place["player"][0].Position + new Vector3(2.5f, 0, 6)));
        Pool(place.One("tank"));
        Brazier(place.One("fire").Position);
        Target(place.One("target"));
        Hang(Toys.Pinata, place.One("fire").Position + new Vector3(5, 12.3f, 2.5f), links: 8);
        var free = place.One("fire").Position;
        foreach (var thing in Breakables.Wall(free + new Vector3(8, 0, 4))) Add(thing);
        foreach (var thing in Breakables.PigOnColumn(free + new Vector3(-2.5f, 0, 4))) Add(thing);
        Add(HappyHour.Sign(place.One("target").Position.AddY(5), place.One("target").Rotation * Yaw.Turn(MathF.PI)));
        foreach (var thing in Panes.Bat(free + new Vector3(16, 1, 4.5f), yaw: MathF.PI)) Add(thing);
        foreach (var thing in PracticeRow.Build(place["player"][0])) Add(thing);
        Add(Hangings.Curtain(new(10.5f, 7.4f, -7.5f), 6, 7.2f));
        foreach (var soft in (SceneObject[])[Cushions.Cube(new(1.5f, 0.1f, -8.5f)), Cushions.Ball(new(4, 0.1f, -8.5f))]) Add(soft);
        var sack = Add(new SceneObject("crate", new MeshView(Shapes.Box(new(1.2f), Wood)), new BoxCollider { Size = new(1.2f) },
            new RigidBody { Mass = 12, AngularDamping = 0.5f })
        { Layer = Layers.PropsLayer });
        foreach (var part in Ropes.HoseOnWall(new(6, 4.2f, -14.95f), MathF.PI)) Add(part);
        Add(Hangings.OnRope(new(5, 12.4f, -4), 7.5f, sack, new(0, 0.6f, 0)));
        var chandelier = Add(Frontier.Chandelier.Build());
        chandelier.Add(new BreakOnHitFloor { minVelocityToDestroy = 6 });
        Add(Hangings.OnRope(new(-1.5f, 12.4f, -6.5f), 2.6f, chandelier, default));
        foreach (var part in Cords.Shuttle(new(9, 10, -3))) Add(part);
        foreach (var part in StorePhone.OnWall(new(0.5f, 3.3f, -14.95f), 0, new(0, 11, -6))) Add(part);
    }

    /// <summary>It's a long way round: each row of shelves has a plate near the start that leads there, and one that leads back.</summary>
    private void Plates(Markers place)
    {
        const float Before = 4.5f; // units from a shelf
        var start = place["player"][0].Position;
        SceneObject[] rows = [.. place["shelf"].Where(static (_, i) => i % 2 == 0)];
        for (int i = 0; i < rows.Length; i++)
        {
            var (here, there) = (start + new Vector3(-3.5f, 0, 2.5f + i * 2.2f), (rows[i].Position - rows[i].Forward * Before) with { Y = 0 });
            Add(Plate(here, there, $"{i + 1}"));
            Add(Plate(there + rows[i].Right * 8, start, "BACK"));
        }
    }

    /// <summary>For builders: how tall is a unit?</summary>
    private static SceneObject Ruler(Vector3 foot)
    {
        const int Tall = 7;
        var post = new SceneObject("ruler", new DestroyIfPackage(), new MeshView(Shapes.Box(new(0.5f, Tall, 0.04f), Iron)))
        {
            LocalPosition = foot.AddY(Tall / 2f),
        };
        for (int unit = 1; unit <= Tall; unit++)
            post.Add(new SceneObject("mark",
                new TextView
                {
                    Text = $"{unit}", size = new(0.5f, 0.3f), height = 0.28f, colour = new(1, 0.8f, 0.3f, 1), isHeadline = true,
                }, new SpriteFaceCamera())
            { LocalPosition = new(0.5f, unit - Tall / 2f, 0) });
        return post;
    }

    private static SceneObject Plate(Vector3 at, Vector3 target, string sign)
    {
        var plate = new SceneObject("plate", new MeshView(Shapes.Box(new(1.7f, 0.04f, 1.7f), Brass)), new FloorPlate { target = target })
        {
            LocalPosition = at,
        };
        plate.Add(new SceneObject("sign",
            new TextView { Text = sign, size = new(1.5f, 1), height = sign.Length > 1 ? 0.5f : 1, colour = new(0.05f, 0.03f, 0.01f, 1), isHeadline = true })
        {
            LocalPosition = new(0, 0.03f, 0), LocalRotation = Quaternion.CreateFromAxisAngle(Vector3.UnitX, MathF.PI / 2),
        });
        return plate;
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
                LocalPosition = at + new Vector3(side * 2, post.Y / 2, 0), Layer = Layers.Scene,
            });
        }
        var size = new Vector3(3.6f, 6.8f, 0.15f);
        Add(new SceneObject("door", new MeshView(Shapes.Box(size, Wood)), new BoxCollider { Size = size },
            new RigidBody { Mass = 12, AngularDamping = 0.6f }, new HingeJoint { Anchor = new(-1.8f, 0, 0), Limits = (-100, 100) })
        {
            LocalPosition = at.AddY(3.5f), Layer = Layers.PropsLayer,
        });
    }

    /// <summary>Light things swim in it.</summary>
    private void Pool(SceneObject marker)
    {
        var size = marker.Scale;
        Add(new SceneObject("water", new MeshView(Shapes.Box(size, Water)) { CastsShadow = false })
        {
            LocalPosition = marker.Position, LocalRotation = marker.Rotation,
        });
        var surface = marker.Position.AddY(size.Y / 2 - 0.1f);
        Add(new SceneObject("waves", new BoxCollider { Size = size with { Y = size.Y * 2 }, IsTrigger = true },
            new SineWavePhysicsArea { amplitude = 0.09f, speed = 2.2f })
        {
            LocalPosition = surface, LocalRotation = marker.Rotation,
        });
    }

    private void Brazier(Vector3 at)
    {
        var bowl = Shapes.Turned(Iron, 18, (0, 0.5f), (0.08f, 0.5f), (0.1f, 0.1f), (1.7f, 0.1f), (1.75f, 0.35f), (2.2f, 0.75f), (2.2f, 0.68f), (1.85f, 0));
        var fire = Add(new SceneObject("brazier", new MeshView(bowl), new CylinderCollider { Radius = 0.6f, Height = 2, Center = new(0, 1, 0) })
        {
            LocalPosition = at, Layer = Layers.Scene,
        });
        var flames = fire.Add(new SceneObject("flames", new SphereCollider { Radius = 0.6f, IsTrigger = true }, new Flame(),
            new GlowCard { colour = new(1, 0.45f, 0.12f), radius = 2.5f })
        { LocalPosition = new(0, 2.4f, 0) });
        flames.Add(Flames.Large.Build());
    }

    /// <summary>Whoever hits it sets off the lamps.</summary>
    private void Target(SceneObject marker)
    {
        Add(new SceneObject("target", new BoxCollider { Size = new(3.2f, 3.2f, 0.1f) }, new OnCollisionEventController { id = Toys.Lamps })
        {
            LocalPosition = marker.Position, LocalRotation = marker.Rotation, Layer = Layers.Scene,
        });
        Add(new SceneObject("lamps", new BaseItemEventController
        {
            id = Toys.Lamps, loop = true, loopDelayToActive = 0.6f, loopDelayToDeactivate = 2.4f,
            onBeginActivationEventList = [ItemComponent.ActivationEventType.OnCustomActionOne],
        }));
        for (int i = -2; i <= 2; i++)
        {
            var lamp = Add(Toys.PartyLamp.Build());
            lamp.SetPose(marker.Position.AddY(3.4f - 0.25f * i * i) + marker.Right * (i * 1.1f), marker.Rotation);
            lamp.Get<RigidBody>()!.IsKinematic = true;      // until somebody takes it
        }
    }

    private void Hang(Template thing, Vector3 ceiling, int links)
    {
        var rope = Rope(ceiling, links, out var end);
        var made = Add(thing.Build());
        var eye = made.Child("marker.string")!.LocalPosition;
        made.SetPose(end - eye, Quaternion.Identity);
        made.Add(new BallJoint { Connected = rope, Anchor = eye });
    }

    private void HangingLamp(Vector3 ceiling, int links)
    {
        var above = Rope(ceiling, links, out var end);
        var lamp = Add(new SceneObject("lamp", new MeshView(Shapes.Turned(Brass, 20, (0, 0.9f), (0.5f, 0.25f), (0.7f, 0.1f), (0.7f, 0))),
            new CylinderCollider { Radius = 0.9f, Height = 0.7f, Center = new(0, 0.35f, 0) }, new RigidBody { Mass = 2, AngularDamping = 0.4f },
            new BallJoint { Connected = above, Anchor = new(0, 0.7f, 0) })
        {
            LocalPosition = end.SubtractY(0.7f), Layer = Layers.PropsLayer,
        });
        lamp.Add(new SceneObject("bulb", new MeshView(Shapes.Turned(Bulb, 12, (0, 0), (0.1f, 0.3f), (0.3f, 0.3f), (0.4f, 0))), new GlowCard { cone = 6 }));
    }

    /// <returns>Its last link.</returns>
    private RigidBody Rope(Vector3 ceiling, int links, out Vector3 end)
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
                LocalPosition = ceiling.SubtractY(Length * (i + 0.5f)), Layer = Layers.Ropes,
            });
            above = body;
        }
        end = ceiling.SubtractY(Length * links);
        return above!;
    }
}
