namespace LastOrders;

/// <summary>A radio's volume: turns with the hand that holds it.</summary>
public sealed class Clasp_Dial : Component
{
    /// <summary>Degrees that its upper side may be from where its right side was at first.</summary>
    public float clampAngle = 30;

    public GrabbableEntity? grabbableEntity;
    public Collider? collider;
    public BoomboxPlayer? boombox;
    public JukeboxPlayer? jukeBoxPlayer;

    /// <summary>The radio's own, which would hold it fast.</summary>
    public Collider[] collidersInPrefab = [];

    /// <summary>Its front is the side of −z.</summary>
    public bool isBehind;

    private float _initialRot, _lastHandFrame;
    private Vector3 _clampDirection;
    private GameManager? _gameManager;

    /// <summary>Degrees about its own axis: clockwise for whoever stands before it.</summary>
    private float Roll
    {
        get => Clockwise * float.RadiansToDegrees(2 * MathF.Atan2(Object.LocalRotation.Z, Object.LocalRotation.W));
        set => Object.LocalRotation = Quaternion.CreateFromAxisAngle(Vector3.UnitZ, Clockwise * float.DegreesToRadians(value));
    }

    private int Clockwise => isBehind ? -1 : 1;

    protected override void OnStart()
    {
        _gameManager = GameManager.instance.OrNull();
        _clampDirection = Object.Right;
        _initialRot = ZUPUtils.Clamp360(Roll);
        if (grabbableEntity.Exists()) grabbableEntity.OnGrabbedEntity += () => _lastHandFrame = HandTurn;
        if (!collider.Exists()) return;
        foreach (var own in collidersInPrefab) Physics.Ignore(own, collider, true);
        Run(LetHandsThrough());
    }

    protected override void OnFrame()
    {
        if (grabbableEntity is not { IsGrabbed: true }) return;
        Rotate();
        float volume = Math.Max(0, ZUPUtils.Remap(ZUPUtils.Remap(-_initialRot - ZUPUtils.Clamp360(Roll), 0, 360, 0, 1), -1, -0.5f, 1, 0));
        jukeBoxPlayer.OrNull()?.ChangeVolume(volume);
        boombox.OrNull()?.ChangeVolume(volume);
    }

    /// <summary>Degrees about the dial's axis. It is asked of what moves the hand: the hand that is seen turns with the dial.</summary>
    private float HandTurn
    {
        get
        {
            if (grabbableEntity!.GetCurrentEntityGrabber().OrNull() is not { } hand) return _lastHandFrame;
            var turn = (hand.GetPlayerControllerNetworkPoint().OrNull()?.Object ?? hand.Object).Rotation;
            var up = Vector3.Transform(Vector3.Transform(Vector3.UnitY, turn), Quaternion.Conjugate(Object.Parent!.Rotation));
            return Clockwise * float.RadiansToDegrees(MathF.Atan2(-up.X, up.Y));
        }
    }

    private void Rotate()
    {
        const float Stop = 1; // degrees before a whole turn: beyond silence it would blare
        float before = ZUPUtils.Clamp360(Roll), turn = HandTurn;
        Roll = Math.Clamp(before + MathF.IEEERemainder(turn - _lastHandFrame, 360), Stop, 360 - Stop);
        if (MathLib.Angle(_clampDirection, Object.Up) > clampAngle) Roll = before;
        else _lastHandFrame = turn;
    }

    /// <summary>As soon as there is somebody with hands.</summary>
    private IEnumerator<Wait> LetHandsThrough()
    {
        while (_gameManager.OrNull()?.playerBip is null) yield return Wait.Frame;
        var player = _gameManager!.playerBip!;
        player.SetObjectIgnoreCollisionWithPuppet(collider!, true);
        foreach (var hand in player.Object.Root.GetAllBelow<HandPoint>()) hand.SetObjectIgnoreCollisionWithHands(collider!, true);
    }
}
