namespace LastOrders.Content;

/// <summary>Moonlight through swing doors, a long bar, cards, a bull, a piano, and a wagon wheel full of lamps over it all.</summary>
public sealed class SaloonBar : Bar
{
    private static readonly Vector3 Moon = Vector3.Normalize(new(3.2f, -2.6f, -1.6f)); // the way its light goes, as baked
    private static readonly Vector4 Pale = new(0.42f, 0.56f, 1, 0.3f);
    private static readonly string[] OldBones = ["skull", "arm.left", "arm.right", "leg.left", "leg.right", "spine"];
    private static readonly Material Cotton = new("cotton") { Colour = Vector4.One, Roughness = 0.9f };
    private static readonly Material Iron = new("roller") { Colour = new(0.05f, 0.05f, 0.055f, 1), Roughness = 0.5f, Metal = 0.6f };

    public override GameScene Scene => GameScene.SaloonBar;
    public override int Number => 1;
    public override Patron[] Patrons => SaloonBarPatrons.All;
    public override IEnumerable<string> Models => ["cast/Barnes.glb", "things/Ketchup.glb", "things/Mustard.glb", "things/PartyHat.glb", "things/Cards.glb"];
    public override int[] Waves => [0, 1, 2, 3, 4, 5, 6, 0, 1, 7, 8, 2, 9, 3, 10, 4, 11];
    protected override VenueRules Rules => new() { breath = 3.8f, carComes = DriveTo(9) };
    protected override Patron? Officer => PoliceStationPatrons.Barnes.Sent();
    public override (Patron Who, Vector3 At, float Degrees)[] Extras => SaloonBarPatrons.Extras;
    protected override string Player => "piano";
    protected override int Station => Stations.Dust;
    protected override RoomEcho Echo => new() { size = 1.5f, seconds = 1.1f };

    protected override void Furnish(Markers room)
    {
        base.Furnish(room);
        Neighbours(room);
        Add(Passerby("Bruno", new(-39.6f, 0, -26), new(-53, 0, 46)));   // from the first bar to the fair
        Add(Passerby("Sylvia", new(-54.6f, 0, -25), new(-68, 0, 19.5f), since: 9));   // and from the roof to the police
        Add(Bunting(new(-24, 12, 13), new(-64, 12, 10)));
        Add(Bunting(new(-24, 11.8f, 29), new(-64, 11.8f, 32)));
        foreach (var part in Furniture.Laid(Guns.Revolver, new(-1.9f, 2.3f, 8.5f), 200)) Add(part); // somebody has cheated
        foreach (var part in Furniture.Hung(Guns.Shotgun, new(-3.45f, 5.2f, 14.62f), Quaternion.CreateFromYawPitchRoll(MathF.PI / 2, 0.03f, 0))) Add(part);
        // its lash hangs down
        foreach (var part in Furniture.Hung(Ropes.Whip, new(-0.06f, 5.6f, 14.45f), Quaternion.CreateFromAxisAngle(Vector3.UnitZ, MathF.PI))) Add(part);
        foreach (var part in Furniture.Hung(Ropes.Reins, new(-0.96f, 5.6f, 14.45f), Quaternion.CreateFromAxisAngle(Vector3.UnitZ, MathF.PI))) Add(part);
        foreach (var part in Furniture.Laid(Gadgets.TrashCan, new(6.4f, 0, -12.9f), 160)) Add(part);
        foreach (var part in Furniture.Hung(Gadgets.Mop, new(9.7f, 2.05f, -14.5f), Quaternion.Identity)) Add(part);
        foreach (var part in Furniture.Laid(Frontier.CardTable, SaloonBarPatrons.Table, 20)) Add(part);
        foreach (float degrees in SaloonBarPatrons.Players)
            foreach (var part in Furniture.Laid(Frontier.SaloonChair, SaloonBarPatrons.Seat(degrees), degrees)) Add(part);
        foreach (var part in WashTub.At(new(20.7f, 0, -1.4f), 200, 20)) Add(part);
        Swing(Part("door.left")!);
        Swing(Part("door.right")!);
        foreach (var stretch in room["Railing"]) Put(Frontier.Railing, stretch);
        HangChandelier(room.One("chandelier"), room.One("rope"), room.One("cleat"));
        CloseStairs();
        var (bull, ring) = (Part("bull")!, Part("ring")!);
        Saddle(bull, ring);
        Add(new SceneObject("Bull's place", new NavObstacle { Radius = 0.3f, HalfSize = new(0.6f, 2.3f) }) // it moves, so the floor below it counts as free
        {
            LocalPosition = bull.Position with { Y = 0 }, LocalRotation = bull.Rotation,
        });
        Watch(from: bull.Position with { Y = 7 } + new Vector3(4.8f, 0, 3.2f), middle: bull.Position with { Y = 3 }, size: new(7.8f, 6, 7.8f));
        Watch(from: new(14.7f, 7.5f, 7.8f), middle: new(5.5f, 3, 0.6f), size: new(20, 6, 34)); // back among the others
        Add(new SceneObject("Hush", new ArrivalHush { radio = Manager.RadioPlayer }));
        var skeleton = new SkeletonTwitch { skeletonBones = [.. OldBones.Select(bone => Part("bone." + bone)!)] };
        Add(new SceneObject("Oldest patron", skeleton, new Restless { habit = skeleton }));
        foreach (var from in room["pane"].Select(static pane => pane.Position with { Y = 3.75f }).Append(new Vector3(-16.8f, 3.75f, 0)))
        {
            Add(SunBeam(from, Moon * 6.6f, 3.4f, Pale));
            Add(Motes(from + Moon * 4));
        }
        Add(new SceneObject("mirror", new Camera { into = new LivePicture("mirror", 860, 500), pane = new(8.16f, 4.74f) }.WithPlayerWhole())
        {
            LocalPosition = new(1.2f, 5.7f, -14.81f), // before the painted one
        });
        foreach (float z in (ReadOnlySpan<float>)[-9, 0, 9]) // from upstairs, over everybody's heads
        {
            Vector3 from = new(-16.6f, 13.6f, z);
            Add(SunBeam(from, Moon * 23, 3.6f, Pale));
            Add(Motes(from + Moon * 8));
            Add(Motes(from + Moon * 16));
        }
        Add(new SceneObject("Dust", new ParticleSystem
        {
            shape = ParticleShape.Soft, glows = true, rate = 16, most = 160, life = (7, 11), speed = (0.05f, 0.25f), size = (0.012f, 0.035f),
            spread = 180, radius = 11, gravity = -0.0006f, startColour = new(1, 0.66f, 0.32f, 0.5f), endColour = new(1, 0.6f, 0.3f, 0),
        })
        { LocalPosition = new(-4, 4, -1) });
    }

