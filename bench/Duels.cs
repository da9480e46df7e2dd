namespace LastOrders.Bench;

/// <summary>Whether the sergeant at the two drawers can be beaten, and shows each of his ways to fight.</summary>
internal static class Duels
{
    private const float Longest = 150; // seconds

    public static void Run(int count, int first)
    {
        Log.Lowest = LogLevel.Error;
        int won = 0, endless = 0;
        var stages = new int[4];
        List<float> lengths = [];
        for (int seed = first; seed < first + count; seed++)
        {
            using var night = Night.In(GameScene.PoliceStation, seed);
            night.ExpectsErrors = true;
            night.Run(2);
            foreach (var patron in night.Manager.currentSceneEnemies.ToArray()) patron.Object.Root.Destroy();
            night.Manager.currentSceneEnemies.Clear();
            night.Manager.currentAliveEnemies.Clear();
            var sergeant = Scenes.FindAll<AIBip>(true).First(static body => body is not BossBip);
            var (player, began) = (night.Manager.playerBip!, Time.Now);
            night.Manager.transferPlayerPosition(new(6.9f, 0, -5), Yaw.Turn(MathF.PI), movePuppet: true);
            night.Run(0.5);
            sergeant.AIagent.SeeEnemy(player);
            Scenes.KeepAcrossScenes(new SceneObject("duellist", new Duellist(sergeant, seed)));
            int stage = -1;
            while (sergeant.Exists() && !sergeant.AIagent.IsLeaving && !player.isFallDown && Time.Now < began + Longest)
            {
                night.World.RunFrames();
                if (sergeant.Exists()) stage = sergeant.AIagent.currentBattleStage;
            }
            bool wins = !player.isFallDown && (!sergeant.Exists() || sergeant.AIagent.IsLeaving);
            if (wins) won++;
            else if (!player.isFallDown) endless++;
            stages[wins ? 3 : stage + 1]++;
            lengths.Add(Time.Now - began);
        }
        lengths.Sort();
        Console.WriteLine($"beaten in {won} of {count}, {endless} without an end; lost in his first way {stages[0]}, second {stages[1]}, third "
            + $"{stages[2]}; mostly {lengths[lengths.Count / 2]:0} s");
    }
}
