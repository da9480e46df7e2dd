namespace LastOrders;

/// <summary>Small things that every part of the game needs. Routines that it returns are started on a component of the caller's choice.</summary>
public static partial class ZUPUtils
{
    /// <summary>Waits once, a frame unless something else is said, and then acts.</summary>
    public static IEnumerator<Wait> MethodAfter(Action? action, Wait wait = default)
    {
        yield return wait;
        action?.Invoke();
    }

    /// <summary>Acts in every frame of some game seconds, and calls the end one frame later.</summary>
    public static IEnumerator<Wait> MethodLoop(Action action, Action? onFinished, float duration)
    {
        for (float t = 0; t < 1;)
        {
            t += Time.Delta / duration;
            action();
            yield return Wait.Frame;
        }
        onFinished?.Invoke();
    }

    /// <summary>Acts now and in every frame until it is stopped.</summary>
    public static IEnumerator<Wait> MethodLoop(Action action)
    {
        while (true)
        {
            action();
            yield return Wait.Frame;
        }
    }

    /// <summary>Takes a value from one scale to another, also beyond its ends.</summary>
    public static float Remap(float value, float from1, float to1, float from2, float to2) =>
        (value - from1) / (to1 - from1) * (to2 - from2) + from2;

    /// <summary>An angle in degrees, from 0 up to, but not including, 360.</summary>
    public static float Clamp360(float eulerAngles)
    {
        float angle = eulerAngles % 360;
        return angle < 0 ? angle + 360 : angle;
    }

    /// <summary>Hangs a thing exactly onto another.</summary>
    public static void ResetTransform(SceneObject target, SceneObject? parent)
    {
        target.SetParent(parent);
        (target.LocalScale, target.LocalPosition, target.LocalRotation) = (Vector3.One, Vector3.Zero, Quaternion.Identity);
    }

    /// <summary>The first active object of this name, the given one included.</summary>
    public static SceneObject? FindInChildren(SceneObject obj, string name)
    {
        if (obj.Name == name) return obj;
        foreach (var child in obj.Children)
            if (child.ActiveSelf && FindInChildren(child, name) is { } found) return found;
        return null;
    }

    /// <summary>Where a thing must be so that the point on it lies exactly in a socket.</summary>
    public static void GetBaseItemSnappingPosition(SceneObject socketToSnapTo, SceneObject targetRoot, SceneObject targetAttachPoint,
        out Vector3 targetPosition, out Quaternion targetRotation)
    {
        var turn = socketToSnapTo.Rotation * Quaternion.Conjugate(targetAttachPoint.Rotation);
        targetRotation = Quaternion.Normalize(turn * targetRoot.Rotation);
        targetPosition = socketToSnapTo.Position + Vector3.Transform(targetRoot.Position - targetAttachPoint.Position, turn);
    }

    /// <summary>The clock that all peers of a game share.</summary>
    public static float GetRealTimeSinceStart() => Time.RealNow;

    public static int GetNumOfConnections() => ConduitUtils.GetNumConnections();

    public static bool LayerMaskContainsLayer(uint mask, int layer) => (mask & (1u << layer)) != 0;
    public static bool InLayerMask(SceneObject obj, uint mask) => LayerMaskContainsLayer(mask, obj.Layer);

    /// <summary>Every bit of the binding is in the mask. Nothing is in an empty mask.</summary>
    public static bool BindingIsInMask<T>(T targetBinding, T bindingMask) where T : struct, Enum =>
        !bindingMask.Equals(default(T)) && bindingMask.HasFlag(targetBinding);

    public static bool HasBinding<T>(T targetBinding, IReadOnlyCollection<T>? bindings) => bindings?.Contains(targetBinding) == true;

    public static void IgnoreCollisionBetweenColliderArray(IEnumerable<Collider> primaryColliders, IEnumerable<Collider> secondaryColliders, bool value)
    {
        foreach (var a in primaryColliders)
            foreach (var b in secondaryColliders) Physics.Ignore(a, b, value);
    }

    /// <summary>Within one set.</summary>
    public static void IgnoreCollisionBetweenColliderArray(IEnumerable<Collider> colliders, bool value)
    {
        var set = colliders as IReadOnlyList<Collider> ?? [.. colliders];
        for (int i = 0; i < set.Count; i++)
            for (int j = i + 1; j < set.Count; j++) Physics.Ignore(set[i], set[j], value);
    }
}
