namespace LastOrders;

/// <summary>How a calm patron answers what somebody shows him: with his face, his eyes, a hand, or his voice.</summary>
public static class Answers
{
    private const float Shown = 2, Waits = 3, Loosens = 0.3f; // seconds

    public static void To(EnemyBip patron, PlayerBip player, SignMeaning said)
    {
        if (patron is not { IsInControl: true, isFreezen: false } || patron.reactionSystem.IsReacting) return;
        if (said != SignMeaning.There) patron.company.Stare(player.headPoint.OrNull()?.Object); // it amuses the patron
        switch (said)
        {
            case SignMeaning.Greeting: Raise(patron, player, HandGestures.Spread); break;
            case SignMeaning.Praise: Raise(patron, player, HandGestures.ThumbsUp); break;
            case SignMeaning.Horns:
                Raise(patron, player, HandGestures.RockAndRoll);
                if (patron.emotionSystem.OrNull() is { CanPlayDialogue: true } voice) voice.startDialog(DialogType.Taunts, 0.3f, -1, true);
                break;
            case SignMeaning.There: LookWhere(patron, player); break;
        }
    }

    /// <summary>The patron stops for a while, then goes on.</summary>
    public static void Wait(EnemyBip patron)
    {
        if (patron.agent.OrNull() is not { } legs) return;
        legs.IsStopped = true;
        patron.ShowFace(patron.emotionSystem?.expression.disapprovingLookID);
        patron.After(Waits, () =>
        {
            if (legs.Exists()) legs.IsStopped = false;
        });
    }

    /// <summary>An arm goes up towards somebody, or something, with a hand that says something.</summary>
    public static void Point(EnemyBip patron, SceneObject at, float seconds)
    {
        Shape(patron, HandGestures.Point, seconds);
        var arm = patron.animator!.Object.Add(new IKHelperPointAt { whose = patron, target = at, bodyPart = FreeHand(patron) });
        arm.Destroy(after: seconds);
    }

    private static void Raise(EnemyBip patron, PlayerBip player, HandGestures gesture)
    {
        Shape(patron, gesture, Shown);
        var arm = patron.animator!.Object.Add(new IKHelperPointAt
        {
            whose = patron, target = player.headPoint?.Object, bodyPart = FreeHand(patron), raises = true, isFist = gesture == HandGestures.ThumbsUp,
        });
        arm.Destroy(after: Shown);
    }

    private static void Shape(EnemyBip patron, HandGestures gesture, float seconds)
    {
        var body = patron.animator!.Object;
        if (body.Has<HandGestureUtility>()) return; // one thing after the other
        if (body.Get<Fingers>() is not { } fingers) return;
        fingers.Enabled = true;
        fingers.After(seconds + Loosens, () => // the patron may be half asleep
        {
            if (fingers.Exists() && !body.Has<HandGestureUtility>()) fingers.Enabled = false;
        });
        body.Add(new HandGestureUtility
        {
            gesture = gesture, hand = FreeHand(patron) == HandTouchMode.leftHand ? GestureHand.Left : GestureHand.Right, duration = seconds,
            stopOnDisable = true,
        });
    }

    /// <summary>The patron's glass is in the other one.</summary>
    private static HandTouchMode FreeHand(EnemyBip patron) =>
        Movements.All.Find(patron.animator!.State)?.Glass == "r" ? HandTouchMode.leftHand : HandTouchMode.rightHand;

    /// <summary>At what the player points at, and not at him.</summary>
    private static void LookWhere(EnemyBip patron, PlayerBip player)
    {
        if (player.playerHeadController.OrNull()?.Object is not { } eyes) return;
        const float Far = 30;
        var hand = player.GetHandGesture(PlayerHand.LeftHand) == HandGestures.Point ? player.playerLeftHandController : player.playerRightHandController;
        var (from, way) = hand.OrNull()?.Object is { } finger ? (finger.Position, finger.Forward) : (eyes.Position, eyes.Forward);
        var at = Physics.Ray(from, way, Far, out var hit, Layers.Mask(Layers.Scene, Layers.PropsLayer, Layers.Default)) ? hit.Point : from + way * Far;
        var place = Scenes.Add(new SceneObject("pointed at") { Position = at });
        place.Destroy(after: Waits);
        var gaze = patron.animator!.Object.Add(new IKHelperLookAt { whose = patron, target = place });
        gaze.Destroy(after: Waits);
    }
}
