namespace LastOrders;

/// <summary>A loose thing: it can be held, thrown and broken.</summary>
public class objectController : Component
{
    public bool isGrabbed;

    public virtual bool CanBeGrabbed() => true;
    public virtual void ResetGrab() { }
}
