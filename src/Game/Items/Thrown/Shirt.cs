namespace LastOrders;

/// <summary>Where somebody's clothes really are: what one feels of him is slimmer and straighter than he looks.</summary>
public static class Shirt
{
    private const float Half = 0.2f; // units: of what shall lie flat there

    /// <param name="at">Where somebody was felt.</param>
    /// <param name="outward">Away from him, there.</param>
    public static (Vector3 At, Vector3 Outward) Under(Bipedal who, string limb, Vector3 at, Vector3 outward)
    {
        if (who.animator?.View is not { Mesh: { } mesh } view || view.Skin.IndexOf(limb) is not (>= 0 and var index)) return (at, outward);
        var (bone, rest) = (who.animator.Bone(limb), view.Skin.Rest[index]);
        var middle = bone.ToLocal(at);
        var depth = Vector3.Normalize(bone.ToLocal(at + outward) - middle);
        var up = MathLib.Direction(Vector3.UnitY - depth * depth.Y);
        var aside = Vector3.Cross(up, depth);
        Vector3 low = Outermost(-Half), high = Outermost(Half);
        return (bone.ToWorld((low + high) / 2), Vector3.Normalize(bone.ToWorld(low + Vector3.Cross(aside, high - low)) - bone.ToWorld(low)));

        Vector3 Outermost(float along)
        {
            var place = middle + up * along;
            float far = 0;
            foreach (var corner in mesh.Vertices)
                if (Vector3.Transform(corner.Position, rest) - place is var way && MathF.Abs(Vector3.Dot(way, aside)) < Half
                    && MathF.Abs(Vector3.Dot(way, up)) < Half) far = MathF.Max(far, Vector3.Dot(way, depth));
            return place + depth * far;
        }
    }
}
