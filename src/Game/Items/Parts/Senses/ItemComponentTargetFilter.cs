namespace LastOrders;

/// <summary>Decides what counts as a target, for whichever component asks. Every test that is set must be passed.</summary>
public sealed class ItemComponentTargetFilter : Component
{
    public string[] targetableTags = [], nonTargetableTags = [];

    /// <summary>Masks; 0 tests nothing.</summary>
    public uint targetableLayers, nonTargetableLayers;

    /// <summary>These, or others of the same name.</summary>
    public SceneObject[] specificObjects = [];

    /// <summary>Of patrons, only the head or the hip.</summary>
    public BodyPartType? targetableBodyParts;

    /// <summary>Of things, only those with this property.</summary>
    public BaseItemProperty? requiredProperty;

    /// <returns>The candidate, or nothing.</returns>
    public SceneObject? FilterTarget(SceneObject? candidate) => candidate is not null && Passes(candidate) ? candidate : null;

    private bool Passes(SceneObject thing) =>
        (targetableTags.Length == 0 || targetableTags.Contains(thing.Tag)) && !nonTargetableTags.Contains(thing.Tag)
        && (targetableLayers == 0 || ZUPUtils.InLayerMask(thing, targetableLayers)) && !ZUPUtils.InLayerMask(thing, nonTargetableLayers)
        && (specificObjects.Length == 0 || specificObjects.Any(o => o.Name == thing.Name))
        && (targetableBodyParts is not { } part || thing.Layer != Layers.EnemyRole || IsPart(thing.Get<CWRigidBody>(), part))
        && (requiredProperty is not { } property || thing.Layer != Layers.PropsLayer || thing.GetAbove<IItem>()?.properties.Contains(property) == true);

    private static bool IsPart(CWRigidBody? segment, BodyPartType wanted) => segment?.ownerBipedal?.controller is { } body && wanted switch
    {
        BodyPartType.Head => segment == body.head,
        BodyPartType.Hip => segment == body.belly,
        _ => false,
    };
}
