namespace LastOrders;

/// <summary>Rockets above the roofs, where the player looks.</summary>
public sealed class RocketShow : Component
{
    private const float Lasts = 20, Climb = 0.9f; // seconds
    private const float Low = 15, High = 21, Near = 18, Far = 30, Aside = 0.6f; // units above the street and away, and radians

    /// <summary>One colour each.</summary>
    public Template[] bangs = [];

    public AudioClip? whistle, bang;

    private Routine? show;

    public void Begin()
    {
        show?.Stop();
        show = Run(Show());
    }

    private IEnumerator<Wait> Show()
    {
        for (float end = Time.RealNow + Lasts; Time.RealNow < end;)
        {
            Run(Rocket());
            yield return Wait.Seconds(Whim.Range(0.25f, 0.9f));
        }
    }

    private IEnumerator<Wait> Rocket()
    {
        if (Camera.Main.OrNull()?.Object is not { } eye) yield break;
        var way = Vector3.Transform(Vector3.UnitZ, Yaw.Turn(Yaw.Of(eye.Forward) + Whim.Range(-Aside, Aside)));
        var from = (eye.Position + way * Whim.Range(Near, Far)) with { Y = Low / 2 };
        var to = from + new Vector3(Whim.Range(-5f, 5f), Whim.Range(Low, High) - from.Y, 0);
        var rocket = Scenes.Add(new SceneObject("rocket", new TrailView { seconds = 0.5f, width = 0.35f, colour = new(1, 0.75f, 0.4f, 0.9f) })
        {
            LocalPosition = from,
        });
        if (whistle is not null) SoundManager.instance.OrNull()?.playSound(whistle, from, 0.5f);
        Tween.Move(rocket, to, Climb).Ease = Eases.OutCirc;
        yield return Wait.Seconds(Climb);
        Whim.Pick(bangs).Make(to, Quaternion.Identity).Destroy(3);
        if (bang is not null) SoundManager.instance.OrNull()?.playSound(bang, to, 1);
        rocket.Destroy(0.6f);
    }
}
