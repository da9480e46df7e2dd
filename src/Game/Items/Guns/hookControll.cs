namespace LastOrders;

/// <summary>
/// The claw of a grappling hook. On its way out it takes the first thing or patron that it touches, knocks players over, and stops at
/// everything else. What it has taken hangs on it until the trigger is pulled again.
/// </summary>
public sealed class hookControll : Component
{
    private const float Travel = 1, Opens = 0.2f, Flicks = 0.1f; // seconds for the whole way
    private const float Far = 2.2f;                 // units that it comes out
    private const float Feels = 0.26f, Wakes = 0.5f;
    private const float Splay = 0.75f;              // radians between an open finger and a closed one
    private const float MeetsAgain = 1;             // seconds after which what it had may touch it

    private static readonly uint Felt = Layers.Mask(Layers.EnemyRole, Layers.PlayerRole, Layers.PropsLayer, Layers.Scene, Layers.SceneBound);

    /// <summary>Its parts; the catch is the point between its fingers.</summary>
    public required SceneObject claw, shaft, hold;

    public required SceneObject[] fingers;
    public AudioClip? extension, retractionEmpty, retractionFull;

    private readonly List<Collider> near = [];
    private grapplingHook tool = null!;
    private AudioSource audioOutput = null!;
    private Vector3 retractedPosition;
    private Tween? extendRetract, openClose;
    private float extended, opened; // 0 to 100
    private Collider[] own = [], taken = [];
    private DriveJoint? joint;
    private Bipedal? enemyGrabbed;
    private bool canGrab;

    /// <summary>Hangs in the claw.</summary>
    public RigidBody? desiredBody { get; private set; }

    public bool isHoldingSomething => joint.Exists();

    /// <summary>0 to 100.</summary>
    public float Extended => extended;

    protected override void OnCreated()
    {
        tool = Get<grapplingHook>()!;
        retractedPosition = claw.LocalPosition;
        own = [.. Object.GetAllBelow<Collider>()];
        claw.Add(audioOutput = new AudioSource { SpatialBlend = 1, MinDistance = 5 });
    }

    /// <summary>Out it goes; with something in it, it only lets go of that.</summary>
    public void startHookDelegate()
    {
        if (isHoldingSomething)
        {
            Open(Flicks);
            canGrab = false; // or it would take him again
            After(Flicks, () => Close(Flicks));
            LetGo();
            return;
        }
        extendRetract?.Stop();
        extendRetract = Tween.Value(Object, extended, 100, (100 - extended) / 100 * Travel, hookExtendControll);
        extendRetract.Ended = tool.UseCharge;
        Open(Opens);
        Sound(extension);
    }

    public void endHookDelegate()
    {
        if (extended > 0) Sound(isHoldingSomething ? retractionFull : retractionEmpty);
        extendRetract?.Stop();
        extendRetract = Tween.Value(Object, extended, 0, extended / 100 * Travel, hookExtendControll);
        Close(Opens);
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
        if (joint.Exists()) joint.Anchor = Object.ToLocal(hold.Position);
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
        Physics.OverlapSphere(hold.Position, Wakes, near, Layers.Mask(Layers.Character));
        foreach (var hull in near) Bipedal.Behind(hull)?.WakeUp();
        Physics.OverlapSphere(hold.Position, Feels, near, Felt);
        foreach (var met in near)
            if (Touch(met)) return;
    }

    /// <returns>That was all for this time.</returns>
    private bool Touch(Collider met)
    {
        var holder = tool.entityGrabber.OrNull()?.playerBip.OrNull();
        if (own.Contains(met) || met.Body is not { } body)
        {
            if (own.Contains(met)) return false;
            stopHook();
            return true;
        }
        if (met.Object.Layer == Layers.PlayerRole)
        {
            if (met.Object.Get<CWRigidBody>()?.ownerBipedal.OrNull() is PlayerBip { isNetworked: false, isFallDown: false } player && player != holder)
                player.DealLethalDamage();
            return false;
        }
        if (met.Object.Layer == Layers.EnemyRole)
            return met.Object.Get<CWRigidBody>()?.ownerBipedal.OrNull() is { } patron && startGrab(patron, body);
        if (body.Object.Layer != Layers.PropsLayer)
        {
            stopHook();
            return true;
        }
        if (body.Object.GetAbove<GrabbableEntity>() is { IsGrabbed: true }) return false;
        startGrab(body, [.. body.Object.GetAllBelow<Collider>()]);
        return true;
    }

    private bool startGrab(Bipedal patron, RigidBody limb)
    {
        if (patron is EnemyBip { isDrag: true }) return false;
        enemyGrabbed = patron;
        patron.TakeAlong(claw, true);
        startGrab(limb, [.. patron.marionette!.Muscles.SelectMany(static muscle => muscle.Body.Object.GetAllBelow<Collider>())]);
        return true;
    }

    private void startGrab(RigidBody body, Collider[] parts)
    {
        (desiredBody, taken) = (body, parts);
        body.IsKinematic = false;
        Pass(taken, true);
        float mass = MathF.Max(1, body.Mass);
        var along = new Drive(30000 * mass, 900 * mass, 6000 * mass);
        var around = enemyGrabbed is null ? new Drive(300 * mass, 30 * mass) : default;
        joint = Object.Add(new DriveJoint
        {
            Connected = body, Anchor = Object.ToLocal(hold.Position), ConnectedAnchor = body.Object.ToLocal(hold.Position), X = along, Y = along, Z = along,
            AngularX = around, AngularYZ = around,
        });
        extendRetract?.Stop();
        Close(Opens);
    }

    /// <summary>Lets go of whatever the claw holds, be it a thing or a person.</summary>
    public void LetGo()
    {
        enemyGrabbed.OrNull()?.TakeAlong(claw, false);
        joint.OrNull()?.Destroy();
        desiredBody.OrNull()?.Wake();
        (joint, desiredBody, enemyGrabbed) = (null, null, null);
        var free = taken;
        taken = [];
        if (free.Length > 0) GameManager.instance.OrNull()?.After(MeetsAgain, () => Pass([.. free.Except(taken)], false)); // it may have him again
    }

    private void Pass(Collider[] parts, bool ignore)
    {
        foreach (var part in parts)
            foreach (var mine in own)
                if (part.Exists() && mine.Exists()) Physics.Ignore(part, mine, ignore);
    }

    private void Sound(AudioClip? clip)
    {
        audioOutput.Clip = clip;
        audioOutput.Play();
    }
}
