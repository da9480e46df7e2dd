namespace LastOrders.Content;

/// <summary>The corner store's best customer, in gilt plastic: he dances day and night, for everybody the same step.</summary>
internal static class PlasticGary
{
    private const string Step = "Dance1", Face = "Gary_head";

    // Without it he would be taken for a customer whom nothing hurts.
    private static readonly Vector4 Gilt = new(1, 0.62f, 0.12f, 1), GiltFace = new(1.7f, 1.9f, 0.55f, 1);

    /// <param name="isSolid">Nobody walks through him, and his arms shove whoever comes near.</param>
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
        if (isSolid)
        {
            figure.Add(new ShovingLimbs { limbs = dance.animatorRigidbodies });
            figure.Add(new SceneObject("trunk", new CapsuleCollider { Radius = 0.6f, Height = 5.4f, Center = new(0, 2.7f, 0) }) { Layer = Layers.Scene });
        }
        foreach (var view in picture.GetAllBelow<View>()) Gild(view);
        figure.Add(picture);
        return figure;
    }

    private static void Gild(View view)
    {
        foreach (string part in view.Materials.Select(static material => material.Name).ToArray())
        {
            var own = view.OwnMaterial(part);
            (own.Colour, own.Roughness, own.Metal) = (part == Face ? GiltFace : Gilt, 0.25f, 0.6f);
            if (part != Face) own.Picture = null; // his face may be that of somebody one knows
        }
    }

    private static RigidBody Limb(SceneObject bone)
    {
        bone.Layer = Layers.Scene;
        bone.Add(new CapsuleCollider { Radius = 0.22f, Height = 1.1f, Center = new(0, 0.5f, 0) });
        return bone.Add(new RigidBody { IsKinematic = true });
    }
}
