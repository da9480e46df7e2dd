namespace LastOrders.Engine;

/// <summary>One of the pads that are plugged in, as it is now. The player's own also counts among his keys: see <see cref="Input"/>.</summary>
public sealed class Gamepad
{
    private readonly HashSet<Key> held = [];
    private readonly float[] axes = new float[Enum.GetValues<PadAxis>().Length];

    public float this[PadAxis axis]
    {
        get => axes[(int)axis];
        set => axes[(int)axis] = float.IsFinite(value) ? Math.Clamp(value, -1, 1) : 0;
    }

    public bool IsHeld(Key key) => held.Contains(key);

    public void Set(Key key, bool isDown)
    {
        if (isDown) held.Add(key);
        else held.Remove(key);
    }

    /// <summary>Pulled out, or run empty.</summary>
    public void Release()
    {
        held.Clear();
        Array.Clear(axes);
    }
}
