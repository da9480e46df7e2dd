namespace LastOrders;

/// <summary>
/// Says above whoever has just been knocked out that he is, and what it brings: somebody who is only floored lies there like him, but gets up again.
/// </summary>
public sealed class KnockOutMarks : Component
{
    private const float Letters = 0.085f, Border = 0.06f;
    private const float Seconds = 2.8f, Pop = 0.18f; // until he lies there, and a moment more; and to grow
    private const float Above = 0.9f; // units: his head, or what of him is higher
    private static readonly Vector4 Gold = new(1, 0.78f, 0.12f, 1);

    private readonly List<(GlassNote Note, EnemyBip Who, float Since)> marks = [];

    /// <summary>What he reads now.</summary>
    public IEnumerable<GlassNote> Cards => marks.Select(static mark => mark.Note);

    public void Show(EnemyBip who)
    {
        if (GameManager.instance.OrNull() is not { GameState: not GameState.GameEnd } || Get<Glass>() is not { } glass) return;
        string text = YOX_LanguageSystem.Format("ID_MARK_KO", "KO +{0}", ScoreManager.KOWorth);
        marks.Add((new GlassNote(glass, Letters, 1, Gold, name: "knock-out") { Text = text }, who, Time.RealNow));
        Follow(glass, marks[^1]);
    }

    protected override void OnLateFrame()
    {
        if (Get<Glass>() is not { } glass) return;
        for (int i = marks.Count - 1; i >= 0; i--)
        {
            if (marks[i].Who.Exists() && Time.RealNow < marks[i].Since + Seconds && ScoreManager.instance.OrNull() is not { scoreMenuShown: true })
            {
                Follow(glass, marks[i]);
                continue;
            }
            marks[i].Note.Panel.Destroy();
            marks.RemoveAt(i);
        }
    }

    /// <summary>Whoever lies at the player's feet is below the picture: it stays in it.</summary>
    private static void Follow(Glass glass, (GlassNote Note, EnemyBip Who, float Since) mark)
    {
        var (note, who, since) = mark;
        var place = who.getBodyByName("torso").OrNull()?.Object.Position ?? who.GetRootPosition();
        float head = who.getBodyByName("head").OrNull()?.Object.Position.Y ?? place.Y;
        var seen = glass.Find(place with { Y = Math.Max(place.Y, head) + Above });
        note.Panel.SetActive(seen is { } spot && Math.Abs(spot.X) < glass.Edge && PlayerBip.Local is not { isPhoneVisible: true });
        note.Panel.LocalScale = new(0.6f + 0.4f * Eases.OutCirc(Math.Min(1, (Time.RealNow - since) / Pop)));
        if (seen is { } at) note.At = new(at.X, Math.Clamp(at.Y, note.Size.Y / 2 + Border - 1, 0.5f));
    }
}
