using System.Diagnostics.CodeAnalysis;

namespace LastOrders;

public enum MinigameID { shootingRange, highStriker, bigTeeth, basketballStand, archeryRange, waterGun, whackAMole, baloonDart }

public enum MinigameState { idle, starting, playing, ending, win, lose }

public enum MinigameAction { start, reset, win, lose, score }

/// <summary>Where a venue's minigames are found: their parts know only what they belong to.</summary>
public sealed class MinigameManager : Component
{
    public readonly Dictionary<MinigameID, MinigameControlComponent> minigames = [];

    static MinigameManager() => World.Renews(typeof(MinigameManager));

    public static MinigameManager? instance { get; private set; }

    /// <summary>False while there is no such game, and when it is gone.</summary>
    public static bool Find(MinigameID id, [NotNullWhen(true)] out MinigameControlComponent? minigame) =>
        (minigame = instance.OrNull()?.minigames.GetValueOrDefault(id).OrNull()) is not null;

    protected override void OnCreated()
    {
        if (!instance.Exists()) instance = this;
    }

    public void AddMinigame(MinigameControlComponent minigame, int newID) => minigames[(MinigameID)newID] = minigame;
    public void AddScore(int score, int minigameID) => minigames.GetValueOrDefault((MinigameID)minigameID)?.AddScore(score);
    public void AddRequiredScore(int score, int minigameID) => Run(AddRequiredScoreRoutine(score, minigameID));

    /// <summary>Targets may be there before their game.</summary>
    public IEnumerator<Wait> AddRequiredScoreRoutine(int score, int minigameID)
    {
        var id = (MinigameID)minigameID;
        while (!minigames.ContainsKey(id)) yield return Wait.Frame;
        Log.Info("Minigame", $"Adding score binding to minigame{id}");
        minigames[id].AddRequiredScore(score);
    }
}
