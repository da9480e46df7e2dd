namespace LastOrders;

/// <summary>
/// Helium on a string, whose other end sticks to people. Enough of them lift one; too high up the first one pops, and down he comes.
/// </summary>
public sealed class BalloonLogic : Component
{
    public enum BalloonColorType { RANDOM, BLACK, BLUE, CYAN, GRAY, GREEN, MAGENTA, RED, WHITE, YELLOW }

    /// <summary>Red comes twice as often.</summary>
    private static readonly BalloonColorType[] chances =
    [
        BalloonColorType.BLACK, BalloonColorType.BLUE, BalloonColorType.CYAN, BalloonColorType.RED, BalloonColorType.GREEN, BalloonColorType.GRAY,
        BalloonColorType.MAGENTA,
        BalloonColorType.RED, BalloonColorType.WHITE, BalloonColorType.YELLOW,
    ];

    private const float Climb = 1.6f, Haste = 2;        // units a second that a lifted body rises, and how soon it does (1/s)
    private const float ShortestTrip = 11, LongestTrip = 16; // seconds: under a ceiling it would never end
    private const float Away = 1.12f;                   // of its weight, gum and all
    private const float Flies = 0.5f;                   // units that it has to rise by itself
    private const float Edge = 3.3f;                    // of the fight's area: beyond a share of it they are blown back

    public BalloonColorType balloonColorType;

    /// <summary>N on the balloon itself.</summary>
    public float upwardForce = 5;

    /// <summary>So many things have to cling to somebody before he goes up.</summary>
    public int ballonsToFly = 3;

    /// <summary>Above where it was let go.</summary>
    public float maxBalloonHeight = 10;

    public SimpleStickyObjectLogic? stickyLogic;

    /// <summary>Its string is only drawn, and weighs nothing: for bunches.</summary>
    public bool disableKord;

    /// <summary>Of a drawn string.</summary>
    public float stringLength = 1.5f;

    private const float Sails = 4.5f;                   // units/s² of one without a string
    private const float Sky = 45;                       // above where it was cut loose: farther than anybody sees
    private const float Taut = 60, Damp = 4;            // N/m and N·s/m of a drawn string

    private RigidBody? rb;
    private objectController? skin;
    private Bipedal? lifted;
    private float heightCeiling, aloft, trip, still;
    private LineView? line;
    private bool flies;     // a hand has had it
    private bool isLoose;   // it has been cut off
    private float? letGoAt; // height; while it may still fly away from there
    private Vector3 fromTip;

    public int objectsAttatchedtoEnemy => stickyLogic.OrNull()?.enemyBip.OrNull()?.attachedObjects.Count(static o => o.Exists()) ?? 0;

    /// <summary>By its skin or its gum.</summary>
    public bool IsHeld => stickyLogic.OrNull()?.Get<GrabbableEntity>() is { IsGrabbed: true } || skin is { isGrabbed: true };

    protected override void OnStart()
    {
        (rb, skin, heightCeiling) = (Get<RigidBody>(), Get<objectController>(), Object.Position.Y + maxBalloonHeight);
        if (rb is not null) rb.UseGravity = false; // it counts against the helium
        if (balloonColorType == BalloonColorType.RANDOM) balloonColorType = Draw(stickyLogic.OrNull()?.Get<ConduitEntity>());
        var colour = ColourOf(balloonColorType);
        foreach (var view in Object.GetAllBelow<MeshView>())
            if (view.Materials.Any(static m => m.Name == "balloon")) view.OwnMaterial("balloon").Colour = colour;
        var scraps = balloonColorType == BalloonColorType.GRAY ? ColourOf(BalloonColorType.BLACK) : colour;
        foreach (var pop in Object.GetAllBelow<ParticleSystemAutoDestroy>(inactive: true))
            if (pop.Get<ParticleSystem>() is { } shreds) (shreds.startColour, shreds.endColour) = (scraps, scraps with { W = 0.7f });
        if (disableKord) line = Object.Add(new LineView { startColour = Twine, endColour = Twine, startWidth = 0.025f, endWidth = 0.025f });
    }

