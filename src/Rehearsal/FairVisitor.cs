namespace LastOrders.Rehearsals;

/// <summary>Plays a game of the fair once, with keys and mouse or a gamepad: goes to its stall, takes what lies there, and tries to win.</summary>
public sealed class FairVisitor(string stall, bool isPad = false) : Component
{
    private const float FastestTurn = 0.09f; // radians a frame
    private const float BallFlies = 1.1f, Ahead = 0.35f; // seconds
    private const float Looks = 0.15f, Walks = 1; // seconds until he notices that nothing lights up, and until he tries it all the same

    /// <summary>Seconds that pass before each throw, shot and blow.</summary>
    public float pause = 0.1f;

    /// <summary>Seconds for which a blow with the mallet is charged.</summary>
    public float charge = 0.02f;

    private readonly Controls controls = new(isPad);
    private FairStall game = null!;
    private ToolRack rack = null!;
    private float off;

    public int Tries { get; private set; }

    private static SceneObject Eye => CameraRigs.cameraTransform!;
    private static PlayerBip Player => PlayerBip.Local!;
    private bool TakesNothing => stall == "whack"; // heads are for fists

    protected override void OnStart()
    {
        game = Scenes.Find("stall of " + stall)!.Get<FairStall>()!;
        rack = game.Get<ToolRack>()!;
        Run(Play());
    }

    protected override void OnDisabled() => controls.LetGo();

    private IEnumerator<Wait> Play()
    {
        var place = game.targets[0].Object.Scene?.Roots.Select(root => root.Below($"marker.{stall}.stand")).First(static found => found is not null)!;
        GameManager.instance!.transferPlayerPosition(place.Position with { Y = 0 }, place.Rotation * Yaw.Turn(MathF.PI), true);
        yield return Wait.Seconds(0.5f);
        int ended = 0;
        game.game.WinGame.Add(() => ended++);
        game.game.LoseGame.Add(() => ended++);
        while (ended == 0)
            foreach (var wait in Wanted is { } hand ? Take(hand) : Try()) yield return wait;
        controls.LetGo();
    }

    /// <summary>The hand that still lacks something.</summary>
    private PlayerHand? Wanted => !TakesNothing && !Holds(PlayerHand.RightHand) ? PlayerHand.RightHand
        : stall == "archery" && !Holds(PlayerHand.LeftHand) ? PlayerHand.LeftHand : null;

    private static bool Holds(PlayerHand hand) => Grabber(hand)?.GetCurrentGrabbableEntity() is not null;
    private static EntityGrabber? Grabber(PlayerHand hand) => hand == PlayerHand.LeftHand ? Player.leftTEntityGrabber : Player.rightEntityGrabber;

    /// <summary>The nearest that lies on the counter; the bow for the left hand, arrows for the right one.</summary>
    private IEnumerable<Wait> Take(PlayerHand hand)
    {
        bool wantsBow = stall == "archery" && hand == PlayerHand.LeftHand;
        var free = rack.Tools.Where(tool => (stall != "archery" || tool.Name == (wantsBow ? "ToyBow" : "ToyArrow")) && LiesNear(tool))
            .MinBy(static tool => Vector3.Distance(tool.Position, Eye.Position + Eye.Forward * 2));
        if (free is null) return [Wait.Frame];
        return TakeThis(free, hand);
    }

    private IEnumerable<Wait> TakeThis(SceneObject tool, PlayerHand hand)
    {
        for (float t = 0; t < 0.7f && (t == 0 || off > 0.06f); t += Time.Delta) yield return TurnTo(tool.Position);
        for (float t = 0; t < Walks && !IsLit(tool); t += Time.Delta) // short arms have to come nearer
        {
            controls.Hold(DeskAction.Forward, t > Looks);
            yield return TurnTo(tool.Position);
        }
        controls.Hold(DeskAction.Forward, false);
        controls.Turn(0, 0);
        controls.Tap(hand == PlayerHand.LeftHand ? DeskAction.LeftGrab : DeskAction.RightGrab);
        for (float t = 0; t < 0.8f && !Holds(hand); t += Time.Delta) yield return Wait.Frame;
        yield return Wait.Seconds(0.12f);
    }

