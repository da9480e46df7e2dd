namespace LastOrders;

/// <summary>A row of dots along the way that a thing made for throwing would take if it were let go now.</summary>
internal sealed class ThrowPath
{
    private const int Dots = 14;
    private const float Apart = 0.035f; // seconds of flight

    private SceneObject? row;

    public void Show(Vector3 from, Vector3 velocity)
    {
        if (!row.Exists()) row = Scenes.Add(Build());
        row.SetActive(true);
        var eye = Camera.Main!.Object;
        bool isFree = true;
        var last = from;
        for (int i = 0; i < Dots; i++)
        {
            float t = (i + 1.5f) * Apart;
            var place = from + velocity * t - Vector3.UnitY * (Physics.Gravity * t * t / 2);
            isFree = isFree && !Physics.Line(last, place, out _, Layers.Mask(Layers.Scene));
            last = place;
            row.Children[i].SetActive(isFree);
            row.Children[i].SetPose(place, eye.Rotation);
        }
    }

    public void Hide() => row.OrNull()?.SetActive(false);

    private static SceneObject Build()
    {
        var row = new SceneObject("throw path");
        for (int i = 0; i < Dots; i++)
        {
            float size = 0.09f - 0.004f * i;
            row.Add(new SceneObject("dot", new PictureView { size = new(size, size), rounding = size / 2, colour = new(1, 1, 1, 0.7f - 0.04f * i) }));
        }
        return row;
    }
}
