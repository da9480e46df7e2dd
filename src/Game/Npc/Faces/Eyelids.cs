namespace LastOrders;

/// <summary>Among the shapes of every face of the cast.</summary>
public static class Eyelids
{
    private const int Left = 5, Right = 6;

    /// <summary>Both eyes, shut or open.</summary>
    public static void SetEyesShut(this SkinView face, bool shut)
    {
        face.SetShape(Left, shut ? 1 : 0);
        face.SetShape(Right, shut ? 1 : 0);
    }
}
