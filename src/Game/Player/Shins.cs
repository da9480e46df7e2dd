namespace LastOrders;

/// <summary>
/// Legs push aside what is loose and stands in the way: a stool, a chair, a small table. It makes the player slower, by as much as it weighs. What
/// doesn't give way he gets through after a moment, so that nobody is ever shut in; what is heavy stops him for longer, or he would stand in it.
/// </summary>
public sealed class Shins : Component
{
    private const float Thick = 0.65f, Hips = 2.8f, Low = 0.9f; // units: half his width; higher begins nothing that he pushes, and what is lower he steps over
    private const float Strength = 400;                         // N
    private const float Least = 0.5f, Jump = 12;                // units a second: he stands, or was put elsewhere
    private const float Nod = 0.1f, Rises = 0.02f;              // units; share of each step, so that he pushes again when he goes on stooped
    private const float Lightest = 1;                           // kg: the end of a rope that hangs from his hand doesn't stand in the way
    private const float Halves = 14, Steep = 1.75f;             // kg that make him half as fast; a chair costs him a tenth
    private const float Wades = 0.25f, GivesUp = 0.6f;          // of his pace, against what stays where it is; seconds
    private const float Heavy = 8, Stands = 0.1f, Insists = 2.5f; // kg; seconds: a table takes a moment to get going
    private const float Walks = 5;                              // units a second, with which he leans against it
    private const float Forgets = 1, Now = 0.1f;                // seconds

    public required PlayerBip player;

    private readonly List<Collider> near = [];
    private readonly Dictionary<RigidBody, (float Since, float Last, Vector3 Side)> stubborn = [];
    private Vector3 last, leans;
    private float upright; // how high his head has been lately

    /// <summary>Share of the player's pace that is left.</summary>
    public float Pace { get; private set; } = 1;

    protected override void OnStep()
    {
        if (player.playerHeadController.OrNull()?.Object is not { } head) return;
        var here = head.Position with { Y = GameGlobeData.planeLevel };
        var way = (here - last) / World.StepSeconds;
        last = here;
        float speed = way.Length(), pace = 1;
        if (speed <= Least && leans != default) (way, speed) = (leans * Walks, Walks);
        leans = default;
        upright = Math.Max(head.Position.Y, float.Lerp(upright, head.Position.Y, Rises));
        bool bows = head.Position.Y < upright - Nod; // for something that he wants, and would kick away
        if (!player.isFallDown && !bows && speed is > Least and < Jump) Push(here, way / speed, speed, ref pace);
        Pace += (pace - Pace) * 0.2f;
    }

    /// <summary>Something heavy stands there and doesn't give way.</summary>
    public bool Stops(Vector3 way)
    {
        way = MathLib.Direction(way with { Y = 0 });
        foreach (var (body, (since, seen, side)) in stubborn)
        {
            if (!body.Exists() || body.Mass < Heavy || Time.Now - seen > Now || Vector3.Dot(side, way) < 0.3f) continue;
            if (Time.Now - since is < Stands or > Insists) continue;
            leans = way;
            return true;
        }
        return false;
    }

    private void Push(Vector3 here, Vector3 way, float speed, ref float pace)
    {
        foreach (var (body, (_, seen, _)) in stubborn) if (!body.Exists() || Time.Now - seen > Forgets) stubborn.Remove(body);
        Physics.OverlapSphere(here + Vector3.UnitY * (Hips / 2), Hips / 2 + Thick, near, Layers.Mask(Layers.Default, Layers.PropsLayer));
        // Each push counts for the next, and the solver finds the parts of a chair in another order each time the program runs.
        near.Sort(static (one, other) => one.Id.CompareTo(other.Id));
        foreach (var part in near)
        {
            if (part.Body is not { IsKinematic: false, Mass: >= Lightest } body || !IsLoose(body)) continue;
            var box = part.Bounds;
            if (box.Min.Y > here.Y + Hips || box.Max.Y < here.Y + Low) continue;
            var to = (part.ClosestPoint(here with { Y = Math.Clamp(box.Center.Y, here.Y, here.Y + Hips) }) - here) with { Y = 0 };
            if (to.Length() > Thick || Vector3.Dot(to, way) < 0) continue;
            Push(body, MathLib.Direction(to), way, speed, ref pace);
        }
    }

    private void Push(RigidBody body, Vector3 side, Vector3 way, float speed, ref float pace)
    {
        way = Vector3.Normalize(side + way);
        float along = Vector3.Dot(body.Velocity, way);
        bool isKnown = stubborn.TryGetValue(body, out var known), isAgain = isKnown && known.Last == Time.Now; // another part of what was just pushed
        float since = isKnown && (isAgain || along <= speed * Wades) ? known.Since : Time.Now;
        stubborn[body] = (since, Time.Now, isAgain ? MathLib.Direction(known.Side + side) : side);
        if (Time.Now - since > GivesUp) return;
        pace = Math.Min(pace, Math.Max(Wades, 1 / (1 + MathF.Pow(body.Mass / Halves, Steep))));
        if (Conduit.IsGuest) return; // the host pushes for a guest
        float impulse = Math.Min(Strength * World.StepSeconds, (speed - along) * body.Mass);
        if (impulse <= 0) return;
        body.Wake();
        body.AddImpulse(way * impulse);
    }

    /// <summary>A thing that nobody holds or sits on.</summary>
    private static bool IsLoose(RigidBody body) =>
        body.Get<GrabbableEntity>() is { IsGrabbed: false, fixture: GrabbableEntity.Fixture.None, GrabType: GrabbableEntity.GrabbableType.Object }
        && body.Get<Perch>() is not { Sitter: not null };
}
