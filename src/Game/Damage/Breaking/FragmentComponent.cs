namespace LastOrders;

/// <summary>Marks a piece as part of an item.</summary>
public sealed class FragmentComponent : ItemComponent;
