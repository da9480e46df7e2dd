namespace LastOrders;

/// <summary>Tells the animator how somebody really moves, for whatever in a place asks for its figures. His legs keep pace by themselves.</summary>
public sealed class Gait(Bipedal whose)
{
    private const float Standstill = 0.005f; // units a frame
    private const float FullSpeed = 7;       // units a second, at which "Speed" is 1

    private Vector3 lastPosition;

    public void Update()
    {
        if (whose.agent.OrNull() is not { } legs || whose.animator.OrNull() is not { } animator || Time.Delta <= 0) return;
        float ease = MathF.Min(1, Time.Delta * 10);
        var position = legs.Object.Position;
        if (Vector3.Distance(position, lastPosition) < Standstill)
        {
            foreach (string name in (ReadOnlySpan<string>)["SideSpeed", "ForwardSpeed", "Speed"]) Approach(name, 0);
            return;
        }
        var back = (lastPosition - position) with { Y = 0 };
        lastPosition = position;
        if (back.LengthSquared() < 1e-8f) return;

        var forward = legs.Object.Forward;
        float angle = MathF.Acos(Math.Clamp(Vector3.Dot(Vector3.Normalize(back), forward), -1, 1));
        float side = Vector3.Cross(back, forward).Y < 0 ? -1 : 1;
        animator.SetFloat("SideSpeed", side * MathF.Sin(angle));
        animator.SetFloat("ForwardSpeed", angle / MathF.PI * 2 - 1);
        Approach("Speed", back.Length() / Time.Delta / FullSpeed);

        void Approach(string name, float goal)
        {
            float now = animator.GetFloat(name);
            animator.SetFloat(name, now + (goal - now) * ease);
        }
    }
}
