namespace LastOrders;

/// <summary>
/// Nobody gets up half under a table: whoever lies among furniture first works himself free, as he lies there, to where he and his arms and legs have
/// room, and turns round so that he fits.
/// </summary>
public sealed class RoomToRise(Bipedal whose)
{
    // units that he looks round himself, and that may be missing; what a place must be better
    private const float Farthest = 3.2f, Tight = 0.3f, Worthwhile = 0.5f;

    /// <summary>What a radian, a unit of missing room and furniture in his way count, against a unit of way.</summary>
    private const float Turns = 0.5f, Lacks = 3, Across = 2;

    /// <summary>Units from his hips toward his head, and how much room there he needs on the whole way up.</summary>
    private static readonly (float Along, float Room)[] onBack = [(0, 0.8f), (1.1f, 1.2f), (-1.4f, 0.9f), (-2.3f, 0.4f)],
        onFront = [(0, 0.7f), (1.1f, 1.2f), (2, 0.5f), (-2.2f, 0.4f)];

    private static readonly float[] turns = [0, 0.35f, -0.35f, 0.7f, -0.7f, 1.05f, -1.05f, 1.4f, -1.4f];

    private float nextLook;
    private (Vector3 Place, float Turn)? aim;

    private Vector3 Hips => whose.controller!.root.Object.Position;

    /// <summary>Over the floor, from his hips to his head.</summary>
    private Vector3 Along => MathLib.Direction((whose.controller!.head.Object.Position - Hips) with { Y = 0 });

    /// <summary>The best place near by, and how far he has to turn there; null where he has room already, or nowhere.</summary>
    /// <param name="isOnBack">How he lies.</param>
    /// <param name="crossesFurniture">As the last way out. Through a wall there is none.</param>
    public (Vector3 Place, float Turn)? Find(bool isOnBack, bool crossesFurniture)
    {
        const int Ways = 12;
        const float Step = 0.4f, Chest = 3, Table = 4; // units
        var (hips, along, needs) = (Hips, Along, isOnBack ? onBack : onFront);
        if (!NavMesh.Nearest(hips, Table, out var floor, radius: 0.3f)) return null;
        hips.Y = floor.Y;
        float here = Lacking(hips, along, needs), least = here * Lacks - Worthwhile;
        if (here < Tight) return null;
        (Vector3, float)? best = null;
        foreach (float turn in turns)
        {
            var turned = Vector3.Transform(along, Yaw.Turn(turn));
            for (float far = 0; far <= Farthest; far += Step)
                for (int i = 0; i < (far == 0 ? 1 : Ways); i++)
                {
                    float cost = far + MathF.Abs(turn) * Turns;
                    if (cost >= least) break;
                    var place = hips + Vector3.Transform(Vector3.UnitZ, Yaw.Turn(i * MathF.Tau / Ways)) * far;
                    cost += Lacking(place, turned, needs) * Lacks;
                    if (cost >= least) continue;
                    if (IsBehind(place, Hips.Y) && (!crossesFurniture || (cost += Across) >= least || IsBehind(place, floor.Y + Chest))) continue;
                    (best, least) = ((place, turn), cost);
                }
        }
        return best;
    }

    private static float Lacking(Vector3 hips, Vector3 along, (float Along, float Room)[] needs)
    {
        float lacking = 0;
        foreach (var (far, room) in needs) lacking += MathF.Max(0, room - NavMesh.RoomAt(hips + along * far));
        return lacking;
    }

    private bool IsBehind(Vector3 place, float height) => Physics.Line(Hips with { Y = height }, place with { Y = height }, out _, Layers.Walls);

    /// <summary>Asked in each frame while he lies and would get up: by heaves he shoves himself along, and round.</summary>
    /// <returns>False when he is there.</returns>
    public bool WorksFree(bool isOnBack)
    {
        const float Looks = 0.4f, Heaves = 0.75f, Speed = 2.6f, Spin = 1.8f; // seconds, seconds, units a second, radians a second
        const float Strength = 30, Eased = 0.5f, Slumped = 1.1f;             // units a second², share of his weight, units
        if (Time.Now > nextLook) (nextLook, aim) = (Time.Now + Looks, Find(isOnBack, crossesFurniture: false));
        if (aim is not var (place, turn)) return false;
        float heave = MathF.Max(0, MathF.Sin(Time.Now * MathF.Tau / Heaves));
        var (hips, away) = (Hips, (place - Hips) with { Y = 0 });
        bool isPropped = whose.controller!.head.Object.Position.Y > hips.Y + Slumped;
        if (isPropped) (away, turn) = (away - Along, 0); // he sits there and leans on something: his hips go first, and he slides down
        var shove = away.AtMost(0.5f) * (2 * Speed * heave);
        float spin = Math.Clamp(turn * 2, -Spin, Spin) * heave;
        foreach (var muscle in whose.marionette!.Muscles)
        {
            if (isPropped && !muscle.IsLeg && muscle.Above is not null) continue;
            var speed = shove + Vector3.Cross(Vector3.UnitY * spin, (muscle.Body.Object.Position - hips) with { Y = 0 });
            var way = MathLib.Direction(speed);
            muscle.Body.Velocity += way * Math.Clamp(speed.Length() - Vector3.Dot(muscle.Body.Velocity, way), 0, Strength * Time.Delta)
                + Vector3.UnitY * (Physics.Gravity * Eased * heave * Time.Delta);
        }
        return true;
    }
}
