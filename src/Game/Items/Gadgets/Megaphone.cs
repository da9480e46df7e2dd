/*
 * Plays the holder's microphone through a speaker at the bell and frightens patrons in the cone
 * while he talks or shouts. Each frame OnFrame checks that the local player holds it: Take then
 * opens the microphone and switches the cone on, and Rest undoes both. In between, the distance
 * from the camera to the mouthpiece decides whether the voice is let through. Hear runs on the
 * microphone's thread and shares only pitch, loudest and the sound objects with the frames.
 * EnemyCheckCollider fills the list that CheckEnemyReaction reads.
 */
namespace LastOrders;

/// <summary>
/// Before the lips of the player who holds it, it makes his real voice loud, and whoever stands in its cone has it in his ears. For who has
/// no microphone, or is muted, the hand's button shouts.
/// </summary>
public sealed class Megaphone : Component
{
    private const float Loud = 0.001f, Volume = 0.6f;
    private const float Nearer = 1.5f; // times, than when it was taken
    private const float UpdateStep = 0.1f;
    private const float AtHisLips = 1.5f; // units

    public required ReactionData reaction;
    public AudioClip? hum, shout;

    /// <summary>Seconds from a patron's fright to his anger, and until the next.</summary>
    public float startCombatDelay = 1.6f, reactionDelay = 4;

    public readonly List<Bipedal> enemiesInsideMegaphone = [];

    private readonly LiveSound sound = new("Megaphone", 0.03f);
    private readonly PitchShifter shifter = new(Microphone.Rate);
    /// <summary>
    /// Written each frame and read by Hear on the microphone's thread, hence volatile.
    /// </summary>
    private volatile float pitch = 1;
    private objectController thisObjectsController = null!;
    private AudioSource voice = null!, idleSound = null!;
    private SceneObject cone = null!;
    private IDisposable? microphone;
    private float originalDistance, measuredAt;
    /// <summary>
    /// setDistance also tells that Take has run and Rest is still due.
    /// </summary>
    private bool setDistance, wasPressed;
    private float shoutsUntil;
    private volatile float loudest; // since it was last asked for; the microphone writes it on a thread of its own

    public bool isRecording { get; private set; }
    public bool isPlayerTalking { get; private set; }

    private SceneObject Mouth => Object.Below("marker.mouth") ?? Object;

    protected override void OnCreated()
    {
        thisObjectsController = Get<objectController>()!;
        var bell = Object.Below("marker.muzzle") ?? Object;
        bell.Add(voice = new AudioSource { Clip = sound.Clip, Group = AudioGroup.Voice, SpatialBlend = 0.6f, MinDistance = 12, Volume = 0 });
        Object.Add(idleSound = new AudioSource { Clip = hum, Loop = true, SpatialBlend = 1, MinDistance = 2 });
        // Looked up with inactive ones included, then kept off until Take, so that it collects
        // nobody while it lies about.
        cone = bell.GetBelow<EnemyCheckCollider>(inactive: true)!.Object;
        cone.SetActive(false);
    }

    protected override void OnDisabled() => Rest();

    protected override void OnFrame()
    {
        if (thisObjectsController.entityGrabber.OrNull()?.playerBip is not { isNetworked: false } || !thisObjectsController.isGrabbed
            || CameraRigs.ActiveCamera.OrNull() is not { } head)
        {
            // Only on the first frame after it was let go; later frames have nothing left to undo.
            if (setDistance) Rest();
            HearAFriend();
            return;
        }
        pitch = thisObjectsController.entityGrabber!.playerBip!.Voice?.Pitch ?? 1;
        float distanceToMouth = Vector3.Distance(head.Object.Position, Mouth.Position);
        if (!setDistance) Take(distanceToMouth);
        // Measured against the distance at the moment of taking: taken at 0.9 units, it has to
        // come nearer than 0.6, and moving back to 0.6 mutes it again.
        if (distanceToMouth >= originalDistance / Nearer) StopRecording();
        else if (!isRecording) StartRecording();
        else
        {
            CheckVoiceLoudness();
            // A shout makes no microphone level, so its running time counts as talking.
            if (isPlayerTalking || Time.Now < shoutsUntil) CheckEnemyReaction();
        }
        bool isPressed = thisObjectsController.IsTriggerPressed;
        // Only a fresh press counts, and not before the last shout has ended; holding the button
        // doesn't repeat it.
        if (isPressed && !wasPressed && isRecording && shout is not null && Time.Now >= shoutsUntil) Shout(shout);
        wasPressed = isPressed;
    }

