namespace LastOrders;

/// <summary>Whom and what his body passes through.</summary>
public partial class Bipedal
{
    private readonly List<Collider> puppetColliders = [];

    /// <summary>Everything but the head, which always bumps.</summary>
    private void SetPuppetColliderList()
    {
        puppetColliders.Clear();
        foreach (var muscle in marionette!.Muscles)
            if (muscle.Name != "head" && muscle.Body.Get<Collider>() is { } collider) puppetColliders.Add(collider);
    }

    public void SetObjectIgnoreCollisionWithPuppet(Collider? target, bool ignore)
    {
        if (character is null || !target.Exists()) return;
        if (puppetColliders.Count == 0) SetPuppetColliderList();
        foreach (var own in puppetColliders) Physics.Ignore(own, target, ignore);
    }

    public void IgnoreCollisionWithColliders(IReadOnlyList<Collider> colliders, bool ignore)
    {
        foreach (var muscle in marionette!.Muscles)
            ZUPUtils.IgnoreCollisionBetweenColliderArray(muscle.Body.Object.GetAllBelow<Collider>(inactive: true), colliders, ignore);
    }

    public void ignoreCollisionWithOtherBipedal(Bipedal other, bool ignore)
    {
        if (character is null) return;
        foreach (var segment in character.arbs) ignoreCollisionARBWithOtherBipedal(segment, other, ignore);
    }

    private static void ignoreCollisionARBWithOtherBipedal(CWRigidBody segment, Bipedal other, bool ignore)
    {
        if (other.character is null) return;
        foreach (var theirs in other.character.arbs) IgnoreBetween(segment, theirs, ignore);
    }

    private static void IgnoreBetween(CWRigidBody one, CWRigidBody two, bool ignore)
    {
        if (two.Get<Collider>() is { } other) IgnoreBetween(one, other, ignore);
    }

    private static void IgnoreBetween(CWRigidBody segment, Collider other, bool ignore)
    {
        if (segment.Get<Collider>() is { } own) Physics.Ignore(own, other, ignore);
    }

    // What he wears, and where.

    public SceneObject? GetBodyPart(BodyParts part) => part switch
    {
        BodyParts.lUpperLeg => controller?.lUpperLeg.Object,
        BodyParts.rUpperLeg => controller?.rUpperLeg.Object,
        BodyParts.lLowerLeg => controller?.lLowerLeg.Object,
        BodyParts.rLowerLeg => controller?.rLowerLeg.Object,
        BodyParts.lFoot => controller?.lFoot.Object.Children.FirstOrDefault(),
        BodyParts.rFoot => controller?.rFoot.Object.Children.FirstOrDefault(),
        BodyParts.lHand => controller?.lHand.Object,
        BodyParts.rHand => controller?.rHand.Object,
        BodyParts.root or BodyParts.belly => controller?.belly.Object,
        BodyParts.torso => controller?.torso.Object,
        BodyParts.head => controller?.head.Object,
        BodyParts.hatPoint => hatPoint,
        BodyParts.glassPoint => glassPoint,
        BodyParts.maskPoint => maskPoint,
        BodyParts.nosePoint => nosePoint,
        BodyParts.mouthPoint => mouthPoint,
        BodyParts.leftFootPoint => leftFootPoint,
        BodyParts.rightFootPoint => rightFootPoint,
        _ => null,
    };

    /// <summary>Makes a trigger of his mouth, for whoever is offered something. With a mask's place but no mouth he gets one just below it.</summary>
    public void ValidateMouthPoint()
    {
        const float Wide = 0.2f, BelowTheMask = 0.1f; // units
        if (!mouthPoint.Exists() && maskPoint.OrNull() is { Parent: { } face } mask)
            mouthPoint = face.Add(new SceneObject("mouthPoint") { LocalPosition = mask.LocalPosition - Vector3.UnitY * BelowTheMask });
        if (!mouthPoint.Exists() || mouthCollider.Exists()) return;
        (mouthPoint.Name, mouthPoint.Tag, mouthPoint.Layer) = ("mouthPoint", "EnemyMouth", Layers.EnemyRole);
        mouthCollider = mouthPoint.Get<SphereCollider>() ?? mouthPoint.Add(new SphereCollider { IsTrigger = true });
        (mouthCollider.Radius, mouthCollider.IsTrigger) = (Wide, true);
    }
}
