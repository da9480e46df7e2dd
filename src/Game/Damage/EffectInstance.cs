namespace LastOrders;

/// <summary>An item's effect while it lasts on somebody or something.</summary>
public sealed class EffectInstance;
