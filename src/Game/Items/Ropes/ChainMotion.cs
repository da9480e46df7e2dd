namespace LastOrders;

/// <summary>
/// How a whip moves: points on a line that remember where they were, pulled back to their distances five times in each of two
/// sub-steps. Stiff at the handle and free at the tip: so a flick of the wrist runs out of it as a crack.
/// </summary>
public sealed class ChainMotion
{
    private const int ITERATIONS = 5, TIMESTEP_DIVISIONS = 2, HISTORY_COUNT = 18;
    private const float FRICTION_COEFFICIENT = 500, AIR_DENSITY = 1.5f, DRAG_COEFFICIENT = 1, GRAVITY = 15.81f;
    private const float CrackSpeed = 40, CrackJerk = 2000;  // of the tip, in units a second, and a second again

    /// <summary>Units in a step; farther, and the chain is put elsewhere instead of being dragged there. A stroke moves the handle by 0.6.</summary>
    private const float Teleport = 3;

    private static readonly Quaternion Upright = Quaternion.CreateFromAxisAngle(Vector3.UnitX, MathF.PI / 2);

    /// <summary>Now, one sub-step ago, and at the end of the last physics step.</summary>
    public readonly Vector3[] pos, oldPos, before;

    public readonly Quaternion[] rot;
    public readonly float[] mass, invMass, separation, radius;

    /// <summary>How much the air matters: light chains would be stopped by it.</summary>
    public float massFactor = 1;

    /// <summary>Where somebody holds it by a second point, and which.</summary>
    public Vector3? heldAt;

    /// <inheritdoc cref="heldAt"/>
    public int heldPoint = 1;

    /// <summary>The height of what lies below a place, down to a distance.</summary>
    public Func<Vector3, float, float?>? ground;

    private readonly float timestep = World.StepSeconds / TIMESTEP_DIVISIONS;
    private readonly float?[] floor;
    private readonly CircleBuffer<Vector3> posHistory = new(new Vector3[2]), velHistory = new(new Vector3[3]);
    private readonly CircleBuffer<Vector3> accHistory = new(new Vector3[HISTORY_COUNT]);
    private int crackTimer;
    private Vector3 handleBefore, wayBefore;

    public ChainMotion(int points, float length, float thick, float heavy, float ball = 0, float ballMass = 0)
    {
        (pos, oldPos, before, rot) = (new Vector3[points], new Vector3[points], new Vector3[points], new Quaternion[points]);
        (mass, invMass, separation, radius, floor) = (new float[points], new float[points], new float[points], new float[points], new float?[points]);
        for (int k = 0; k < points; k++)
        {
            bool isTip = k == points - 1;
            (separation[k], rot[k]) = (length / points, Upright);
            radius[k] = isTip && ball > 0 ? ball : thick;
            mass[k] = isTip && ballMass > 0 ? ballMass : heavy;
            invMass[k] = k == 0 ? 0 : 1 / mass[k];
        }
    }

    public int Count => pos.Length;
    public Vector3 TipVelocity { get; private set; }

    /// <summary>Of all points, in units a second.</summary>
    public float MeanSpeed { get; private set; }

    /// <summary>In the last step the tip was faster than whoever swings it: one crack, and then a pause.</summary>
    public bool HasCracked { get; private set; }

    /// <summary>Straight out from the handle, and at rest.</summary>
    public void Place(Vector3 handle, Vector3 way)
    {
        for (int k = 0; k < Count; k++) pos[k] = oldPos[k] = before[k] = k == 0 ? handle : pos[k - 1] + way * separation[k];
        (handleBefore, wayBefore) = (handle, way);
    }

    /// <summary>As somebody has put it down: it leaves the handle as ever, and lies in rings.</summary>
    /// <param name="aside">Across the way: there is their middle.</param>
    public void Coil(Vector3 handle, Vector3 way, Vector3 aside, float radius)
    {
        Place(handle, way);
        float angle = 0;
        for (int k = 1; k < Count; k++)
        {
            float ring = radius * (1 - 0.03f * k);
            angle += 2 * MathF.Asin(Math.Min(1, separation[k] / (2 * ring)));
            pos[k] = oldPos[k] = before[k] = handle + aside * (radius - ring * MathF.Cos(angle)) + way * (ring * MathF.Sin(angle));
        }
    }

