namespace LastOrders.Engine;

/// <summary>Where an object stands. x is right, y up, z forward; a positive yaw turns to the right.</summary>
public sealed partial class SceneObject
{
    private Vector3 localPosition;
    private Quaternion localRotation = Quaternion.Identity;
    private Vector3 localScale = Vector3.One;
    private Vector3 position;
    private Quaternion rotation = Quaternion.Identity;
    private Vector3 scale = Vector3.One;
    private bool moved;

    /// <summary>Grows with every change of the world pose; lets others notice a move without comparing poses.</summary>
    public int PoseVersion { get; private set; }

    /// <summary>Told at every change of the pose or the layer.</summary>
    internal Action? Moved { get; set; }

    /// <summary>The same unless the solver does it: this is how bodies and colliders follow.</summary>
    internal Action? MovedByGame { get; set; }

    private void TellOfMove()
    {
        Moved?.Invoke();
        if (MovedByGame is { } follow && !World.Current.Physics.IsWriting) follow();
    }

    public Vector3 LocalPosition
    {
        get => localPosition;
        set => Move(value, localRotation);
    }

    public Quaternion LocalRotation
    {
        get => localRotation;
        set => Move(localPosition, value);
    }

    public Vector3 LocalScale
    {
        get => localScale;
        set { localScale = value; MarkMoved(); }
    }

    public Vector3 Position
    {
        get { Refresh(); return position; }
        set => LocalPosition = Parent is null ? value : Parent.ToLocal(value);
    }

    public Quaternion Rotation
    {
        get { Refresh(); return rotation; }
        set => LocalRotation = Parent is null ? value : Quaternion.Normalize(Quaternion.Conjugate(Parent.Rotation) * value);
    }

    public Vector3 Scale { get { Refresh(); return scale; } }

    public Vector3 Forward => Vector3.Transform(Vector3.UnitZ, Rotation);
    public Vector3 Right => Vector3.Transform(Vector3.UnitX, Rotation);
    public Vector3 Up => Vector3.Transform(Vector3.UnitY, Rotation);

    public void SetPose(Vector3 position, Quaternion rotation)
    {
        if (Parent is null) Move(position, rotation);
        else Move(Parent.ToLocal(position), Quaternion.Normalize(Quaternion.Conjugate(Parent.Rotation) * rotation));
    }

    /// <summary>For many at once, such as bones: whoever stands as before tells nobody.</summary>
    /// <param name="isTold">Something above it has just moved, so that everybody knows.</param>
    internal void SetLocalPose(Vector3 position, Quaternion rotation, bool isTold)
    {
        if (position == localPosition && rotation == localRotation) return;
        Take(position, rotation);
        if (!isTold) MarkMoved();
    }

    /// <summary>Somebody has asked where it is since it last moved.</summary>
    internal bool IsKnown => !moved;

    public Vector3 ToWorld(Vector3 point)
    {
        Refresh();
        return position + Vector3.Transform(point * scale, rotation);
    }

    public Vector3 ToLocal(Vector3 point)
    {
        Refresh();
        return Vector3.Transform(point - position, Quaternion.Conjugate(rotation)) / scale;
    }

    public void RotateAround(Vector3 pivot, Vector3 axis, float radians)
    {
        var turn = Quaternion.CreateFromAxisAngle(axis, radians);
        SetPose(pivot + Vector3.Transform(Position - pivot, turn), Quaternion.Normalize(turn * Rotation));
    }

    private void Move(Vector3 place, Quaternion turn)
    {
        Take(place, turn);
        MarkMoved();
    }

    private void MarkMoved()
    {
        PoseVersion++;
        TellOfMove();
        if (moved) return;
        moved = true;
        foreach (var child in children) child.MarkMoved();
    }

    private void Refresh()
    {
        if (!moved) return;
        moved = false;
        if (Parent is null) (position, rotation, scale) = (localPosition, localRotation, localScale);
        else
        {
            position = Parent.ToWorld(localPosition);
            rotation = Quaternion.Normalize(Parent.rotation * localRotation);
            scale = Parent.scale * localScale;
        }
    }

