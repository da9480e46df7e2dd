namespace LastOrders;

/// <summary>
/// How far a hand gets, in units. The glow asks here, and so do the step, the bow and the arm that follow: what lights up can be had.
/// </summary>
internal static class DeskReach
{
    // Of an arm. From shoulder to wrist it is 1.6 long, begins 0.4 behind the eyes and 0.8 below them, and TrackedBodyIK.ArmStretch lets it
    // grow to 1.8 times that: the fist is 2.8 ahead then. Both figures stay below it, so that no hand is left behind by where it is meant to be.

    /// <summary>To a thing, from below the eyes.</summary>
    public const float Arm = 2.65f;
    public const float Shoulder = 0.75f; // below the eyes

    /// <summary>To somebody, from the eyes.</summary>
    public const float Fist = 2.3f;

    // Of a step. People stand 2.8 to 4 away when one means to strike them.

    /// <summary>Towards whom the player strikes.</summary>
    public const float Lunge = 1.4f;
    public const float LongestStep = 2.1f; // towards a thing: what lights up shall be had at the first try
    public const float RunToSomebody = 4.5f; // who lies there waits, and one means him from his feet, too
    public const float LongestAfterAll = 3.3f; // the same, when the player has set out for it and was thrown back
    private const float ToSpare = 0.15f; // the player steps this much nearer than he must: things give way a little when they are touched

    // Of the body over its feet.
    private const float Nod = 0.5f, Crouch = 2.3f; // how deep the eyes go for what lies on a table, and for the floor
    private const float Low = 1.5f; // height of the lowest table
    private const float Lean = 0.6f; // ahead
    private const float OverTable = 1.1f; // the same, across a table that is in one's way

    private const float Finer = 0.1f; // by which the player tries to bow deeper

    /// <param name="Step">Ahead on the floor.</param>
    /// <param name="Lean">How far the eyes come ahead of the feet.</param>
    /// <param name="Bow">How much lower they go.</param>
    /// <param name="Aside">Radians that the step goes past what is meant, when something stands before it.</param>
    public readonly record struct Way(float Step, float Lean, float Bow, float Aside = 0)
    {
        public float Effort => Step + Lean + Bow;
    }

    /// <summary>The arm gets there without another step.</summary>
    /// <inheritdoc cref="To"/>
    public static bool IsEnough(Way way, Vector3 point, float eyes)
    {
        float down = eyes - way.Bow - Shoulder - point.Y;
        return new Vector2(point.X, point.Z).Length() <= way.Lean + ToSpare + MathF.Sqrt(Math.Max(0, Arm * Arm - down * down));
    }

    /// <summary>The smallest movement that does it, or none: first a lean, then a step, then a bow. Across a table: a step up to it, and a long lean.</summary>
    /// <param name="point">In the play area; the head stands above its middle.</param>
    /// <param name="eyes">How high they are.</param>
    /// <param name="world">The same point, for whoever tells how much room there is.</param>
    /// <param name="room">How far one can step towards it.</param>
    public static Way? To(Vector3 point, float eyes, Vector3 world, Func<Vector3, float> room, float longest = LongestStep)
    {
        float level = new Vector2(point.X, point.Z).Length(), deepest = point.Y > Low ? Nod : Crouch;
        float free = -1;
        for (float bow = 0; bow <= deepest + 0.01f; bow += Finer)
        {
            float down = eyes - bow - Shoulder - point.Y;
            if (MathF.Abs(down) >= Arm) continue;
            float missing = level - MathF.Sqrt(Arm * Arm - down * down);
            if (missing <= Lean) return new(0, Math.Max(0, missing), bow);
            float step = missing - Lean + ToSpare;
            if (step > longest) continue;
            if (free < 0) free = room(world);
            if (step <= free) return new(step, Lean, bow);
        }
        if (point.Y < Low) return null;
        float over = level - MathF.Sqrt(Math.Max(0, Arm * Arm - MathF.Pow(eyes - Nod - Shoulder - point.Y, 2)));
        if (over <= OverTable) return new(0, over, Nod);
        float upToIt = over - OverTable + ToSpare;
        return upToIt <= longest && upToIt <= (free < 0 ? room(world) : free) ? new(upToIt, OverTable, Nod) : null;
    }
}
