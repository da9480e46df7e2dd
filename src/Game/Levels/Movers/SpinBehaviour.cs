namespace LastOrders;

/// <summary>Turns something: on and on, or once to where it then stays.</summary>
public sealed class SpinBehaviour : Component
{
    public bool playOnStart = true, loop = true;

    /// <summary>Degrees about each of the host's own axes for each of 72 pictures a second, and a factor on them.</summary>
    public Vector3 axis = Vector3.UnitY;
    public float speed = 1;

    /// <summary>What it turns; unset, its own object.</summary>
    public SceneObject? host;

    /// <summary>For a single turn: who already stands as the host shall, how many seconds it takes, and how it gets there.</summary>
    public SceneObject? endRotation;
    public float duration = 1;
    public Ease easeType = Eases.InOutSine;

    private Tween? turning;
    private bool isStarted, isThere;

    public void StartSpinRoutine()
    {
        isStarted = true;
        if (loop || isThere || turning is { IsDone: false }) return;
        turning = Tween.TurnLocal(host!, endRotation!.LocalRotation, duration);
        turning.Ease = easeType;
        turning.Ended = () => isThere = true;
    }

    protected override void OnCreated() => host ??= Object;

    protected override void OnStart()
    {
        if (playOnStart) StartSpinRoutine();
    }

    /// <summary>A turn that was broken off goes on from where it stopped.</summary>
    protected override void OnEnabled()
    {
        if (isStarted) StartSpinRoutine();
    }

    protected override void OnDisabled() => turning?.Stop();

    protected override void OnFrame()
    {
        if (!isStarted || !loop) return;
        var turn = axis * float.DegreesToRadians(speed * World.FramesPerSecond * Time.Delta);
        host!.LocalRotation = Quaternion.Normalize(host.LocalRotation * Quaternion.CreateFromYawPitchRoll(turn.Y, turn.X, turn.Z));
    }
}
