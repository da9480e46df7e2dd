namespace LastOrders;

/// <summary>Sits still until a player comes too near. Then it is off along its way, and gone at the end of it.</summary>
[Heeds(Layers.PlayerRole)]
public sealed class Skittish : Component
{
    /// <summary>Its picture, which leaps as it runs.</summary>
    public required SceneObject picture;

    public required MovementAlongSpline way;
    public AudioClip? squeak;

    private const float Leaps = 4, High = 0.13f; // a second; units

    protected override void OnTriggerEnter(Collider other)
    {
        if (way.doMove || !other.Object.IsPlayerTrunk) return;
        way.doMove = true;
        SoundManager.instance.OrNull()?.playSound(squeak, Object.Position, 0.6f);
    }

    protected override void OnFrame()
    {
        if (way.doMove) picture.LocalPosition = Vector3.UnitY * (High * MathF.Abs(MathF.Sin(Time.Now * Leaps * MathF.PI)));
    }
}
