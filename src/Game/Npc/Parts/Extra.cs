namespace LastOrders;

/// <summary>
/// Somebody who is only there for his evening. Nobody has to beat him, he strikes nobody, and while nobody is near he is little more
/// than a picture. When a fight or a fist reaches him, he goes home.
/// </summary>
public sealed class Extra : Component
{
    private const float Company = 12, TooClose = 4;  // units: from a player, and from whoever fights
    private const float Glance = 0.5f;               // seconds
    private const int Leisure = 4;                   // frames from pose to pose, with nobody near
    private const int AtOnce = 2;                    // on their way out: each of them is a whole body

    public required EnemyBip enemy;

    private float next, leavesAt = float.PositiveInfinity;

    private static GameManager? Night => GameManager.instance.OrNull();
    private SceneObject Walker => enemy.animator!.Object;

    protected override void OnCreated()
    {
        enemy.OnStartHurt.Add(BeStruck);
        next = Time.Now + enemy.id % 8 * Glance / 8; // not all in the same frame
    }

    protected override void OnFrame()
    {
        if (Time.Now < next || Night is not { } night) return;
        next = Time.Now + Glance;
        bool hasCompany = HasCompany(night);
        enemy.animator!.Leisure = hasCompany ? 1 : enemy.habits.Now is Onlooker ? Leisure / 2 : Leisure; // whoever watches a fight flinches
        enemy.nearCollider!.SetActive(hasCompany); // all chairs and glasses around him are in it
        if (enemy is not { isNetworked: false, IsUndisturbed: true }) return;
        if (Time.Now < leavesAt && night.Quarrel.FindFighter(enemy).Away > TooClose) return;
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
            if (player.OrNull()?.animator is { } his && Vector3.Distance(his.Object.Position, Walker.Position) < Company) return true;
        return false;
    }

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
