using LastOrders.Engine;
namespace LastOrders.Tests.Patrons;
public sealed class TmpLook
{
    [Fact]
    public void Look()
    {
        var sw = System.Diagnostics.Stopwatch.StartNew();
        Log.Writer = (l, t) => { if (l == LogLevel.Error) File.AppendAllText("/tmp/err.txt", t + "\n"); };
        using var night = Night.In(GameScene.ModernBar);
        using var w = new StreamWriter("/tmp/look.txt");
        w.WriteLine($"loaded {sw.Elapsed.TotalSeconds:0.0}");
        for (int i = 0; i < 12; i++)
        {
            sw.Restart();
            night.Run(0.5);
            w.WriteLine($"t {Time.Now:0.0} state {night.State} took {sw.Elapsed.TotalSeconds:0.00} errors {night.World.Errors}");
            foreach (var e in night.Manager.currentAliveEnemies)
                w.WriteLine($"   {e.id} {e.realName} {e.State} active {e.Object.IsActive} ready {e.characterIsReady} at {e.animator!.Object.Position:0.0} {e.animator.State} {e.animator.NormalizedTime:0.0} pin {e.marionette!.PinWeight} phys {e.actingThroughPhysics} fall {e.isFallDown} hurt {e.isHurting} ctrl {e.controller?.currentStateID} dist {Vector3.Distance(e.GetRootPosition() with {Y=0}, e.animator.Object.Position with {Y=0}):0.00} life {e.life}");
        }
    }
}
