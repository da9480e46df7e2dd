/*
 * Plays one night per seed with a Rehearsal object in the scene and the player in god mode, until
 * the game ends, the level is gone or 400 seconds have passed. Run prints a line for each night
 * and, whenever a fight stands still, who is alive and in what state; the Describe methods and
 * Oddities build that text.
 */
namespace LastOrders.Bench;

/// <summary>Whole nights in a venue, with a player whom nothing hurts: does every one end, how soon, and who gets stuck where?</summary>
internal static class VenueNights
{
    private const float Longest = 400, Standstill = 60; // seconds

    public static void Run(string venue, int count, int first)
    {
        Log.Lowest = LogLevel.Error;
        for (int seed = first; seed < first + count; seed++)
        {
            using var night = Night.In(Enum.Parse<GameScene>(venue), seed);
            GameGlobeData.SetGodModeOn(true);
            Scenes.KeepAcrossScenes(new SceneObject("stranger", new Rehearsal()));
            var level = night.Manager;
            int beaten = 0;
            float seconds = 0, last = 0;
            // Seconds are those of the world, counted by frames, not of the clock on the wall.
            for (; seconds < Longest && level.Exists() && level.GameState != GameState.GameEnd; seconds += 1f / World.FramesPerSecond)
            {
                night.World.RunFrames();
                // Each new defeat restarts the wait for a standstill.
                if (level.defeatedEnemies > beaten) (beaten, last) = (level.defeatedEnemies, seconds);
                // Time without a defeat adds up in other states too, but it is reported only
                // during a fight.
                if (seconds - last < Standstill || level.GameState != GameState.Fighting) continue;
                Console.WriteLine($"  nobody beaten since {last:0} s: {Describe(level)}");
                // Moved up to now, or the same standstill would be printed again in every frame;
                // the next report is at least 60 s away.
                last = seconds;
            }
            // Checked before the rest because the level's state can't be relied on once it is
            // gone; the count kept in beaten still can.
            if (!level.Exists())
            {
                Console.WriteLine($"{venue} {seed}: walked out after {seconds:0} s, {beaten} beaten, {night.World.Errors} errors");
                continue;
            }
            bool ended = level.GameState == GameState.GameEnd;
            Console.WriteLine($"{venue} {seed}: {(ended ? "won" : "NO END")} after {seconds:0} s, {beaten} of {level.getTotalEnemiesToBeat()}, "
                + $"{night.World.Errors} errors");
            if (!ended) Console.WriteLine($"  {level.GameState}, {Describe(level)}");
        }
    }

    private static string Describe(GameManager level) =>
        $"player at {CameraRigs.cameraTransform!.Position:0}; {string.Join(", ", level.currentAliveEnemies.Select(Describe))}";

    private static string Describe(EnemyBip patron) =>
        $"{patron.realName} {patron.State} {patron.animator!.State} life {patron.life:0} at {patron.animator.Object.Position:0}{Oddities(patron)}";

    /// <summary>What could hold somebody up.</summary>
    private static string Oddities(EnemyBip patron)
    {
        // Stays empty for a patron with nothing unusual, so only possible causes show up behind
        // his position.
        string text = "";
        if (!patron.Object.IsActive) text += " asleep";
        if (patron.isFreezen) text += " frozen";
        if (patron.isHurting) text += " hurting";
        if (patron.isFallDown) text += " down";
        if (patron.isDragging) text += " dragged";
        if (patron.reactionSystem.IsReacting) text += " reacting";
        if (patron.animator!.Speed != 1) text += $" at speed {patron.animator.Speed:0.0}";
        return text;
    }
}