    /// <summary>A friend's voice comes by itself, but a button makes its noise where one stands.</summary>
    private void HearAFriend()
    {
        bool isPressed = thisObjectsController is { isGrabbed: true, IsTriggerPressed: true };
        if (isPressed && !wasPressed && shout is not null && thisObjectsController.entityGrabber.OrNull()?.playerBip.OrNull() is { } friend
            && Vector3.Distance(friend.getPlayerHeadPosition(), Mouth.Position) < AtHisLips) Shout(shout);
        wasPressed = isPressed;
    }

    private void Shout(AudioClip call)
    {
        shoutsUntil = Time.Now + call.Seconds;
        SoundManager.instance.OrNull()?.playSound(call, Mouth.Position, 1);
    }

    /// <summary>A patron is frightened, then angry, and after a while he can be frightened again.</summary>
    public IEnumerator<Wait> MakeEnemyReact(Bipedal enemyBip)
    {
        // Cleared before the first wait, so that CheckEnemyReaction passes him over while this
        // routine runs.
        enemyBip.canReactToMegaphone = false;
        if (!enemyBip.Object.IsActive) enemyBip.WakeUp();
        enemyBip.PlayReaction(reaction);
        yield return Wait.Seconds(startCombatDelay);
        // A living EnemyBip starts combat; otherwise the target becomes whoever holds the
        // megaphone by now, which may be nobody.
        if (enemyBip is EnemyBip { isDead: false } patron && patron.Exists()) patron.startCombat(true);
        else if (enemyBip.Exists()) enemyBip.SetTargetPlayer(thisObjectsController.entityGrabber.OrNull()?.playerBip);
        yield return Wait.Seconds(reactionDelay);
        enemyBip.canReactToMegaphone = true;
    }

    /// <summary>The patron's host plays it.</summary>
    private IEnumerator<Wait> LeaveAlone(Bipedal copy)
    {
        // Blocks the copy for as long as the whole reaction takes, 1.6 + 4 = 5.6 seconds by
        // default, without playing anything on it.
        copy.canReactToMegaphone = false;
        yield return Wait.Seconds(startCombatDelay + reactionDelay);
        copy.canReactToMegaphone = true;
    }

    private void Take(float distance)
    {
        (setDistance, originalDistance) = (true, distance);
        cone.SetActive(true);
        idleSound.Play();
        voice.Play();
        microphone = Microphone.Open(Hear);
    }

    private void Rest()
    {
        // Reset first, as the next frame in local hands must call Take again and measure a new
        // distance.
        setDistance = false;
        StopRecording();
        microphone?.Dispose();
        microphone = null;
        enemiesInsideMegaphone.Clear();
        if (cone.Exists()) cone.SetActive(false);
        idleSound.Stop();
        voice.Stop();
    }

    /// <summary>
    /// Only the volume changes here: the microphone stays open from Take to Rest, and Hear goes on
    /// writing while the voice is muted.
    /// </summary>
    private void StartRecording() => (isRecording, voice.Volume) = (true, Volume);
    private void StopRecording() => (isRecording, isPlayerTalking, voice.Volume) = (false, false, 0);

    private void Hear(ReadOnlySpan<float> heard)
    {
        // The shifter works in place and the span is read-only, so it gets a copy; the loudness
        // below is taken from the unshifted samples.
        float[] voiced = [.. heard];
        shifter.Shift(voiced, pitch);
        sound.Write(voiced, Microphone.Rate);
        float sum = 0;
        foreach (float sample in heard) sum += MathF.Abs(sample);
        // The mean of the absolute samples, with an empty block giving 0 instead of a division by
        // zero. The maximum keeps a loud block from being hidden by quiet ones before the next
        // check.
        loudest = MathF.Max(loudest, sum / Math.Max(1, heard.Length));
    }

    private void CheckVoiceLoudness()
    {
        // Judges the loudest block of at least the last 0.1 seconds, then starts again from 0, so
        // isPlayerTalking holds its value between checks.
        if (Time.Now < measuredAt + UpdateStep) return;
        (measuredAt, isPlayerTalking, loudest) = (Time.Now, loudest > Loud, 0);
    }

    private void CheckEnemyReaction()
    {
        // Goes through a copy, so the list may change while reactions are started.
        foreach (var enemy in enemiesInsideMegaphone.ToArray())
        {
            if (!enemy.Exists() || !enemy.canReactToMegaphone || enemy.isDead) continue;
            if (GameGlobeData.isNetwork) WeaponDeeds.SendMegaphoneState(enemy, this);
            // Run by the GameManager instead of this component, with the full reaction only where
            // the patron isn't a networked copy.
            GameManager.instance.OrNull()?.Run(enemy.isNetworked ? LeaveAlone(enemy) : MakeEnemyReact(enemy));
        }
    }
}
