namespace LastOrders;

public partial class EnemyBip
{
    /// <summary>Slower than this a frame he stands.</summary>
    private const float Standstill = 0.005f;

    /// <summary>The speed at which "Speed" is 1.</summary>
    private const float FullSpeed = 7;

    private Vector3 lastPosition;

    /// <summary>Tells the animator how he really moves, so that legs and floor agree.</summary>
    private void UpdateLocomotion()
    {
        if (!agent.Exists() || !animator.Exists() || Time.Delta <= 0) return;
        float ease = MathF.Min(1, Time.Delta * 10);
        var position = agent.Object.Position;
        if (Vector3.Distance(position, lastPosition) < Standstill)
        {
            foreach (string name in (ReadOnlySpan<string>)["SideSpeed", "ForwardSpeed", "Speed"]) Approach(name, 0, ease);
            return;
        }
        var back = (lastPosition - position) with { Y = 0 };
        lastPosition = position;
        if (back.LengthSquared() < 1e-8f) return;

        var forward = agent.Object.Forward;
        float angle = MathF.Acos(Math.Clamp(Vector3.Dot(Vector3.Normalize(back), forward), -1, 1));
        float side = Vector3.Cross(back, forward).Y < 0 ? -1 : 1;
        animator.SetFloat("SideSpeed", side * MathF.Sin(angle));
        animator.SetFloat("ForwardSpeed", angle / MathF.PI * 2 - 1);
        Approach("Speed", back.Length() / Time.Delta / FullSpeed, ease);
    }

    private void Approach(string name, float goal, float ease)
    {
        float now = animator!.GetFloat(name);
        animator.SetFloat(name, now + (goal - now) * ease);
    }
}
