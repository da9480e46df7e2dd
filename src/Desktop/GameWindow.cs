using Raylib_cs;

namespace LastOrders.Desktop;

/// <summary>The window: it passes time and input on to the game, and shows its pictures until somebody closes it.</summary>
internal sealed class GameWindow : IDisposable
{
    private const double LongestFrame = 0.1;      // seconds that are played at once
    private const double LongestStart = 10;       // seconds; somebody may read a greeting
    private const int FirstPictures = 20;         // of a place: they need much that is new
    private const int FilmStep = 10;              // pictures; six a second are enough to see a movement
    private const int WarmUp = 8;                 // pictures until light, shadow and edges have settled

    private readonly Options options;
    private readonly Pace pace = new(Renderer.BestQuality);
    private Renderer renderer;
    private readonly Desk desk = new();
    private readonly PadMotors motors = new();
    private readonly Action lookAtEvents;
    private readonly Awake awake = new();
    private Developer? developer;
    private bool hadFocus = true, isFull;
    private int picturesOfPlace;
    private double breathedAt;

    /// <summary>The first place is shown: until then, whatever can wait would only be in the way.</summary>
    public event Action? Settled;

    private GameWindow(Options options)
    {
        this.options = options;
        renderer = new Renderer(options.Quality ?? pace.Quality);
        lookAtEvents = () =>
        {
            Raylib.PollInputEvents();
            desk.Read();
        };
    }

    /// <summary>Null, with one line that says why, where there is no display or no OpenGL 3.3.</summary>
    public static GameWindow? Open(Options options)
    {
        if (Display.Problem() is { } problem)
        {
            Console.Error.WriteLine(problem);
            return null;
        }
        Raylib.SetTraceLogLevel(TraceLogLevel.None);
        Raylib.SetConfigFlags(ConfigFlags.ResizableWindow | ConfigFlags.VSyncHint);
        // raylib, too, saves a picture on F12, in the folder where it was started: not among the player's things.
        string here = Environment.CurrentDirectory;
        Environment.CurrentDirectory = Path.GetTempPath();
        Raylib.InitWindow(options.Size.Width, options.Size.Height, "Last Orders");
        Display.LetGo();
        Environment.CurrentDirectory = here;
        if (!Raylib.IsWindowReady() || !Renderer.Connect())
        {
            Console.Error.WriteLine(Display.NoOpenGl);
            return null;
        }
        Raylib.SetExitKey(KeyboardKey.Null);
        Raylib.SetWindowMinSize(320, 180);
        if (options.At is var (x, y)) Raylib.SetWindowPosition(x, y);
        Raylib.SetTargetFPS(Math.Max(60, Raylib.GetMonitorRefreshRate(Raylib.GetCurrentMonitor())));
        return new GameWindow(options);
    }

    public void Play(World world)
    {
        double before = Raylib.GetTime();
        var script = options.Script;
        for (int picture = 1; !Raylib.WindowShouldClose() && !world.LeavingAsked && script is not { IsOver: true, Stays: false }; picture++)
        {
            TellWhenSettled();
            TellFocus(world);
            desk.Read();
            lookAtEvents(); // once more: only now is it known which clicks the window has missed
            double now = Raylib.GetTime();
            // A scripted run gets even steps, so that the same number of pictures shows the same moment on any machine.
            world.Advance(options.IsScripted ? 1 / 60.0 : now - before, LongestFrame);
            motors.Follow(TrackedDevice.Current, now);
            awake.Keep(now);
            double passed = now - before;
            before = now;
            if (options.Hurries && !IsSaved(picture))
            {
                if (GameGlobeData.isLoading || !options.IsScripted) Thread.Sleep(10); // files take their time, and a script counts on it
                continue;
            }
            Show(world, passed, picture);
            if (picture == options.Frames) break;
        }
        developer?.Sum(renderer);
        world.Quit();
    }

    private bool IsFilmed(int picture) => options.Film is not null && picture % FilmStep == 0;

    /// <summary>It is kept, or the light settles in it for one that is.</summary>
    private bool IsSaved(int picture) =>
        IsFilmed(picture) || options.Script?.NeedsPictures == true || options.Frames > 0 && picture >= options.Frames - WarmUp;

    private void Show(World world, double passed, int picture)
    {
        if (!options.IsScripted && !GameGlobeData.isLoading) pace.Tell((float)passed, renderer.Quality);
        Thrift.Tell((float)passed);
        FollowSettings();
        if (GameGlobeData.debugMode) developer ??= new Developer(); // the phone's back room has that key, too
        developer?.Sketch(desk);
        Raylib.BeginDrawing();
        renderer.Draw(world, Raylib.GetRenderWidth(), Raylib.GetRenderHeight());
        developer?.ShowTimes(passed, renderer.DrawCalls);
        if (picture == options.Frames && options.Shot is { } file) Screenshot.Save(file);
        if (IsFilmed(picture)) Screenshot.Save(Path.Combine(options.Film!, $"{picture:00000}.png"));
        if (options.Script?.TakeShot() is { } wanted) Screenshot.Save(wanted);
        if (desk.WasTapped(KeyboardKey.F12)) Screenshot.Save();
        if (desk.WasTapped(KeyboardKey.F11)) ScreenSettings.IsFull = !ScreenSettings.IsFull;
        desk.ForgetTaps();
        renderer.WaitForPicture(lookAtEvents);
        Raylib.EndDrawing();
    }

    /// <summary>In the middle of long work. Whoever closes the window doesn't wait for a place that he won't see.</summary>
    public void Breathe()
    {
        const double Pause = 0.05; // seconds
        if (Raylib.GetTime() - breathedAt < Pause) return;
        breathedAt = Raylib.GetTime();
        lookAtEvents();
        if (!Raylib.WindowShouldClose() && !World.Current.LeavingAsked) return;
        World.Current.Quit();
        Preferences.Save();
        Environment.Exit(0);
    }

    public void Dispose()
    {
        motors.Dispose();
        renderer.Dispose();
        Raylib.CloseWindow();
    }

    /// <summary>What was asked for when the program was started comes first, then what the player has chosen, then what the computer can do.</summary>
    private void FollowSettings()
    {
        var quality = options.Quality ?? ScreenSettings.Quality ?? pace.Quality;
        ScreenSettings.Now = quality;
        if (quality != renderer.Quality)
        {
            renderer.Dispose();
            renderer = new Renderer(quality);
        }
        renderer.Scale = ScreenSettings.Scale ?? pace.Scale;
        if (ScreenSettings.IsFull != isFull) Raylib.ToggleBorderlessWindowed();
        isFull = ScreenSettings.IsFull;
    }

    private void TellWhenSettled()
    {
        bool isThere = GameManager.instance.Exists() && !GameGlobeData.isLoading || Time.RealNow > LongestStart;
        if (isThere && ++picturesOfPlace == FirstPictures) Settled?.Invoke();
    }

    private void TellFocus(World world)
    {
        bool hasFocus = Raylib.IsWindowFocused();
        if (hasFocus == hadFocus || options.IsScripted) return;
        hadFocus = hasFocus;
        world.Focus(hasFocus);
        if (!hasFocus) Input.ReleaseAll();
    }
}
