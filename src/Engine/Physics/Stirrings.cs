using System.Runtime.InteropServices;
using System.Runtime.Intrinsics;
using Jitter2.LinearMath;
using Solid = Jitter2.Dynamics.RigidBody;

namespace LastOrders.Engine;

/// <summary>
/// Where anything solid has moved, come or gone since the last step: whoever rests far from all of it needn't look around. Asking costs less
/// than a search for neighbours, since in a full bar nearly everything is asleep.
/// </summary>
internal sealed class Stirrings(Jitter2.World simulation)
{
    private const float Room = 0.3f;

    /// <param name="Heeded">See <see cref="ColliderShapes.HeededBy"/>.</param>
    private readonly record struct Box(Vector128<float> Low, Vector128<float> High, uint Layer, uint Heeded);

    private readonly List<Solid> placed = [];
    private readonly List<Box> boxes = [], left = [];
    private bool isKnown, hasPlaced, isEverywhere;

    /// <summary>It is about to be put elsewhere, where it may sleep on: both places count.</summary>
    public void Place(Solid solid)
    {
        if (solid.Shapes.Count == 0) return; // nobody meets it
        hasPlaced = true;
        if (placed.Count > 0 && placed[^1] == solid) return; // each of its colliders says so
        Add(solid, left);
        placed.Add(solid);
    }

    /// <summary>A collider has come or gone: that is rare, so everybody looks.</summary>
    public void Rearrange() => isEverywhere = true;

    public void Forget()
    {
        (isKnown, isEverywhere) = (false, false);
        placed.Clear();
        left.Clear();
    }

    /// <param name="layers">Whoever asks cares for nothing else,</param>
    /// <param name="own">or for whoever cares for his own layer.</param>
    public bool Touch(in JBoundingBox box, uint layers, uint own)
    {
        if (isEverywhere) return true;
        if (!isKnown) Collect();
        if (hasPlaced) CollectPlaced();
        if (!IsNear(box.Min, box.Max)) return false;
        var (low, high) = (box.Min.ToVector(), box.Max.ToVector());
        foreach (ref readonly var other in CollectionsMarshal.AsSpan(boxes))
            if (Vector128.LessThanOrEqualAll(low, other.High) && Vector128.LessThanOrEqualAll(other.Low, high)
                && ((other.Layer & layers) != 0 || (other.Heeded & own) != 0)) return true;
        return false;
    }

    private void Collect()
    {
        isKnown = hasPlaced = true;
        boxes.Clear();
        Array.Clear(ground);
        foreach (var solid in simulation.RigidBodies.Active) Add(solid, boxes);
        Mark(from: 0);
    }

    private void CollectPlaced()
    {
        hasPlaced = false;
        int from = boxes.Count;
        boxes.AddRange(left);
        foreach (var solid in placed)
            if (!solid.Handle.IsZero) Add(solid, boxes); // else gone again within the same step
        Mark(from);
    }

    // The ground in squares, seen from above. Squares far apart share a bit: then all boxes are asked.

    private const int Squares = 64;
    private readonly ulong[] ground = new ulong[Squares];

    private void Mark(int from)
    {
        foreach (ref readonly var box in CollectionsMarshal.AsSpan(boxes)[from..])
        {
            var (row, rows, across) = Covered(box.Low[0], box.Low[2], box.High[0], box.High[2]);
            for (int i = 0; i < rows; i++) ground[(row + i) & (Squares - 1)] |= across;
        }
    }

    private bool IsNear(in JVector low, in JVector high)
    {
        var (row, rows, across) = Covered(low.X, low.Z, high.X, high.Z);
        for (int i = 0; i < rows; i++)
            if ((ground[(row + i) & (Squares - 1)] & across) != 0) return true;
        return false;
    }

    private static (int Row, int Rows, ulong Across) Covered(float left, float near, float right, float far)
    {
        int column = (int)MathF.Floor(left), row = (int)MathF.Floor(near);
        int columns = (int)MathF.Floor(right) - column + 1, rows = (int)MathF.Floor(far) - row + 1;
        return (row, Math.Min(rows, Squares), columns >= Squares ? ulong.MaxValue : BitOperations.RotateLeft((1ul << columns) - 1, column));
    }

    private static void Add(Solid solid, List<Box> boxes)
    {
        var room = new JVector(Room + solid.Velocity.Length() * World.StepSeconds); // where it was a step ago, too
        foreach (var shape in solid.Shapes)
        {
            var box = shape.WorldBoundingBox;
            boxes.Add(new((box.Min - room).ToVector(), (box.Max + room).ToVector(), ColliderShapes.LayerOf(shape), ColliderShapes.HeededBy(shape)));
        }
    }
}
