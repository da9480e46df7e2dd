namespace LastOrders.Engine;

/// <summary>How a value moves from 0 to 1.</summary>
public delegate float Ease(float way);

public static class Eases
{
    public static readonly Ease Linear = static t => t;
    public static readonly Ease InOutSine = static t => (1 - MathF.Cos(t * MathF.PI)) / 2;
    public static readonly Ease OutCirc = static t => MathF.Sqrt(1 - (t - 1) * (t - 1));

    /// <summary>Gently off from 0 and gently on to 1; before and after it nothing moves.</summary>
    public static float Smooth(float way)
    {
        way = Math.Clamp(way, 0, 1);
        return way * way * (3 - 2 * way);
    }

    public static readonly Ease OutBounce = static t => t switch
    {
        < 1 / 2.75f => 7.5625f * t * t,
        < 2 / 2.75f => 7.5625f * (t - 1.5f / 2.75f) * (t - 1.5f / 2.75f) + 0.75f,
        < 2.5f / 2.75f => 7.5625f * (t - 2.25f / 2.75f) * (t - 2.25f / 2.75f) + 0.9375f,
        _ => 7.5625f * (t - 2.625f / 2.75f) * (t - 2.625f / 2.75f) + 0.984375f,
    };

    public static readonly Ease InOutBounce = static t =>
        t < 0.5f ? (1 - OutBounce(1 - 2 * t)) / 2 : (1 + OutBounce(2 * t - 1)) / 2;
}

/// <summary>Values that move over game time, bound to an object: they end with it or by <see cref="StopAll"/>.</summary>
public sealed class Tween
{
    private readonly SceneObject owner;
    private readonly float seconds, delay;
    private readonly Action<float> update;
    private float elapsed;

    private Tween(SceneObject owner, float seconds, Action<float> update, float delay)
    {
        (this.owner, this.seconds, this.update, this.delay) = (owner, seconds, update, delay);
        World.Current.Tweens.Add(this);
    }

    public Ease Ease { get; set; } = Eases.Linear;

    /// <summary>Called once when the end is reached, not when it is stopped before.</summary>
    public Action? Ended { get; set; }

    public bool IsDone { get; private set; }

    public static Tween Value(SceneObject owner, float from, float to, float seconds, Action<float> update, float delay = 0) =>
        new(owner, seconds, t => update(from + (to - from) * t), delay);

    public static Tween Move(SceneObject thing, Vector3 to, float seconds, float delay = 0) =>
        Toward(thing, static t => t.Position, (t, at) => t.Position = at, to, Vector3.Lerp, seconds, delay);

    public static Tween MoveLocal(SceneObject thing, Vector3 to, float seconds, float delay = 0) =>
        Toward(thing, static t => t.LocalPosition, (t, at) => t.LocalPosition = at, to, Vector3.Lerp, seconds, delay);

    public static Tween Turn(SceneObject thing, Quaternion to, float seconds, float delay = 0) =>
        Toward(thing, static t => t.Rotation, (t, at) => t.Rotation = at, to, Quaternion.Slerp, seconds, delay);

    public static Tween TurnLocal(SceneObject thing, Quaternion to, float seconds, float delay = 0) =>
        Toward(thing, static t => t.LocalRotation, (t, at) => t.LocalRotation = at, to, Quaternion.Slerp, seconds, delay);

    public static Tween Grow(SceneObject thing, Vector3 to, float seconds, float delay = 0) =>
        Toward(thing, static t => t.LocalScale, (t, at) => t.LocalScale = at, to, Vector3.Lerp, seconds, delay);

    /// <summary>Through all points at an even speed, in straight lines.</summary>
    public static Tween Path(SceneObject thing, IReadOnlyList<Vector3> points, float seconds, float delay = 0)
    {
        float length = 0;
        for (int i = 1; i < points.Count; i++) length += Vector3.Distance(points[i - 1], points[i]);
        return new(thing, seconds, t => thing.Position = Along(points, t * length), delay);
    }

    public static void StopAll(SceneObject owner) => World.Current.Tweens.StopAll(owner);

    /// <summary>At once as if all of its time had passed.</summary>
    public static void FinishAll(SceneObject owner) => World.Current.Tweens.FinishAll(owner);

    public void Stop() => IsDone = true;

    /// <summary>From its beginning, whether it has ended or is still under way.</summary>
    public void Restart()
    {
        (elapsed, IsDone) = (0, false);
        World.Current.Tweens.Add(this);
    }

    internal bool BelongsTo(SceneObject thing) => owner == thing;

    internal void Advance(float delta)
    {
        if (owner.IsDestroyed) IsDone = true;
        if (IsDone) return;
        elapsed += delta;
        if (elapsed < delay) return;
        float way = seconds > 0 ? Math.Min(1, (elapsed - delay) / seconds) : 1;
        update(Ease(way));
        if (way < 1 || IsDone) return;
        IsDone = true;
        Ended?.Invoke();
    }

    /// <summary>Starts from wherever the thing is when the delay is over.</summary>
    private static Tween Toward<T>(SceneObject thing, Func<SceneObject, T> read, Action<SceneObject, T> write, T to,
        Func<T, T, float, T> between, float seconds, float delay) where T : struct
    {
        T? from = null;
        return new(thing, seconds, t => write(thing, between(from ??= read(thing), to, t)), delay);
    }

    private static Vector3 Along(IReadOnlyList<Vector3> points, float way)
    {
        for (int i = 1; i < points.Count; i++)
        {
            float leg = Vector3.Distance(points[i - 1], points[i]);
            if (way <= leg && leg > 0) return Vector3.Lerp(points[i - 1], points[i], way / leg);
            way -= leg;
        }
        return points[^1];
    }
}

internal sealed class TweenRunner
{
    private readonly List<Tween> tweens = [];

    public void Add(Tween tween)
    {
        if (!tweens.Contains(tween)) tweens.Add(tween);
    }

    public void StopAll(SceneObject owner)
    {
        foreach (var tween in tweens)
            if (tween.BelongsTo(owner)) tween.Stop();
    }

    public void FinishAll(SceneObject owner)
    {
        foreach (var tween in tweens.ToArray())
            if (tween.BelongsTo(owner)) tween.Advance(float.PositiveInfinity);
    }

    public void Advance(World world)
    {
        float delta = Time.Delta;
        for (int i = 0, count = tweens.Count; i < count; i++)
        {
            try { tweens[i].Advance(delta); }
            catch (Exception error)
            {
                tweens[i].Stop();
                world.Report("a tween", error);
            }
        }
        tweens.RemoveAll(static t => t.IsDone);
    }
}