    // Where the object appears in a picture: between its last two poses, as far as time has gone since the step or frame that
    // moved it. Each object of a tree blends its own part, place and turn apart, so a view that turns with the frames rides
    // smoothly on feet that walk with the steps.

    private const float LongestGlide = 2.5f; // units in one step; farther is a teleport, which must not smear

    private Vector3 earlierPosition;
    private Quaternion earlierRotation;
    private int movedIn = -1, turnedIn = -1;

    private int drawnIn;
    private Vector3 drawnPosition;
    private Quaternion drawnRotation;

    /// <summary>Shows the object where it is now, without gliding there.</summary>
    public void Settle() => movedIn = turnedIn = -1;

    internal (Vector3 Position, Quaternion Rotation) DrawnPose(World world)
    {
        if (drawnIn == world.Views.Picture) return (drawnPosition, drawnRotation);
        drawnIn = world.Views.Picture;

        var (at, turn) = Gliding(world);
        DrawAt(at, turn, world);
        return (drawnPosition, drawnRotation);
    }

    /// <summary>The local pose for this moment.</summary>
    private (Vector3 At, Quaternion Turn) Gliding(World world)
    {
        var (at, turn) = (localPosition, localRotation);
        float moved = world.BlendSince(movedIn), turned = world.BlendSince(turnedIn);
        if (moved >= 1 || Vector3.DistanceSquared(earlierPosition, at) < LongestGlide * LongestGlide)
        {
            if (moved < 1) at = Vector3.Lerp(earlierPosition, at, moved);
            if (turned < 1) turn = Quaternion.Slerp(earlierRotation, turn, turned);
        }
        return (at, turn);
    }

    private void DrawAt(Vector3 at, Quaternion turn, World world)
    {
        if (Parent is null) (drawnPosition, drawnRotation) = (at, turn);
        else
        {
            var (parentAt, parentTurn) = Parent.DrawnPose(world);
            drawnPosition = parentAt + Vector3.Transform(at * Parent.Scale, parentTurn);
            drawnRotation = Quaternion.Normalize(parentTurn * turn);
        }
    }

    /// <summary>
    /// Until it is <see cref="DrawAnew"/>, pictures show it, and what hangs on it, in another local pose or on the way there. It stays where it is:
    /// nobody else notices.
    /// </summary>
    internal void DrawElsewhere(World world, Vector3 place, Quaternion turn, float way)
    {
        DrawAnew();
        var (at, own) = Gliding(world);
        DrawAt(Vector3.Lerp(at, place, way), Quaternion.Slerp(own, turn, way), world);
        drawnIn = world.Views.Picture;
    }

    internal void DrawAnew()
    {
        drawnIn = 0;
        foreach (var child in children) child.DrawAnew();
    }

    internal Matrix4x4 DrawnMatrix(World world)
    {
        var (at, turn) = DrawnPose(world);
        return Matrix4x4.CreateScale(Scale) * Matrix4x4.CreateFromQuaternion(turn) * Matrix4x4.CreateTranslation(at);
    }

    /// <summary>Takes a new pose and keeps the one from before the first change in a step or frame.</summary>
    private void Take(Vector3 place, Quaternion turn)
    {
        const float sameTurn = 1e-12f, samePlace = 1e-10f; // squares of what rounding does
        if (movedIn != World.Moment && Vector3.DistanceSquared(place, localPosition) > samePlace)
            (earlierPosition, movedIn) = (localPosition, World.Moment);
        if (turnedIn != World.Moment && (turn - localRotation).LengthSquared() > sameTurn)
            (earlierRotation, turnedIn) = (localRotation, World.Moment);
        (localPosition, localRotation) = (place, turn);
    }
}

/// <summary>Directions on the floor, in radians: 0 looks along +z, and it grows to the right.</summary>
public static class Yaw
{
    public static float Of(Vector3 direction) => MathF.Atan2(direction.X, direction.Z);
    public static float Of(Quaternion rotation) => Of(Vector3.Transform(Vector3.UnitZ, rotation));
    public static Quaternion Turn(float yaw) => Quaternion.CreateFromAxisAngle(Vector3.UnitY, yaw);
}
