namespace LastOrders;

/// <summary>
/// Says above whoever has just been knocked out that he is, and what it brings: somebody who is only floored lies there like him, but gets up again.
/// Above him stands that, too, until the player has counted enough of them out to know the difference.
/// </summary>
public sealed class KnockOutMarks : Component
{
    private const float Letters = 0.085f, Border = 0.06f;
    private const float Seconds = 2.8f, Pop = 0.18f; // until the patron lies there, and a moment more; and to grow
    private const float Above = 0.65f; // units from the middle of the head to the words, however far off it is: they begin above the hair
    private const float Settles = 0.5f; // seconds: that blow may have been the last one he could take, and a guest hears of it later
    private const int Enough = 8; // knock-outs, on whatever evenings
    private const float TwoFists = 40; // of the patron's life: whoever has struck so often wants to know that it helps
    private static readonly Vector4 Gold = new(1, 0.78f, 0.12f, 1), Dull = new(0.86f, 0.84f, 0.8f, 1);

    private readonly List<Mark> marks = [];
    private readonly Dictionary<EnemyBip, float> floored = []; // since when

    public readonly record struct Mark(GlassNote Note, EnemyBip Who, float Since, bool IsOut);

    /// <summary>What the player reads now.</summary>
    public Listed<Mark> Marks => new(marks);

    public void Show(EnemyBip who)
    {
        if (GameManager.instance.OrNull() is not { GameState: not GameState.GameEnd } || Get<Glass>() is not { } glass) return;
        Add(glass, who, YOX_LanguageSystem.Format("ID_MARK_KO", "KO +{0}", ScoreManager.KOWorth), isOut: true);
    }

    private void Add(Glass glass, EnemyBip who, string text, bool isOut) =>
        marks.Add(new(new GlassNote(glass, Letters, 1, isOut ? Gold : Dull, name: "knock-out") { Text = text }, who, Time.RealNow, isOut));

    protected override void OnLateFrame()
    {
        if (Get<Glass>() is not { } glass) return;
        if (ScoreManager.AllTimeKOs + ScoreManager.GameKOs < Enough) WatchWhoIsFloored(glass);
        for (int i = marks.Count - 1; i >= 0; i--)
        {
            var (note, who, since, isOut) = marks[i];
            if (who.Exists() && Time.RealNow < since + Seconds && (isOut || IsOnlyDown(who)) && ScoreManager.instance.OrNull() is not { scoreMenuShown: true })
                continue;
            note.Panel.Destroy();
            marks.RemoveAt(i);
        }
        foreach (var mark in marks) Follow(glass, mark); // of two who lie side by side the later one's words stand above the other's
    }

    private void WatchWhoIsFloored(Glass glass)
    {
        if (GameManager.instance.OrNull() is not { GameState: not GameState.GameEnd } night) return;
        foreach (var enemy in night.currentAliveEnemies)
            if (!enemy.Exists() || !IsOnlyDown(enemy)) floored.Remove(enemy);
            else if (floored.TryAdd(enemy, Time.RealNow) || Time.RealNow < floored[enemy] + Settles) continue;
            else
            {
                floored[enemy] = float.PositiveInfinity; // once each time
                Add(glass, enemy, enemy.life > TwoFists ? YOX_LanguageSystem.GetText("ID_MARK_DOWN", "Down, not out")
                    : YOX_LanguageSystem.GetText("ID_MARK_NEARLY", "Nearly out!"), isOut: false);
            }
    }

    /// <summary>Of those with whom players have to do: who slips on his way home is nobody's affair.</summary>
    private static bool IsOnlyDown(EnemyBip who) =>
        who is { isFallDown: true, isDead: false, isDragging: false, State: not (EnemyState.GoingToBarExit or EnemyState.LeavingLevel) }
        && (who.State == EnemyState.Combat || who.punchPlayer.Exists());

    /// <summary>Then it would be read of that one, who is about to strike.</summary>
    private static bool IsBehindSomebody(EnemyBip who, Vector3 place) => Camera.Main.OrNull() is { } eye
        && Physics.Line(eye.Object.Position, place, out var before, Layers.Mask(Layers.EnemyRole))
        && before.Object.Root != who.Object.Root;

    /// <summary>Whoever lies at the player's feet is below the picture: it stays in it.</summary>
    private static void Follow(Glass glass, Mark mark)
    {
        var (note, who, since, isOut) = mark;
        var place = who.getBodyByName("torso").OrNull()?.Object.Position ?? who.GetRootPosition();
        float head = who.getBodyByName("head").OrNull()?.Object.Position.Y ?? place.Y;
        place.Y = Math.Max(place.Y, head) + Above;
        var seen = glass.Find(place);
        note.Panel.SetActive(seen is { } spot && Math.Abs(spot.X) < glass.Edge && PlayerBip.Local is not { isPhoneVisible: true }
            && (isOut || !IsBehindSomebody(who, place)));
        note.Panel.LocalScale = new(0.6f + 0.4f * Eases.OutCirc(Math.Min(1, (Time.RealNow - since) / Pop)));
        if (seen is { } at) note.HangFrom(new(at.X, Math.Clamp(at.Y + note.Size.Y / 2, note.Size.Y / 2 + Border - 1, 0.5f)), up: 1);
    }
}
