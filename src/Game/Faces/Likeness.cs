namespace LastOrders;

/// <summary>Something that shows a patron, and is made anew as soon as he has got another face.</summary>
public sealed class Likeness : Component
{
    public required string patron;
    public required Func<Model, SceneObject> make;

    private SceneObject? made;
    private int version = -1;

    protected override void OnFrame()
    {
        if (version == Faces.Version || !Faces.IsReady(patron)) return;
        version = Faces.Version;
        made.OrNull()?.Destroy();
        made = Object.Add(make(Faces.Of(Figure.ModelOf(patron), patron)));
    }
}
