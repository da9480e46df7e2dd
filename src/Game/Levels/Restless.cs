namespace LastOrders;

/// <summary>Lets something happen for a moment, now and then: mostly when nobody is sure whether he saw it.</summary>
public sealed class Restless : Component
{
    public required Component habit;

    /// <summary>Seconds of calm between two fits, and how long one lasts.</summary>
    public (float Least, float Most) calm = (9, 32);
    public float fit = 0.35f;

    protected override void OnStart()
    {
        habit.Enabled = false;
        Run(Twitch());
    }

    private IEnumerator<Wait> Twitch()
    {
        while (true)
        {
            yield return Wait.Seconds(Chance.Range(calm.Least, calm.Most));
            habit.Enabled = true;
            yield return Wait.Seconds(fit);
            habit.Enabled = false;
        }
    }
}

/// <summary>Bones that jerk, one at a time.</summary>
public sealed class SkeletonTwitch : Component
{
    public SceneObject[] skeletonBones = [];

    /// <summary>Turns of the bone in a frame, and the most degrees of each about each axis.</summary>
    public int bonesToTwitch = 3, maxRotation = 45;

    /// <summary>The bones are animated, so they needn't be put back before each frame.</summary>
    public bool isAnimated;

    private readonly Dictionary<SceneObject, Quaternion> rest = [];

    protected override void OnCreated()
    {
        if (skeletonBones.Length == 0) skeletonBones = [Object, .. Object.Children];
        if (!isAnimated) foreach (var bone in skeletonBones) rest[bone] = bone.LocalRotation;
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
