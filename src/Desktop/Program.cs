using System.Runtime.InteropServices;
using LastOrders;
using LastOrders.Content;
using LastOrders.Desktop;
using LastOrders.Rehearsals;

if (Options.Read(args, out int code) is not { } options) return code;

int errors = 0;
var write = Log.Writer;
Log.Writer = (level, line) =>
{
    if (level == LogLevel.Error) Interlocked.Increment(ref errors);
    try { write(level, line); }
    catch (IOException) { } // its terminal has been closed; the game goes on
};

static void Compile() => Precompiler.Start(typeof(World).Assembly, typeof(GameManager).Assembly, typeof(StartUp).Assembly, typeof(Jitter2.World).Assembly);
bool isAhead = Precompiler.FollowLastStart(Path.GetDirectoryName(Path.GetFullPath(options.Profile))!);
if (!isAhead) Compile();
using var window = GameWindow.Open(options);
if (window is null) return 1;

Preferences.Open(options.Profile);
Faces.Open();
if (options.Name is { } name) Preferences.Set(MultiplayerManager.NameKey, name);
using var world = new World(options.Seed ?? (options.IsScripted ? 1 : Environment.TickCount)) { HasWindow = true, Breathe = window.Breathe };

// The system shuts down, or somebody ends the program from outside: it closes like its window, with everything saved.
void Leave(PosixSignalContext signal) => signal.Cancel = !world.LeavingAsked && (world.LeavingAsked = true);
using var ended = PosixSignalRegistration.Create(PosixSignal.SIGTERM, Leave);
using var interrupted = PosixSignalRegistration.Create(PosixSignal.SIGINT, Leave);
using var hungUp = PosixSignalRegistration.Create(PosixSignal.SIGHUP, Leave);

using var sound = new SoundDevice(AudioMixer.Master);
if (sound.IsOpen) Sounds.Prepare();
Microphone.Open = Microphone.OfSystem;
Clipboard.Copy = Raylib_cs.Raylib.SetClipboardText;
SceneTable.Register();
(SetupManager.IsWanted, GameGlobeData.debugMode) = (options.ShowsGreeting || options.IsPlainStart && !SetupManager.WasGreeted, options.IsDeveloper);
if (options.Script is { } script) Scenes.KeepAcrossScenes(new SceneObject("script", script));
Lobby.Points = me => MeetingPoints.For(me, options.Service);
if (options.Host is { } port) Conduit.Open = Lobby.Lines(port);
if (options.Join is { } where) StartUp.Meet(MultiplayerManager.RoadTo(where), Venues.Find(options.Scene)?.Scene ?? GameScene.MainMenu);
else if (options.Host is not null) StartUp.Meet(MultiplayerManager.StartMultiplayer, Venues.Find(options.Scene)?.Scene ?? GameScene.MainMenu);
else if (options.Show.Length > 0) Showroom.Open(options.Show);
else if (options.Scene is { } scene) StartUp.Open(scene);
else Scenes.Load("splash");
if (options.Look is [var x, var y, var z, var yaw, var pitch]) FreeCamera.Place(new Vector3(x, y, z), yaw, pitch);
if (options.Rehearsal is { } rehearsal) Scenes.KeepAcrossScenes(new SceneObject("rehearsal", rehearsal));
if (isAhead) window.Settled += Compile;
window.Play(world);
Preferences.Save();
return errors > 0 ? 3 : 0;
