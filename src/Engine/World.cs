using System.Collections;
using System.Reflection;

namespace LastOrders.Engine;

/// <summary>
/// One running game: its clock, scenes, physics and everything in them. Static helpers (<see cref="Time"/>,
/// <see cref="Scenes"/>, <see cref="Physics"/>) speak for the current world. A process can host several, one after the other.
/// </summary>
public sealed class World : IDisposable
{
    private static World? current;
    private static readonly List<Action> fresh = [];
    private readonly List<EngineObject> dying = [];

    public World(int seed = 1)
    {
        if (current is not null) throw new InvalidOperationException("The last world is still running: dispose it first.");
        current = this;
        Seed = seed + OtherLuck;
        Random = new Random(Seed);
        Whims = new Random(Seed + 1);
        foreach (var reset in fresh) reset();
    }

    public static World Current => current ?? Nowhere();

    private static World Nowhere() => throw new InvalidOperationException("No world is running.");

    public int Seed { get; }

    /// <summary>Added to every world's seed: the same trials, played with other luck.</summary>
    public static int OtherLuck { get; set; }

    /// <summary>Somebody watches: loads happen beside the picture instead of at once.</summary>
    public bool HasWindow { get; init; }

    /// <summary>Somebody in the game wants the program to end; the window obeys.</summary>
    public bool LeavingAsked { get; set; }

    /// <summary>Long work, such as building a place, calls it now and then: somebody may want to leave.</summary>
    public Action Breathe { get; init; } = static () => { };

    /// <summary>Counts what hooks threw; a test can demand that it stays 0.</summary>
    public int Errors { get; private set; }

    /// <summary>Behind <see cref="Chance"/> and <see cref="Whim"/>.</summary>
    internal Random Random { get; }

    /// <inheritdoc cref="Random"/>
    internal Random Whims { get; }

    internal HookLists Hooks { get; } = new();
    internal RoutineRunner Routines { get; } = new();
    internal MainThread MainThread { get; } = new();
    internal TweenRunner Tweens { get; } = new();
    internal SceneSet SceneSet { get; } = new();
    internal PhysicsWorld Physics { get; } = new();
    internal Views Views { get; } = new();
    internal InputState Input { get; } = new();
    internal TrackedDevice Device { get; } = new();
    internal SoundStage Sound { get; } = new();
    internal Crowd Crowd { get; } = new();

    /// <summary>
    /// Called at once and for every later world, for what a static field holds on to. The fields themselves begin anew by
    /// <see cref="Renews"/>.
    /// </summary>
    public static void OnFresh(Action reset)
    {
        fresh.Add(reset);
        reset();
    }

    public void Dispose()
    {
        if (current != this) return;
        MainThread.Enter();
        SceneSet.Clear();
        Physics.Dispose();
        MainThread.Leave();
        current = null;
    }

    public void Quit() => Hooks.Quit(this);

    /// <summary>The player looks at the game, as far as anybody has said.</summary>
    public bool HasFocus { get; private set; } = true;

    public void Focus(bool focused)
    {
        HasFocus = focused;
        Hooks.Focus(this, focused);
    }

    /// <summary>Calls a hook; what it throws is logged and the rest of the frame goes on.</summary>
    internal void Guard(Component component, Action<Component> hook)
    {
        try { hook(component); }
        catch (Exception error) { Report(component, error); }
    }

    /// <inheritdoc cref="Guard(Component, Action{Component})"/>
    internal void Guard<T>(Component component, Action<Component, T> hook, T about)
    {
        try { hook(component, about); }
        catch (Exception error) { Report(component, error); }
    }

    private readonly Dictionary<(Type, Type, MethodBase?), int> troubles = [];

    /// <summary>The same trouble is told in full once, and then for the tenth, the hundredth time: it may come in every frame.</summary>
    internal void Report(object where, Exception error)
    {
        Errors++;
        var trouble = (where.GetType(), error.GetType(), error.TargetSite);
        int count = troubles[trouble] = troubles.GetValueOrDefault(trouble) + 1;
        if (count == 1) Log.Error("World", $"{where}: {error}");
        else if (MathF.Log10(count) % 1 == 0) Log.Error("World", $"{where}: {error.Message} (for the {count}th time)");
    }

    internal void DestroyLater(EngineObject thing, float after)
    {
        if (after <= 0) dying.Add(thing);
        else Routines.Start(new Routine(null, WaitThenDestroy(thing, after)));
    }

    private static IEnumerator<Wait> WaitThenDestroy(EngineObject thing, float after)
    {
        yield return Wait.Seconds(after);
        End(thing);
    }

    private void BuryTheDead()
    {
        for (int i = 0; i < dying.Count; i++) End(dying[i]);
        dying.Clear();
    }

    private static void End(EngineObject thing)
    {
        if (thing is SceneObject sceneObject) sceneObject.DestroyNow();
        else if (thing is Component component) component.DestroyNow();
    }

    // The loop: game frames at a fixed 72 a second, physics steps every 0.02 s of game time, whatever the display does.
    // Time is counted in whole units, so the order of frames and steps doesn't depend on how the time arrives.

    public const int FramesPerSecond = 72;
    public const float StepSeconds = 0.02f;

    private const long UnitsPerSecond = 1_800_000;
    private const long FrameUnits = UnitsPerSecond / FramesPerSecond;
    private const long StepUnits = UnitsPerSecond / 50;

    private long waiting;      // real units that have arrived and belong to no event yet
    private long sinceFrame;   // real units
    private long sinceStep;    // game units
    private float scale = 1;
    private double missed;     // real seconds that were never played

    internal double GameNow { get; private set; }
    internal double RealNow { get; private set; }
    internal double WallNow => RealNow + missed;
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
    /// <param name="most">Seconds: after a hitch the game goes on where it was instead of catching up.</param>
    public void Advance(double seconds, double most = double.PositiveInfinity)
    {
        MainThread.Enter();
        missed += Math.Max(0, seconds - most);
        waiting += (long)Math.Round(Math.Min(seconds, most) * UnitsPerSecond);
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
        Hooks.Frame(this);
        Routines.Resume(this, WaitKind.Frame);
        Tweens.Advance(this);
        Crowd.Tick(Time.Delta);
        Hooks.Animate(this);
        Hooks.LateFrame(this);
        Routines.Resume(this, WaitKind.EndOfFrame);
        Sound.Advance();
        BuryTheDead();
        Views.LookAnew();
        Hooks.Visible(this);
    }

    // Process-wide state begins anew with every world, as if the game had just been started.

    /// <summary>
    /// Gives the static fields of a class their first values back in every later world:
    /// <c>static GameGlobeData() => World.Renews(typeof(GameGlobeData));</c>
    /// </summary>
    public static void Renews(Type type)
    {
        List<(FieldInfo Field, object? First)> fields = [];
        foreach (var field in type.GetFields(BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly))
            if (!field.IsLiteral && !field.IsInitOnly) fields.Add((field, field.GetValue(null)));
        OnFresh(() =>
        {
            foreach (var (field, first) in fields) field.SetValue(null, Unused(first));
        });
    }

    /// <summary>A list or table that stood in a field has been filled meanwhile, so it is replaced by an empty one.</summary>
    private static object? Unused(object? first) =>
        first is IEnumerable && first.GetType().GetConstructor(Type.EmptyTypes) is { } empty ? empty.Invoke(null) : first;
}
