namespace LastOrders;

/// <summary>Off the floor, over whatever lies in the way of whoever runs.</summary>
public partial class EnemyBip
{
    private const float Ahead = 2.2f, Lane = 0.8f;       // units before a runner in which he sees something, and to each side
    private const float Low = 0.45f, TooHigh = 1.1f;     // units above the floor

    /// <summary>He comes in with a somersault, once in a fight.</summary>
    public bool tumbles;

    private float nextHurdle;

    /// <summary>A runner doesn't go round somebody on the floor.</summary>
    private void JumpOverWhatLies()
    {
        if (!isWalkToAim || walkToAimAnimation != "Run" || !IsInControl || isNetworked) return;
        if (IsPlaying("Hurdle"))
        {
            if (!IsAnimationOver()) return;
            switchAnimationFixedFade("Run", (int)BipedalActions.forward_run, true, 0, 0);
            startRun(true);
            return;
        }
        if (Time.Now < nextHurdle) return;
        nextHurdle = Time.Now + 0.08f;
        if (!IsBeforeHurdle()) return;
        nextHurdle = Time.Now + 1;
        startForwardJump();
    }

    private bool IsBeforeHurdle()
    {
        var (here, way) = (animator!.Object.Position, animator.Object.Forward);
        foreach (var other in Known)
            if (other != this && other is { isFallDown: true, characterIsReady: true } && IsInHisWay(other.GetRootPosition())) return true;
        return IsBlocked(Low) && !IsBlocked(TooHigh);

        bool IsBlocked(float height) => Physics.Ray(here + SimGlobals.upAxis * height, way, Ahead, out _, Layers.Mask(Layers.PropsLayer));

        bool IsInHisWay(Vector3 place)
        {
            float ahead = Vector3.Dot(place - here, way);
            return ahead is > 0.8f and < Ahead && (MathLib.Flat(place - here) - way * ahead).Length() < Lane && place.Y - here.Y < TooHigh;
        }
    }
}
