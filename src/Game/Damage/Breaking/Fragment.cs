namespace LastOrders;

/// <summary>A piece of a broken thing: it clatters once, lies about, and goes when nobody looks.</summary>
public sealed class Fragment : Component
{
    private const float CheckSeconds = 0.5f;

    /// <summary>It stays as long as this plays, and its time begins afterwards.</summary>
    public bool waitForParticles = true;

    /// <summary>The clock that decides: what each check adds, from where on the piece may go, and from where on unseen.</summary>
    public float timerOffset = 0.21f, timeToDestroy = 10, offCameraTime = 2.15f;

    public AudioClip[] groundHitSounds = [];

    /// <summary>All pieces of one thing have one; on its own, a piece is heard once.</summary>
    public Clatter clatter = new();

    private float timer;
    private ParticleSystem? particle;
    private View? fragmentRenderer;
    private objectController? obj;
    private bool isPlayingHitSound;

    protected override void OnCreated()
    {
        fragmentRenderer = Get<View>();
        obj = Object.GetAbove<objectController>();
    }

    protected override void OnStart()
    {
        particle = Object.GetBelow<ParticleSystem>();
        Run(Check());
    }

    protected override void OnContactBegin(Contact contact)
    {
        if (isPlayingHitSound || groundHitSounds.Length == 0 || obj is null || obj.groundHitSoundPlaying) return;
        if (!contact.OtherObject.IsGround || !clatter.MayKnock()) return;
        isPlayingHitSound = true;
        SoundManager.instance.OrNull()?.PlaySound(Takes.Another(groundHitSounds), Object.Position);
    }

    private IEnumerator<Wait> Check()
    {
        yield return Wait.Frame;
        while (true)
        {
            if (!waitForParticles || particle.OrNull() is not { IsPlaying: true }) timer += timerOffset;
            if (timer >= timeToDestroy)
            {
                if (ZUPUtils.IsVisibleFrom(fragmentRenderer, CameraRigs.ActiveCamera)) timer = timeToDestroy;
                else if (timer > offCameraTime) Remove();
            }
            yield return Wait.Seconds(CheckSeconds);
        }
    }

    private void Remove()
    {
        timer = 3;
        (Object.Parent is { Children.Count: < 2 } parent ? parent : Object).Destroy();
    }
}

/// <summary>What is heard of a broken thing: a few knocks, one after the other.</summary>
public sealed class Clatter
{
    private const float Between = 0.12f; // seconds

    private int left = 4;
    private float silentUntil;

    public bool MayKnock()
    {
        if (left == 0 || Time.Now < silentUntil) return false;
        (left, silentUntil) = (left - 1, Time.Now + Between);
        return true;
    }
}

/// <summary>Marks a piece as part of an item.</summary>
public sealed class FragmentComponent : ItemComponent;

/// <summary>A piece that goes as soon as it is out of sight.</summary>
public sealed class FragmentCameraBehaviour : BaseCameraBehaviour
{
    protected override void OnStart() => WatchAfter(0);
}

/// <summary>A part of something bigger that can be knocked out of it, and takes along what it held.</summary>
public sealed class DestructibleFragment : DestructibleObjectBase
{
    private const float Tick = 0.21f, StaysFor = 2.5f;

    /// <summary>These fall with it.</summary>
    public DestructibleFragment[] fragmentsToDrop = [];

    /// <summary>The push lasts one step only: take a large number.</summary>
    public float forceMultiplier = 1;

    private NavObstacle? obstacle;

    protected override void OnCreated()
    {
        base.OnCreated();
        rb = Get<RigidBody>();
        obstacle = Get<NavObstacle>();
    }

    public override void ExplodeActivate(Vector3 force) => Run(Fall(force));

    private IEnumerator<Wait> Fall(Vector3 force)
    {
        if (obstacle.Exists()) obstacle.Enabled = false;
        isExploding = true;
        if (rb.Exists())
        {
            (rb.IsKinematic, rb.IsContinuous) = (false, true);
            rb.Wake();
            rb.AddForce(force * forceMultiplier);
        }
        foreach (var other in fragmentsToDrop)
            if (!other.hasExploded) other.Explode();
        yield return Wait.Seconds(0.1f);
        if (!rb.Exists()) yield break;
        rb.Object.Layer = Layers.PropsLayer;
        Run(CleanUp(rb));
        yield return Wait.Seconds(0.1f);
        if (rb.Exists()) rb.IsContinuous = false;
    }

    private IEnumerator<Wait> CleanUp(RigidBody body)
    {
        yield return Wait.Seconds(0.75f);
        body.Object.Layer = Layers.Debris;
        yield return Wait.Seconds(Chance.Range(0, 0.25f));
        for (float timer = Tick; ; timer += Tick)
        {
            yield return Wait.Seconds(Tick);
            if (Get<ConduitEntity>() is { IsOwner: false }) yield break; // he clears it away for everybody
            if (timer <= StaysFor || Sight.IsSeen(Object)) continue;
            (Object.Parent is { Children.Count: < 2 } parent ? parent : Object).Destroy();
            yield break;
        }
    }
}
