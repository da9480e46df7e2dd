using System.Runtime.CompilerServices;

namespace LastOrders.Tests;

/// <summary>Particles, and what can be made of them.</summary>
public sealed class SoftTests : BareRoom
{
    [Fact]
    public void EachRuleCanBeSatisfiedByItself()
    {
        Vector3[] square = [new(1, 0, 0), new(0, 0, 1), Vector3.Zero, new(1, 0, 1)]; // the far corners first, then the diagonal
        int[] all = [0, 1, 2, 3];
        void Satisfy(ParticleConstraint rule, Vector3[] now, params (int Particle, Vector3 Place)[] then)
        {
            rule.Satisfy(now, 1);
            foreach (var (i, place) in then) Assert.True(Vector3.Distance(now[i], place) < 1e-3f, $"{rule.GetType().Name}: {i} is at {now[i]}, not {place}");
        }
        Satisfy(new DistanceConstraint(MeshEdge.Of(1, 0), [default, new(1, 0, 0)], 0, 1), [default, new(3, 0, 0)], (0, new(1, 0, 0)), (1, new(2, 0, 0)));
        Satisfy(new DistanceConstraint(MeshEdge.Of(0, 1), [default, new(2, 0, 0)], 0, 1), [default, new(1, 0, 0)], (1, new(1, 0, 0)));
        Satisfy(new BendingConstraint(all, square, 1), [.. square], (0, square[0]), (1, square[1]));
        Satisfy(new SphereCollisionConstraint(0, default, 1, new(3, 0, 0), new(0.5f, 0, 0)), [new(0.5f, 0, 0)], (0, new(1.001f, 0, 0)));
        Satisfy(new CubeCollisionConstraint(0, new(1, 2, 3), Add("box", default)), [default], (0, new(1.001f, 0, 0)));
        Satisfy(new MeshCollisionConstraint(0, default, Vector3.UnitY, square), [new(0.5f, -1, 0.5f)], (0, new(0.5f, 0.001f, 0.5f)));
        foreach (var bends in (ParticleConstraint[])[new BendingConstraint(all, square, 1), new IsometricBendingConstraint(all, square, 1)])
        {
            Vector3[] folded = [.. square];
            folded[0].Y = folded[1].Y = 0.5f;
            float before = Dihedral(folded);
            for (int i = 0; i < 20; i++) bends.Satisfy(folded, 1);
            Assert.InRange(Dihedral(folded), 0, before / 5);
        }
        static float Dihedral(Vector3[] p) => new BendingConstraint([0, 1, 2, 3], p, 1).RestAngle;
        Assert.Equal((52, 28, 28, 16, 48), (Unsafe.SizeOf<PBDParticlesStruct>(), Unsafe.SizeOf<ConstraintStruct>(),
            Unsafe.SizeOf<ConstraintDeltaStruct>(), Unsafe.SizeOf<PointConstraintsStruct>(), Unsafe.SizeOf<ColliderStruct>()));
    }

    /// <summary>A rope as a graphics card would have it: each rule holds two lengths. One after the other or all at once, it keeps its length.</summary>
    [Theory]
    [InlineData(false, 1, 0.05f)]
    [InlineData(true, 20, 0.2f)]
    public void TenParticlesHangAsLongAsTheyWereLaid(bool averages, int passes, float stretch)
    {
        var net = new ParticleSolver(10) { Averages = averages, Iterations = passes };
        for (int i = 0; i < 10; i++) net.Place(i, new(0, -i, 0));
        net.Tie([.. Enumerable.Range(0, 8)
            .Select(static i => new ConstraintStruct { index0 = i, index1 = i + 1, index2 = i + 1, index3 = i + 2, value1 = 1, value2 = 1 })]);
        net.Hold(0);
        net.Push(9, new(8, 0, 0));
        for (int i = 0; i < 500; i++) net.Advance(0.02f);
        Assert.InRange(-net.At[9].Y, 9 * (1 - stretch), 9 * (1 + stretch));
    }

