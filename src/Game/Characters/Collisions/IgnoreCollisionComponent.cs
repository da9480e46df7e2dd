namespace LastOrders;

/// <summary>While an item has it switched on, two sets of colliders pass through each other.</summary>
public sealed class IgnoreCollisionComponent : ItemComponent
{
    /// <summary>Each set passes through itself, too.</summary>
    public bool recursive;

    /// <summary>References of this number that were there first add to the second set.</summary>
    public int id;

    public Collider[] primarycolliders = [];
    public List<Collider> secondaryColliders = [];

    protected override void OnStart()
    {
        foreach (var reference in GameManager.instance.OrNull()?.GetIgnoreCollisionComponentReferences() ?? [])
            if (reference.id == id) secondaryColliders.AddRange(reference.colliders);
        base.OnStart();
    }

    public override void ActivateComponent(bool fromNetwork)
    {
        base.ActivateComponent(fromNetwork);
        SetIgnored(true);
    }

    public override void DeactivateComponent(bool fromNetwork)
    {
        base.DeactivateComponent(fromNetwork);
        SetIgnored(false);
    }

    private void SetIgnored(bool ignored)
    {
        ZUPUtils.IgnoreCollisionBetweenColliderArray(primarycolliders, secondaryColliders, ignored);
        if (!recursive) return;
        ZUPUtils.IgnoreCollisionBetweenColliderArray(primarycolliders, ignored);
        ZUPUtils.IgnoreCollisionBetweenColliderArray(secondaryColliders, ignored);
    }
}
