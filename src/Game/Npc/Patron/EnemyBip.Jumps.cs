namespace LastOrders;

/// <summary>Off the floor: over whatever lies in the way of whoever runs, or head over heels for those who have seen it in films.</summary>
public partial class EnemyBip
{
    private const float Landing = 6.3f;                  // units that a somersault carries him
    private const float Ahead = 2.2f, Lane = 0.8f;       // units before a runner in which he sees something, and to each side
    private const float Low = 0.45f, TooHigh = 1.1f;     // units above the floor

    /// <summary>He comes in with a somersault, once in a fight.</summary>
    public bool tumbles;

    private bool hasTumbled;
    private float nextHurdle;

    /// <summary>In a fight from far away, with room for it.</summary>
    private bool ComeInTumbling(PlayerBip target)
    {
        if (IsPlaying("Somersault"))
        {
            if (!IsAnimationOver()) return true;
            startDefenseStand(true);
            return false;
        }
        float away = DistanceTo(target);
        if (!tumbles || hasTumbled || away < Landing + Near || away > 3 * Far || !isMoveing || !IsSeenBy(target)) return false;
        var here = animator!.Object.Position;
        if (NavMesh.Ray(here, here + MathLib.Direction(Flat(target.GetRootPosition() - here)) * Landing, out _)) return false;
        hasTumbled = true;
        StopCombatWalk();
        if (isWalkToAim) base.walkToAimEnd();
        startForwardSomersault();
        return true;
    }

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
            return ahead is > 0.8f and < Ahead && (Flat(place - here) - way * ahead).Length() < Lane && place.Y - here.Y < TooHigh;
        }
    }
}
