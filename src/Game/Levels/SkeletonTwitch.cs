namespace LastOrders;

/// <summary>Bones that jerk, one at a time.</summary>
public sealed class SkeletonTwitch : Component
{
    public SceneObject[] skeletonBones = [];

    /// <summary>Turns of the bone in a frame, and the most degrees of each about each axis.</summary>
    public int bonesToTwitch = 3, maxRotation = 45;

    private readonly Dictionary<SceneObject, Quaternion> rest = [];

    protected override void OnCreated()
    {
        if (skeletonBones.Length == 0) skeletonBones = [Object, .. Object.Children];
        foreach (var bone in skeletonBones) rest[bone] = bone.LocalRotation;
    }

    protected override void OnDisabled() => LieStill();

    protected override void OnLateFrame()
    {
        LieStill(); // where no animation has put them back
        var bone = skeletonBones[Whim.Range(0, Math.Max(1, skeletonBones.Length - 1))];
        for (int i = 0; i < bonesToTwitch; i++)
            bone.LocalRotation *= Quaternion.CreateFromYawPitchRoll(Some(), Some(), Some());
    }

    private float Some() => float.DegreesToRadians(Whim.Range(0, maxRotation));

    private void LieStill()
    {
        foreach (var (bone, turn) in rest) if (bone.Exists()) bone.LocalRotation = turn;
    }
}
