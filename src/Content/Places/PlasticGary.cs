namespace LastOrders.Content;

/// <summary>The corner store's best customer, in plastic: he dances day and night, for everybody the same step.</summary>
internal static class PlasticGary
{
    private const string Step = "Dance1";

    /// <param name="isSolid">His arms shove whoever comes near.</param>
    public static SceneObject At(Vector3 at, Quaternion turn, float scale, bool isSolid = false) =>
        new("Dancer", new Likeness { patron = "Gary", make = model => Dancing(model, isSolid) })
        {
            LocalPosition = at, LocalRotation = turn, LocalScale = new(scale),
        };

    private static SceneObject Dancing(Model model, bool isSolid)
    {
        var picture = model.Build();
        var steps = new Animator(picture.Get<SkinView>()!, Skeleton.Of(model));
        var dance = new SyncAnimator { movement = Step, speed = 1 / (Movements.All.Find(Step)?.Seconds ?? 1) };
        if (isSolid) dance.animatorRigidbodies = [.. new[] { "lUpperArm", "lLowerArm", "rUpperArm", "rLowerArm" }.Select(bone => Limb(steps.Bone(bone)))];
        var copy = new CopyRigTransforms { copyRoot = steps };
        var figure = new SceneObject("figure", new Ape { copy = copy, steps = dance }, copy);
        figure.Add(new SceneObject("steps", steps, dance));
        if (isSolid) figure.Add(new ShovingLimbs { limbs = dance.animatorRigidbodies });
        figure.Add(picture);
        return figure;
    }

    private static RigidBody Limb(SceneObject bone)
    {
        bone.Layer = Layers.Scene;
        bone.Add(new CapsuleCollider { Radius = 0.22f, Height = 1.1f, Center = new(0, 0.5f, 0) });
        return bone.Add(new RigidBody { IsKinematic = true });
    }
}
