namespace LastOrders;

/// <summary>Lets the player choose how tall he is, in centimetres. There are several of these, and all show the same.</summary>
public sealed class HeightSlider : Component
{
    private const float Smallest = 120, PerPoint = 1.2f; // centimetres at 0, and for each point of the setting

    public ValueTextTranslator? label;

    private Slider slider = null!;

    protected override void OnCreated()
    {
        slider = Get<Slider>()!;
        (slider.low, slider.high) = (0, 100);
        slider.Changed.Add(Tell);
        slider.Settled.Add(static height =>
        {
            if (PlayerBip.Local?.heightController.OrNull() is { } body) body.UpdateOffsetAndResizePuppet((int)height);
            else GameGlobeData.SetPlayerHeight((int)height); // he has no body yet
        });
    }

    protected override void OnEnabled()
    {
        GameEventPublisher.HeightChanged += Follow;
        Follow();
    }

    protected override void OnDisabled() => GameEventPublisher.HeightChanged -= Follow;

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
