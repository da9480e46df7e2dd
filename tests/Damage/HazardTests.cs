using LastOrders.Content;

namespace LastOrders.Tests;

/// <summary>Fire, for whoever is in it.</summary>
public sealed class HazardTests : IDisposable
{
    private readonly Night night = Night.In(GameScene.ModernBar);

    public HazardTests() => night.Run(3);

    public void Dispose() => night.Dispose();

    private static PlayerBip Player => PlayerBip.Local!;

    private static SceneObject Burn(Vector3 at) => Scenes.Add(Hazards.Fire(at, 0.8f));

    [Fact]
    public void WhoeverStaysInAFireFallsIntoIt()
    {
        Burn(Player.getBodyByName("torso")!.Object.Position);
        night.Run(2);
        Assert.False(Player.isFallDown);
        night.Run(3);
        Assert.True(Player.isFallDown);
    }

    [Fact]
    public void WhoeverLeavesItIsOnlySinged()
    {
        var fire = Burn(Player.getBodyByName("torso")!.Object.Position);
        night.Run(1);
        fire.Position += Vector3.UnitY * 20;
        night.Run(5);
        Assert.False(Player.isFallDown);
    }

    [Fact]
    public void PatronsHopOutOfIt()
    {
        var otis = Sparring.Face(night.Manager.getEnemyWithID(0)!, 4, fights: false);
        night.Run(0.5);
        float before = otis.life;
        Burn(otis.getBodyByName("pelvis")!.Object.Position);
        night.Run(0.5);
        Assert.True(otis.life < before);
        Assert.True(otis.IsReacting);
    }
}
