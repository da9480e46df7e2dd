namespace LastOrders;

/// <summary>Walks and turns somebody as heavy as a car: legs first, and never faster than one can get out of his way.</summary>
public sealed class CharacterNavigationController(AIBip whose)
{
    private const float Turns = 150;      // degrees a second
    private const float SeenAs = 0.25f;   // radians off that still count as facing somebody
    private const float SameGoal = 0.5f;  // units that a goal moves before a new way is looked for

    private NavAgent Legs => whose.agent!;
    private SceneObject Walker => whose.animator!.Object;

    public Vector3 Place => Walker.Position;
    public bool IsFacingTarget => whose.targetPlayer.OrNull() is { } player && MathF.Abs(Off(player.getPlayerHeadPosition())) < SeenAs;

    /// <summary>Asked every frame.</summary>
    /// <param name="looksAt">Steps sideways and back, and keeps his eyes on the player.</param>
    /// <returns>He is there.</returns>
    public bool To(Vector3 place, string clip, float speed, bool looksAt = false)
    {
        place = place with { Y = GameGlobeData.planeLevel };
        (Legs.Speed, Legs.IsStopped) = (speed, false);
        if (Vector3.Distance(Legs.Destination, place) > SameGoal) Legs.Destination = place;
        whose.Play(clip);
        if (looksAt) FaceTarget();
        else if (Legs.Velocity.Length() > 0.5f) Face(Place + Legs.Velocity);
        return Legs.HasArrived && Vector3.Distance(Place, place) < 2 * Legs.Radius;
    }

    public void Stop()
    {
        Legs.ResetPath();
        Legs.IsStopped = true;
    }

    public void FaceTarget()
    {
        if (whose.targetPlayer.OrNull() is { } player) Face(player.getPlayerHeadPosition());
    }

    /// <summary>Radians that he would have to turn.</summary>
    public float Off(Vector3 place) => MathF.IEEERemainder(Yaw.Of(place - Walker.Position) - Yaw.Of(Walker.Forward), MathF.Tau);

    private void Face(Vector3 place)
    {
        float most = float.DegreesToRadians(Turns) * Time.Delta;
        Walker.Rotation = Quaternion.Normalize(Yaw.Turn(Math.Clamp(Off(place), -most, most)) * Walker.Rotation);
    }
}
