namespace LastOrders;

/// <summary>A piece of a broken thing: it clatters once, lies about, and goes when nobody looks.</summary>
public sealed class Fragment : BaseCameraBehaviour
{
    private const float Litters = 24, Look = 0.5f; // seconds: one shall see for a while what was broken; there are many, so they are looked at less often

    public Fragment() => (timeToEnableDestruction, customUpdateTick) = (Litters, Look);

    public AudioClip[] groundHitSounds = [];

    /// <summary>All pieces of one thing have one; on its own, a piece is heard once.</summary>
    public Clatter clatter = new();

    private ParticleSystem? particle;
    private objectController? obj;
    private bool isPlayingHitSound;

    /// <summary>Not while it smokes.</summary>
    protected override bool CanBeDestroyedOffCamera => particle.OrNull() is not { IsPlaying: true };

    protected override void OnCreated() => obj = Object.GetAbove<objectController>();

    protected override void OnStart()
    {
        particle = Object.GetBelow<ParticleSystem>();
        base.OnStart();
    }

    protected override void OnContactBegin(Contact contact)
    {
        if (isPlayingHitSound || groundHitSounds.Length == 0 || obj is null || obj.groundHitSoundPlaying) return;
        if (!contact.OtherObject.IsGround || !clatter.MayKnock()) return;
        isPlayingHitSound = true;
        SoundManager.instance.OrNull()?.PlaySound(Takes.Another(groundHitSounds), Object.Position);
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
    public FragmentCameraBehaviour() => timeToEnableDestruction = 0;
}

/// <summary>A part of something bigger that can be knocked out of it, and takes along what it held.</summary>
public sealed class DestructibleFragment : DestructibleObjectBase
{
    private const float StaysFor = 3; // seconds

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
            if (other.Exists() && !other.hasExploded) other.Explode(); // before this player came some may have been swept away
        yield return Wait.Seconds(0.1f);
        if (!rb.Exists()) yield break;
        rb.Object.Layer = Layers.PropsLayer;
        Object.Add(new BaseCameraBehaviour { timeToEnableDestruction = StaysFor });
        yield return Wait.Seconds(0.1f);
        if (rb.Exists()) rb.IsContinuous = false;
        yield return Wait.Seconds(0.65f);
        Object.Layer = Layers.Debris;
    }
}
