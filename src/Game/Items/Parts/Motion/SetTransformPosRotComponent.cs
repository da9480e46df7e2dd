namespace LastOrders;

/// <summary>Takes something through a row of places, one each time it is asked: drawers, gears, a lid.</summary>
public sealed class SetTransformPosRotComponent : ItemComponent
{
    /// <param name="At">Below its parent.</param>
    /// <param name="Speed">m/s, and a hundredth of it in degrees; 0 is there at once.</param>
    public readonly record struct Step(Vector3 At, Quaternion Turn, float Speed = 0);

    public Step[] steps = [];
    public SceneObject? targetTransform;

    /// <summary>Deaf until it has arrived.</summary>
    public bool waitForStepEnding;

    private Tween? moving, turning;

    public int currentStep { get; private set; }
    private bool IsBusy => waitForStepEnding && moving is { IsDone: false };

    public override void ActivateComponent(object? target)
    {
        base.ActivateComponent(target);
        ExecuteStep();
    }

    public void ExecuteStep()
    {
        if (steps.Length == 0 || IsBusy) return;
        moving?.Stop();
        turning?.Stop();
        var (thing, step) = (targetTransform ?? Object, steps[currentStep]);
        float seconds = step.Speed > 0 ? Vector3.Distance(thing.LocalPosition, step.At) / step.Speed : 0;
        moving = Tween.MoveLocal(thing, step.At, seconds);
        turning = Tween.TurnLocal(thing, step.Turn, seconds);
    }
}
