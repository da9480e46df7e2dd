namespace LastOrders.Engine;

/// <summary>
/// What a camera sees, for a <see cref="PictureView"/>: screens, mirrors, photographs. It is drawn only while somebody can
/// see it, and never more than one of them in a picture of the game, however many there are.
/// </summary>
public sealed class LivePicture(string name, int width, int height) : Picture(name, width, height, [])
{
    /// <summary>Seconds between two images; 0 as often as its turn comes.</summary>
    public float pause = 0.125f;

    /// <summary>The game's picture in which it was last on a panel in sight.</summary>
    internal int SeenIn { get; set; } = -1;

    /// <summary>Real seconds.</summary>
    internal double DrawnAt { get; set; } = double.NegativeInfinity;
}
