namespace LastOrders;

/// <summary>A player lies there: whoever did it takes his bow, and the room has something to laugh at.</summary>
public partial class EnemyBip
{
    private const float Laughs = 3.2f; // seconds
    private static readonly string[] Triumphs = ["WinBow", "WinShrug", "BarDrink"], Leaning = ["BarLean", "BarLeanBack", "BarAsleep", "BarPiano", "BarCards"];

    /// <summary>At the player who lies there.</summary>
    private bool hasLaughed;

    private float gloatsUntil;

    /// <summary>Who hangs out looks up from his glass, and laughs if he stands free. Fighters have theirs in <see cref="Gloat"/>.</summary>
    public void EnjoyFallOf(PlayerBip player)
    {
        if (!IsUndisturbed || isWalkToAim || reactionSystem.IsReacting) return;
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

    /// <summary>Whoever struck bows, shrugs, or has earned a drink; the others point at the player. Then they stand over him.</summary>
    private void Gloat(PlayerBip target)
    {
        ShowFace(emotionSystem?.expression.enthralledID);
        setDirectionWithTargetPosition(target.getPlayerHeadPosition());
        LookAt(target);
        if (!hasLaughed)
        {
            hasLaughed = true;
            string way = target.punchEnemy == this ? Chance.Pick(Triumphs) : "TauntPointLaugh";
            gloatsUntil = Time.Now + Math.Min(5, Movements.All.Find(way)?.Seconds ?? 0);
            switchAnimationFixedFade(way, (int)BipedalActions.stand_defense, true, 0, 0);
            words.SayAny(DialogType.Taunts);
        }
        else if (Time.Now > gloatsUntil && !TurnToTheNext()) startDefenseStand(true);
    }

    /// <summary>The fallen one has friends.</summary>
    private bool TurnToTheNext()
    {
        var here = GetRootPosition();
        var next = Manager.players.Where(static p => p is { isFallDown: false } && p.Exists()).MinBy(p => Vector3.Distance(p.GetRootPosition(), here));
        SetTargetPlayer(next);
        return next is not null;
    }
}
