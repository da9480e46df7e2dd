namespace LastOrders;

/// <summary>Says in the upper left corner who has been beaten for good, as others get up again, and how many are left.</summary>
public sealed class Tally : Component
{
    private const float Letters = 0.075f, Widest = 1.4f, Border = 0.06f;
    private const float Seconds = 4;
    private static readonly Vector4 Ink = new(1, 0.94f, 0.78f, 1);

    private readonly HashSet<EnemyBip> beaten = [];
    private GlassNote? note;
    private float since;

    /// <summary>What he reads now.</summary>
    public GlassNote? Card => note;

    protected override void OnLateFrame()
    {
        var night = GameManager.instance.OrNull();
        if (note is not null && (Time.RealNow > since + Seconds || night is not { GameState: GameState.Fighting })) Clear();
        if (night is not { GameState: GameState.Fighting } || night.IsEndless) return;
        foreach (var enemy in night.currentAliveEnemies)
            if (!enemy.Exists()) continue;
            else if (!enemy.isDead) beaten.Remove(enemy);
            else if (beaten.Add(enemy) && night.EnemyCountsScore(enemy)) Tell(enemy.Object.Root.Name);
    }

    /// <summary>Seconds after which a guest has heard from his host how many are left.</summary>
    public const float Late = 0.4f;

    private void Tell(string name)
    {
        if (GameGlobeData.IsGuest) After(Late, () => Show(name));
        else Show(name);
    }

    private void Show(string name)
    {
        if (Get<Glass>() is not { } glass || GameManager.instance.OrNull()?.EnemiesLeft is not (> 0 and var left)) return;
        Clear();
        note = new GlassNote(glass, Letters, Widest, Ink, name: "tally") { Text = YOX_LanguageSystem.Format("ID_TALLY", "{0} is out. {1} to go.", name, left) };
        float taken = Get<Hints>()?.Card is { } hint ? hint.Size.Y + Border : 0; // he may still read what he was told before the fight
        note.At = new(Border + note.Size.X / 2 - glass.Edge, 1 - Border - taken - note.Size.Y / 2);
        since = Time.RealNow;
    }

    private void Clear()
    {
        note?.Panel.Destroy();
        note = null;
    }
}
