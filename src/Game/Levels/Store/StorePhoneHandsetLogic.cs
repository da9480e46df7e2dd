namespace LastOrders;

/// <summary>
/// Whoever lifts it is greeted, has ten seconds to say something, and hears it from the ceiling afterwards, as does the whole store.
/// Hung up early, it announces what it has; torn off its cord, it is only heavy. Everybody hears his own voice alone.
/// </summary>
public sealed class StorePhoneHandsetLogic : Component
{
    private enum Step { Idle = 0, Welcome = 10, Recording = 20, Recorded = 30, Beep = 31, Done = 35, HungUp = 40, LateBeep = 41 }

    private const float Listens = 10;   // seconds
    private const float SnapsBack = 0.5f; // square of the distance to its hook

    public required AudioClip phoneWelcomeAudioClip, phoneBeep;

    /// <summary>In the ceiling.</summary>
    public required AudioSource intercomAudioSource;

    public required Rope phoneCordRope;

    private objectController thisObjectsController = null!;
    private RigidBody rb = null!;
    private AudioSource handsetAudioSource = null!;
    private Vector3 hangupPosition;
    private Quaternion hangupRotation;
    private Step state;
    private float resetRecordingTimer;
    private AudioClip? playerRecording;
    private bool isRecording, hasPlayedRecording, phoneCordTorn;

    public bool isHungUp { get; private set; } = true;

    private bool HasRecording => playerRecording is { Seconds: > 0 };
    private bool IsOver => Time.Now > resetRecordingTimer;

    protected override void OnStart()
    {
        (thisObjectsController, rb, handsetAudioSource) = (Get<objectController>()!, Get<RigidBody>()!, Get<AudioSource>()!);
        (hangupPosition, hangupRotation) = (Object.Position, Object.Rotation);
        thisObjectsController.isNeeded = rb.IsKinematic = true;
        phoneCordRope.Torn += OnPhoneCordTear;
        Get<GrabbableEntity>()!.OnReleaseEntity += PutBack;
    }

    protected override void OnDestroyed()
    {
        if (isRecording) StopRecording();
    }

    protected override void OnFrame()
    {
        Advance();
        if (thisObjectsController.isGrabbed || isHungUp || Vector3.DistanceSquared(Object.Position, hangupPosition) > SnapsBack) return;
        if (isRecording) StopRecording();
        HangUpPhone();
        rb.IsKinematic = true;
        Object.SetPose(hangupPosition, hangupRotation);
        state = phoneCordTorn ? Step.Idle : Step.HungUp; // without a cord it has nothing more to say
    }

    /// <summary>Whoever looks at its hook and lets go hangs it up, without putting his nose to the wall.</summary>
    private void PutBack()
    {
        const float Reach = 4, Beside = 12; // units from the player's eyes; degrees
        if (thisObjectsController.entityGrabber.OrNull() is not { playerBip.isNetworked: false }) return;
        var (eye, way) = (CameraRigs.cameraTransform!, hangupPosition - CameraRigs.cameraTransform!.Position);
        if (way.Length() < Reach && MathLib.Angle(way, eye.Forward) < Beside) rb.Teleport(hangupPosition, hangupRotation);
    }

    private void Advance()
    {
        switch (state)
        {
            case Step.Idle when isHungUp && thisObjectsController.isGrabbed: PickUpPhone(); break;
            case Step.Welcome when IsOver:
                Log.Info("Phone", "Start Recording (10 seconds)");
                Recorder.Start(Listens);
                isRecording = true;
                Go(Step.Recording, Listens);
                break;
            case Step.Recording when IsOver:
                StopRecording();
                Beep(handsetAudioSource, Step.Recorded);
                break;
            case Step.Welcome or Step.Recording when phoneCordTorn:
                if (isRecording) StopRecording();
                Go(Step.Recorded, 1);
                break;
            case Step.Recorded when IsOver: Beep(intercomAudioSource, Step.Beep); break;
            case Step.Beep when IsOver:
                Announce();
                state = Step.Done;
                break;
            case Step.HungUp when HasRecording && !hasPlayedRecording: Beep(intercomAudioSource, Step.LateBeep); break;
            case Step.HungUp: state = Step.Idle; break;
            case Step.LateBeep when IsOver:
                Announce();
                state = Step.Idle;
                break;
        }
    }

    private void PickUpPhone()
    {
        isHungUp = rb.IsKinematic = false;
        bool isFriends = thisObjectsController.entityGrabber.OrNull() is { playerBip.isNetworked: true };
        if (phoneCordTorn || isFriends) return; // his call opens nobody else's microphone
        (playerRecording, hasPlayedRecording) = (null, false);
        Play(handsetAudioSource, phoneWelcomeAudioClip);
        Go(Step.Welcome, phoneWelcomeAudioClip.Seconds);
    }

    public void HangUpPhone()
    {
        isHungUp = true;
        handsetAudioSource.Stop();
    }

    private void OnPhoneCordTear()
    {
        phoneCordTorn = true;
        thisObjectsController.isNeeded = false;
        if (isRecording) StopRecording();
        handsetAudioSource.Stop();
    }

    private void StopRecording()
    {
        isRecording = false;
        playerRecording = Recorder.Trim(Recorder.Stop("intercomRecording"));
    }

    private void Announce()
    {
        if (HasRecording) Play(intercomAudioSource, playerRecording!);
        hasPlayedRecording = true;
    }

    private void Beep(AudioSource from, Step next)
    {
        Play(from, phoneBeep);
        Go(next, phoneBeep.Seconds);
    }

    private void Go(Step next, float seconds) => (state, resetRecordingTimer) = (next, Time.Now + seconds);

    private static void Play(AudioSource from, AudioClip clip)
    {
        from.Clip = clip;
        from.Play();
    }
}
