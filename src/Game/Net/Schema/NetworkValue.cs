namespace LastOrders;

/// <summary>One value of an event or a state, whatever its kind.</summary>
public record struct NetworkValue
{
    public int Whole;
    public Vector4 Parts;
    public object? Thing;

    internal readonly object? As(FieldKind kind) => kind switch
    {
        FieldKind.Int => Whole,
        FieldKind.Bool => Whole != 0,
        FieldKind.Float => Parts.X,
        FieldKind.Vector => Parts.AsVector3(),
        FieldKind.Quaternion => Parts.AsQuaternion(),
        _ => Thing,
    };
}
