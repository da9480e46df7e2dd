namespace LastOrders;

/// <summary>What one sees when an element strikes something: steam, sparks, a flame that stays.</summary>
public sealed class DamageElementReactionTable
{
    /// <param name="IsAttached">Goes along with what was struck, instead of staying behind.</param>
    public readonly record struct DamageEffect(Template Shown, bool IsAttached = false);

    public sealed record Reaction(Element Dealer, Element Receiver, params DamageEffect[] Effects);

    private static DamageElementReactionTable? _instance;

    static DamageElementReactionTable() => World.OnFresh(static () => _instance = null);

    /// <summary>For the same two elements the last one counts.</summary>
    public List<Reaction> ElementInteractions = [];

    public static DamageElementReactionTable instance => _instance ??= Resources.Load<DamageElementReactionTable>(nameof(DamageElementReactionTable)) ?? new();

    public Reaction? GetReactionForElements(Element dealer, Element receiver) =>
        ElementInteractions.FindLast(r => r.Dealer == dealer && r.Receiver == receiver);

    /// <param name="at">Where it was struck.</param>
    public static void ApplyReaction(Reaction reaction, DamageReceiver receiver, Vector3 at)
    {
        foreach (var (shown, isAttached) in reaction.Effects) shown.Make(at, receiver.Object.Rotation, isAttached ? receiver.Object : null);
    }
}

/// <summary>A place that burns, stings or soaks: whatever comes into it shows it, once.</summary>
public sealed class DamageVisualEffectDealer : Component
{
    public Element element;

    private readonly HashSet<DamageReceiver> affectedReceivers = [];

    protected override void OnTriggerEnter(Collider other)
    {
        if (other.Object.Root == Object.Root || (other.Object.Get<DamageReceiver>() ?? other.Body?.Get<DamageReceiver>()) is not { } receiver) return;
        if (affectedReceivers.Add(receiver)) receiver.CallVisualReactionForElement(element);
    }
}
