using LastOrders.Content;

namespace LastOrders.Tests;

/// <summary>What calm people do of their own accord begins, and ends.</summary>
public sealed class HabitTests
{
    private sealed class Whistling(EnemyBip whose) : Habit(whose)
    {
        public bool IsHeard { get; private set; }

        public override bool Wants(GameManager night) => true;
        public override void Begin(GameManager night) => IsHeard = true;
        public override bool Update(GameManager night) => true;
        public override void End() => IsHeard = false;
    }

    [Fact]
    public void WhoIsCalledToAFightStopsWhistlingAndBeginsAgainAfterwards()
    {
        using var night = Night.In(GameScene.ModernBar);
        night.Run(3);
        var rico = night.Manager.getEnemyWithID(1)!;
        night.Manager.Quarrel.hasAgressionString = false; // nobody is called after him: he would watch that fight instead
        var whistling = new Whistling(rico);
        rico.habits.Add(whistling);
        night.RunUntil(() => whistling.IsHeard, within: 1);
        night.Manager.StartCombat();
        night.Manager.Quarrel.MakeEnemyAggressive(rico);
        Assert.False(whistling.IsHeard);
        night.Run(1);
        Assert.False(whistling.IsHeard);
        rico.ReturnToSpot();
        night.RunUntil(() => whistling.IsHeard, within: 5);
    }

    /// <summary>Nobody goes on dancing beside a fight, nor cheers when it is over.</summary>
    [Fact]
    public void WhoHasWatchedAFightGoesBackToHisEvening()
    {
        using var night = Night.In(GameScene.ModernBar);
        night.Run(3);
        GameGlobeData.SetGodModeOn(true);
        var (hank, player) = (night.Manager.getEnemyWithID(3)!, night.Manager.playerBip!);
        string evening = hank.Hangingout;
        night.Manager.transferPlayerPosition(hank.OriginalPosition.AddZ(9), Yaw.Turn(MathF.PI), true);
        var fighter = Sparring.Face(night.Manager.getEnemyWithID(1)!, 3);
        night.RunUntil(() => hank.animator!.State.StartsWith("Fight", StringComparison.Ordinal), within: 3);
        fighter.Object.Root.Destroy();
        night.RunUntil(() => hank.animator!.State == evening, within: 8);
    }
}
