namespace LastOrders;

/// <summary>Parts of a thing that pass through others with the same number, as long as this is on: a slot, and what is pushed into it.</summary>
public sealed class IgnoreCollisionComponent : ItemComponent
{
    public int id;

    /// <summary>Unset, all that the thing has.</summary>
    public Collider[] primarycolliders = [];

    /// <summary>Each side among itself, too.</summary>
    public bool recursive;

    private readonly List<Collider> secondaryColliders = [];

    public override void ActivateComponent(bool fromNetwork)
    {
        base.ActivateComponent(fromNetwork);
        if (primarycolliders.Length == 0) primarycolliders = [.. baseItem!.Object.GetAllBelow<Collider>()];
        secondaryColliders.Clear(); // some have come since the last time
        foreach (var other in GameManager.instance.OrNull()?.ignoreCollisionComponentReferences ?? [])
            if (other.Exists() && other.id == id) secondaryColliders.AddRange(other.Object.GetAllBelow<Collider>());
        Ignore(true);
    }

    public override void DeactivateComponent(bool fromNetwork)
    {
        base.DeactivateComponent(fromNetwork);
        Ignore(false);
    }

    private void Ignore(bool value)
    {
        secondaryColliders.RemoveAll(static one => !one.Exists());
        ZUPUtils.IgnoreCollisionBetweenColliderArray(primarycolliders, secondaryColliders, value);
        if (!recursive) return;
        ZUPUtils.IgnoreCollisionBetweenColliderArray(primarycolliders, primarycolliders, value);
        ZUPUtils.IgnoreCollisionBetweenColliderArray(secondaryColliders, secondaryColliders, value);
    }
}

/// <summary>Is found by an <see cref="IgnoreCollisionComponent"/> with its number.</summary>
public sealed class IgnoreCollisionComponentReference : Component
{
    public int id;

    protected override void OnStart() => GameManager.instance.OrNull()?.ignoreCollisionComponentReferences.Add(this);
    protected override void OnDestroyed() => GameManager.instance.OrNull()?.ignoreCollisionComponentReferences.Remove(this);
}

/// <summary>All that hangs below its object passes through one another.</summary>
public sealed class IgnoreCollisionWithAllChildren : Component
{
    protected override void OnCreated()
    {
        var parts = Object.GetAllBelow<Collider>(inactive: true).ToArray();
        for (int i = 0; i < parts.Length; i++)
            for (int j = i + 1; j < parts.Length; j++) Physics.Ignore(parts[i], parts[j]);
    }
}

/// <summary>Somebody's body passes through it, as soon as he has one. His head always bumps.</summary>
public sealed class IgnoreCollisionWithBipedal : Component
{
    public required Bipedal bipedal;

    protected override void OnStart() => Run(Pass());

    private IEnumerator<Wait> Pass()
    {
        while (bipedal is { characterIsReady: false }) yield return Wait.Frame;
        foreach (var part in Object.GetAllBelow<Collider>(inactive: true)) bipedal.SetObjectIgnoreCollisionWithPuppet(part, true);
    }
}

/// <summary>Whoever has been touched once is passed through from then on.</summary>
public sealed class IgnoreCollisionWithLayer : Component
{
    public required Collider bodyCollider;

    /// <summary>See <see cref="Layers.Mask"/>.</summary>
    public uint ignoreLayers;

    protected override void OnContactBegin(Contact contact)
    {
        if (ZUPUtils.InLayerMask(contact.Other.Object, ignoreLayers) && bodyCollider.Exists()) Physics.Ignore(bodyCollider, contact.Other);
    }
}
