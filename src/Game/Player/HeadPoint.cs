namespace LastOrders;

/// <summary>The player's head hits, too: driven fast enough into somebody, it is a head-butt.</summary>
public sealed class HeadPoint : Component
{
    private const float LeastSpeed = 2; // units a second
    private const float Rearm = 0.6f; // seconds in which the head must be free

    public PlayerBip? player;

    /// <summary>It only follows a hand that reaches for something or strikes, or ducks.</summary>
    public bool isGentle;

    /// <summary>The tracked headset; none on the bodies of others.</summary>
    public SceneObject? headInput;

    private readonly HitFeedback hitFeedback = new();
    private CWRigidBody? headCRB;
    private Vector3 currPos, currV;
    private float freeFor;
    private readonly List<Collider> near = [];

    protected override void OnCreated() => headCRB = Get<CWRigidBody>();

    protected override void OnStart()
    {
        if (player.OrNull() is { isNetworked: false }) headInput = GameManager.instance.OrNull()?.characterController.OrNull()?.headSet;
    }

    protected override void OnFrame()
    {
        if (player.OrNull() is not { isFallDown: false } body || !headInput.Exists() || !CameraRigs.trackingBase.Exists() || Time.Delta <= 0) return;
        var last = currPos;
        currPos = headInput.Position - CameraRigs.trackingBase.Position; // walking into somebody is no head-butt
        currV = (currPos - last) / Time.Delta;
        if (currV.Length() > LeastSpeed) GoThroughGlass();

        if (headCRB is { contactPoints: [var contact, ..] })
        {
            var struck = contact.collider2.OrNull()?.Object.Get<CWRigidBody>();
            if (struck is null || hitFeedback.hasHit || !contact.collider2!.Object.IsEnemyTrunk) return;
            if (currV.Length() > LeastSpeed && !isGentle)
            {
                Butt(body, struck, contact);
                return;
            }
        }
        freeFor += Time.Delta;
        if (freeFor > Rearm) hitFeedback.hasHit = hitFeedback.isBlocked = false;
    }

    /// <summary>A head isn't stopped by what stands there, so a pane doesn't feel it by itself.</summary>
    private void GoThroughGlass()
    {
        const float Ahead = 0.45f, Radius = 0.35f; // units
        Physics.OverlapSphere(headInput!.Position + Vector3.Normalize(currV) * Ahead, Radius, near);
        near.Find(static part =>
            part.Object.GetAbove<StaticDestructibleObject>() is { hasExploded: false })?.Object.GetAbove<StaticDestructibleObject>()!.ReceiveDamage(1);
    }

    private void Butt(PlayerBip body, CWRigidBody struck, ContactPointInfo contact)
    {
        if (struck.ownerBipedal.OrNull() is not { } victim) return;
        freeFor = 0;
        hitFeedback.force = currV * Force(body.playerStrengthLevel, victim is IEnemy enemy ? enemy.level : 0);
        hitFeedback.feedbackARB = struck;
        hitFeedback.damage = Blow.Cost(hitFeedback.force, Blow.ByHead);
        DiscoveryManager.DiscoveryFound(DiscoveryID.Buttz, whose: body);
        body.ResponseHitOthersFeedback(hitFeedback, contact);
    }

    /// <summary>N·s for each unit a second: the strong strike harder, the experienced take it better.</summary>
    private static float Force(int strength, int level) => strength switch
    {
        0 => (25 - 5 * level) * 1.3f,
        1 => (100 - 5 * level) * 1.3f,
        2 => (120 - 5 * level) * 1.3f,
        _ => 39,
    };
}

/// <summary>A collider on the tracked head that knows whose head it is: what is eaten, drunk and worn finds the player by it.</summary>
public class HeadColliderController : Component
{
    public PlayerBip? PlayerBip;

    protected override void OnStart()
    {
        if (Object.GetAbove<PlayerControllerNetwork>() is not { } point) return;
        PlayerBip = point.OwnerPlayer;
        if (!PlayerBip.Exists()) point.OnPlayerBipSynced.Add(() => PlayerBip = point.OwnerPlayer);
    }
}

/// <summary>Where hats and glasses are put on.</summary>
public sealed class HeadTrigger : HeadColliderController;
