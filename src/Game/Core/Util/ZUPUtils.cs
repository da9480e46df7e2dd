namespace LastOrders;

/// <summary>Small things that every part of the game needs. Routines that it returns are started on a component of the caller's choice.</summary>
public static class ZUPUtils
{
    /// <summary>Waits once, a frame unless something else is said, and then acts.</summary>
    public static IEnumerator<Wait> MethodAfter(Action? action, Wait wait = default)
    {
        yield return wait;
        action?.Invoke();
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
    public static float GetRealTimeSinceStart() => GameGlobeData.isNetwork ? Conduit.ServerTime : Time.RealNow;

    /// <summary>How many guests are here; a guest has none.</summary>
    public static int GetNumOfConnections() => Conduit.IsHost ? ConduitUtils.GetNumConnections() : 0;

    public static bool LayerMaskContainsLayer(uint mask, int layer) => (mask & (1u << layer)) != 0;
    public static bool InLayerMask(SceneObject obj, uint mask) => LayerMaskContainsLayer(mask, obj.Layer);

    public static void IgnoreCollisionBetweenColliderArray(IEnumerable<Collider> primaryColliders, IEnumerable<Collider> secondaryColliders, bool value)
    {
        foreach (var a in primaryColliders)
            foreach (var b in secondaryColliders) Physics.Ignore(a, b, value);
    }

    /// <summary>Keeps an effect away from a patron for a while. It takes itself off its owner's list when the time is up.</summary>
    public sealed class CharacterDelay
    {
        private EnemyBip? _enemyBip;

        public CharacterDelay(EnemyBip enemyBip, float delay, List<CharacterDelay> characterDelays, bool disableMaxVelocity)
        {
            _enemyBip = enemyBip;
            if (disableMaxVelocity) enemyBip.SetUseCwRigidbodiesVelocityLimit(false);
            GameManager.instance.OrNull()?.Run(MethodAfter(End, Wait.Seconds(delay)));

            void End()
            {
                characterDelays.Remove(this);
                if (disableMaxVelocity) _enemyBip.OrNull()?.SetUseCwRigidbodiesVelocityLimit(true);
                _enemyBip = null;
            }
        }

        public EnemyBip? GetEnemyBip() => _enemyBip;
    }

    public static bool HasEnemyBipInCharacterDelays(EnemyBip enemyBip, List<CharacterDelay> characterDelays) =>
        characterDelays.Exists(delay => delay.GetEnemyBip() == enemyBip);

    // How fast something moves, judged from where it was.

    /// <summary>Below this, a turn is too small to be measured: 1 - 2^-11.</summary>
    private const float AlmostStill = 0.99951171875f;

    public static Vector3 GetTransformVelocity(Vector3 thisFramePosition, Vector3 previousFramePosition, float dt) =>
        (thisFramePosition - previousFramePosition) / dt;

    /// <summary>Radians a second about each axis.</summary>
    public static Vector3 GetTransformAngularVelocity(Quaternion previousFrameRotation, Quaternion thisFrameRotation, float dt)
    {
        var turn = thisFrameRotation * Quaternion.Inverse(previousFrameRotation);
        float w = MathF.Abs(turn.W);
        if (!(w <= AlmostStill)) return Vector3.Zero;
        float half = MathF.Acos(w);
        var velocity = new Vector3(turn.X, turn.Y, turn.Z) * (2 * half / (MathF.Sin(half) * dt)) * (turn.W < 0 ? -1 : 1);
        return float.IsNaN(velocity.X + velocity.Y + velocity.Z) ? Vector3.Zero : velocity;
    }

    /// <summary>The slope of the straight line that fits the points best: over times and positions, the speed.</summary>
    public static Vector3 GetPredictedVariation(IReadOnlyList<float> xVals, IReadOnlyList<Vector3> yVals, int inclusiveStart, int exclusiveEnd)
    {
        int n = exclusiveEnd - inclusiveStart;
        float sumX = 0, sumXX = 0;
        Vector3 sumY = default, sumXY = default;
        for (int i = inclusiveStart; i < exclusiveEnd; i++)
        {
            float x = xVals[i] - xVals[inclusiveStart]; // late in a night, squares of plain times would drown the differences
            sumX += x;
            sumXX += x * x;
            sumY += yVals[i];
            sumXY += x * yVals[i];
        }
        return (sumXY - sumX * sumY / n) / (sumXX - sumX * sumX / n);
    }
}
