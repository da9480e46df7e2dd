namespace LastOrders;

/// <summary>
/// Somebody who is only there for his evening. Nobody has to beat him, he strikes nobody, and while nobody is near he is little more
/// than a picture. When a fight or a fist reaches him, he goes home.
/// </summary>
public sealed class Extra : Component
{
    private const float Company = 12, TooClose = 4;  // units: from a player, and from whoever fights
    private const float Glance = 0.5f;               // seconds
    private const float Beside = 6;                  // units: near enough for a secret
    private const float Least = 14, Most = 48;       // seconds from one good story to the next
    private const int Leisure = 4;                   // frames from pose to pose, with nobody near
    private const int AtOnce = 2;                    // on their way out: each of them is a whole body

    public required EnemyBip enemy;

    /// <summary>He has no words of his own.</summary>
    public AudioClip[] laughs = [];

    private float next, nextStory, leavesAt = float.PositiveInfinity;

    private static GameManager? Night => GameManager.instance.OrNull();
    private SceneObject Walker => enemy.animator!.Object;

    protected override void OnCreated()
    {
        enemy.OnStartHurt.Add(BeStruck);
        next = Time.Now + enemy.id % 8 * Glance / 8; // not all in the same frame
        nextStory = Time.Now + Chance.Range(4f, Most);
    }

    protected override void OnFrame()
    {
        if (Time.Now < next || Night is not { } night) return;
        next = Time.Now + Glance;
        bool hasCompany = HasCompany(night);
        enemy.animator!.Leisure = hasCompany ? 1 : enemy.onlooker.IsWatching ? Leisure / 2 : Leisure; // whoever watches a fight flinches
        enemy.nearCollider!.SetActive(hasCompany); // all chairs and glasses around him are in it
        if (enemy is not { isNetworked: false, IsUndisturbed: true }) return;
        if (Time.Now > nextStory) Whisper(night);
        if (Time.Now < leavesAt && (night.GameState != GameState.Fighting || !IsInAFight(night))) return;
        if (night.currentSceneEnemies.Count(static other => other.Exists() && other is { role: EnemyRole.Extra, femaleRunningAway: true }) >= AtOnce) return;
        if (SendsHisNeighbour(night)) return;
        enemy.WakeUp();
        enemy.StartRunAway();
    }

    /// <summary>Who sits between him and the open floor goes first.</summary>
    private bool SendsHisNeighbour(GameManager night)
    {
        if (enemy.booth.Neighbour(night) is not { } outer) return false;
        if (outer.animator!.Object.Get<Extra>() is not { } other) return true;
        if (enemy.isFallDown || enemy.isHurting) other.leavesAt = Time.Now; // with somebody across his legs he jumps up
        else other.HaveEnough();
        return true;
    }

    /// <summary>He gets over the fright first.</summary>
    public void HaveEnough() => leavesAt = Math.Min(leavesAt, Time.Now + Chance.Range(1.6f, 4f));

    private bool HasCompany(GameManager night)
    {
        foreach (var player in night.players)
            if (IsNear(player.OrNull(), Company)) return true;
        return false;
    }

    private bool IsInAFight(GameManager night)
    {
        foreach (var other in night.currentAliveEnemies)
            if (other is { State: EnemyState.Combat } && IsNear(other.OrNull(), TooClose)) return true;
        return false;
    }

    /// <summary>Something about the others, to whoever is beside him. Both have to laugh.</summary>
    private void Whisper(GameManager night)
    {
        nextStory = Time.Now + Chance.Range(Least, Most);
        if (enemy.onlooker.IsWatching || laughs.Length == 0) return;
        EnemyBip? listener = null;
        foreach (var other in night.currentSceneEnemies)
            if (other != enemy && other.OrNull() is { State: EnemyState.Hangingout, onlooker.IsWatching: false } && IsNear(other, Beside)) listener ??= other;
        if (listener is null) return;
        enemy.company.Stare(listener.headTransform);
        listener.company.Stare(enemy.headTransform);
        SoundManager.instance.OrNull()?.playSound(Whim.Pick(laughs), enemy.headTransform!.Position, 0.7f);
    }

    private bool IsNear(Bipedal? who, float units) => who?.animator is { } other && Vector3.Distance(other.Object.Position, Walker.Position) < units;

    /// <summary>He hasn't done anything to anybody, and the whole room saw it.</summary>
    private void BeStruck()
    {
        if (enemy.isNetworked || enemy.femaleRunningAway || enemy.isNudged || Night is not { } night) return;
        enemy.femaleRunningAway = true;
        SendsHisNeighbour(night);
        if (enemy.State == EnemyState.Hangingout) enemy.SetState(EnemyState.GoingToBarExit, false);
        if (enemy.punchPlayer.OrNull() is not { } bully) return;
        if (!enemy.isFemale) SoundManager.instance.OrNull()?.PlaySound(SoundManager.SoundType.CrowdBoo, Walker.Position, 1, 0, 0.5f);
        foreach (var patron in night.currentSceneEnemies)
            if (patron.Exists() && patron != enemy && patron.State == EnemyState.Hangingout)
                patron.company.Stare(bully.headPoint.OrNull()?.Object, patron.emotionSystem?.expression.angryEmotionID);
        night.After(Chance.Range(0.6f, 1.2f), () => StandUpToHim(night));
    }

    /// <summary>If nobody is fighting yet, whoever is nearest to the bully begins.</summary>
    private static void StandUpToHim(GameManager night)
    {
        const float Again = 0.3f; // seconds: he may still have his arms before his face
        if (night.Quarrel.getFightingEnemyCount() > 0) return;
        var brave = night.Quarrel.getClosestEnemyToPlayer(night.Quarrel.GetNonAggressiveEnemies().FindAll(night.EnemyCountsScore));
        if (brave is { IsReacting: true }) night.After(Again, () => StandUpToHim(night));
        else brave?.patience.Quarrel(night);
    }
}
