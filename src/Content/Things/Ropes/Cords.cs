namespace LastOrders.Content;

/// <summary>What is twisted, bent or braided out of something long; and what hangs on a rope that lies over something else.</summary>
public static class Cords
{
    private static readonly Material Candy = new("liquorice") { Colour = new(0.018f, 0.012f, 0.014f, 1), Roughness = 0.3f }, Leaves = new("wreath")
    {
        Colour = new(0.05f, 0.16f, 0.045f, 1), Roughness = 0.8f,
    };
    private static readonly Material Ribbon = new("ribbon") { Colour = new(0.6f, 0.02f, 0.03f, 1), Roughness = 0.4f }, Gold = new("gold cord")
    {
        Colour = new(0.75f, 0.46f, 0.1f, 1), Roughness = 0.5f,
    };
    private static readonly Material Zinc = new("zinc")
    {
        Colour = new(0.42f, 0.45f, 0.47f, 1), Roughness = 0.4f, Metal = 0.7f,
    };
    private static readonly Material Rubber = new("balloon dog") { Colour = new(0.08f, 0.3f, 0.75f, 1), Roughness = 0.15f }, Paper = new("lantern")
    {
        Colour = new(0.9f, 0.42f, 0.12f, 1), Glow = new(0.85f, 0.26f, 0.04f), Roughness = 0.9f,
    };

    /// <summary>Paper between hoops, shut at both ends.</summary>
    private static readonly Mesh Lampion = Shapes.Turned(Paper, 14, [(-0.42f, 0), .. Enumerable.Range(-6, 13).Select(Hoop), (0.42f, 0)]);

    private static readonly AudioClip Chew = new("Liquorice", 0.5f, static () => new Sketch(0.5)
        .Burst(0, 520, 0.8, 0.01, 0.09, 1).Burst(0.16, 430, 0.8, 0.01, 0.1, 0.8).Burst(0.32, 500, 0.8, 0.01, 0.08, 0.6).Faded().Loud(-20).Samples);

    /// <summary>A star that was twisted while it was warm. Whoever eats it has a black tongue.</summary>
    public static readonly Template Liquorice = new Thing("Liquorice", 0.2f, Stuff.Soft)
    {
        Belongs = ItemPlace.Mouth, BreaksAt = 1, Logic = static () => new FoodObject
        {
            eatSound = Chew, eatParticles = Splashes.Crumbs(new(0.02f, 0.015f, 0.018f)),
            smashParticles = Splashes.Crumbs(new(0.02f, 0.015f, 0.018f), 24),
        },
        Shape = static () =>
        {
            const float Long = 0.9f;
            var stick = new SceneObject("liquorice", new CapsuleCollider { Radius = 0.055f, Height = Long });
            for (int bite = 0; bite < 3; bite++)
            {
                float left = Long * (1 - bite * 0.33f);
                stick.Add(new SceneObject(bite == 0 ? "whole"
                    : "phase." + bite, Drawn(Candy, new(0.06f, Sides: 20, Cuts: 12, Lay: 2.6f, Corners: 5, Dents: 0.38f),
                        new(0, -Long / 2, 0), new(0.015f, -Long / 2 + left / 2, 0), new(0, -Long / 2 + left, 0))));
            }
            stick.Add(new SceneObject("marker.mouth") { LocalPosition = new(0, 0.2f, 0) });
            return GrabPoints.AddTo(stick, new(0, -0.3f, 0));
        },
    };

    /// <summary>Somebody has made it for a child, out of one long balloon.</summary>
    public static readonly Template BalloonDog = new Thing("BalloonDog", 0.15f, Stuff.Soft)
    {
        Punch = 1, Shape = static () =>
        {
            static float Knots(float along) => 0.3f + 0.7f * MathF.Sqrt(MathF.Abs(MathF.Sin(along * MathF.PI * 11)));
            Vector3[] line =
            [
                new(0, 0.62f, 0.62f), new(0, 0.66f, 0.42f), new(0.1f, 0.86f, 0.4f), new(0, 0.66f, 0.36f),
                    new(-0.1f, 0.86f, 0.4f), new(0, 0.64f, 0.34f), new(0, 0.44f, 0.24f), new(0.11f, 0.05f, 0.28f), new(0, 0.42f, 0.22f),
                new(-0.11f, 0.05f, 0.28f), new(0, 0.42f, 0.18f), new(0, 0.42f, -0.22f), new(0.11f, 0.05f, -0.26f),
                    new(0, 0.42f, -0.26f), new(-0.11f, 0.05f, -0.26f), new(0, 0.42f, -0.28f), new(0, 0.72f, -0.46f),
            ];
            var dog = new SceneObject("dog", new BoxCollider { Size = new(0.34f, 0.85f, 1.05f), Center = new(0, 0.45f, 0.06f) });
            dog.Add(new SceneObject("whole", Drawn(Rubber, new(0.075f, Sides: 10, Cuts: 7, Girth: Knots), line)));
            return GrabPoints.AddTo(dog, new(0, 0.42f, 0), Yaw.Turn(MathF.PI / 2)); // or his tail would be in the forearm
        },
    };

