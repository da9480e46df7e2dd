/*
 * Adds nothing to Component, so its type alone sets it apart.
 */
namespace LastOrders;

public sealed class DragBodies : Component;
