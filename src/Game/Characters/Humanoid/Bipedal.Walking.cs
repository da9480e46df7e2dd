namespace LastOrders;

/// <summary>Walking to a place.</summary>
public partial class Bipedal
{
    private const float ArrivedWithin = 0.6f, LastStep = 0.25f; // units, seconds

    public Vector3 idealAgentDestination;
    public string walkToAimAnimation = "";

    public Vector3 GetAgentDestination() => idealAgentDestination;

    public virtual void StartWalkToAim(Vector3 destination, string animation)
    {
        if (GameGlobeData.isGamePaused)
        {
            Run(WalkAfterPause(destination, animation));
            return;
        }
        if (isNetworked) return;
        if (agent.Exists()) agent.Enabled = true;
        isFallDown = false;
        if (isHurting) endHurt();
        idealAgentDestination = destination with { Y = GetFloorHeight() };
        isWalkToAim = true;
        walkToAimAnimation = animation;
        currWalkDirection = DefenseWalkDirection.none;
        if (agent is { IsOnMesh: true })
        {
            agent.ResetPath();
            agent.IsStopped = false;
            SetNavmeshAgentTarget(idealAgentDestination);
            (agent.Speed, agent.AngularSpeed) = animation switch { "Crawl" => (4, 200), "Run" => (7, 400), _ => (5, 200) };
            animator!.RootMotion = false;
        }
        else
        {
            animation = "WalkF";
            animator!.RootMotion = true;
        }
        switchAnimationFixedFade(animation, (int)BipedalActions.forward_walk, true, 0, 0);
        controller!.gotoState(BipedalActions.forward_walk, true);
    }

    private IEnumerator<Wait> WalkAfterPause(Vector3 destination, string animation)
    {
        yield return Wait.Until(static () => !GameGlobeData.isGamePaused);
        StartWalkToAim(destination, animation);
    }

    public virtual void SetNavmeshAgentTarget(Vector3 point)
    {
        idealAgentDestination = point;
        if (agent.Exists()) agent.Destination = point;
    }

    public virtual void walkToAimEnd()
    {
        if (isNetworked) return;
        isWalkToAim = false;
        if (agent is { IsOnMesh: true }) agent.IsStopped = true;
        animator!.RootMotion = true;
    }

    /// <summary>Measured along the floor: the goal's height was taken elsewhere. The last bit is a small step, not a jump.</summary>
    private void CheckArrival()
    {
        if (!isWalkToAim || isNetworked || agent is not { IsRunning: true }) return;
        var goal = idealAgentDestination;
        var left = (goal - animator!.Object.Position) with { Y = 0 };
        bool isThere = left.Length() < ArrivedWithin;
        if (!isThere && !agent.HasArrived) return;
        walkToAimEnd(); // perhaps the start of the next walk
        if (isThere && !isWalkToAim) Tween.Move(animator.Object, goal with { Y = animator.Object.Position.Y }, LastStep);
    }
}
