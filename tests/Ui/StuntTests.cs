using LastOrders.Content;

namespace LastOrders.Tests;

/// <summary>Stunts that come about by things alone.</summary>
public sealed class StuntTests : IDisposable
{
    private readonly Night night = Night.In(GameScene.ModernBar);
    private readonly HashSet<DiscoveryID> found = [];

    public StuntTests()
    {
        night.Run(2);
        DiscoveryManager.Discovered += Note;
    }

    public void Dispose()
    {
        DiscoveryManager.Discovered -= Note;
        night.Dispose();
    }

    private void Note(DiscoveryID id) => found.Add(id);

    [Fact]
    public void ABlastThatHurtsSomebody()
    {
        var otis = night.Manager.getEnemyWithID(0)!;
        otis.OnReceiveDamage(new Damage(new(0, 100, 0), 20, Damage.DamageType.Explosion, Damage.SourceType.Item, Damage.SourceType.Enemy, otis.GetRootPosition(), default, default) { radius = 5 }, otis.controller!.torso!);
        night.Run(0.3); // his muscles wake up first
        Assert.Contains(DiscoveryID.Boomz, found);
    }

    [Fact]
    public void ABalloonThatIsLetGo()
    {
        var gum = Balloons.Balloon.Make(night.Manager.playerBip!.GetRootPosition() + new Vector3(0, 4, 0), Quaternion.Identity);
        var hand = night.Manager.playerBip!.rightEntityGrabber!;
        hand.StartGrab(gum.Get<GrabbableEntity>()!);
        night.Run(1);
        hand.EndGrab();
        night.RunUntil(() => found.Contains(DiscoveryID.Highz), within: 6);
    }
}
