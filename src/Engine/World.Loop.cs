namespace LastOrders.Engine;

/// <summary>
/// The loop: game frames at a fixed 72 a second, physics steps every 0.02 s of game time, whatever the display does.
/// Time is counted in whole units, so the order of frames and steps doesn't depend on how the time arrives.
/// </summary>
public sealed partial class World
{
    public const int FramesPerSecond = 72;
    public const float StepSeconds = 0.02f;

    private const long UnitsPerSecond = 1_800_000;
    private const long FrameUnits = UnitsPerSecond / FramesPerSecond;
    private const long StepUnits = UnitsPerSecond / 50;

    private long waiting;      // real units that have arrived and belong to no event yet
    private long sinceFrame;   // real units
    private long sinceStep;    // game units
    private float scale = 1;

    internal double GameNow { get; private set; }
    internal double RealNow { get; private set; }
    internal double SceneStart { get; set; }
    internal int FrameNumber { get; private set; }
    internal bool InStep { get; private set; }

    internal float TimeScale
    {
        get => scale;
        set => scale = float.IsFinite(value) ? Math.Clamp(value, 0, 1) : scale;
    }

    /// <summary>How far the picture is between the last two physics states, 0 to 1.</summary>
    public float BodyBlend => Math.Clamp((sinceStep + waiting * scale) / StepUnits, 0, 1);

    /// <summary>How far the picture is between the last two game frames, 0 to 1.</summary>
    public float FrameBlend => Math.Clamp((float)(sinceFrame + waiting) / FrameUnits, 0, 1);

    /// <summary>Grows with every step and frame: tells when something was last moved.</summary>
    internal static int Moment { get; private set; }

    private int stepMoment = -2, frameMoment = -2;

    /// <summary>How far the picture has come from the pose before a moment to the pose after it.</summary>
    internal float BlendSince(int moment) => moment == stepMoment ? BodyBlend : moment == frameMoment ? FrameBlend : 1;

    /// <summary>Lets real time pass: runs every frame and step that falls into it, in order.</summary>
    public void Advance(double seconds)
    {
        MainThread.Enter();
        waiting += (long)Math.Round(seconds * UnitsPerSecond);
        while (true)
        {
            long toFrame = FrameUnits - sinceFrame;
            long toStep = scale > 0 ? (long)Math.Ceiling((StepUnits - sinceStep) / (double)scale) : long.MaxValue;
            long next = Math.Min(toFrame, toStep);
            if (waiting < next) break;

            waiting -= next;
            sinceFrame += next;
            sinceStep += (long)(next * (double)scale);
            RealNow += next / (double)UnitsPerSecond;
            GameNow += next * (double)scale / UnitsPerSecond;
            if (toStep <= toFrame)
            {
                sinceStep = 0;
                Step();
            }
            else
            {
                sinceFrame = 0;
                Frame();
            }
        }
        MainThread.Leave();
    }

    /// <summary>Runs whole game frames, with the physics steps between them.</summary>
    public void RunFrames(int count = 1)
    {
        for (int i = 0; i < count; i++) Advance((FrameUnits - sinceFrame - waiting) / (double)UnitsPerSecond);
    }

    private void Step()
    {
        InStep = true;
        stepMoment = ++Moment;
        Hooks.StartNew(this);
        Hooks.Step(this);
        Routines.Resume(this, WaitKind.Step);
        Hooks.BeforeSolver(this);
        Physics.Step(StepSeconds);
        Hooks.AfterSolver(this);
        Physics.TellContacts(this);
        InStep = false;
    }

    private void Frame()
    {
        FrameNumber++;
        Input.BeginFrame(behind: waiting / (float)FrameUnits);
        frameMoment = ++Moment;
        SceneSet.Advance(this);
        MainThread.RunPosted(this);
        Hooks.StartNew(this);
        Hooks.Frame(this);
        Routines.Resume(this, WaitKind.Frame);
        Tweens.Advance(this);
        Crowd.Tick(Time.Delta);
        Hooks.Animate(this);
        Hooks.LateFrame(this);
        Routines.Resume(this, WaitKind.EndOfFrame);
        Sound.Advance();
        BuryTheDead();
        Views.TellVisible(this);
    }
}
