namespace LastOrders.Tests;

/// <summary>What the eye sees between the game's own steps and frames.</summary>
public sealed class MotionTests : IDisposable
{
    private const float Speed = 6;

    private readonly World world = new();

    public MotionTests()
    {
        Scenes.Register(new SceneEntry("here", static _ => { }));
        Scenes.Load("here");
    }

    public void Dispose() => world.Dispose();

    [Theory]
    [InlineData(true, false)]
    [InlineData(false, true)]
    [InlineData(true, true)]
    public void SteadyMotionLooksSteadyAtAnyPictureRate(bool bySteps, bool byFrames)
    {
        var body = Scenes.Add(new SceneObject("body"));
        var head = body.Add(new SceneObject("head"));
        if (bySteps) body.Add(new Walker());
        if (byFrames) head.Add(new Glider());
        world.Advance(0.5);

        float before = Seen(head), wanted = (bySteps ? Speed : 0) + (byFrames ? Speed : 0);
        var chance = new Random(3);
        for (int picture = 0; picture < 200; picture++)
        {
            double time = 0.004 + 0.02 * chance.NextDouble();
            world.Advance(time);
            float now = Seen(head);
            Assert.Equal(wanted, (now - before) / time, 0.05);
            before = now;
        }
    }

    [Fact]
    public void WhoeverIsMovedFarAppearsThereAtOnce()
    {
        var thing = Scenes.Add(new SceneObject("thing"));
        thing.Add(new Walker { onThirdStep = static o => o.Position += new Vector3(30, 0, 0) });
        world.Advance(0.061);
        Assert.True(Seen(thing) > 30);
    }

    private float Seen(SceneObject thing)
    {
        world.Views.Picture++;
        return thing.DrawnPose(world).Position.X;
    }

    private sealed class Walker : Component
    {
        public Action<SceneObject>? onThirdStep;
        private int steps;

        protected override void OnStep()
        {
            if (++steps == 3 && onThirdStep is not null) onThirdStep(Object);
            else Object.LocalPosition += Vector3.UnitX * (Speed * Time.Delta);
        }
    }

    private sealed class Glider : Component
    {
        protected override void OnFrame() => Object.LocalPosition += Vector3.UnitX * (Speed * Time.Delta);
    }
}