    /// <param name="shared">Its gum, by whose number all friends draw the same.</param>
    private static BalloonColorType Draw(ConduitEntity? shared) =>
        shared is { IsAttached: true } ? chances[new Random(shared.NetworkId).Next(chances.Length)] : Whim.Pick(chances);

    protected override void OnFrame()
    {
        if (stickyLogic is { objectStuckTo: not null } tip && tip.Exists() && tip.Get<GrabbableEntity>()?.GetCurrentEntityGrabber().OrNull() is { } hand)
            Leave(tip, hand);
        if (IsHeld)
        {
            (heightCeiling, letGoAt, flies) = (Object.Position.Y + maxBalloonHeight, Object.Position.Y, true);
            skin!.canExplode = true; // from now on
        }
        else if (Object.Position.Y > heightCeiling || aloft > trip) Pop();
        if (IsHeld || !(Object.Position.Y > letGoAt + Flies)) return;
        letGoAt = null;
        DiscoveryManager.DiscoveryFound(DiscoveryID.Highz, whose: PlayerBip.WhoMoved(stickyLogic.OrNull()?.Object ?? Object));
    }

    /// <summary>From its knot to the gum.</summary>
    protected override void OnLateFrame()
    {
        if (line.OrNull() is not { } drawn || stickyLogic.OrNull() is not { } tip) return;
        drawn.Points.Clear();
        drawn.Points.Add(Knot(Object));
        drawn.Points.Add(Knot(tip.Object));
    }

    private static readonly Vector4 Twine = new(0.62f, 0.58f, 0.52f, 1);

    private static Vector3 Knot(SceneObject end) => (end.Child("marker.string") ?? end).Position;

    /// <summary>Cut loose, it sails away.</summary>
    public void BreakString()
    {
        Log.Info("Balloon", "Breaking string...");
        var tip = stickyLogic.OrNull();
        line.OrNull()?.Destroy();
        (stickyLogic, line, flies, isLoose, heightCeiling) = (null, null, true, true, Object.Position.Y + Sky);
        tip?.Object.Destroy();
    }

    private void Pull(SceneObject tip)
    {
        var way = Knot(Object) - Knot(tip);
        float far = way.Length();
        if (far <= stringLength || rb is null) return;
        way /= far;
        var pull = way * (Taut * (far - stringLength) + Damp * Math.Max(0, Vector3.Dot(rb.Velocity, way)));
        rb.AddForce(-pull);
        tip.Get<RigidBody>()?.AddForce(pull);
    }

    protected override void OnStep()
    {
        if (disableKord && stickyLogic.OrNull() is { } end) Pull(end.Object);
        var tied = stickyLogic.OrNull()?.enemyBip.OrNull();
        flies &= tied is null;
        if (disableKord && skin is not null) skin.breakable = tied is null; // one of a bunch carries him whatever strikes it
        // whoever lets go of one sees it for the last time
        if (flies && !IsHeld)
            rb?.AddForce(new(0, stickyLogic.OrNull()?.Get<RigidBody>() is { } gum ? (rb.Mass + gum.Mass) * Physics.Gravity * Away : rb.Mass * Sails, 0));
        else if (!Hovers()) rb?.AddForce(new(0, upwardForce - rb.Mass * Physics.Gravity, 0));
        int others = objectsAttatchedtoEnemy;
        if (tied is not { isNetworked: false, canFallDown: true } || others < ballonsToFly)
        {
            LetGo();
            return;
        }
        if (lifted != tied) Take(tied);
        aloft += World.StepSeconds;
        Lift(tied, others);
    }

    protected override void OnDestroyed()
    {
        LetGo();
        if (stickyLogic.OrNull() is { } tip) tip.Object.Destroy();
    }

    /// <summary>A second on its taut string without a breath of air, and it sleeps until something stirs it or the string's end.</summary>
    private bool Hovers()
    {
        const float Stirred = 0.3f, Moved = 0.08f;
        if (rb is null || !stickyLogic.Exists()) return false;
        var offset = Object.Position - stickyLogic.Object.Position;
        if (rb.Velocity.Length() > Stirred || Vector3.Distance(offset, fromTip) > Moved) (still, fromTip) = (0, offset);
        bool slept = still > 1;
        still += World.StepSeconds;
        if (still <= 1) return false;
        if (slept) return true;
        rb.Velocity = rb.AngularVelocity = default;
        rb.Sleep();
        stickyLogic.Get<RigidBody>()?.Sleep();
        return true;
    }

