namespace LastOrders;

/// <summary>A player lies there, and the room has something to laugh at. Whoever fought him has <see cref="Gloats"/>.</summary>
public partial class EnemyBip
{
    private const float Laughs = 3.2f; // seconds
    private static readonly string[] Leaning = ["BarLean", "BarLeanBack", "BarAsleep", "BarPiano", "BarCards"];

    /// <summary>Who hangs out looks up from his glass, and laughs if he stands free.</summary>
    public void EnjoyFallOf(PlayerBip player)
    {
        if (!IsFree) return;
        company.Stare(player.controller?.head.OrNull()?.Object, emotionSystem?.expression.enthralledID);
        if (seating.Exists() || !Hangingout.StartsWith("Bar", StringComparison.Ordinal) || Leaning.Contains(Hangingout)) return;
        string laugh = Movements.All.Find(Hangingout)?.Glass == "r" ? "BarLaugh" : "Cheer"; // he keeps his glass
        switchAnimationFixedFade(laugh, (int)BipedalActions.stand_normal, true, 0, 0);
        Manager.After(Laughs + Chance.Value, () =>
        {
            if (this.Exists() && State == EnemyState.Hangingout && IsPlaying(laugh))
                switchAnimationFixedFade(network.OrNull()?.Told?.Clip ?? Hangingout, (int)BipedalActions.stand_normal, true, 0, Chance.Value);
        });
    }
}
