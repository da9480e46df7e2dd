namespace LastOrders;

/// <summary>Breaks an item into its pieces when one of the item's events asks for it.</summary>
public class BreakingComponent : ItemComponent
{
    /// <summary>N·s for each piece.</summary>
    public float explosionForce = 5;

    public bool destroySelf = true;

    /// <summary>All pieces fly this way; otherwise from the middle of the pieces to the item.</summary>
    public bool useDirectionForce;

    public Vector3 directionForce;

    /// <summary>Hidden below the item; its children are the pieces.</summary>
    public SceneObject? fragmentContainer;

    private bool isBroken;

    public override void ActivateComponent(bool fromNetwork)
    {
        base.ActivateComponent(fromNetwork);
        if (isBroken) return;
        isBroken = true;
        Explode();
    }

    public void Explode() => Explode(Vector3.Zero);

    public virtual void Explode(Vector3 force)
    {
        if (fragmentContainer is { } container) ExplodeFragments(container);
        if (destroySelf) Object.Destroy();
    }

    private void ExplodeFragments(SceneObject container)
    {
        var away = Object.Position - container.Position;
        var push = useDirectionForce ? directionForce : away == default ? away : Vector3.Normalize(away);
        container.SetActive(true);
        container.SetParent(null);
        foreach (var piece in container.Children.ToArray())
        {
            piece.Add(new DestroyFragmentOnSceneLoad());
            piece.SetParent(null);
            piece.Get<RigidBody>()?.AddImpulse(push * explosionForce);
        }
    }
}
