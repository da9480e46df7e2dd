namespace LastOrders.Content;

/// <summary>What there is to hit, sink, fill and feed.</summary>
internal static class FairTargets
{
    private static readonly string[] Colours = ["Red", "Yellow", "Blue", "Green"];

    private static readonly Patron[] heads =
        [ModernBarPatrons.Otis, ModernBarPatrons.Mia, ModernBarPatrons.Gus, ModernBarPatrons.Benny, ModernBarPatrons.Dolores];

    private static readonly Template pop = new("Pop", static () => new SceneObject("",
        Blasts.Once(ParticleShape.Shard, 26, (0.3f, 0.7f), (2, 7), (0.10f, 0.22f), 180,
            new(0.95f, 0.75f, 0.35f, 1), new(0.95f, 0.75f, 0.35f, 0), drag: 1.5f, gravity: 0.6f),
        new AutoDeleteParticleEmitter()));

    public static SceneObject Pad(Markers place, int i)
    {
        var pad = Made("StrikerPad", place, "striker", i);
        SceneObject low = place.One("striker.low"), high = place.One("striker.high"), slide = Picture("StrikerPuck");
        pad.Add(slide);
        foreach (var view in pad.GetAllBelow<MeshView>()) view.CastsShadow = false; // as flat as it is, it would stand in its own
        pad.Add(new StrikeTarget { middle = new(0, 0.3f, 0), radius = 0.5f });
        pad.Add(new StrikerTarget { low = low, high = high, slide = slide, rests = 0.5f, sounds = [Sounds.Tip], thuds = Sounds.BodyBlows });
        var rungs = place["striker.rung"];
        var sides = new[] { 0, 1 }.Select(side =>
        {
            var lamps = FairBoard.Bulbs([.. rungs.Where((_, n) => n % 2 == side)], out var row);
            lamps.defaultPattern = LampsPattern.progress;
            pad.Add(row, keepWorldPose: true);
            return lamps;
        });
        pad.Add(new HighstrikerProgressSet { lowLevel = low, highLevel = high, striker = slide, lightGroups = [.. sides] });
        return pad;
    }

    /// <summary>Not solid: darts go through it and into the board.</summary>
    public static SceneObject Balloon(Markers place, int i)
    {
        var balloon = Made("FairBalloon" + Colours[(i + i / 4) % 4], place, "darts", i);
        foreach (var collider in balloon.GetAllBelow<Collider>()) collider.IsTrigger = true;
        balloon.Add(new KnockTarget { rests = 6, burst = pop, sounds = Sounds.Slaps });
        return balloon;
    }

    public static SceneObject Hoop(Markers place, int i)
    {
        var hoop = Made("FairHoop", place, "hoops", i);
        hoop.Add(new ThrowRing());
        hoop.Add(new CatchTarget { radius = 0.62f, sway = 1.1f, sounds = [Sounds.Tip] });
        return hoop;
    }

    /// <summary>Three rows, each the other way, and faster than the one before it.</summary>
    public static SceneObject Duck(Markers place, int i)
    {
        int row = i / 3;
        var duck = Made("TinDuck", place, "ducks", i);
        duck.Add(new KnockTarget
        {
            run = place["ducks.target"][i].Scale.X, speed = (row % 2 == 0 ? 1 : -1) * (2.2f + row * 0.5f), ahead = i % 3 / 3f,
            isTin = true, rests = 2.5f, sounds = Sounds.GlassClinks,
        });
        return duck;
    }

    public static SceneObject Clown(Markers place, int i)
    {
        var clown = Made("ThirstyClown", place, "water", i);
        var balloon = Picture($"FairBalloon{Colours[i % 4]}");
        balloon.LocalPosition = new(0, 1.25f, 0);
        clown.Add(balloon);
        clown.Add(new ThirstTarget { mouth = new(0, -0.18f, -0.52f), balloon = balloon, burst = pop, rests = 1.2f, sounds = Sounds.Slaps });
        return clown;
    }

