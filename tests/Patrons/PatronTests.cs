using LastOrders.Engine;

namespace LastOrders.Tests.Patrons;

/// <summary>What happens to somebody who only wanted a drink.</summary>
public sealed class PatronTests : IDisposable
{
    private readonly Night night = Night.In(GameScene.ModernBar, seed: 7);

    public void Dispose()
    {
        int errors = night.World.Errors;
        night.Dispose();
        Assert.Equal(0, errors);
    }

    [Fact]
    public void TheFirstFiveAreThereAndRestUntilTheyAreTouched()
    {
        night.Run(3);
        Assert.Equal([0, 1, 2, 3, 4], night.Manager.currentAliveEnemies.Select(static e => e.id));
        Assert.All(night.Manager.currentAliveEnemies, static e => Assert.True(e is { Object.IsActive: false, animator.Object.IsActive: true } && e.isInSpot()));

        var fist = Scenes.Add(new SceneObject("fist", new RigidBody { UseGravity = false }, new SphereCollider { Radius = 0.2f })
            { Tag = "playerTrunk_Hand", Layer = Layers.PlayerRole, Position = Patron(3).animator!.Object.Position + new Vector3(-1.8f, 3, 0) });
        fist.Get<RigidBody>()!.Velocity = new(20, 0, 0);
        night.RunUntil(() => Patron(3).Object.IsActive, within: 1);
    }

    [Fact]
    public void FiveBlowsSendHimCrawlingHome()
    {
        var otis = Patron(0);
        var face = otis.Object.Root.GetAllBelow<SkinView>(inactive: true)[0];
        List<(float Life, int Bruises)> course = [];
        for (int blow = 0; blow < 5; blow++)
        {
            Strike(otis, 20);
            night.Run(1);
            course.Add((otis.life, face.Bruises));
        }
        Assert.Equal([(80, 0), (60, 1), (40, 1), (20, 2), (0, 2)], course);

        Strike(otis, 20); // it doesn't get worse than that
        List<string> clips = [];
        for (int i = 0; i < 400 && otis.Exists(); i++)
        {
            if (clips.LastOrDefault() != otis.animator!.State) clips.Add(otis.animator.State);
            night.World.RunFrames(5);
        }
        Assert.False(otis.Exists());
        Assert.Equal(["Crawl", "crawlToStand", "Run"], clips.TakeLast(3));
        Assert.Equal(1, night.Manager.defeatedEnemies);
    }

    [Fact]
    public void WhoeverIsHitJoinsTheFightAndAWomanTurnsTheRoomAgainstYou()
    {
        var fight = night.Manager;
        Strike(Patron(0), 20);
        night.Run(2.5);
        Assert.Equal(GameState.Fighting, fight.GameState);
        Assert.Equal(EnemyState.Combat, Patron(0).State);
        Assert.Equal(1, fight.getFightingEnemyCount());

        Strike(Patron(1), 20);
        night.Run(2.5);
        Assert.Equal(2, fight.getFightingEnemyCount());

        Strike(Patron(2), 20);
        night.Run(0.1);
        Assert.True(Patron(2).isFemale);
        Assert.Equal(4, fight.getFightingEnemyCount());
    }

    private EnemyBip Patron(int id) => night.Manager.getEnemyWithID(id)!;

    internal static void Strike(EnemyBip patron, int damage)
    {
        patron.SetMarionetteActivated(true, false);
        var chest = patron.getBodyByName("torso")!;
        patron.OnReceiveDamage(new Damage(patron.animator!.Object.Forward * -60, damage, Damage.DamageType.Hit, Damage.SourceType.Player,
            Damage.SourceType.Enemy, chest.Object.Position, Element.None, default), chest);
    }
}
