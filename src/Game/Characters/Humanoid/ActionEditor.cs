namespace LastOrders;

public sealed class ActionEditor : Component
{
    public void setController(IKVMCController controller) { }
    public void updateState() { }
}
