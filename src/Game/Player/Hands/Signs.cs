namespace LastOrders;

/// <summary>What a hand has said.</summary>
public enum SignMeaning { Nothing, Greeting, Praise, Contempt, Fine, Horns, There, Stop, Insult }

/// <summary>
/// Understands what a player shows with his hands, and lets the patron whom he looks at answer. Every peer finds out by itself, for each player.
/// </summary>
public sealed class Signs : Component
{
    private const float Understood = 0.3f;          // seconds: whoever searches for the right finger says nothing yet
    private const float Near = 10, Aside = 0.9f;    // units; cosine between the player's gaze and a face
    private const int AsManyBlows = 5;

    public required PlayerBip player;

    private readonly (SignMeaning Said, float Since, bool IsAnswered)[] hands = new (SignMeaning, float, bool)[2];

    /// <summary>One of the player's hands says something just now.</summary>
    public bool IsShowing => hands[0].Said != SignMeaning.Nothing || hands[1].Said != SignMeaning.Nothing;

    protected override void OnFrame()
    {
        for (int i = 0; i < hands.Length; i++)
        {
            ref var hand = ref hands[i];
            var said = Read(i == 0 ? PlayerHand.LeftHand : PlayerHand.RightHand);
            if (said != hand.Said) hand = (said, Time.Now, false);
            if (said == SignMeaning.Nothing || Time.Now - hand.Since < Understood) continue;
            if (said == SignMeaning.Stop) HoldOff();
            if (hand.IsAnswered) continue;
            hand.IsAnswered = true;
            Say(said);
        }
    }

    private SignMeaning Read(PlayerHand hand)
    {
        if (player is { isPhoneVisible: true } or { isFallDown: true } || player.HoldsPhone) return SignMeaning.Nothing;
        var (grabber, point) = hand == PlayerHand.LeftHand
            ? (player.leftTEntityGrabber, player.playerLeftHandController) : (player.rightEntityGrabber, player.playerRightHandController);
        if (grabber.OrNull()?.GetCurrentGrabbableEntity() is not null || point.OrNull()?.Object.Up is not { } thumb) return SignMeaning.Nothing;
        return player.GetHandGesture(hand) switch
        {
            HandGestures.LiveLongAndProsper => SignMeaning.Greeting,
            HandGestures.ThumbsUp => thumb.Y > 0 ? SignMeaning.Praise : SignMeaning.Contempt,
            HandGestures.Victory or HandGestures.OK => SignMeaning.Fine,
            HandGestures.RockAndRoll => SignMeaning.Horns,
            HandGestures.Point => SignMeaning.There,
            HandGestures.Flat => SignMeaning.Stop,
            HandGestures.Finger => SignMeaning.Insult,
            _ => SignMeaning.Nothing,
        };
    }

    private void Say(SignMeaning what)
    {
        if (what == SignMeaning.Insult && !player.isNetworked) DiscoveryManager.DiscoveryFound(DiscoveryID.Salutz, whose: player);
        if (GameManager.instance.OrNull() is not { } night || player.playerHeadController.OrNull()?.Object is not { } head) return;
        if (Addressed(night, head) is not { } patron) return;
        bool isRude = what is SignMeaning.Insult or SignMeaning.Contempt;
        if (patron.State == EnemyState.Hangingout)
        {
            if (isRude) patron.patience.TakeOffence(player, night, AsManyBlows);
            else Answers.To(patron, player, what);
        }
        else if (isRude && patron.State == EnemyState.Combat) player.turns.Provoke(patron);
    }

    /// <summary>Whose face the player looks at, or nearly.</summary>
    private static EnemyBip? Addressed(GameManager night, SceneObject eyes)
    {
        EnemyBip? meant = null;
        float best = Aside;
        foreach (var patron in night.currentSceneEnemies)
        {
            if (!patron.Exists() || patron is { isFallDown: true } or { isDead: true } || patron.headTransform is not { } face) continue;
            var way = face.Position - eyes.Position;
            float towards = Vector3.Dot(Vector3.Normalize(way), eyes.Forward);
            if (way.Length() < Near && towards > best) (best, meant) = (towards, patron);
        }
        return meant;
    }

    /// <summary>Those who walk towards the player without meaning him harm stop for a while.</summary>
    private void HoldOff()
    {
        if (GameManager.instance.OrNull() is not { } night || player.playerHeadController.OrNull()?.Object is not { } head) return;
        foreach (var patron in night.currentSceneEnemies)
        {
            if (!patron.Exists() || patron is not { State: EnemyState.Hangingout, isWalkToAim: true, isNetworked: false }
                || patron.agent.OrNull() is not { IsStopped: false } legs) continue;
            var way = head.Position - legs.Object.Position;
            if (way.Length() < Near && Vector3.Dot(way, head.Forward) < 0 && Vector3.Dot(legs.Velocity, way) > 0) Answers.Wait(patron);
        }
    }
}
