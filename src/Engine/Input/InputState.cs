using System.Text;

namespace LastOrders.Engine;

/// <summary>
/// What a world knows of the desk. Events arrive at any time and are dealt out to the game frames: a key changes at most
/// once a frame, so that the shortest tap is still seen, and so is a release between two presses.
/// </summary>
internal sealed class InputState
{
    private const float MeantPush = 0.6f; // no stick lies so far aside by itself

    private readonly Queue<(Key Key, bool Down)> events = new();
    private readonly bool[] held = new bool[Enum.GetValues<Key>().Length];
    private readonly int[] changed = new int[Enum.GetValues<Key>().Length];
    private readonly float[] axes = new float[Enum.GetValues<PadAxis>().Length];
    private readonly StringBuilder typing = new();
    private Vector2 mouseArriving;
    private float wheelArriving;
    private int frame = 1;

    public Vector2 MouseMove { get; private set; }
    public float Wheel { get; private set; }
    public string Typed { get; private set; } = "";
    public Vector2 Pointer { get; set; }
    public bool CursorLocked { get; set; }
    public bool IsPadInUse { get; private set; }

    public float this[PadAxis axis]
    {
        get => axes[(int)axis];
        set
        {
            axes[(int)axis] = float.IsFinite(value) ? Math.Clamp(value, -1, 1) : 0;
            if (MathF.Abs(axes[(int)axis]) > MeantPush) IsPadInUse = true;
        }
    }

    public void Post(Key key, bool down) => events.Enqueue((key, down));
    public void MoveMouse(Vector2 pixels) => mouseArriving += pixels;
    public void Scroll(float steps) => wheelArriving += steps;
    public void Type(Rune letter) => typing.Append(letter.ToString());

    public bool IsHeld(Key key) => held[(int)key];
    public bool WentDown(Key key) => held[(int)key] && changed[(int)key] == frame;
    public bool WentUp(Key key) => !held[(int)key] && changed[(int)key] == frame;

    /// <param name="behind">
    /// Frames' worth of time that has passed already and will be played after this one. Their part of the mouse's way is left to
    /// them: else the view would turn in jerks whenever a picture holds two frames.
    /// </param>
    public void BeginFrame(float behind)
    {
        frame++;
        for (int left = events.Count; left > 0; left--)
        {
            var next = events.Dequeue();
            int key = (int)next.Key;
            if (changed[key] == frame) events.Enqueue(next);
            else if (held[key] != next.Down)
            {
                (held[key], changed[key]) = (next.Down, frame);
                IsPadInUse = next.Key >= Key.PadSouth;
            }
        }
        MouseMove = mouseArriving / (1 + behind);
        mouseArriving -= MouseMove;
        (Wheel, wheelArriving) = (wheelArriving, 0);
        if (typing.Length > 0 || Typed != "") Typed = typing.ToString();
        typing.Clear();
    }

    /// <summary>For when the window loses the focus: no release will arrive for what is held now.</summary>
    public void ReleaseAll()
    {
        events.Clear();
        typing.Clear();
        for (int i = 0; i < held.Length; i++)
            if (held[i]) Post((Key)i, false);
        Array.Clear(axes);
    }
}