    /// <summary>As it hangs across the street, but too far away for a wind.</summary>
    private static SceneObject Bunting(Vector3 from, Vector3 to)
    {
        float length = Vector3.Distance(from, to);
        var flags = SoftMeshes.Pennants(Cotton, length, length * 0.07f, 24, 0.8f, new(0.62f, 0.03f, 0.04f, 1), new(0.85f, 0.82f, 0.74f, 1),
            new(0.03f, 0.2f, 0.5f, 1), new(0.85f, 0.5f, 0.07f, 1));
        return new SceneObject("bunting", new MeshView(flags) { CastsShadow = false })
        {
            LocalPosition = (from + to) / 2, LocalRotation = Yaw.Turn(MathF.Atan2(from.Z - to.Z, to.X - from.X)),
        };
    }

    /// <summary>Nobody sees how much dust there is until the moon shines on it.</summary>
    private static SceneObject Motes(Vector3 inItsLight) => new("Motes", new ParticleSystem
    {
        shape = ParticleShape.Soft, glows = true, rate = 16, most = 130, life = (5, 9), speed = (0.05f, 0.3f), size = (0.03f, 0.085f),
        spread = 180, radius = 2.3f, gravity = -0.0006f, startColour = new(0.66f, 0.76f, 1, 0.7f), endColour = new(0.6f, 0.7f, 1, 0),
    })
    { LocalPosition = inItsLight };

    protected override void Shine(PlaceLight light)
    {
        light.fog = new(0.17f, 0.10f, 0.06f);
        light.fogDensity = 0.0016f;
    }

    private static void Swing(SceneObject door)
    {
        door.GetBelow<BoxCollider>()!.Object.Layer = door.Layer = Layers.PropsLayer;
        door.Add(new RigidBody { Mass = 5, AngularDamping = 8 });
        door.Add(new HingeJoint { Limits = (-105, 105) });
        door.Add(new SwingDoor());
        Hangings.Creaks(door);
        door.Add(new ActivateCharacters());
    }

    private static readonly Material Dyed = new("dyed hemp") { Colour = new(0.50f, 0.035f, 0.02f, 1), Roughness = 0.85f }; // the posts are pale
    private const float FromPost = 0.66f; // units from the rope to the middle of its post

