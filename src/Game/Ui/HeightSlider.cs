namespace LastOrders;

/// <summary>Lets the player choose how tall he is, in centimetres. There are several of these, and all show the same.</summary>
public sealed class HeightSlider : Component
{
    private const float Smallest = 120, PerPoint = 1.2f; // centimetres at 0, and for each point of the setting
    private const float HeldAfter = 0.4f, Pace = 0.06f; // seconds until an arrow that is held goes on by itself, and from point to point

    /// <summary>Whoever wants to be taller presses up as soon as right.</summary>
    internal static readonly Key[] Taller = [Key.Right, Key.Up, Key.PadRight, Key.PadUp], Smaller = [Key.Left, Key.Down, Key.PadLeft, Key.PadDown];

    public ValueTextTranslator? label;

    private Slider slider = null!;
    private float? next; // when the arrow goes on that has moved it

    protected override void OnCreated()
    {
        slider = Get<Slider>()!;
        (slider.low, slider.high, slider.presses) = (0, 100, 100);
        slider.Changed.Add(Tell);
        slider.Settled.Add(height =>
        {
            if (PlayerBip.Local?.heightController.OrNull() is { } body) body.UpdateOffsetAndResizePuppet((int)height);
            else GameGlobeData.SetPlayerHeight((int)height); // the player has no body yet
            if (Arrow != 0) next ??= Time.RealNow + HeldAfter;
        });
    }

    protected override void OnEnabled()
    {
        GameEventPublisher.HeightChanged += Follow;
        Follow();
    }

    protected override void OnDisabled() => GameEventPublisher.HeightChanged -= Follow;

    protected override void OnFrame()
    {
        if (Arrow == 0) next = null;
        else if (Time.RealNow >= next)
        {
            next = Time.RealNow + Pace;
            slider.Step(Arrow);
        }
    }

    private static int Arrow => (Taller.Any(Input.IsHeld) ? 1 : 0) - (Smaller.Any(Input.IsHeld) ? 1 : 0);

    private void Follow()
    {
        slider.Value = GameGlobeData.GetPlayerHeight();
        Tell(slider.Value);
    }

    private void Tell(float height)
    {
        if (label is not null) label.Value = (int)MathF.Round(Smallest + PerPoint * height);
    }
}