    /// <summary>It has been tied to somebody: the hand that held it lets go.</summary>
    private static void Leave(SimpleStickyObjectLogic tip, EntityGrabber hand)
    {
        hand.OpenHand(ForceDropObject.force, true);
        if (tip.Get<RigidBody>() is { } end) end.IsKinematic = true;
    }

    /// <summary>With a bang, and nothing is left of it. Once it is cut loose, each player has it for himself: no host says when it ends.</summary>
    public void Pop()
    {
        Log.Info("Balloon", "Balloon hit height ceiling!");
        if (isLoose) skin?.Burst();
        else skin?.ExplodeActivate(null);
    }

    public static Vector4 ColourOf(BalloonColorType type) => type switch
    {
        BalloonColorType.BLACK => new(0.02f, 0.02f, 0.025f, 1),
        BalloonColorType.BLUE => new(0.01f, 0.06f, 0.6f, 1),
        BalloonColorType.CYAN => new(0.01f, 0.5f, 0.62f, 1),
        BalloonColorType.GRAY => new(0.2f, 0.2f, 0.22f, 1),
        BalloonColorType.GREEN => new(0.02f, 0.42f, 0.05f, 1),
        BalloonColorType.MAGENTA => new(0.62f, 0.02f, 0.38f, 1),
        BalloonColorType.WHITE => new(0.8f, 0.78f, 0.74f, 1),
        BalloonColorType.YELLOW => new(0.85f, 0.5f, 0.01f, 1),
        _ => new(0.75f, 0.015f, 0.02f, 1),
    };

    /// <summary>Whoever is lifted hangs there and can do nothing but kick.</summary>
    private void Take(Bipedal victim)
    {
        LetGo();
        (lifted, aloft, trip) = (victim, 0, Chance.Range(ShortestTrip, LongestTrip));
        (victim as EnemyBip)?.AddIgnoreEnemyStuckCheckObject(this);
        if (victim.forceRagdoll) return; // the others have him already
        victim.WakeUp();
        victim.startHurt(new HitFeedback { feedbackARB = victim.controller?.torso, damage = 1 }, false, null, false);
        victim.forceRagdoll = victim.isKeepHurting = true;
    }

    /// <summary>Whoever hung from it falls.</summary>
    private void LetGo()
    {
        if (lifted is not { } victim) return;
        (lifted, aloft) = (null, 0);
        if (!victim.Exists()) return;
        (victim as EnemyBip)?.RemoveIgnoreEnemyStuckCheckObject(this);
        if (victim.attachedObjects.Count(static o => o.Exists()) >= ballonsToFly) return; // the others hold him
        victim.forceRagdoll = victim.isKeepHurting = false;
        victim.FallDown();
    }

    /// <summary>Each of them does its share: against his weight, upwards, and back towards the middle of the room.</summary>
    private void Lift(Bipedal victim, int balloons)
    {
        var hips = victim.GetRootPosition();
        var speed = victim.controller!.root.body!.Velocity;
        var wanted = new Vector3(0, Climb + 0.5f * (balloons - ballonsToFly), 0);
        if (GameManager.instance.OrNull()?.boundFightArea?.Get<BoxCollider>() is { } area)
        {
            var aside = area.Object.ToLocal(hips) - area.Center;
            if (MathF.Abs(aside.X) > area.Size.X / Edge || MathF.Abs(aside.Z) > area.Size.Z / Edge)
                wanted -= Vector3.Normalize((hips - area.Object.Position) with { Y = 0 });
        }
        var pull = ((wanted - speed) * Haste + Vector3.UnitY * Physics.Gravity) / balloons;
        foreach (var segment in victim.character!.arbs) segment.body!.AddAcceleration(pull);
        rb?.AddAcceleration(wanted with { Y = 0 });
    }
}
