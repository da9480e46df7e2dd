using System.Text.Json.Nodes;

namespace LastOrders.Engine;

/// <summary>A named place in a model: a joint, a marker, a collider's frame or something drawn.</summary>
public sealed class ModelNode
{
    internal ModelNode(string name, int index, ModelNode? parent, Vector3 localPosition, Quaternion localRotation, Vector3 localScale)
    {
        (Name, Index, Parent) = (name, index, parent);
        (LocalPosition, LocalRotation, LocalScale) = (localPosition, localRotation, localScale);
        if (parent is null) (Position, Rotation, Scale) = (localPosition, localRotation, localScale);
        else
        {
            Position = parent.Position + Vector3.Transform(localPosition * parent.Scale, parent.Rotation);
            Rotation = Quaternion.Normalize(parent.Rotation * localRotation);
            Scale = parent.Scale * localScale;
        }
    }

    public string Name { get; }
    public int Index { get; }
    public ModelNode? Parent { get; }
    public Vector3 LocalPosition { get; }
    public Quaternion LocalRotation { get; }
    public Vector3 LocalScale { get; }

    /// <summary>In the model's space.</summary>
    public Vector3 Position { get; }

    public Quaternion Rotation { get; }
    public Vector3 Scale { get; }

    /// <summary>In the node's space; for a skinned model in the model's.</summary>
    public Mesh? Mesh { get; internal set; }

    /// <summary>What the author noted on it, such as a lamp's colour.</summary>
    public JsonNode? Notes { get; internal init; }

    public override string ToString() => Name;
}
