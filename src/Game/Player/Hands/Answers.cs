namespace LastOrders;

/// <summary>How a calm guest answers what somebody shows him: with his face, his eyes, a hand, or his voice.</summary>
public static class Answers
{
    private const float Shown = 2, Waits = 3, Loosens = 0.3f; // seconds

    public static void To(EnemyBip guest, PlayerBip player, SignMeaning said)
    {
        if (guest is not { isHurting: false, isFallDown: false, isFreezen: false } || guest.reactionSystem.IsReacting) return;
        if (said != SignMeaning.There) guest.company.Stare(player.headPoint.OrNull()?.Object); // it amuses him
        switch (said)
        {
            case SignMeaning.Greeting: Raise(guest, player, HandGestures.Spread); break;
            case SignMeaning.Praise: Raise(guest, player, HandGestures.ThumbsUp); break;
            case SignMeaning.Horns:
                Raise(guest, player, HandGestures.RockAndRoll);
                if (guest.emotionSystem.OrNull() is { CanPlayDialogue: true } voice) voice.startDialog(DialogType.Taunts, 0.3f, -1, true);
                break;
            case SignMeaning.There: LookWhere(guest, player); break;
        }
    }

    /// <summary>He stands where he is, and then goes on.</summary>
    public static void Wait(EnemyBip guest, PlayerBip player)
    {
        if (guest.agent.OrNull() is not { } legs) return;
        legs.IsStopped = true;
        guest.ShowFace(guest.emotionSystem?.expression.disapprovingLookID);
        guest.After(Waits, () =>
        {
            if (legs.Exists()) legs.IsStopped = false;
        });
    }

    /// <summary>An arm goes up towards somebody, or something, with a hand that says something.</summary>
    public static void Point(EnemyBip guest, SceneObject at, float seconds)
    {
        Shape(guest, HandGestures.Point, seconds);
        var arm = guest.animator!.Object.Add(new IKHelperPointAt { whose = guest, target = at, bodyPart = FreeHand(guest) });
        arm.Destroy(after: seconds);
    }

    private static void Raise(EnemyBip guest, PlayerBip player, HandGestures gesture)
    {
        Shape(guest, gesture, Shown);
        var arm = guest.animator!.Object.Add(new IKHelperPointAt
        {
            whose = guest, target = player.headPoint?.Object, bodyPart = FreeHand(guest), raises = true, isFist = gesture == HandGestures.ThumbsUp,
        });
        arm.Destroy(after: Shown);
    }

    private static void Shape(EnemyBip guest, HandGestures gesture, float seconds)
    {
        var body = guest.animator!.Object;
        if (body.Has<HandGestureUtility>()) return; // one thing after the other
        if (body.Get<Fingers>() is not { } fingers) return;
        fingers.Enabled = true;
        guest.After(seconds + Loosens, () =>
        {
            if (fingers.Exists() && !body.Has<HandGestureUtility>()) fingers.Enabled = false;
        });
        body.Add(new HandGestureUtility { gesture = gesture, hand = FreeHand(guest) == HandTouchMode.leftHand ? GestureHand.Left : GestureHand.Right, duration = seconds, stopOnDisable = true });
    }

    /// <summary>His glass is in the other one.</summary>
    private static HandTouchMode FreeHand(EnemyBip guest) =>
        Movements.All.Find(guest.animator!.State)?.Glass == "r" ? HandTouchMode.leftHand : HandTouchMode.rightHand;

    /// <summary>At what lies under the player's eyes, and not at him.</summary>
    private static void LookWhere(EnemyBip guest, PlayerBip player)
    {
        if (player.playerHeadController.OrNull()?.Object is not { } eyes) return;
        const float Far = 30;
        var hand = player.GetHandGesture(PlayerHand.LeftHand) == HandGestures.Point ? player.playerLeftHandController : player.playerRightHandController;
        var (from, way) = hand.OrNull()?.Object is { } finger ? (finger.Position, finger.Forward) : (eyes.Position, eyes.Forward);
        var at = Physics.Ray(from, way, Far, out var hit, Layers.Mask(Layers.Scene, Layers.PropsLayer, Layers.Default)) ? hit.Point : from + way * Far;
        var place = Scenes.Add(new SceneObject("pointed at") { Position = at });
        place.Destroy(after: Waits);
        var gaze = guest.animator!.Object.Add(new IKHelperLookAt { whose = guest, target = place });
        gaze.Destroy(after: Waits);
    }
}
