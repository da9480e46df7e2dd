namespace LastOrders.Tests;

public sealed class RopeTests : BareRoom
{
    [Fact]
    public void HoweverMuchTheAirBrakesItItStaysSomewhere()
    {
        var net = new ParticleSolver(2) { Drag = 1.5f };
        net.Advance(World.StepSeconds);
        Assert.True(float.IsFinite(net.At[1].Y));
    }

    [Fact]
    public void ItHoldsAManOfSixtyKilosWithoutStretchingAndThenHangsStill()
    {
        var (rope, _, load) = OnRope(60);
        load.Velocity = new(9, 0, 0);
        float longest = 0;
        for (int i = 0; i < 200; i++)
        {
            world.Advance(0.02);
            longest = MathF.Max(longest, Vector3.Distance(rope.from.Now, rope.to!.Now));
        }
        Assert.InRange(longest, 2.9f, 3.1f);

        load.Damping = 0.95f;
        world.Advance(12);
        Assert.True(rope.IsStill);
        Assert.InRange(load.Object.Position.Y, 5.9f, 6.1f);
    }

    [Fact]
    public void TenThousandJerksLeaveNothingThatIsNoNumber()
    {
        var dice = new Random(4);
        var (rope, hook, load) = OnRope(2);
        var cloth = new Cloth { mesh = SoftMeshes.Curtain(new Material("cloth"), 3, 6), held = static at => at.Y == 0, keepsFolds = true };
        var rail = Add("curtain", new(3, 8, 0), cloth);
        var loose = new Rope { from = new Pin(hook), Length = 4, material = new Material("rope"), look = new Tube.Look(0.1f, Strands: 3, Coil: 0.1f, Lay: 2) };
        Add("loose", default, loose);
        world.Advance(0.1);
        for (int i = 0; i < 10_000; i++)
        {
            Vector3 Anywhere(float far) => new Vector3(dice.NextSingle() - 0.5f, dice.NextSingle() - 0.5f, dice.NextSingle() - 0.5f) * far;
            if (dice.Next(3) == 0) hook.Position = new Vector3(0, 9, 0) + Anywhere(dice.Next(20) == 0 ? 40 : 5);
            if (dice.Next(3) == 0) load.AddImpulse(Anywhere(400));
            if (dice.Next(50) == 0) rail.Position = new Vector3(3, 8, 0) + Anywhere(4);
            world.Advance(0.02);
            foreach (var net in (ParticleSolver[])[rope.Net, loose.Net, cloth.Net])
                foreach (var point in net.At) Assert.True(float.IsFinite(point.LengthSquared()) && point.Length() < 200, $"jerk {i}: {point}");
        }
        // and once it is left alone, it hangs as if nothing had been
        hook.Position = new(0, 9, 0);
        (load.Damping, load.AngularDamping) = (0.95f, 0.95f);
        world.Advance(15);
        Assert.InRange(loose.Net.At[^1].Y, 4.8f, 5.2f);
        Assert.InRange(cloth.Net.TopSpeed(), 0, 0.3f);
    }

    [Fact]
    public void PulledTooHardItTearsAndTheLoadFalls()
    {
        var (rope, hook, load) = OnRope(5);
        rope.Strength = 1500;
        bool isTold = false;
        rope.Torn += () => isTold = true;
        world.Advance(1);
        Assert.False(rope.IsTorn);

        load.AddImpulse(new(0, -200, 0));
        world.Advance(8); // it snaps back first
        Assert.True(isTold && rope.IsTorn);
        Assert.InRange(load.Object.Position.Y, 0, 1);
        Assert.InRange(rope.Net.At[^1].Y, 5.5f, 6.5f);

        hook.Destroy();
        world.Advance(0.1);
        Assert.True(rope.Object.IsDestroyed);
    }

    [Fact]
    public void ItLiesOverWhatStandsBelow()
    {
        Add("bar", new(0, 7, 0), new BoxCollider { Size = new(4, 0.4f, 0.4f) });
        var hook = Add("hook", new(0, 9, 0.05f));
        var rope = new Rope { from = new Pin(hook), Length = 4, points = 24, thickness = 0.05f };
        Add("rope", default, rope);
        world.Advance(10);
        Assert.All(rope.Net.At, p => Assert.True(MathF.Abs(p.Y - 7) > 0.2f || MathF.Abs(p.Z) > 0.2f, $"{p} is inside"));
        Assert.InRange(rope.Net.TopSpeed(), 0, 0.2f);
    }

