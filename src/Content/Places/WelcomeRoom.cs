namespace LastOrders.Content;

/// <summary>A small room in which a new player says what he speaks and how tall he is, and learns his keys, before he is let loose.</summary>
public sealed class WelcomeRoom : Place
{
    private static readonly Vector4 Warm = new(1, 0.72f, 0.35f, 1), Paper = new(1, 0.93f, 0.8f, 1);
    private static readonly Vector2 Sheet = new(6, 3.1f);
    private static readonly Vector3 BelowTheSign = new(0, -1.15f, -2.7f); // from the marker, nearer to the reader

    public override string Name => "Setup";

    protected override void Furnish(Markers room)
    {
        var wall = room.One("page");
        SetupPage[] pages = [Languages(), Height(), Ropes()];
        foreach (var page in pages) Add(page.Object).SetPose(wall.Position + BelowTheSign, wall.Rotation);
        var before = Add(new SceneObject("player") { LocalPosition = wall.Position with { Y = 0, Z = room["player"][0].Position.Z } });
        Add(Gus()).SetPose(wall.Position with { X = 5.7f, Y = 0 }, Yaw.Turn(MathF.PI + 0.5f));
        Add(new SceneObject("SetupManager", new SetupManager { pages = pages, playerPosition = before }));
        Add(new SceneObject("Music", new AudioSource // the street's, through the wall
        {
            Clip = Sounds.MenuMusic, Group = AudioGroup.Music, Loop = true, PlayOnStart = true, Volume = 0.25f, Muffled = 0.7f,
        }));
    }

    /// <summary>He stands in the dark and waits for somebody new.</summary>
    private static SceneObject Gus()
    {
        var model = Figure.ModelOf("Gus");
        var picture = model.Build();
        var waits = new Animator(picture.Get<SkinView>()!, Skeleton.Of(model));
        var gus = new SceneObject("Gus", waits, new PlayAnimation { animator = waits });
        gus.Add(picture);
        waits.Play("BarWatch");
        return gus;
    }

    private static LanguagePage Languages()
    {
        var page = Page(new LanguagePage(), "ID_SETUP_LANGUAGE", Below("ID_SETUP_NEXTLANGUAGE"));
        page.buttons = [.. Enumerable.Range(0, (int)LanguageSetting.Count).Select(i =>
        {
            var button = new Button { size = new(1.85f, 0.52f), colour = new(1, 0.72f, 0.35f, 0.06f), rounding = 0.1f, onTop = true };
            page.Object.Add(new SceneObject("language", button) { LocalPosition = new((i % 3 - 1) * 1.95f, 0.38f - i / 3 * 0.62f, -0.02f) });
            return button;
        })];
        page.names = [.. page.buttons.Select(static (button, i) =>
        {
            var name = new TextView
            {
                Text = LocalizationManager.NameOf((LanguageSetting)i), size = new(1.8f, 0.4f), height = 0.34f, weight = 0.05f, onTop = true,
            };
            button.Object.Add(new SceneObject("name", name) { LocalPosition = new(0, 0, -0.01f) });
            return name;
        })];
        return page;
    }

    private static HeightPage Height()
    {
        const float Long = 4.4f;
        const int Dots = 20;
        const float Radius = 0.3f;
        var ring = new Button { size = new(0.46f, 0.46f), colour = new(1, 0.72f, 0.35f, 0.25f), rounding = 0.23f, onTop = true };
        var dots = Enumerable.Range(0, Dots).Select(static _ => new PictureView { size = new(0.07f), rounding = 0.035f, onTop = true }).ToArray();
        var words = Below("ID_SETUP_HOLD");
        var page = Page(new HeightPage { ring = ring, dots = dots, words = words.Get<TextView>()! }, "ID_SETUP_HEIGHT", words);
        var centimetres = new ValueTextTranslator("ID_SETUP_CM", "{0} cm");
        page.Object.Add(new SceneObject("centimetres", new TextView { size = new(3, 0.6f), height = 0.5f, colour = Warm, weight = 0.06f, onTop = true },
            centimetres)
        { LocalPosition = new(0, 0.48f, -0.02f) });
        page.Object.Add(new SceneObject("slider", new Slider { size = new(Long, 0.32f), colour = Warm, onTop = true }, new HeightSlider { label = centimetres })
        {
            LocalPosition = new(0, -0.05f, -0.02f),
        });
        page.Object.Add(StartUp.Words("ID_SETUP_TALL", new(5.6f, 0.3f), 0.22f, Paper, new(0, -0.48f)));
        var middle = page.Object.Add(new SceneObject("ring", ring) { LocalPosition = new(2.2f, -1.04f, -0.02f) });
        for (int i = 0; i < Dots; i++)
        {
            var (aside, up) = MathF.SinCos(MathF.Tau * i / Dots);
            middle.Add(new SceneObject("dot", dots[i]) { LocalPosition = new(aside * Radius, up * Radius, -0.01f) });
        }
        return page;
    }

    private static SetupPage Ropes()
    {
        var page = Page(new SetupPage(), "ID_SETUP_SAFETY", Below("ID_SETUP_CONTINUE"));
        page.Object.Add(StartUp.Words("ID_SETUP_KEYS", new(5.6f, 1.75f), 0.27f, Paper, new(0, 0.05f)));
        return page;
    }

    /// <summary>A dark sheet with a headline, room in the middle, and the way on below.</summary>
    private static T Page<T>(T page, string title, SceneObject below) where T : SetupPage
    {
        var sheet = new SceneObject(title, page, new PictureView { size = Sheet, colour = new(0.03f, 0.012f, 0.012f, 0.9f), rounding = 0.12f, onTop = true });
        sheet.Add(StartUp.Words(title, new(5.6f, 0.5f), 0.36f, Paper, new(0, Sheet.Y / 2 - 0.38f), 0.06f));
        sheet.Add(below);
        return page;
    }

    private static SceneObject Below(string id) => StartUp.Words(id, new(5.6f, 0.6f), 0.24f, Warm, new(0, -Sheet.Y / 2 + 0.45f));
}
