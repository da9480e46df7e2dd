namespace LastOrders;

/// <summary>What one sees when an element strikes something: steam, sparks, a flame that stays.</summary>
public sealed class DamageElementReactionTable
{
    /// <param name="Effect">Appears where the struck part is, and goes along with it if it stays.</param>
    public readonly record struct Reaction(Element Dealer, Element Receiver, Template Effect, bool Stays = false);

    private static DamageElementReactionTable? _instance;

    static DamageElementReactionTable() => World.OnFresh(static () => _instance = null);

    /// <summary>For the same two elements the last one counts.</summary>
    public List<Reaction> ElementInteractions = [];

    public static DamageElementReactionTable instance => _instance ??= Resources.Load<DamageElementReactionTable>(nameof(DamageElementReactionTable)) ?? new();

    public void ApplyReaction(Element dealer, DamageReceiver receiver)
    {
        int i = ElementInteractions.FindLastIndex(r => r.Dealer == dealer && r.Receiver == receiver.element);
        if (i < 0) return;
        var (_, _, effect, stays) = ElementInteractions[i];
        effect.Make(receiver.Object.Position, receiver.Object.Rotation, stays ? receiver.Object : null);
    }
}
