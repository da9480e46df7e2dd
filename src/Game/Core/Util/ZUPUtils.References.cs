namespace LastOrders;

/// <summary>Filling in components that nobody has set.</summary>
public static partial class ZUPUtils
{
    public static bool IsGenericNull<T>(T? reference) where T : class => !reference.Exists();

    /// <summary>True if it was empty and has been found on the owner.</summary>
    public static bool ValidateReference<T>([NotNullWhen(true)] ref T? reference, SceneObject owner) where T : class =>
        Fill(ref reference, owner.Get<T>);

    public static bool ValidateReferenceWithChildren<T>([NotNullWhen(true)] ref T? reference, SceneObject owner, bool getInactive) where T : class =>
        Fill(ref reference, () => owner.GetBelow<T>(getInactive));

    public static bool ValidateReferenceWithParent<T>([NotNullWhen(true)] ref T? reference, SceneObject owner) where T : class =>
        Fill(ref reference, owner.GetAbove<T>);

    /// <summary>True if the owner had none and got one.</summary>
    public static bool AddComponentReference<T>(ref T? reference, SceneObject owner) where T : Component, new()
    {
        if (owner.Get<T>() is { } found)
        {
            if (!reference.Exists()) reference = found;
            return false;
        }
        reference = owner.Add(new T());
        return true;
    }

    private static bool Fill<T>([NotNullWhen(true)] ref T? reference, Func<T?> find) where T : class
    {
        if (reference.Exists()) return false;
        reference = find();
        return reference is not null;
    }
}