    /// <summary>Green for the occasion, with a ribbon around it. It hangs on a wall.</summary>
    /// <param name="yaw">Which way it looks.</param>
    public static SceneObject Wreath(Vector3 middle, float yaw)
    {
        const int Points = 17;
        const float Radius = 0.8f;
        var ring = new Vector3[Points];
        for (int i = 0; i < Points; i++)
        {
            var (sin, cos) = MathF.SinCos(i % (Points - 1) * MathF.Tau / (Points - 1));
            ring[i] = new(sin * Radius, cos * Radius, 0);
        }
        static float Bushy(float along) => 1 + 0.14f * MathF.Sin(along * 160) + 0.1f * MathF.Sin(along * 71);
        return new("wreath", Drawn(Leaves, new(0.2f, Sides: 21, Cuts: 5, Lay: 1.4f, Corners: 7, Dents: 0.42f, Girth: Bushy), ring),
            Drawn(Ribbon, new(0.21f, Sides: 5, Cuts: 5, Strands: 2, Lay: 1.2f, Apart: 0.8f, Girth: static _ => 0.28f / 0.56f), ring))
        { LocalPosition = middle, LocalRotation = Yaw.Turn(yaw) };
    }

    /// <summary>Holds a curtain back, when somebody remembers to. Two golden strands with air between them; whoever pulls too hard has the tassel.</summary>
    public static SceneObject[] CurtainCord(Vector3 hook)
    {
        const float Long = 2.8f;
        var (cord, tassel) = (new SceneObject("cord") { LocalPosition = hook }, Tassel.Build());
        tassel.LocalPosition = hook - Vector3.UnitY * Long;
        var rope = new Rope
        {
            from = new Pin(cord), to = new Pin(tassel), Length = Long, Strength = 2500, points = 8, thickness = 0.05f, massPerUnit = 0.25f, bending = 0.3f,
            layers = Hangings.Loose, material = Gold, look = new Tube.Look(0.075f, Sides: 6, Cuts: 8, Strands: 3, Lay: 1.3f, Apart: 0.62f),
        };
        cord.Add(new SceneObject("strands", rope));
        tassel.Add(new Cord { rope = rope });
        return [cord, tassel];
    }

    private static readonly Template Tassel = new Thing("Tassel", 0.4f, Stuff.Soft)
    {
        Shape = static () => GrabPoints.AddTo(new SceneObject("tassel", new MeshView(Shapes.Turned(Gold, 12,
            (-0.5f, 0), (-0.5f, 0.11f), (-0.2f, 0.085f), (-0.13f, 0.045f), (-0.09f, 0.085f), (0, 0.085f), (0.05f, 0))),
            new CapsuleCollider { Radius = 0.1f, Height = 0.54f, Center = new(0, -0.22f, 0) }), new(0, -0.2f, 0)),
    };

    /// <summary>Two buckets of mortar on one rope over a railing: whoever takes from one lets the other down.</summary>
    /// <param name="top">Of the railing, in its middle.</param>
    /// <param name="across">From the middle to where either bucket hangs.</param>
    public static IEnumerable<SceneObject> Buckets(Vector3 top, Vector3 across, float length)
    {
        var (near, far) = (Bucket(2.2f).Build(), Bucket(3.3f).Build());
        float hangs = (length - 2 * across.Length()) / 2 + 0.5f;
        (near.LocalPosition, far.LocalPosition) = (top - across - Vector3.UnitY * hangs, top + across - Vector3.UnitY * hangs);
        var eye = new Vector3(0, 0.62f, 0);
        var rope = new Rope
        {
            from = new Pin(near, eye), to = new Pin(far, eye), over = [top + Vector3.UnitY * 0.3f], Length = length, points = 4 + (int)(length * 2.5f),
            thickness = 0.05f,
            layers = Hangings.Loose | Layers.Mask(Layers.Scene), material = Hangings.Hemp, look = new Tube.Look(0.05f, Cuts: 4, Strands: 3, Lay: 1.6f),
        };
        return [near, far, new SceneObject("bucket rope", rope)];
    }

