namespace LastOrders;

/// <summary>The room sways. It begins and ends gently, and only for those who want it (<see cref="PauseMenu.CameraSways"/>).</summary>
public sealed class DrunkEffect : Component
{
    private const float SecondsToFull = 2.5f;

    private float level;

    public bool IsOn { get; set; }

    protected override void OnLateFrame()
    {
        bool wanted = IsOn && PauseMenu.CameraSways;
        level = Math.Clamp(level + Time.Delta / (wanted ? SecondsToFull : -SecondsToFull), 0, 1);
        float t = Time.Now, strength = level * level * (3 - 2 * level);
        // three slow waves that never meet in the same way
        Object.LocalRotation = Quaternion.CreateFromYawPitchRoll(
            strength * (0.09f * MathF.Sin(t * 0.83f) + 0.04f * MathF.Sin(t * 1.9f)),
            strength * 0.06f * MathF.Sin(t * 1.31f + 1),
            strength * (0.14f * MathF.Sin(t * 0.61f) + 0.05f * MathF.Sin(t * 1.57f)));
    }
}
