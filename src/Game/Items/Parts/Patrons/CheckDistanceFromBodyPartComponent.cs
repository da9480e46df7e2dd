namespace LastOrders;

/// <summary>Tells whether the item is at a certain spot of the patron that the event is about: at his nose, in his hand.</summary>
public sealed class CheckDistanceFromBodyPartComponent : ItemComponent
{
    /// <summary>Parts of bones' names; the first that the patron has counts.</summary>
    public string[] bodyParts = [];
    public float minDistanceFromBodyPart = 0.1f;
    public EventList OnFindBodyPart = new();

    public override void ActivateComponent(object? target)
    {
        if (GetEnemyBipFromActivationTarget(target) is not { animator: { } figure } || bodyParts.Length == 0) return;
        base.ActivateComponent(target);
        var bones = figure.View.Bones;
        var part = bodyParts.Select(name => bones.FirstOrDefault(b => b.Name.Contains(name, StringComparison.Ordinal)))
            .FirstOrDefault(static b => b is not null);
        if (part is not null && Vector3.Distance(part.Position, Object.Position) <= minDistanceFromBodyPart) OnFindBodyPart.Invoke();
    }
}
