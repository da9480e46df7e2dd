using LastOrders.Content;

namespace LastOrders.Tests;

/// <summary>The hats with which people come.</summary>
public sealed class OwnHatTests
{
    private const int Clem = 0;

    private static EnemyBip Wearer => GameManager.instance!.getEnemyWithID(Clem)!;
    private static HatProp[] Loose => [.. Scenes.FindAll<HatProp>().Where(static hat => hat.Object.Name == "Clem.Hat")];

    private static void Strike(string segment)
    {
        var struck = Wearer.getBodyByName(segment)!;
        new Blow(struck, struck.Object.Position, Wearer.animator!.Object.Forward * -150, 5) { By = PlayerBip.Local }.Land();
    }

    [Fact]
    public void WhoeverIsStruckOnTheHeadLosesHisHat()
    {
        using var night = Night.In(GameScene.SaloonBar);
        night.Run(3);
        Sparring.Face(Wearer, 3);
        night.Run(0.5);
        Strike("waist");
        night.Run(0.7);
        Assert.True(Wearer.hat!.IsOn && Loose.Length == 0, "He was struck on the belly.");

        var (head, hat) = (Wearer.animator!.Bone("head"), Wearer.hat.Object);
        var (sits, turned) = (hat.LocalPosition, hat.LocalRotation);
        Strike("head");
        night.Run(0.1);
        var loose = Assert.Single(Loose);
        Assert.False(Wearer.hat.IsOn);
        Assert.Contains(DiscoveryManager.DiscoveredAchievements, static found => found.ID == DiscoveryID.Hatz);
        night.Run(4);
        Assert.InRange(loose.Object.Position.Y, -0.1f, 4);
        Assert.True(Vector3.Distance(loose.Object.Position, head.Position) > 1.5f, "It hangs in the air above him.");

        loose.SetPropUser(Wearer);
        loose.OnEnemyWear();
        Assert.True(Vector3.Distance(head.ToLocal(loose.Object.Position), sits) < 0.02f, "Put back on, it doesn't sit as before.");
        Assert.True(MathF.Abs(Quaternion.Dot(turned, Quaternion.Conjugate(head.Rotation) * loose.Object.Rotation)) > 0.999f, "It sits askew.");
    }

    [Fact]
    public void FloorsAreNotForHats()
    {
        using var night = Night.In(GameScene.SaloonBar);
        night.Run(3);
        Sparring.Face(Wearer, 3);
        night.Run(0.5);
        Wearer.FallDown();
        night.Run(3);
        Assert.False(Wearer.hat!.IsOn);
        Assert.Single(Loose);
    }

    [Fact]
    public void EverybodySeesWhoHasLostHisHat()
    {
        using var table = Table.Of(2, Wire.Bad(), GameScene.SaloonBar);
        var (host, guest) = (table[0], table[1]);
        table.Run(2);
        guest.Do(static () => Peer.StandBefore(Wearer.GetRootPosition(), away: 3)); // from afar nobody would believe him
        table.Run(1);
        guest.Do(static () => Strike("head"));
        table.RunUntil(() => table.All(static () => !Wearer.hat!.IsOn && Loose.Length == 1), within: 0.6);
        table.Run(5);
        Assert.InRange(Vector3.Distance(Lies(host), Lies(guest)), 0, 0.5f);

        host.Do(static () => Wearer.hat!.PutOnAgain()); // he has come back to a night without an end
        table.RunUntil(() => table.All(static () => Wearer.hat!.IsOn), within: 2);
        host.Do(static () => Strike("head"));
        table.RunUntil(() => table.All(static () => !Wearer.hat!.IsOn && Loose.Length == 1), within: 2); // and the old one is gone

        var late = table.Join();
        table.RunUntil(() => late.Ask(static () => Peer.IsReady), within: 60);
        table.RunUntil(() => late.Ask(static () => !Wearer.hat!.IsOn && Loose.Length == 1), within: 5);

        static Vector3 Lies(Seat seat) => seat.Ask(static () => Loose[0].Object.Position);
    }

    /// <summary>A hat that is in a model and not in the list would never come off.</summary>
    [Fact]
    public void EveryHatCanBeTaken()
    {
        using var world = Night.In(GameScene.DebugItems);
        var owners = Directory.GetFiles(Assets.PathOf("cast"), "*.glb").Select(static file => Path.GetFileNameWithoutExtension(file))
            .Where(static name => Model.Load($"cast/{name}.glb").Find(name + "_hat") is not null).Order();
        Assert.Equal(owners, OwnHats.All.Select(static hat => hat.Name.Replace(".Hat", "")).Order());
        foreach (var hat in OwnHats.All)
            Assert.True(hat.Build() is { } made && made.Has<HatProp>() && made.Has<GrabbableEntity>() && made.Child("whole") is not null, hat.Name);
    }
}
