namespace LastOrders;

/// <summary>Legs that agree with the floor: sees how somebody really moves, and lets him step that way.</summary>
public sealed class AIAnimationController(AIBip whose)
{
    private const float Stands = 0.6f, Runs = 5.5f;  // units a second
    private const float StepsMadeFor = 2.5f;         // units a second of the fighting steps
    private const float Raised = 0.45f;              // of the guard's clip: there his arms stay

    private string side = "F";

    private EnemyGeneralData Clips => whose.AIagent.enemyData;

    /// <summary>Each frame of a fight in which he does nothing else.</summary>
    /// <param name="guards">Standing, he has his arms before his face.</param>
    public void Step(bool guards)
    {
        var animator = whose.animator!;
        var way = whose.agent!.Velocity with { Y = 0 };
        float speed = way.Length(), ahead = Vector3.Dot(way, animator.Object.Forward), aside = Vector3.Dot(way, animator.Object.Right);
        animator.SetFloat("ForwardSpeed", speed > Stands ? ahead / speed : 0);
        animator.SetFloat("SideSpeed", speed > Stands ? aside / speed : 0);
        if (speed < Stands)
        {
            whose.Play(guards ? Clips.guardAnimation : Clips.agressiveStandAnimation);
            if (guards && animator.NormalizedTime > Raised) animator.Speed = 0;
            return;
        }
        if (ahead > Runs)
        {
            whose.Play(Clips.runAnimation);
            return;
        }
        if (MathF.Abs(ahead) > 1.3f * MathF.Abs(aside)) side = ahead > 0 ? "F" : "B";
        else if (MathF.Abs(aside) > 1.3f * MathF.Abs(ahead)) side = aside > 0 ? "R" : "L"; // between two he keeps the step that he has
        whose.Play(Clips.agressiveWalkAnimation + side);
        animator.RootMotion = false; // his legs carry him already
        animator.Speed = Math.Clamp(speed / StepsMadeFor, 0.6f, 1.8f);
    }
}
