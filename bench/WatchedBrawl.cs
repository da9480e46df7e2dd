namespace LastOrders.Bench;

/// <summary>A night that somebody plays by himself, and everybody in it who moves.</summary>
internal static class WatchedBrawl
{
    /// <param name="manner">"steady" for a player whom nothing hurts.</param>
    /// <param name="longest">Seconds.</param>
    /// <param name="frames">From one look to the next.</param>
    /// <param name="look">Called with each patron, and when that is.</param>
    public static void Watch(GameScene scene, int seed, string manner, float longest, int frames, Action<EnemyBip, string> look)
    {
        using var night = Night.In(scene, seed);
        Log.Lowest = LogLevel.Error;
        GameGlobeData.SetGodModeOn(manner == "steady");
        Scenes.KeepAcrossScenes(new SceneObject("stranger", manner == "steady" ? new Rehearsal() : Rehearsal.As(manner)));
        night.Run(0.5);
        for (float began = Time.Now; Time.Now < began + longest && GameManager.instance.Exists() && night.State != GameState.GameEnd;)
        {
            night.World.RunFrames(frames);
            if (!GameManager.instance.Exists()) break;
            foreach (var patron in night.Manager.currentSceneEnemies)
                if (patron.Exists() && patron is { Object.IsActive: true, characterIsReady: true, marionette.IsSetUp: true })
                    look(patron, $"seed {seed}, {Time.Now - began:0.0} s");
        }
    }
}
