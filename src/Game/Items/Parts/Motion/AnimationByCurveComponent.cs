namespace LastOrders;

/// <summary>Moves something to and fro, or round and round, along drawn curves: one for each axis, from 0 to 1 and back.</summary>
public abstract class AnimationByCurveComponent : ItemComponent
{
    public Func<float, float>? xAxis, yAxis, zAxis;

    /// <summary>Unset, the component's own object.</summary>
    public SceneObject? targetObject;

    /// <summary>Seconds for one pass; and then back again, or from the start.</summary>
    public float timeScaleMovement = 1;
    public bool repeatInverted = true, doOnce;

    /// <summary>All peers see it at the same place.</summary>
    public bool useNetworkTime, OnlyHostAuthority;

    private float currentTime;

    protected SceneObject Target => targetObject ??= Object;

    protected override void OnFrame()
    {
        if (OnlyHostAuthority && IsGuest) return;
        float passes = (useNetworkTime ? ZUPUtils.GetRealTimeSinceStart() : currentTime) / timeScaleMovement, way = passes % 1;
        if (repeatInverted && (int)passes % 2 == 1) way = 1 - way;
        if (doOnce && passes >= 1) Enabled = false;
        else RunAnimation(new(xAxis?.Invoke(way) ?? 0, yAxis?.Invoke(way) ?? 0, zAxis?.Invoke(way) ?? 0));
        currentTime += Time.Delta;
    }

    protected abstract void RunAnimation(Vector3 at);
}

/// <summary>Moves it from its place, by as much as the curves say, along its own axes.</summary>
public sealed class MoveAnimationByCurveComponent : AnimationByCurveComponent
{
    private Vector3 startPos;

    protected override void OnCreated()
    {
        base.OnCreated();
        startPos = Target.LocalPosition;
    }

    protected override void RunAnimation(Vector3 at) => Target.LocalPosition = startPos + Vector3.Transform(at, Target.LocalRotation);
}

/// <summary>Turns it by degrees around x, y and z.</summary>
public sealed class RotateAnimationByCurveComponent : AnimationByCurveComponent
{
    /// <summary>Adds to the turn in every frame, instead of setting it.</summary>
    public bool incrementCurrentRotation;

    private Quaternion startRot;

    protected override void OnCreated()
    {
        base.OnCreated();
        startRot = Target.LocalRotation;
    }

    protected override void RunAnimation(Vector3 at)
    {
        at *= MathF.PI / 180;
        var turn = Quaternion.CreateFromYawPitchRoll(at.Y, at.X, at.Z);
        Target.LocalRotation = (incrementCurrentRotation ? Target.LocalRotation : startRot) * turn;
    }
}