    [Theory]
    [InlineData(1.5f, 3.5f)]
    [InlineData(3, 2)]
    public void OverTheEdgeOfATableItHangsByWhatIsLeftOfIt(float lies, float hangs)
    {
        const float Top = 8, Long = 5;
        Add("table", new(0, Top - 0.2f, 0), new BoxCollider { Size = new(8, 0.4f, 4) });
        var hook = Add("hook", new(4 - lies, Top + 0.06f, 0));
        var load = new RigidBody { Mass = 5, Damping = 0.6f, AngularDamping = 0.6f };
        var thing = Add("load", new(4.6f, Top, 0), new SphereCollider { Radius = 0.3f }, load);
        var rope = new Rope { from = new Pin(hook), to = new Pin(thing), Length = Long, points = 16 };
        Add("rope", default, rope);
        float longest = 0;
        for (int i = 0; i < 500; i++)
        {
            world.Advance(0.02);
            float drawn = 0;
            for (int k = 1; k < rope.Net.Count; k++) drawn += Vector3.Distance(rope.Net.At[k - 1], rope.Net.At[k]);
            longest = MathF.Max(longest, drawn);
        }
        Assert.InRange(Top - thing.Position.Y, hangs - 0.15f, hangs + 0.15f);
        Assert.InRange(longest, Long * 0.9f, Long * 1.03f);
        Assert.All(rope.Net.At, p => Assert.False(p.X < 3.95f && p.Y is < Top and > Top - 0.4f, $"{p} is in the table"));

        // lifted off the edge, it swings free and hangs by all of its length
        hook.Position = new(5, Top + 4, 0);
        world.Advance(8);
        Assert.InRange(hook.Position.Y - thing.Position.Y, Long - 0.1f, Long + 0.1f);
    }

    /// <summary>Two buckets on one rope, over a railing of either kind: the heavier one goes down and draws the other up, as long as there is rope.</summary>
    [Theory]
    [InlineData(false, 2, 6)]
    [InlineData(true, 4, 2)]
    [InlineData(true, 4, 4)]
    public void TheHeavierEndRunsOverTheRailing(bool isRound, float one, float other)
    {
        const float High = 9, Long = 6;
        var turn = Quaternion.CreateFromAxisAngle(Vector3.UnitX, MathF.PI / 2);
        if (isRound) Add("rail", new(0, High, 0), new CylinderCollider { Radius = 0.6f, Height = 8 }).LocalRotation = turn;
        else Add("rail", new(0, High, 0), new BoxCollider { Size = new(1.2f, 0.4f, 8) });
        SceneObject Bucket(float side, float mass) =>
            Add("bucket", new(side, High - 2.4f, 0), new SphereCollider { Radius = 0.25f },
                new RigidBody { Mass = mass, Damping = 0.3f, AngularDamping = 0.6f });
        var (left, right) = (Bucket(-0.95f, one), Bucket(0.95f, other));
        var rope = new Rope
        {
            from = new Pin(left, new(0, 0.3f, 0)), to = new Pin(right, new(0, 0.3f, 0)), Length = Long, points = 18, thickness = 0.05f,
            over = [new(0, High + 0.8f, 0)],
        };
        Add("rope", default, rope);
        float longest = 0;
        for (int i = 0; i < 300; i++)
        {
            world.Advance(0.02);
            float drawn = 0;
            for (int k = 1; k < rope.Net.Count; k++) drawn += Vector3.Distance(rope.Net.At[k - 1], rope.Net.At[k]);
            if (i > 25) longest = MathF.Max(longest, drawn);
        }
        var (a, b) = (left.Position.Y, right.Position.Y);
        string where = $"left {left.Position}, right {right.Position}, longest {longest}";
        Assert.True(one == other ? MathF.Abs(a - b) < 1 : one < other ? b < High - 4 && a > High - 1.6f : a < High - 4 && b > High - 1.6f, where);
        Assert.True(longest < Long * 1.03f, where);
    }

    [Fact]
    public void ALoadOnAnInnerPointHangsByItsShareOfTheRope()
    {
        var (post, end) = (Add("post", new(-2, 8, 0)), Add("post", new(2, 8, 0)));
        var lantern = Add("lantern", new(0, 7, 0), new SphereCollider { Radius = 0.2f }, new RigidBody { Mass = 3, Damping = 0.6f });
        var rope = new Rope { from = new Pin(post), to = new Pin(end), Length = 5, points = 11, also = [(5, new Pin(lantern))] };
        Add("rope", default, rope);
        world.Advance(6);
        Assert.InRange(lantern.Position.Y, 8 - 1.65f, 8 - 1.35f); // half of 5 down from 2 beside: a triangle with 1.5
        Assert.InRange(Vector3.Distance(rope.Net.At[5], lantern.Position), 0, 0.01f);
        rope.Tear();
        world.Advance(3);
        Assert.InRange(lantern.Position.Y, 5.2f, 5.7f);
    }

    private (Rope, SceneObject Hook, RigidBody Load) OnRope(float mass)
    {
        var hook = Add("hook", new(0, 9, 0));
        var load = new RigidBody { Mass = mass, MaxSpeed = 60 };
        var thing = Add("load", new(0, 6, 0), new SphereCollider { Radius = 0.3f }, load);
        var rope = new Rope { from = new Pin(hook), to = new Pin(thing) };
        Add("rope", default, rope);
        world.Advance(0.1);
        return (rope, hook, load);
    }
}
