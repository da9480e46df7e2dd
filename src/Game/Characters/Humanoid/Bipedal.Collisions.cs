namespace LastOrders;

/// <summary>Whom and what his body passes through.</summary>
public partial class Bipedal
{
    private readonly List<Collider> puppetColliders = [];

    /// <summary>Everything but the head, which always bumps.</summary>
    public void SetPuppetColliderList()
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

    public void ignoreCollisionWithOtherBodyParts(bool ignore)
    {
        foreach (var segment in character!.arbs)
            foreach (var other in character.arbs)
                if (other != segment) IgnoreBetween(segment, other, ignore);
    }

    public void ignoreCollisionWithOtherBipedal(Bipedal other, bool ignore)
    {
        if (character is null) return;
        foreach (var segment in character.arbs) ignoreCollisionARBWithOtherBipedal(segment, other, "", ignore);
    }

    /// <param name="tag">Only segments that carry it; empty means all.</param>
    public void ignoreCollisionARBWithOtherBipedal(CWRigidBody segment, Bipedal other, string tag, bool ignore)
    {
        if (other.character is null) return;
        foreach (var theirs in other.character.arbs)
            if (tag == "" || theirs.Object.Tag == tag) IgnoreBetween(segment, theirs, ignore);
    }

    public void ignoreCollisionTrunkWithLowerArm(bool ignore)
    {
        foreach (var trunk in new[] { controller!.root, controller.belly, controller.torso, controller.head })
        {
            IgnoreBetween(trunk, controller.lHand, ignore);
            IgnoreBetween(trunk, controller.rHand, ignore);
        }
    }

    public void ignoreCollisionWithLowerLeg(bool ignore)
    {
        foreach (var left in new[] { controller!.lLowerLeg, controller.lUpperLeg })
        {
            IgnoreBetween(left, controller.rUpperLeg, ignore);
            IgnoreBetween(left, controller.rLowerLeg, ignore);
        }
    }

    private static void IgnoreBetween(CWRigidBody one, CWRigidBody two, bool ignore)
    {
        if (two.Get<Collider>() is { } other) IgnoreBetween(one, other, ignore);
    }

    private static void IgnoreBetween(CWRigidBody segment, Collider other, bool ignore)
    {
        if (segment.Get<Collider>() is { } own) Physics.Ignore(own, other, ignore);
    }
}
