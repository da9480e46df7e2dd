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

    /// <summary>Told at every change of the pose or the layer: this is how bodies and colliders follow.</summary>
    internal Action? Moved { get; set; }

    public Vector3 LocalPosition
    {
        get => localPosition;
        set => Take(value, localRotation);
    }

    public Quaternion LocalRotation
    {
        get => localRotation;
        set => Take(localPosition, value);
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
        if (Parent is null) Take(position, rotation);
        else Take(Parent.ToLocal(position), Quaternion.Normalize(Quaternion.Conjugate(Parent.Rotation) * rotation));
    }

    /// <summary>For many at once, such as bones: whoever stands as before tells nobody.</summary>
    internal void SetLocalPose(Vector3 position, Quaternion rotation)
    {
        if (position != localPosition || rotation != localRotation) Take(position, rotation);
    }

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

    private void MarkMoved()
    {
        PoseVersion++;
        Moved?.Invoke();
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
}
