namespace LastOrders.Tests;

public sealed class SceneTests : IDisposable
{
    private readonly World world = new();
    private readonly List<string> heard = [];

    public SceneTests() => Scenes.Register(new SceneEntry("room", static _ => { }));

    public void Dispose() => world.Dispose();

    [Fact]
    public void WhatWasSpiltInOnePlaceIsntSeenInTheNext()
    {
        Scenes.Register(new SceneEntry("bar", static _ => { }, static () => { }));
        Scenes.Load("bar");
        Decals.Add(DecalShape.Puddle, default, Vector3.UnitY, 1, Vector4.One);
        Scenes.Load("bar");
        Assert.Empty(world.Views.Marks.All);
    }

    private static class Gossip
    {
        public static int Ears = 2;
        public static List<string> Said = [];
        public static Dictionary<string, int> Times = [];
        public static HashSet<string> Names = [];

        static Gossip() => World.Renews(typeof(Gossip));
    }

    [Fact]
    public void ANewWorldKnowsNothingOfTheLast()
    {
        Gossip.Said.Add("He did it.");
        (Gossip.Ears, Gossip.Times["He did it."]) = (0, 1);
        Gossip.Names.Add("Otis");
        world.Dispose();
        using var next = new World();
        Assert.Equal((2, 0, 0, 0), (Gossip.Ears, Gossip.Said.Count, Gossip.Times.Count, Gossip.Names.Count));
    }

    [Fact]
    public void WhatDripsForLongLeavesNoBlackHole()
    {
        for (int i = 0; i < 30; i++) Decals.Add(DecalShape.Puddle, new(0.01f * i, 0, 0), Vector3.UnitY, 1, new(0.1f, 0.1f, 0.1f, 0.2f));
        Decals.Add(DecalShape.Puddle, new(3, 0, 0), Vector3.UnitY, 1, new(0.1f, 0.1f, 0.1f, 0.2f));
        Assert.Equal(5, world.Views.Marks.All.Count);
    }

    [Fact]
    public void ComponentsLiveThroughTheirHooksInOrder()
    {
        Scenes.Load("room");
        var parent = new SceneObject("parent", new Listener(heard, "a"));
        parent.Add(new SceneObject("child", new Listener(heard, "b")));
        Scenes.Add(parent);
        world.RunFrames(1);
        parent.Destroy();
        Assert.True(parent.Exists());
        world.RunFrames(1);

        Assert.Equal("a created, b created, a enabled, b enabled, a start, b start, a frame, b frame, a frame, b frame, "
            + "b disabled, b destroyed, a disabled, a destroyed", string.Join(", ", heard));
        Assert.False(parent.Exists());
        Assert.Null(parent.OrNull());
    }

    [Fact]
    public void WhoeverEndsMayTakeHisNeighboursAlong()
    {
        Scenes.Load("room");
        foreach (bool isDestroyed in (bool[])[false, true])
        {
            var shelf = Scenes.Add(new SceneObject("shelf"));
            SceneObject first = shelf.Add(new SceneObject("first")), second = shelf.Add(new SceneObject("second"));
            shelf.Add(new SceneObject("last", new Leaver(() =>
            {
                first.SetParent(null);
                second.DestroyNow();
            })));
            if (isDestroyed) shelf.Destroy();
            else shelf.SetActive(false);
            world.RunFrames(1);
            Assert.Equal((isDestroyed, true, false), (shelf.IsDestroyed, first.IsActive, second.Exists()));
        }
    }

    private sealed class Leaver(Action leave) : Component
    {
        protected override void OnDisabled() => leave();
    }

    [Fact]
    public void WhoeverDozesGetsNoFramesAndThenHisOldPlaceInLine()
    {
        Scenes.Load("room");
        Dozer[] all = [new(heard, "a"), new(heard, "b"), new(heard, "c")];
        foreach (var one in all) Scenes.Add(new SceneObject("", one));
        Assert.Equal("a b c", Frame());

        all[1].isTired = true;
        Assert.Equal("a b c", Frame()); // here he falls asleep
        Assert.Equal("a c", Frame());
        all[0].Enabled = false; // others come and go meanwhile
        all[1].isTired = false;
        all[1].Rouse();
        Assert.Equal("b c", Frame());

        all[1].isTired = true;
        Frame();
        all[1].Object.Position = Vector3.One; // it moves, and he is roused
        Assert.Equal("b c", Frame());

        string Frame()
        {
            heard.Clear();
            world.RunFrames(1);
            return string.Join(' ', heard);
        }
    }

    private sealed class Dozer(List<string> heard, string name) : Component
    {
        public bool isTired;

        protected override void OnStart() => RouseWith(Object);

        protected override void OnFrame()
        {
            heard.Add(name);
            if (isTired) Doze();
        }
    }

    [Fact]
    public void RoutinesRunToTheirFirstWaitAndEndWithTheirObject()
    {
        Scenes.Load("room");
        var host = new Listener(heard, "x");
        var thing = Scenes.Add(new SceneObject("thing", host));
        heard.Clear();

        host.Run(Counting(heard));
        Assert.Equal(["0"], heard);
        host.Enabled = false;
        world.Advance(0.25);
        Assert.Contains("2", heard);
        thing.SetActive(false);
        int before = heard.Count;
        thing.SetActive(true);
        world.Advance(1);
        Assert.DoesNotContain("3", heard.Skip(before));
    }

