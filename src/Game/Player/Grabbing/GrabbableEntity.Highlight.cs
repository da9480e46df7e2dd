namespace LastOrders;

/// <summary>It lights up while a hand could take it.</summary>
public sealed partial class GrabbableEntity
{
    public const string TouchPoint = "touchPoint";

    /// <summary>Light added to its colours.</summary>
    public Vector4 highlightColor = new(0.2f, 0.2f, 0.2f, 1);

    /// <summary>What lights up.</summary>
    public View[] highlightViews = [];

    public IReadOnlyList<View> GetRenderers() => highlightViews;

    protected override void OnTriggerEnter(Collider other)
    {
        if (other.Object.Tag != TouchPoint || IsGrabbed || !isGrabbable) return;
        Highlight();
        OnTouched?.Invoke();
    }

    protected override void OnTriggerExit(Collider other)
    {
        if (other.Object.Tag == TouchPoint && !IsGrabbed) RemoveHighlight();
    }

    public void Highlight() => Light(highlightColor);
    public void RemoveHighlight() => Light(default);

    private void Light(Vector4 colour)
    {
        foreach (var view in highlightViews)
            if (view.Exists()) view.Highlight = colour;
    }
}