    public static SceneObject Mouth(Markers place, int i)
    {
        var at = place["teeth.target"][i];
        var mouth = new SceneObject("mouth") { LocalPosition = at.Position - Vector3.UnitY * 0.55f, LocalRotation = at.Rotation };
        var jaw = Model.Load("things/BigJaw.glb").Build();
        Harden(jaw);
        var teeth = jaw.Add(new RigidBody { IsKinematic = true });
        jaw.Add(new Clockwork());
        mouth.Add(jaw);
        jaw.SetPose(at.Position, at.Rotation);
        mouth.Add(new CatchTarget { way = Vector3.UnitZ, radius = 0.95f, jaw = teeth, gape = 1.15f, sounds = Sounds.Gulps });
        return mouth;
    }

    /// <summary>From the middle outwards: four good shots win, and there is time for five.</summary>
    public static readonly int[] WorthOfRings = [8, 6, 4, 3, 2];

    /// <summary>On each ring stands what it is worth.</summary>
    public static SceneObject Butt(Markers place, int i)
    {
        var butt = Made("ArcheryButt", place, "archery", i);
        var target = butt.Add(new RingTarget { sounds = [Sounds.Tip] });
        target.MiddleHit += static () => DiscoveryManager.DiscoveryFound(DiscoveryID.Bullzeye, whose: PlayerBip.Local);
        for (int ring = 0; ring < WorthOfRings.Length; ring++)
        {
            float inner = ring == 0 ? -target.rings[0] : target.rings[ring - 1], outer = target.rings[ring];
            bool isBright = ring == 0 || ring == WorthOfRings.Length - 1;
            butt.Add(new SceneObject("worth", new TextView
            {
                Text = $"{WorthOfRings[ring]}", height = 0.34f, size = new(0.5f), isHeadline = true,
                colour = isBright ? new(0.02f, 0.02f, 0.025f, 1) : Vector4.One,
            })
            { LocalPosition = new(0, (inner + outer) / 2, -0.11f) });
        }
        return butt;
    }

    /// <summary>Nobody hits women.</summary>
    public static int[] WorthOfRegular(int i) => [heads[i].IsFemale ? -2 : 1];

    /// <summary>The head of a regular on a stick: his own face, with all it can do.</summary>
    public static SceneObject Regular(Markers place, int i)
    {
        const float Size = 0.92f;
        var who = heads[i];
        var hole = place["whack.target"][i];
        var figure = Figure.ModelOf(who.Name).Build();
        var face = figure.Get<SkinView>()!;
        face.Hide("body");
        face.CastsShadow = false;
        var neck = face.Bones.First(static b => b.Name == "head").Position;
        (figure.LocalScale, figure.LocalPosition) = (new(Size), -neck * Size);
        var head = new SceneObject($"head of {who.Name}", new WhackTarget { face = face, rests = 0.5f },
            new StrikeTarget { middle = new(0, 0.36f, 0) }, new SphereCollider { Radius = 0.36f, Center = new(0, 0.36f, 0) },
            new RigidBody { IsKinematic = true })
        {
            Layer = Layers.PropsLayer, LocalPosition = hole.Position.AddY(0.28f), LocalRotation = hole.Rotation,
        };
        head.Add(figure);
        return head;
    }

    public static Component Regulars(MinigameControlComponent game, SceneObject[] heads) =>
        new WhackGame { game = game, heads = [.. heads.Select(static h => h.Get<WhackTarget>()!)], shame = Sounds.Gasps[0] };

    private static SceneObject Made(string model, Markers place, string stall, int i)
    {
        var at = place[stall + ".target"][i];
        var made = Model.Load($"things/{model}.glb").Build();
        made.Name = model;
        Harden(made);
        made.Add(new RigidBody { IsKinematic = true });
        made.SetPose(at.Position, at.Rotation);
        return made;
    }

    /// <summary>Only to be looked at.</summary>
    private static SceneObject Picture(string model)
    {
        var made = Model.Load($"things/{model}.glb").Build();
        foreach (var collider in made.GetAllBelow<Collider>()) collider.DestroyNow();
        return made;
    }

    private static void Harden(SceneObject at)
    {
        at.Layer = Layers.PropsLayer;
        foreach (var child in at.Children) Harden(child);
    }
}
