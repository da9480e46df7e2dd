namespace LastOrders;

/// <summary>Lets a figure play a movement, or leaves it a number, for as long as it is on. Then that is as before.</summary>
public sealed class AnimationTriggerComponent : ItemComponent
{
    public enum ParameterType { None, Float, Trigger }

    public ParameterType parameterType;

    /// <summary>Of the movement, or of the number; "Speed" is how fast it plays.</summary>
    public string parameterName = "";
    public float floatValue;
    public Animator? animator;

    /// <summary>Seconds of the movement that are left out.</summary>
    public float startsAt;

    /// <summary>Raised when the movement has played to its end.</summary>
    public ActivationEventType? onFinishedActivationEvent;

    private float _previousFloatValue;

    public override void ActivateComponent(bool fromNetwork)
    {
        if (animator.OrNull() is { } figure)
        {
            if (parameterType == ParameterType.Trigger) figure.Play(parameterName, time: startsAt);
            if (parameterType == ParameterType.Float && !isActivated) (_previousFloatValue, Number) = (Number, floatValue);
            if (onFinishedActivationEvent is { } type) GameManager.instance.OrNull()?.Run(TellWhenOver(figure, type));
        }
        base.ActivateComponent(fromNetwork);
    }

    public override void DeactivateComponent(bool fromNetwork)
    {
        if (isActivated && parameterType == ParameterType.Float && animator.Exists()) Number = _previousFloatValue;
        base.DeactivateComponent(fromNetwork);
    }

    private float Number
    {
        get => parameterName == "Speed" ? animator!.Speed : animator!.GetFloat(parameterName);
        set
        {
            if (parameterName == "Speed") animator!.Speed = value;
            else animator!.SetFloat(parameterName, value);
        }
    }

    private IEnumerator<Wait> TellWhenOver(Animator figure, ActivationEventType type)
    {
        yield return Wait.Until(() => !figure.Exists() || figure.State != "");
        if (figure.Exists() && Movements.All.Find(figure.State) is { } clip) yield return Wait.Seconds(clip.Seconds - startsAt);
        Raise(type);
    }
}