    /// <param name="way">In which the chain leaves the handle.</param>
    public void Step(Vector3 handle, Vector3 way)
    {
        invMass[heldPoint] = heldAt is null ? 1 / mass[heldPoint] : 0;
        if (!float.IsFinite(pos[^1].X)) Place(handle, way);
        pos.CopyTo(before, 0);
        if (Vector3.Distance(handle, handleBefore) > Teleport) Carry(handle, way);
        HasCracked = false;
        for (int s = 1; s <= TIMESTEP_DIVISIONS; s++)
        {
            float share = s / (float)TIMESTEP_DIVISIONS;
            var (at, leaves) = (Vector3.Lerp(handleBefore, handle, share), Vector3.Lerp(wayBefore, way, share));
            Fly();
            if (s == 1) for (int k = 0; k < Count; k++) floor[k] = FloorBelow(k); // one ray a point: they are what a whip costs
            for (int i = 0; i < ITERATIONS; i++) Constrain(at, leaves);
            HasCracked |= Cracks();
        }
        (handleBefore, wayBefore) = (handle, way);
        float sum = 0;
        for (int k = 0; k < Count; k++) sum += Vector3.Distance(pos[k], oldPos[k]) / timestep;
        MeanSpeed = sum / Count;
    }

    private void Fly()
    {
        for (int k = 0; k < Count; k++)
        {
            var way = pos[k] - oldPos[k];
            var speed = way / timestep;
            float drag = speed.Length() * 0.5f * AIR_DENSITY * DRAG_COEFFICIENT * (2 * radius[k] * separation[k]) / (massFactor * mass[k]);
            oldPos[k] = pos[k];
            pos[k] += way + (new Vector3(0, -GRAVITY, 0) - speed * drag) * (timestep * timestep);
        }
    }

    private void Constrain(Vector3 handle, Vector3 way)
    {
        pos[0] = handle;
        pos[1] = handle + way * separation[1];
        if (heldAt is { } held) pos[heldPoint] = held;
        for (int k = 0; k < Count; k++) Rest(k);
        for (int k = 0; k + 1 < Count; k++)
        {
            Pull(k, k + 1, separation[k + 1], 1);
            rot[k + 1] = Towards(pos[k] - pos[k + 1]);
        }
        for (int k = 0; k + 2 < Count; k++) Pull(k, k + 2, 2 * separation[k + 2], 1 - MathF.Pow(k * (0.9f / (Count - 2)) + 0.1f, 0.2f));
    }

    private void Pull(int a, int b, float length, float share)
    {
        var way = pos[a] - pos[b];
        float now = way.Length();
        if (now < 1e-6f) return;
        way *= (now - length) / ((invMass[a] + invMass[b]) * now) * share;
        pos[a] -= invMass[a] * way;
        pos[b] += invMass[b] * way;
    }

    private float? FloorBelow(int k)
    {
        float fallen = MathF.Max(0, oldPos[k].Y - pos[k].Y);
        return ground?.Invoke(pos[k].AddY(fallen + radius[k]), 1 + TIMESTEP_DIVISIONS * fallen);
    }

    /// <summary>Friction counts from the floor that is there: reckoned from height 0, a whip on a table sticks to it and trembles.</summary>
    private void Rest(int k)
    {
        if (pos[k].Y >= oldPos[k].Y || floor[k] is not { } height || height <= pos[k].Y - radius[k]) return;
        var way = pos[k] - oldPos[k];
        float most = (radius[k] - (pos[k].Y - height)) * FRICTION_COEFFICIENT * timestep;
        var along = way with { Y = 0 };
        float length = along.Length();
        oldPos[k] = pos[k] - way + (length <= most ? along : along * (most / length));
        pos[k].Y = height + radius[k];
    }

    private static Quaternion Towards(Vector3 way) => Rotations.Facing(way) * Upright;

    private void Carry(Vector3 handle, Vector3 way)
    {
        var (turn, first) = (MathLib.Carry(Vector3.Normalize(pos[1] - pos[0]), Vector3.Normalize(way)), pos[0]);
        for (int k = 0; k < Count; k++) pos[k] = oldPos[k] = before[k] = Vector3.Transform(pos[k] - first, turn) + handle;
        (handleBefore, wayBefore) = (handle, way);
    }

    /// <summary>The tip has just been at its fastest, and something had jerked it.</summary>
    private bool Cracks()
    {
        posHistory.GetNext() = pos[^1];
        TipVelocity = velHistory.GetNext() = (posHistory[0] - posHistory[1]) / timestep;
        accHistory.GetNext() = (velHistory[0] - velHistory[1]) / timestep;
        if (crackTimer > 0)
        {
            crackTimer--;
            return false;
        }
        float top = velHistory[1].Length(), jerk = 0;
        for (int ago = 0; ago < HISTORY_COUNT; ago++) jerk = MathF.Max(jerk, accHistory[ago].Length());
        return jerk > CrackJerk && top > CrackSpeed && top > velHistory[0].Length() && top > velHistory[2].Length();
    }

    /// <summary>That crack was heard: none for a while.</summary>
    public void Pause() => crackTimer = HISTORY_COUNT;
}