    /// <summary>Each is made by the hook before it, in the middle of a step or frame.</summary>
    [Fact]
    public void WhatIsMadeOnTheWayStartsBeforeItIsMoved()
    {
        Scenes.Load("room");
        var maker = new Maker(heard);
        Scenes.Add(new SceneObject("maker", maker));
        maker.Run(Making(heard));
        world.RunFrames(3);

        foreach (string name in (string[])["step", "before solver", "frame", "routine", "animate"])
            Assert.Equal(name + " start", heard.First(line => line.StartsWith(name, StringComparison.Ordinal)));
    }

    [Theory]
    [InlineData(0, 0)]
    [InlineData(0.25f, 1)]
    [InlineData(0.5f, 2)]
    [InlineData(1, 4)]
    [InlineData(-0.1f, 0)]
    [InlineData(1.1f, 4)]
    public void ASplineIsWalkedAtAnEvenSpeed(float progress, float x)
    {
        var way = new Spline { Points = [new(0, 0, 0), new(1, 0, 0), new(2.5f, 0, 0), new(4, 0, 0)] };
        _ = new SceneObject("way", way) { Position = new(10, 0, 0) };
        Assert.True(Vector3.Distance(new(10 + x, 0, 0), way.At(progress)) < 0.02f);
    }

    [Theory]
    [InlineData(1f, 72, 50)]
    [InlineData(0.4f, 72, 20)]
    [InlineData(0f, 72, 0)]
    public void TimeScaleChangesTheRateOfStepsNotOfFrames(float scale, int frames, int steps)
    {
        Scenes.Load("room");
        var counter = new Counter();
        Scenes.Add(new SceneObject("counter", counter));
        Time.Scale = scale;
        for (int i = 0; i < 60; i++) world.Advance(1 / 60.0);

        Assert.InRange(counter.Frames, frames - 1, frames);
        Assert.InRange(counter.Steps, steps - 1, steps);
    }

    [Fact]
    public void ABrokenHookLeavesTheRestStanding()
    {
        Scenes.Load("room");
        var writer = Log.Writer;
        Log.Writer = static (_, _) => { };
        var counter = new Counter();
        Scenes.Add(new SceneObject("broken", new Broken()));
        Scenes.Add(new SceneObject("counter", counter));
        world.RunFrames(3);
        Log.Writer = writer;

        Assert.Equal(3, counter.Frames);
        Assert.Equal(3, world.Errors);
    }

    [Fact]
    public void ReparentingKeepsTheWorldPose()
    {
        var turned = new SceneObject("turned") { Position = new(1, 2, 3), Rotation = Quaternion.CreateFromYawPitchRoll(1, 0.3f, 0) };
        var thing = new SceneObject("thing") { Position = new(4, 5, 6) };
        thing.SetParent(turned);
        Assert.True(Vector3.Distance(thing.Position, new(4, 5, 6)) < 1e-5f);
        turned.Position += Vector3.UnitX;
        Assert.True(Vector3.Distance(thing.Position, new(5, 5, 6)) < 1e-5f);
    }

    private static IEnumerator<Wait> Counting(List<string> heard)
    {
        for (int i = 0; ; i++)
        {
            heard.Add(i.ToString());
            yield return Wait.Seconds(0.1f);
        }
    }

    private sealed class Listener(List<string> heard, string name) : Component
    {
        protected override void OnCreated() => heard.Add(name + " created");
        protected override void OnEnabled() => heard.Add(name + " enabled");
        protected override void OnStart() => heard.Add(name + " start");
        protected override void OnFrame() => heard.Add(name + " frame");
        protected override void OnDisabled() => heard.Add(name + " disabled");
        protected override void OnDestroyed() => heard.Add(name + " destroyed");
    }

    private static IEnumerator<Wait> Making(List<string> heard)
    {
        yield return Wait.Frame;
        Scenes.Add(new SceneObject("", new Newcomer(heard, "routine")));
    }

    /// <summary>Makes one thing in each of its hooks.</summary>
    private sealed class Maker(List<string> heard) : Component
    {
        private readonly HashSet<string> made = [];

        protected override void OnStep() => Make("step");
        protected override void OnBeforeSolver() => Make("before solver");
        protected override void OnFrame() => Make("frame");
        protected override void OnAnimate() => Make("animate");

        private void Make(string name)
        {
            if (made.Add(name)) Scenes.Add(new SceneObject("", new Newcomer(heard, name)));
        }
    }

    private sealed class Newcomer(List<string> heard, string name) : Component
    {
        protected override void OnStart() => heard.Add(name + " start");
        protected override void OnBeforeSolver() => heard.Add(name + " before solver");
        protected override void OnAfterSolver() => heard.Add(name + " after solver");
        protected override void OnAnimate() => heard.Add(name + " animate");
        protected override void OnLateFrame() => heard.Add(name + " late");
    }

    private sealed class Counter : Component
    {
        public int Frames, Steps;
        protected override void OnFrame() => Frames++;
        protected override void OnStep() => Steps++;
    }

    private sealed class Broken : Component
    {
        protected override void OnFrame() => throw new InvalidOperationException("on purpose");
    }
}
