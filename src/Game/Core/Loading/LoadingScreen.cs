namespace LastOrders;

/// <summary>
/// What is seen while a place is read: where one is going, a pint that fills up meanwhile, and something worth knowing. Everything is
/// measured in halves of the picture's height.
/// </summary>
public sealed class LoadingScreen : Component
{
    private const string TipKey = "ZUP_Next_Tip";
    private const float LongEnough = 30; // seconds to read why nothing comes
    private const float Border = 0.12f, Layer = 0.004f, Drift = 0.012f; // the last one a second
    private const float GlassWide = 0.15f, GlassTall = 0.24f, Foam = 0.045f;
    private static readonly Vector4 Neon = new(1, 0.12f, 0.38f, 1), Paper = new(0.95f, 0.92f, 0.84f, 1), Beer = new(0.93f, 0.55f, 0.08f, 1);

    /// <summary>Texts of which each load shows the next one; who has begun to play reads the first.</summary>
    public string[] tips = [];

    private readonly PictureView photo = new() { onTop = true }, beer = new() { colour = Beer, rounding = 0.012f, onTop = true };
    private readonly PictureView foam = new() { size = new(GlassWide, Foam), rounding = Foam / 2, onTop = true };
    private readonly TextView where = new() { height = 0.3f, size = new(3, 0.32f), align = Align.Left, isHeadline = true, colour = Neon, onTop = true };
    private readonly TextView tip = new() { height = 0.085f, size = new(2.6f, 0.2f), align = Align.Left, colour = Paper, onTop = true };
    private readonly TextView loading = new() { height = 0.06f, size = new(0.4f, 0.08f), onTop = true };
    private readonly SceneObject words = new("words"), pint = new("pint");
    private float shownFor, level, endsAt = float.PositiveInfinity;
    private bool hasShownStreet;

    protected override void OnCreated()
    {
        Hang(Object, 0, default, new PictureView { size = new(12, 4), colour = new(0, 0, 0, 1), onTop = true });
        Hang(Object, 1, default, photo);
        Hang(Object, 2, new(0, -1), new PictureView { size = new(12, 1.7f), colour = new(0, 0, 0, 0.85f), isShadow = true, rounding = 0.8f, onTop = true });
        Object.Add(words);
        Hang(words, 3, new(where.size.X / 2, -0.6f), where);
        Hang(words, 3, new(tip.size.X / 2, -0.83f), tip);
        Object.Add(pint);
        Hang(pint, 3, default, new PictureView
        {
            size = new(GlassWide + 0.02f, GlassTall + 0.02f), colour = new(1, 1, 1, 0.22f), rounding = 0.02f,
            onTop = true
        });
        Hang(pint, 4, default, beer);
        Hang(pint, 5, default, foam);
        Hang(pint, 3, new(0, -GlassTall / 2 - 0.06f), loading).Add(new LoadingText());
    }

    protected override void OnEnabled()
    {
        var loader = SceneLoader.Instance;
        var (scene, leader) = (loader.announced ?? GameGlobeData.currentScene, loader.leader);
        (loader.announced, loader.leader) = (null, null);
        bool begins = scene == GameScene.MainMenu && !hasShownStreet;
        hasShownStreet = true;
        Show(loader.IsLookingForAHost ? null : scene);
        if (begins) where.Text = "Last Orders";
        (shownFor, level) = (0, 0);
        tip.Text = leader is null or "" ? "" : YOX_LanguageSystem.Format("ID_FRIEND_LEADS", "{0} is taking you along.", leader);
        if (tip.Text != "") return;
        if (tips.Length == 0 || begins) return;
        int next = Preferences.GetInt(TipKey, least: 0);
        tip.Text = DeskKeys.WithKeys(YOX_LanguageSystem.GetText(tips[next % tips.Length], ""));
        Preferences.Set(TipKey, next + 1);
    }

    /// <summary>Where one is going; null while nobody knows.</summary>
    public void Show(GameScene? scene)
    {
        string file = $"posters/{scene}.jpg", name = scene?.ToString() ?? "";
        bool hasPhoto = File.Exists(Assets.PathOf(file));
        (photo.picture, photo.colour) = (hasPhoto ? PictureFile.Load(file) : null, hasPhoto ? Vector4.One : new(0, 0, 0, 1));
        where.Text = name == "" ? "" : YOX_LanguageSystem.GetText($"ID_SCENE_{name.ToUpperInvariant()}", name);
    }

    /// <summary>Why it takes longer, in the place of something worth knowing.</summary>
    public void Tell(string why) => tip.Text = why;

    /// <summary>Nothing will come any more: says so across the picture, and the program ends when it has been read.</summary>
    public void GiveUp()
    {
        endsAt = Time.RealNow + LongEnough;
        pint.SetActive(false);
        (tip.height, tip.size) = (0.12f, new(3, 0.4f));
        (tip.Object.LocalPosition, where.Object.LocalPosition) = (tip.Object.LocalPosition + new Vector3(0.2f, 0.05f, 0),
            where.Object.LocalPosition.AddY(0.15f));
        tip.Text = YOX_LanguageSystem.GetText("ID_FILES_INCOMPLETE", "Files of the game are missing or broken: please install it again.<br>Esc: quit");
    }

    protected override void OnFrame()
    {
        if (float.IsFinite(endsAt) && (Time.RealNow > endsAt || Input.WentDown(Key.Escape) || Input.WentDown(Key.PadSelect))) World.Current.LeavingAsked = true;
    }

    protected override void OnLateFrame()
    {
        if (Camera.Main.OrNull() is not { } eye) return;
        Object.LocalScale = new(VRPostReprojection.Distance * MathF.Tan(eye.fieldOfView * MathF.PI / 360));
        words.LocalPosition = new(-eye.Aspect + Border, 0, 0);
        pint.LocalPosition = new(eye.Aspect - Border - GlassWide / 2, -0.68f, 0);
        shownFor += Time.RealDelta;
        photo.size = new Vector2(16 / 9f, 1) * 2 * Math.Max(1, eye.Aspect * 9 / 16) * (1 + Drift * shownFor);
        Pour((Session.Current is { } together ? together.Loading : SceneLoader.Instance.SceneLoadingOperation)?.Progress ?? 0);
    }

    private void Pour(float share)
    {
        level = float.Lerp(level, Math.Max(level, share), 1 - MathF.Exp(-5 * Time.RealDelta));
        float tall = Math.Max(0.02f, level * (GlassTall - Foam));
        beer.size = new(GlassWide, tall);
        beer.Object.LocalPosition = beer.Object.LocalPosition with { Y = (tall - GlassTall) / 2 };
        foam.Object.LocalPosition = foam.Object.LocalPosition with { Y = tall - GlassTall / 2 + Foam / 3 };
    }

    private static SceneObject Hang(SceneObject on, int layer, Vector2 at, PanelPart part) =>
        on.Add(new SceneObject("part", part) { LocalPosition = new(at, -layer * Layer) });
}
