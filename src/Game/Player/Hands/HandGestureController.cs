namespace LastOrders;

[Flags]
public enum GestureHand { Left = 1, Right = 2, Both = 3 }

/// <summary>Shows gestures on the hands: each hand has an animator layer of its own, which fades in over the body's clip.</summary>
public sealed class HandGestureController : Component
{
    private const int LeftLayer = 1, RightLayer = 2;
    private const float FadesPerSecond = 10; // real time, also in slow motion

    /// <summary>Of a pose's length, which is a frame or two.</summary>
    private const float CrossFade = 5;

    private Animator? animator;
    private Routine? fadingLeft, fadingRight;

    public HandGestures currentLeft { get; private set; } = HandGestures.None;
    public HandGestures currentRight { get; private set; } = HandGestures.None;

    /// <summary>The animator state of each gesture.</summary>
    public static string GestureName(HandGestures gesture) => gesture switch
    {
        HandGestures.RockAndRoll => "Rock and roll",
        HandGestures.LiveLongAndProsper => "Live long and prosper",
        HandGestures.ThumbsUp => "thumbs_up",
        HandGestures.Hold => "Fist",
        HandGestures.Grip_pull => "grip_pull",
        HandGestures.Grip_tap => "grip_tap",
        HandGestures.Joystick_tap => "joystick_tap",
        HandGestures.Trigger_pull => "trigger_pull",
        HandGestures.Trigger_tap => "trigger_tap",
        >= 0 and <= HandGestures.Dart => gesture.ToString(),
        _ => throw new ArgumentOutOfRangeException(nameof(gesture), $"Unhandled Gesture to name: {(int)gesture}"),
    };

    public void Apply(GestureHand hand, HandGestures gesture)
    {
        if (hand.HasFlag(GestureHand.Left) && gesture != currentLeft)
        {
            Show(LeftLayer, currentLeft, gesture, ref fadingLeft);
            currentLeft = gesture;
        }
        if (hand.HasFlag(GestureHand.Right) && gesture != currentRight)
        {
            Show(RightLayer, currentRight, gesture, ref fadingRight);
            currentRight = gesture;
        }
    }

    private void Show(int layer, HandGestures before, HandGestures gesture, ref Routine? fading)
    {
        animator ??= Get<Animator>();
        if (animator is null) return;
        if (gesture == HandGestures.None || before == HandGestures.None)
        {
            fading?.Stop();
            fading = Run(FadeLayer(animator, layer, gesture == HandGestures.None ? 0 : 1));
        }
        if (gesture != HandGestures.None) animator.CrossFade(GestureName(gesture), CrossFade, layer);
    }

    private static IEnumerator<Wait> FadeLayer(Animator animator, int layer, float target)
    {
        float start = animator.GetLayerWeight(layer);
        for (float t = 0; t < 1; t += FadesPerSecond * Time.RealDelta)
        {
            animator.SetLayerWeight(layer, start + (target - start) * t);
            yield return Wait.Frame;
        }
        animator.SetLayerWeight(layer, target);
    }
}