    private static Template Bucket(float mass) => new Thing("Bucket", mass, Stuff.Metal)
    {
        Punch = 4, Hurt = 14, Shape = static () =>
        {
            var bucket = new SceneObject("bucket",
                new MeshView(Shapes.Turned(Zinc, 14, (0, 0), (0, 0.24f), (0.5f, 0.33f), (0.5f, 0.3f), (0.36f, 0.28f), (0.36f, 0))), new CylinderCollider
                {
                    Radius = 0.3f, Height = 0.5f, Center = new(0, 0.25f, 0),
                });
            var bow = new Vector3[9];
            for (int i = 0; i < bow.Length; i++) bow[i] = new(-MathF.Cos(i * MathF.PI / 8) * 0.32f, 0.46f + MathF.Sin(i * MathF.PI / 8) * 0.2f, 0);
            bucket.Add(new SceneObject("bow", Drawn(Zinc, new(0.014f, Sides: 4, Cuts: 1), bow)));
            return GrabPoints.AddTo(bucket, new(0, 0.5f, 0));
        },
    };

    /// <summary>Paper lanterns on one line. Cut at its end, they all come down.</summary>
    public static IEnumerable<SceneObject> Lanterns(Vector3 from, Vector3 to, int count)
    {
        int each = 5, points = each * (count + 1) + 1;
        float length = Vector3.Distance(from, to) * 1.06f;
        var (post, end) = (new SceneObject("post") { LocalPosition = from }, new SceneObject("post") { LocalPosition = to });
        var lanterns = new SceneObject[count];
        for (int i = 0; i < count; i++)
        {
            float share = (i + 1f) / (count + 1);
            lanterns[i] = new SceneObject("lantern",
                new MeshView(Lampion),
                new SphereCollider { Radius = 0.38f },
                new RigidBody { Mass = 0.5f, Damping = 0.5f, AngularDamping = 0.6f },
                    new GlowCard { colour = new(1, 0.5f, 0.18f), radius = 1.6f, strength = 0.35f })
            {
                Layer = Layers.PropsLayer, LocalPosition = Vector3.Lerp(from, to, share).SubtractY(length * 0.8f * share * (1 - share) + 0.5f),
            };
        }
        var rope = new Rope
        {
            from = new Pin(post), to = new Pin(end), Length = length, points = points, thickness = 0.03f, layers = 0, material = Hangings.Hemp,
            look = new Tube.Look(0.022f, Sides: 4),
            also = [.. lanterns.Select((lantern, i) => ((i + 1) * each, new Pin(lantern, new(0, 0.45f, 0))))],
        };
        return [post, end, .. lanterns, new SceneObject("line", rope)];
    }

    private static (float Height, float Radius) Hoop(int i) => (i * 0.07f, MathF.Sqrt(0.18f - i * i * 0.0045f) - (i % 2 == 0 ? 0 : 0.025f));

    /// <summary>For trying ropes out: a hook that runs to and fro, with a weight below it, under rules of its own.</summary>
    public static IEnumerable<SceneObject> Shuttle(Vector3 at)
    {
        var hook = new SceneObject("shuttle", new MeshView(Shapes.Box(new(0.4f), Zinc)), new ropeTest()) { LocalPosition = at };
        var weight = Bucket(3).Build();
        weight.LocalPosition = at.SubtractY(4.6f);
        var rope = new Rope
        {
            from = new Pin(hook), to = new Pin(weight, new(0, 0.62f, 0)), Length = 4, points = 10, layers = Hangings.Loose, material = Hangings.Hemp,
            look = new Tube.Look(0.05f, Cuts: 4, Strands: 3, Lay: 1.6f),
        };
        var solver = new SoftSolver { fineness = 1.5f };
        hook.Add(new SceneObject("rules", solver));
        hook.Add(new KordSetup { kordSolver = solver, kordRope = [rope] });
        return [hook, weight, new SceneObject("rope", rope)];
    }

    /// <summary>It keeps its shape, so it is drawn once and for all.</summary>
    private static MeshView Drawn(Material of, Tube.Look look, params ReadOnlySpan<Vector3> line) => new(new Tube(line.Length, look).Build(line, of));
}
