using LastOrders.Engine;
namespace LastOrders.Tests.Patrons;
public sealed class TmpFight
{
    [Fact]
    public void Fight()
    {
        using var w = new StreamWriter("/tmp/fight.txt");
        Log.Writer = (l, t) => w.WriteLine(t.Length > 700 ? t[..700] : t);
        using var night = Night.In(GameScene.ModernBar, 7);
        night.Run(1);
        var p = night.Manager.playerBip;
        w.WriteLine($"player {p} root {p?.GetRootPosition()} head {p?.getPlayerHeadPosition()} state {night.State} ready {p?.characterIsReady}");
        GameGlobeData.inputEnable = true;
        night.Manager.transferPlayerPosition(new Vector3(-2, 0, 0), Quaternion.Identity, true);
        night.Run(0.5);
        w.WriteLine($"player root {p?.GetRootPosition()} head {p?.getPlayerHeadPosition()} state {night.State}");
        night.Manager.StartCombat();
        night.Manager.MakeEnemyAggressive(night.Manager.getEnemyWithID(0));
        for (int i = 0; i < 80; i++)
        {
            night.Run(0.25);
            w.Write($"{Time.Now:0.0} {night.State} pl {p!.getPlayerHeadPosition():0.0} down {p.isFallDown}");
            foreach (var e in night.Manager.currentAliveEnemies.Where(e => e.Exists() && e.State == EnemyState.Combat))
                w.Write($" | {e.realName} z{e.zoneID} at {e.animator!.Object.Position:0.0} d {Vector3.Distance(e.animator.Object.Position with {Y=0}, p.getPlayerHeadPosition() with {Y=0}):0.0} {e.animator.State} {e.animator.NormalizedTime:0.0} {e.currWalkDirection} w{e.isWalkToAim} a{e.isAttacking} h{e.isHurting}");
            w.WriteLine();
        }
    }
}