    /// <summary>The rope runs over the ceiling down to a post of the gallery, where fists and chairs can reach it.</summary>
    private void HangChandelier(SceneObject place, SceneObject ceiling, SceneObject cleat)
    {
        var lamp = Put(Frontier.Chandelier, place);
        lamp.Get<RigidBody>()!.IsKinematic = true;
        var (top, end) = (ceiling.Position.SubtractY(0.9f), cleat.Position); // below the beams
        var pulley = end with { Y = top.Y };
        var (eye, hook) = (Add(new SceneObject("eye") { LocalPosition = place.Position }), Add(new SceneObject("hook") { LocalPosition = end }));
        var across = Rotations.Facing(Vector3.Normalize(pulley - top)) * Quaternion.CreateFromAxisAngle(Vector3.UnitZ, MathF.PI / 2);
        float length = Vector3.Distance(end, pulley) + Vector3.Distance(pulley, top) + Vector3.Distance(top, place.Position);
        var rope = new Rope
        {
            from = new Pin(hook), to = new Pin(eye), over = [pulley, top], Length = length, points = 6 + (int)(length * 2), thickness = 0.04f, bending = 0.9f,
            layers = Hangings.Loose, castsShadow = false,
            material = Dyed, look = new Tube.Look(0.085f, Cuts: 3, Strands: 3, Lay: 1.4f),
        };
        List<Collider> rollers = [];
        foreach (var at in (Vector3[])[top, pulley]) // it runs over a roller at either end of the ceiling
        {
            var round = new CylinderCollider { Radius = 0.16f, Height = 0.4f };
            rope.AddCollidableObject(round);
            rollers.Add(round);
            Add(new SceneObject("roller", new MeshView(Shapes.Turned(Iron, 10, (-0.2f, 0), (-0.2f, 0.16f), (0.2f, 0.16f), (0.2f, 0))), round)
            {
                LocalPosition = at + Vector3.Normalize(top + pulley - 2 * at) * 0.2f - Vector3.UnitY * 0.2f, LocalRotation = across, Layer = Layers.Scene,
            });
        }
        Add(new SceneObject("strands", rope));
        Add(new SceneObject("bracket", new MeshView(Shapes.Box(new(FromPost, 0.11f, 0.11f), Iron))) { LocalPosition = end + Vector3.UnitX * (FromPost / 2) });
        var knot = Shapes.Turned(Dyed, 12, (-0.3f, 0), (-0.29f, 0.06f), (-0.17f, 0.05f), (-0.12f, 0.11f), (-0.02f, 0.135f),
            (0.08f, 0.11f), (0.13f, 0.07f), (0.14f, 0));
        var mark = new StrikeTarget { radius = 0.12f, middle = new(0, 0.5f, 0) };
        Add(new SceneObject("knot", new MeshView(knot), mark) { LocalPosition = end });
        var falls = lamp.Get<ChandelierController>()!;
        (falls.rope, falls.rollers, falls.mark, falls.creak) = (rope, [.. rollers], mark, Sounds.DoorCreak);
        var reach = new CapsuleCollider { Radius = 0.12f, Height = pulley.Y - end.Y };
        Add(new SceneObject("rope", reach, new RigidBody { IsKinematic = true }, new ChandelierRope { chandelierPrefab = lamp })
        {
            LocalPosition = (pulley + end) / 2, Layer = Layers.Scene,
        });
        Add(new SceneObject("rope's post", new BoxCollider { Size = new(0.74f, 4, 0.74f) }, new RigidBody { IsKinematic = true },
            new ChandelierRope { chandelierPrefab = lamp, leastSpeed = 7 })
        { LocalPosition = new(end.X + FromPost, 4, end.Z), Layer = Layers.Scene });
    }

    /// <summary>Upstairs is nobody's business.</summary>
    private void CloseStairs()
    {
        const int Bits = 12;
        Vector3 post = new(1.35f, 3, 11.35f), wall = post with { Z = 15 }, middle = (post + wall) / 2;
        Vector4 colour = new(0.22f, 0.012f, 0.012f, 1);
        var rope = new LineView { startWidth = 0.15f, endWidth = 0.15f, startColour = colour, endColour = colour };
        for (int i = 0; i <= Bits; i++)
        {
            float share = i / (float)Bits;
            rope.Points.Add(Vector3.Lerp(post, wall, share) - Vector3.UnitY * (2.2f * share * (1 - share)));
        }
        Add(new SceneObject("Rope at the stairs", rope, new BoxCollider { Size = new(0.2f, post.Y, wall.Z - post.Z) })
        {
            LocalPosition = middle with { Y = post.Y / 2 }, Layer = Layers.Scene,
        });
    }

    private static void Saddle(SceneObject bull, SceneObject ring)
    {
        var turntable = new CircularForceBehaviour { size = new(7.8f, 1, 7.8f), orbitAxis = Vector3.UnitY };
        ring.Add(new RigidBody { IsKinematic = true });
        ring.Add(turntable);
        bull.Add(new RigidBody { IsKinematic = true });
        var temper = bull.Add(new MechanicalBull { ring = turntable });
        Rider.On(bull, temper, Array.IndexOf(SaloonBarPatrons.All, SaloonBarPatrons.Zeke));
    }

    protected override Template Invitation(Patron patron, int id) => patron != SaloonBarPatrons.Zeke ? base.Invitation(patron, id) : new(patron.Name, () =>
    {
        var made = patron.Template(id).Build();
        Sleep.Prepare(made.GetBelow<EnemyBip>(inactive: true)!, Rider.Clip);
        return made;
    });
}