    /// <summary>It could be had now; a thin line is round what is too far away.</summary>
    private static bool IsLit(SceneObject tool) =>
        tool.Get<GrabbableEntity>()!.highlightViews.Any(static view => view.Exists() && view.Highlight.W > 0.5f);

    private static bool LiesNear(SceneObject tool) =>
        ((tool.Position - Eye.Position) with { Y = 0 }).Length() < 5 && tool.Get<RigidBody>()!.Velocity.Length() < 1
        && tool.Get<GrabbableEntity>() is { IsGrabbed: false };

    private IEnumerable<Wait> Try()
    {
        if (Pick() is not { } aim)
        {
            controls.Turn(0, 0);
            yield return Wait.Frame;
            yield break;
        }
        for (float t = 0; t < pause || (off > 0.02f && t < pause + 1); t += Time.Delta) yield return TurnTo(Point(aim));
        if (aim is WhackTarget { IsOut: false }) yield break;   // another one may stand there now
        controls.Hold(DeskAction.RightFist, true);
        for (float t = 0; t < Holding && !(aim is ThirstTarget { IsUp: false }); t += Time.Delta) yield return TurnTo(Point(aim));
        controls.Hold(DeskAction.RightFist, false);
        controls.Turn(0, 0);
        Tries++;
        if (aim is StrikerTarget striker && !isPad) // looks after the slide; a stick would be too slow
            for (float t = 0; t < 0.3f || striker.LandsIn > 0.9f; t += Time.Delta) yield return TurnTo(striker.slide.Position);
        else yield return Wait.Seconds(aim is StrikerTarget ? 0.5f : 0.15f);
    }

    /// <summary>Seconds for which the button is down.</summary>
    private float Holding => stall switch { "striker" => charge, "archery" => 1.1f, "water" => 1.6f, "ducks" or "whack" => 0.02f, _ => 0.28f };

    private FairTarget? Pick() => stall switch
    {
        "striker" => game.targets.OfType<StrikerTarget>().FirstOrDefault(static t => t.LandsIn < Ahead),
        "teeth" => game.targets.OfType<CatchTarget>().FirstOrDefault(static t => t.IsOpen),
        "whack" => game.targets.OfType<WhackTarget>().Where(static t => t.IsOut && t.Worth[0].scoreValue > 0).MinBy(static t => Angle(t.Object.Position)),
        "archery" => game.targets[0],
        _ => game.targets.Where(static t => t.IsUp && !IsCovered(t)).MinBy(static t => Angle(t.Object.Position)),
    };

    private Vector3 Point(FairTarget aim) => aim switch
    {
        ThirstTarget clown => clown.Mouth,
        KnockTarget { isTin: true } => aim.Object.Position + Vector3.UnitY * 0.42f,
        StrikerTarget or WhackTarget => aim.Object.Position + Vector3.UnitY * 0.3f,
        CatchTarget { jaw: null } => aim.Object.Position + aim.Get<RigidBody>()!.Velocity * BallFlies,
        _ => aim.Object.Position,
    };

    private static bool IsCovered(FairTarget target)
    {
        var middle = target.Object.Position + Vector3.UnitY * 0.42f;
        return target is KnockTarget { isTin: true }
            && Physics.Line(Eye.Position, middle, out var hit, Layers.Mask(Layers.Scene, Layers.PropsLayer)) && hit.Object != target.Object;
    }

    private static float Angle(Vector3 place) => MathF.Acos(Math.Clamp(Vector3.Dot(Vector3.Normalize(place - Eye.Position), Eye.Forward), -1, 1));

    private Wait TurnTo(Vector3 point)
    {
        var (aside, up) = Gaze.To(point);
        off = MathF.Abs(aside) + MathF.Abs(up);
        controls.Turn(Math.Clamp(aside * 0.35f, -FastestTurn, FastestTurn), Math.Clamp(up * 0.35f, -FastestTurn, FastestTurn));
        return Wait.Frame;
    }
}
