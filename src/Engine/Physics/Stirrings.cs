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

    private readonly List<Solid> placed = [];
    private readonly List<(Vector128<float> Low, Vector128<float> High)> boxes = [], left = [];
    private bool isKnown, isEverywhere;

    /// <summary>It is about to be put elsewhere, where it may sleep on: both places count.</summary>
    public void Place(Solid solid)
    {
        if (solid.Shapes.Count == 0) return; // nobody meets it
        Add(solid, left);
        placed.Add(solid);
        isKnown = false;
    }

    /// <summary>A collider has come or gone: that is rare, so everybody looks.</summary>
    public void Rearrange() => isEverywhere = true;

    public void Forget()
    {
        (isKnown, isEverywhere) = (false, false);
        placed.Clear();
        left.Clear();
    }

    public bool Touch(in JBoundingBox box)
    {
        if (isEverywhere) return true;
        if (!isKnown) Collect();
        var (low, high) = (box.Min.ToVector(), box.Max.ToVector());
        foreach (ref readonly var other in CollectionsMarshal.AsSpan(boxes))
            if (Vector128.LessThanOrEqualAll(low, other.High) && Vector128.LessThanOrEqualAll(other.Low, high)) return true;
        return false;
    }

    private void Collect()
    {
        isKnown = true;
        boxes.Clear();
        boxes.AddRange(left);
        foreach (var solid in simulation.RigidBodies.Active) Add(solid, boxes);
        foreach (var solid in placed)
            if (!solid.Handle.IsZero) Add(solid, boxes); // else gone again within the same step
    }

    private static void Add(Solid solid, List<(Vector128<float> Low, Vector128<float> High)> boxes)
    {
        var room = new JVector(Room + solid.Velocity.Length() * World.StepSeconds); // where it was a step ago, too
        foreach (var shape in solid.Shapes)
        {
            var box = shape.WorldBoundingBox;
            boxes.Add(((box.Min - room).ToVector(), (box.Max + room).ToVector()));
        }
    }
}