    /// <summary>Pinned to two weights, it feels them and they feel it; cut loose it lies on the floor.</summary>
    [Fact]
    public void AClothHangsFromWhateverItIsPinnedToUntilItComesOff()
    {
        var cloth = Sheet(3, 3, 10);
        Add("cloth", new(0, 6, 0), cloth);
        var bodies = new RigidBody[2];
        for (int i = 0; i < 2; i++)
        {
            bodies[i] = new RigidBody { Mass = 0.5f, UseGravity = false, Damping = 0.9f };
            Add("float", new(i * 3 - 1.5f, 6, -1.5f), bodies[i]);
        }
        world.Advance(0.02);
        foreach (var body in bodies)
            cloth.Attach(new(cloth.Nearest(body.Object.Position.SubtractY(6)), new Pin(body.Object)) { spring = 800, damping = 4, strength = 60 });
        world.Advance(0.6);
        Assert.All(bodies, body => Assert.InRange(body.Object.Position.Y, 1, 5.95f)); // the cloth pulls them down
        foreach (var body in bodies) body.IsKinematic = true;
        world.Advance(1);
        Assert.All(cloth.Pins, pin => Assert.InRange(Vector3.Distance(cloth.Net.At[pin.Index], pin.On.Now), 0, 0.1f));

        bodies[0].Object.Position += new Vector3(0, 2.9f, 0); // jerked off one
        world.Advance(1);
        cloth.ComeOff();
        world.Advance(6);
        Assert.Empty(cloth.Pins);
        Assert.All(cloth.Net.At, p => Assert.InRange(p.Y, 0, 1));
        Assert.True(cloth.IsStill);
    }

    /// <summary>What hangs from somebody's shoulders hangs straight down behind him, however deep he bows.</summary>
    [Theory]
    [InlineData(0)]
    [InlineData(60)]
    [InlineData(85)]
    public void ACapeHangsDownBehindABowedBack(float degrees)
    {
        var cloth = new Cloth
        {
            mesh = SoftMeshes.Sheet(new Material("cape"), 6, 8, static (across, down) => new(across - 0.5f, -3 * down, -0.2f)),
            held = static at => at.Y == 0, side = new Plane(0, -0.18f, -0.98f, 0),
        };
        Add("cape", new(0, 5, 0), cloth).Rotation = Quaternion.CreateFromAxisAngle(Vector3.UnitX, float.DegreesToRadians(degrees));
        world.Advance(4);
        Assert.InRange(cloth.Net.At.Min(static p => p.Y), 1.5f, 2.7f);
    }

    [Fact]
    public void PulledApartItTears()
    {
        var cloth = Sheet(2, 2, 8);
        (cloth.tearsAt, cloth.held) = (1.4f, static at => at.X < -0.99f);
        Add("cloth", new(0, 6, 0), cloth);
        var hand = Add("hand", new(1, 6, 0));
        world.Advance(0.1);
        for (int i = -1; i <= 1; i++) cloth.Attach(new(cloth.Nearest(new(1, 0, i * 0.25f)), new Pin(hand, new(0, 0, i * 0.25f))));
        int tears = 0;
        cloth.Torn += _ => tears++;
        for (int i = 0; i < 150; i++)
        {
            hand.Position += new Vector3(0.03f, 0, 0);
            world.Advance(0.02);
        }
        Assert.InRange(tears, 4, 60);
        Assert.All(cloth.Net.At, p => Assert.InRange(p.Length(), 0, 20));
    }

    /// <summary>One switch for all that is soft in a place, and a ramp of triangles to lie on.</summary>
    [Fact]
    public void TheSolverOfAPlaceStopsEverythingInIt()
    {
        var solver = new SoftSolver();
        Add(SoftSolver.SharedName, default, solver);
        Add("ramp", default, new MeshCollider { Points = [new(-5, 2, -5), new(5, 2, -5), new(5, 4, 5), new(-5, 4, 5)], Triangles = [0, 1, 2, 0, 2, 3] });
        var cloth = Sheet(2, 2, 6);
        cloth.Friction = 1;
        Add("cloth", new(0, 6, 0), cloth);
        world.Advance(0.1);
        Assert.Same(cloth, Assert.Single(solver.All));
        // a length for each edge, a fold for each inner one, and what keeps it from closing
        Assert.Equal(6 * 7 * 2 + 36 + 2 * (6 * 5 * 2 + 36), cloth.Net.Constraints.Length);
        solver.isStopped = true;
        var before = cloth.Net.At[0];
        world.Advance(1);
        Assert.Equal(before, cloth.Net.At[0]);
        solver.isStopped = false;
        world.Advance(3);
        Assert.All(cloth.Net.At, p => Assert.InRange(p.Y - (3 + p.Z * 0.2f), 0, 0.3f));
    }

