namespace LastOrders;

/// <summary>
/// The claw of a grappling hook. On its way out it takes the first thing or patron that it touches, knocks players over, and stops at
/// everything else. What it has taken hangs on it until the trigger is pulled again.
/// </summary>
public sealed class hookControll : Component
{
    private const float Travel = 1, Opens = 0.2f, Flicks = 0.1f; // seconds for the whole way
    private const float HoldsOn = 3;                // seconds, with the timer
    private const float Far = 2.2f;                 // units that it comes out
    private const float Firm = 95;                  // of 100, from where on the shaft is solid
    private const float Feels = 0.26f;
    private const float Splay = 0.75f;              // radians between an open finger and a closed one

    private static readonly uint Felt = Layers.Mask(Layers.PlayerRole, Layers.Scene, Layers.SceneBound);

    /// <summary>Its parts; the catch is the point between its fingers.</summary>
    public required SceneObject claw, shaft, hold;

    public required SceneObject[] fingers;

    /// <summary>What it has drawn in falls after a while, also if nobody pulls the trigger.</summary>
    public bool activeTimer;
    public AudioClip? extension, retractionEmpty, retractionFull;

    private readonly List<Collider> near = [];
    private grapplingHook tool = null!;
    private AudioSource audioOutput = null!;
    private Vector3 retractedPosition;
    private Tween? extendRetract, openClose;
    private Routine? letGo;
    private CapsuleCollider shaftCollider = null!;
    private float extended, opened; // 0 to 100
    private hookColliderDetection fingertips = null!;
    private bool canGrab;

    public bool isHoldingSomething => fingertips.isHoldingSomething;

    /// <summary>0 to 100.</summary>
    public float Extended => extended;

    protected override void OnCreated()
    {
        tool = Get<grapplingHook>()!;
        retractedPosition = claw.LocalPosition;
        shaftCollider = new CapsuleCollider
        {
            Radius = 0.04f, Height = Far, Center = new(0, 0, Far / 2), Turn = Quaternion.CreateFromAxisAngle(Vector3.UnitX, MathF.PI / 2), Enabled = false,
        };
        Object.Add(new SceneObject("shaft", shaftCollider) { LocalPosition = retractedPosition, Layer = Object.Layer });
        fingertips = new(Object, hold, [.. Object.GetAllBelow<Collider>()]);
        claw.Add(audioOutput = new AudioSource { SpatialBlend = 1, MinDistance = 5 });
    }

    /// <summary>Out it goes; with something in it, it only lets go of that.</summary>
    public void startHookDelegate()
    {
        letGo?.Stop();
        if (isHoldingSomething)
        {
            Flick();
            return;
        }
        extendRetract?.Stop();
        extendRetract = Tween.Value(Object, extended, 100, (100 - extended) / 100 * Travel, hookExtendControll);
        extendRetract.Ended = tool.UseCharge;
        Open(Opens);
        Sound(extension);
    }

    private void Flick()
    {
        Open(Flicks);
        canGrab = false; // or it would take him again
        After(Flicks, () => Close(Flicks));
        LetGo();
    }

    public void endHookDelegate()
    {
        if (extended > 0) Sound(isHoldingSomething ? retractionFull : retractionEmpty);
        extendRetract?.Stop();
        extendRetract = Tween.Value(Object, extended, 0, extended / 100 * Travel, hookExtendControll);
        Close(Opens);
        letGo?.Stop();
        if (activeTimer && isHoldingSomething) letGo = After(HoldsOn, Flick);
    }

    private void stopHook()
    {
        extendRetract?.Stop();
        openClose?.Stop();
        canGrab = false;
    }

    private void Open(float seconds)
    {
        canGrab = true;
        openClose?.Stop();
        openClose = Tween.Value(Object, opened, 100, (100 - opened) / 100 * seconds, openCloseHook);
    }

    private void Close(float seconds)
    {
        canGrab = false;
        openClose?.Stop();
        openClose = Tween.Value(Object, opened, 0, opened / 100 * seconds, openCloseHook);
    }

    private void hookExtendControll(float way)
    {
        extended = Math.Clamp(way, 0, 100);
        claw.LocalPosition = retractedPosition + Vector3.UnitZ * (Far * extended / 100);
        shaft.LocalScale = new(1, 1, 1 + Far * extended / 100 / ShaftLength);
        fingertips.Follow();
        shaftCollider.Enabled = extended > Firm;
    }

    /// <summary>As it was modelled, in units.</summary>
    private const float ShaftLength = 0.3f;

    private void openCloseHook(float way)
    {
        opened = Math.Clamp(way, 0, 100);
        foreach (var finger in fingers)
        {
            var outward = Vector3.Normalize(finger.LocalPosition with { Z = 0 });
            finger.LocalRotation = Quaternion.CreateFromAxisAngle(Vector3.Cross(Vector3.UnitZ, outward), Splay * opened / 100);
        }
    }

    protected override void OnStep()
    {
        if (!canGrab || isHoldingSomething) return;
        if (fingertips.Take(Feels))
        {
            extendRetract?.Stop();
            Close(Opens);
            return;
        }
        Physics.OverlapSphere(hold.Position, Feels, near, Felt);
        foreach (var met in near)
        {
            if (met.Object.Layer != Layers.PlayerRole)
            {
                stopHook();
                return;
            }
            if (met.Object.Get<CWRigidBody>()?.ownerBipedal.OrNull() is PlayerBip { isNetworked: false, isFallDown: false } player
                && player != tool.entityGrabber.OrNull()?.playerBip) player.DealLethalDamage();
        }
    }

    /// <summary>Lets go of whatever the claw holds, be it a thing or a person.</summary>
    public void LetGo() => fingertips.endGrab();

    private void Sound(AudioClip? clip)
    {
        audioOutput.Clip = clip;
        audioOutput.Play();
    }
}
