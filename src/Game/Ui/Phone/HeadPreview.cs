namespace LastOrders;

/// <summary>
/// Somebody's new head, as it would come into the bar: it turns, and shows what it can feel. Stands out of sight, before a camera of its own.
/// </summary>
public sealed class HeadPreview : Component
{
    private const float Far = 60, Away = 2.4f; // units
    private static readonly int[] Moods = [-1, 3, -1, 2]; // calm, angry, calm, hurt

    public readonly LivePicture picture = new("head", 300, 260) { pause = 0.05f };

    private readonly SceneObject studio = new("Studio");
    private SceneObject? figure;
    private Task<Skin>? making;
    private string patron = "";
    private int mood = -1;

    public void Show(string who, Picture photo, Vector2[] points, HeadWish wish)
    {
        patron = who;
        if (Model.Load($"cast/{who}.glb").Skin is { } own) making = Task.Run(() => HeadMaker.Make(own, photo, points, wish));
    }

    protected override void OnStart()
    {
        studio.Position = new(0, Far, 0);
        var eye = new SceneObject("eye", new Camera { into = picture, fieldOfView = 26 })
        {
            LocalPosition = new(0, 0, -Away),
            LocalRotation = Quaternion.Identity
        };
        studio.Add(eye);
        Scenes.Add(studio);
    }

    protected override void OnDestroyed() => studio.OrNull()?.Destroy();

    protected override void OnFrame()
    {
        if (making is { IsCompleted: true } done)
        {
            making = null;
            if (done.IsCompletedSuccessfully) Replace(done.Result);
        }
        if (figure.OrNull() is not { } shown) return;
        shown.LocalRotation = Yaw.Turn(MathF.PI + 0.7f * MathF.Sin(Time.RealNow * 0.8f));
        int now = Moods[(int)(Time.RealNow / 2.2f) % Moods.Length];
        if (now == mood) return;
        var view = shown.Get<SkinView>()!;
        if (mood >= 0) view.SetShape(mood, 0);
        if (now >= 0) view.SetShape(now, 1);
        mood = now;
    }

    private void Replace(Skin skin)
    {
        figure.OrNull()?.Destroy();
        figure = studio.Add(Model.Load($"cast/{patron}.glb").With(skin).Build());
        figure.LocalPosition = new(0, -(figure.Below("head")!.Position.Y - figure.Position.Y) - 0.3f, 0);
        mood = -1;
    }
}
