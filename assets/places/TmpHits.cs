using LastOrders.Engine;
namespace LastOrders.Tests.Patrons;
public sealed class TmpHits
{
    [Fact]
    public void Hits()
    {
        File.Delete("/tmp/err.txt");
        Log.Writer = (l, t) => { File.AppendAllText("/tmp/err.txt", t + "\n"); };
        using var night = Night.In(GameScene.ModernBar, 3);
        using var w = new StreamWriter("/tmp/hits.txt");
        night.Run(0.1);
        w.WriteLine($"player {night.Manager.playerBip} players {night.Manager.players.Count}");
        var otis = night.Manager.currentAliveEnemies[0];
        
        for (int i = 0; i < 70 && otis.Exists(); i++)
        {
            if (i is >= 2 and < 12 && i % 2 == 0)
            {
                otis.SetMarionetteActivated(true, false);
                var torso = otis.getBodyByName("torso")!;
                otis.OnReceiveDamage(new Damage(otis.animator!.Object.Forward * -60, 20, Damage.DamageType.Hit, Damage.SourceType.Player, Damage.SourceType.Enemy, torso.Object.Position, Element.None, default), torso);
            }
            night.Run(0.5);
            if (!otis.Exists()) { w.WriteLine("gone"); break; }
            w.WriteLine($"{Time.Now:0.0} {night.State} {otis.State} life {otis.life} h{(otis.isHurting?1:0)} f{(otis.isFallDown?1:0)} p{(otis.actingThroughPhysics?1:0)} {otis.animator!.State} {otis.animator.NormalizedTime:0.0} c{otis.controller!.currentStateID} at {otis.animator.Object.Position:0.0} pel {otis.GetRootPosition():0.0} w{(otis.isWalkToAim?1:0)} rem {otis.agent!.Remaining:0.0} def {night.Manager.defeatedEnemies} fig {night.Manager.getFightingEnemyCount()} alive {night.Manager.currentAliveEnemies.Count} err {night.World.Errors}");
        }
    }
}
