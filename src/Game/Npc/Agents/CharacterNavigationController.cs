namespace LastOrders;

/// <summary>
/// Walks and turns an agent: legs first, and never faster than one can get out of his way. Whatever he was sent to do ends once, and his agent is told:
/// <see cref="AIAgent.OnArriveAtTarget"/>.
/// </summary>
public sealed class CharacterNavigationController(AIBip whose)
{
    private const float SeenAs = 0.25f;             // radians off that still count as facing somebody
    private const float SameGoal = 0.5f;            // units that a goal moves before a new way is looked for
    private const float Precision = 0.3f;           // units off a distance that he keeps
    private const float Past = 1;                   // units: legs rest before they are where they were sent
    private const float Ahead = 0.1f, Within = 0.8f, SetsOff = 2; // units by which he must get on, in so many seconds; and until he has set off
    private const float Away = 5;                   // units

    private (float Since, Vector3 From) progress;
    private bool hasMoved;
    private Vector3 dash;
    private float dashUntil;
    private bool isUnderWay;

    private NavAgent Legs => whose.agent!;
    private SceneObject Walker => whose.animator!.Object;

    /// <summary>Degrees a second.</summary>
    public float TurnSpeed { get; init; } = 400;

    public Vector3 Place => Walker.Position;
    public bool IsFacingTarget => whose.targetPlayer.OrNull() is { } player && MathF.Abs(Off(player.getPlayerHeadPosition())) < SeenAs;

    /// <summary>In a dodge, a step back or a leap.</summary>
    public bool IsDashing => Time.Now < dashUntil;

    /// <summary>He should walk, and something holds him.</summary>
    public bool IsStuck { get; private set; }

    /// <summary>Asked every frame.</summary>
    /// <param name="looksAt">Steps sideways and back, and keeps his eyes on the player.</param>
    /// <returns>He is there.</returns>
    public bool To(Vector3 place, string clip, float speed, bool looksAt = false)
    {
        if (!whose.AIagent.canMove) return true;
        place = place with { Y = GameGlobeData.planeLevel };
        (Legs.Speed, Legs.IsStopped) = (speed * whose.Pace, false);
        if (Vector3.Distance(Legs.Destination, place) > SameGoal)
        {
            Legs.Destination = place;
            (progress, IsStuck) = ((Time.Now, Place), false);
        }
        if (clip != "") whose.Play(clip);
        if (looksAt) FaceTarget();
        else if (Legs.Velocity.Length() > 0.5f) Face(Place + Legs.Velocity);
        SeeWhetherHeGetsOn();
        return Legs.HasArrived && Vector3.Distance(Place, place) < 2 * Legs.Radius;
    }

    private void SeeWhetherHeGetsOn()
    {
        if (Vector3.Distance(Place, progress.From) > Ahead) (progress, hasMoved, IsStuck) = ((Time.Now, Place), true, false);
        else IsStuck = Time.Now > progress.Since + (hasMoved ? Within : SetsOff);
    }

    /// <summary>Asked every frame: there once, or as near as it gets.</summary>
    public void SeekTarget(Vector3 place, string clip, float speed)
    {
        isUnderWay = true;
        if (To(place, clip, speed) || IsStuck) Arrive();
    }

    /// <summary>Asked every frame: until somebody is far enough away.</summary>
    public void RunAway(Vector3 from, string clip, float speed)
    {
        isUnderWay = true;
        var way = (Place - from) with { Y = 0 };
        if (way.Length() > Away || To(from + MathLib.Direction(way) * (Away + 1), clip, speed) || IsStuck) Arrive();
    }

    /// <summary>Asked every frame: forwards or backwards, with his eyes on the player.</summary>
    /// <param name="aside">Radians round him, each time.</param>
    public void MantainDistanceFrom(PlayerBip player, float distance, float speed, float aside = 0)
    {
        var head = player.getPlayerHeadPosition() with { Y = GameGlobeData.planeLevel };
        var way = (Place - head) with { Y = 0 };
        float off = way.Length() - distance;
        if (aside != 0) To(head + Vector3.Transform(MathLib.Direction(way), Yaw.Turn(aside)) * distance, "", speed);
        else if (MathF.Abs(off) < Precision) Stop();
        else To(head + MathLib.Direction(way) * (distance - MathF.CopySign(Past, off)), "", speed);
        FaceTarget();
    }

    /// <summary>One movement aside, back or forwards, whatever his legs would say.</summary>
    /// <param name="way">To the right and ahead, in units.</param>
    public void Dash(Vector2 way, float speed, string clip)
    {
        Stop();
        float seconds = way.Length() / speed;
        (dash, dashUntil, isUnderWay) = ((Walker.Right * way.X + Walker.Forward * way.Y) / seconds, Time.Now + seconds, true);
        whose.PlayFor(clip, seconds);
        whose.animator!.RootMotion = false;
    }

    /// <summary>Every frame of a dash.</summary>
    public void GoOnDashing()
    {
        if (IsDashing && whose.AIagent.canMove) Legs.Move(dash * whose.Delta);
        else if (isUnderWay) Arrive();
    }

    private void Arrive()
    {
        if (!isUnderWay) return;
        isUnderWay = IsStuck = false;
        Stop();
        whose.AIagent.OnArriveAtTarget();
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

    public void Face(Vector3 place)
    {
        float most = float.DegreesToRadians(TurnSpeed) * whose.Delta;
        Walker.Rotation = Quaternion.Normalize(Yaw.Turn(Math.Clamp(Off(place), -most, most)) * Walker.Rotation);
    }
}