    /// <summary>In the space of its object it goes along with every turn of it; in the world it swings behind.</summary>
    [Theory]
    [InlineData(SimulateSpace.local, 0, 0.05f)]
    [InlineData(SimulateSpace.world, 0.3f, 9)]
    public void HowFarItLagsBehindItsObject(SimulateSpace space, float least, float most)
    {
        var cloth = Sheet(2, 2, 6);
        (cloth.simulateSpace, cloth.held) = (space, static at => at.Z < -0.99f);
        var carrier = Add("cloth", new(0, 6, 0), cloth);
        world.Advance(4);
        Vector3 Tip() => space == SimulateSpace.local ? cloth.Net.At[^1] : carrier.ToLocal(cloth.Net.At[^1]);
        var (hung, farthest) = (Tip(), 0f);
        for (int i = 0; i < 40; i++)
        {
            carrier.Position += new Vector3(0.15f, 0, 0);
            world.Advance(0.02);
            farthest = MathF.Max(farthest, Vector3.Distance(hung, Tip()));
        }
        Assert.InRange(farthest, least, most);
    }

    /// <summary>What enters the trigger on its object is in its way, and what leaves isn't any more.</summary>
    [Fact]
    public void ItMeetsWhateverEntersItsTrigger()
    {
        var cloth = Sheet(3, 3, 8);
        (cloth.layers, cloth.held) = (0, static at => MathF.Abs(at.X) > 1.49f);
        Add("cloth", new(0, 6, 0), cloth, new SphereCollider { Radius = 3, IsTrigger = true }, new RigidBody { IsKinematic = true });
        var ball = Add("ball", new(0, -8, 0), new SphereCollider { Radius = 0.6f }, new RigidBody { IsKinematic = true });
        world.Advance(3);
        float hangs = cloth.Net.At.Min(static p => p.Y);
        ball.Position = new(0, 5.7f, 0);
        world.Advance(1.5);
        Assert.All(cloth.Net.At, p => Assert.True(Vector3.Distance(p, ball.Position) > 0.6f, $"{p} is in the ball"));
        ball.Position = new(0, -8, 0);
        world.Advance(3);
        Assert.InRange(cloth.Net.At.Min(static p => p.Y), hangs - 0.1f, hangs + 0.1f);
    }

    /// <summary>A plane holds whatever falls on it, and without weight nothing falls.</summary>
    [Theory]
    [InlineData(1, 0, 0.1f)]
    [InlineData(0, 4.9f, 5.1f)]
    public void OnAPlaneItLiesIfItHasWeight(float gravity, float low, float high)
    {
        var net = new ParticleSolver(3) { Gravity = new(0, -20 * gravity, 0) };
        for (int i = 0; i < 3; i++) net.Place(i, new(i, 5, 0));
        net.Tie([ConstraintStruct.Length(0, 1, 1), ConstraintStruct.Length(1, 2, 1)]);
        net.Meet(new() { type = ColliderType.plane, vectorData2 = Vector3.UnitY });
        for (int i = 0; i < 150; i++) net.Advance(0.02f);
        Assert.All(net.At, p => Assert.InRange(p.Y, low, high));
    }

    private static Cloth Sheet(float wide, float deep, int cells) => new()
    {
        mesh = SoftMeshes.Sheet(new Material("cloth"), cells, cells, (across, down) => new((across - 0.5f) * wide, 0, (down - 0.5f) * deep)),
    };
}
