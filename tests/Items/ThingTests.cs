using LastOrders.Content;

namespace LastOrders.Tests;

public sealed class ThingTests : IDisposable
{
    private readonly Night night = Night.In(GameScene.DebugItems);

    public ThingTests() => night.Run(2.5);      // in the first two seconds everything falls into place

    public void Dispose() => night.Dispose();

    [Fact]
    public void ABottleBreaksIntoPiecesThatFlyApartAndLeavesNothingElse()
    {
        var bottle = Barware.BeerBottle.Make(new(0, 1, 0), Quaternion.Identity);
        var parts = bottle.Child("fragments")!.Children.ToArray();
        var body = bottle.Get<RigidBody>()!;
        bottle.Get<ExploderObject>()!.eforce = 5;
        night.Run(0.1);
        var middle = bottle.Child("fragments")!.Position;
        bottle.Get<objectController>()!.ExplodeActivate(null);

        Assert.False(bottle.Exists());
        Assert.Equal(12, parts.Length);
        Assert.All(parts, piece =>
        {
            Assert.Null(piece.Parent);
            var (velocity, mass) = (piece.Get<RigidBody>()!.Velocity, piece.Get<RigidBody>()!.Mass);
            Assert.Equal(Math.Min(5 / mass, piece.Get<RigidBody>()!.MaxSpeed), velocity.Length(), 0.1f);
            Assert.True(Vector3.Dot(velocity, piece.Position - middle) > 0);
        });
        night.Run(4);
        Assert.All(parts, static piece => Assert.InRange(piece.Position.Y, -0.05f, 3));
    }

    [Theory]
    [InlineData(1.1f, 3)]       // a second apart each knock counts
    [InlineData(0.05f, 5)]      // at once they are one
    public void AChairStandsTwoKnocksAndNotTheThird(float apart, int knocks)
    {
        Scenes.Add(new SceneObject("wall", new BoxCollider { Size = new(1, 9, 9) }) { Position = new(2, 30, 0) });
        var chair = Furniture.Chair.Make(new(0, 30, 0), Quaternion.Identity);
        var (prop, body) = (chair.Get<objectController>()!, chair.Get<RigidBody>()!);
        body.UseGravity = false;
        prop.SetEnableFullUpdate();
        night.Run(0.1);
        for (int i = 0; i < knocks; i++)
        {
            Assert.True(chair.Exists());
            chair.SetPose(new(0.5f, 29, 0), Quaternion.Identity);
            (body.Velocity, body.AngularVelocity, prop.canExplode) = (new(7, 0, 0), default, true);     // thrown by a hand
            night.Run(apart);
        }
        Assert.Equal(apart < 1, chair.Exists());
    }

    [Theory]
    [InlineData(30, 0, false)]
    [InlineData(40, 0, true)]
    [InlineData(75, 0.5f, false)]
    [InlineData(90, 0.5f, true)]
    public void TheEmptierAGlassTheFartherItMustBeTilted(float degrees, float drunk, bool pours)
    {
        var pint = Barware.Pint.Make(new(0, 5, 0), Quaternion.Identity);
        var prop = pint.Get<objectController>()!;
        pint.Get<RigidBody>()!.IsKinematic = true;
        prop.SetEnableFullUpdate();
        Tilt(120);
        night.Manager.playerBip ??= Figure.Build<PlayerBip>("Todd");
        night.Run(prop.particlesDuration * drunk);
        Tilt(0);
        night.Run(0.1);

        float before = prop.DrinkLeft;
        Tilt(degrees);
        night.Run(0.2);
        Assert.Equal(pours, prop.DrinkLeft < before);

        void Tilt(float angle) => pint.Rotation = Quaternion.CreateFromAxisAngle(Vector3.UnitX, float.DegreesToRadians(angle));
    }

    [Fact]
    public void AChairFliesThroughAWindow()
    {
        var pane = Panes.Window.Make(new(0, 30, 0), Quaternion.Identity);
        var chair = Furniture.Chair.Make(new(0, 31, -3), Quaternion.Identity);
        night.Run(0.1);
        Assert.True(pane.Exists());
        chair.Get<RigidBody>()!.Velocity = new(0, 4, 14);
        night.Run(0.5);
        Assert.False(pane.Exists());
        Assert.True(chair.Position.Z > 1);
    }

    [Theory]
    [InlineData(5, 4, true)]
    [InlineData(4, 4, false)]
    [InlineData(5, 16, false)]      // sober again each time
    public void TheFifthDrinkInOneGoComesUpAgain(int drinks, float secondsBetween, bool comesUp)
    {
        var player = Figure.Build<PlayerBip>("Todd");
        Scenes.Add(player.Object.Root);
        var bar = player.MagicManager;
        for (int i = 0; i < drinks; i++)
        {
            player.MakeDrunk(new SceneObject("beer"), isSelf: true);
            Assert.True(bar.IsDrunk);
            night.Run(secondsBetween);
        }
        Assert.Equal(comesUp, DiscoveryManager.DiscoveredAchievements.Any(static d => d.ID == DiscoveryID.Chunkz));
        night.Run(16);
        Assert.False(bar.IsDrunk);
    }

    [Fact]
    public void WhatStandsInTheBarStandsStill()
    {
        night.Dispose();
        using var evening = Night.In(GameScene.ModernBar);
        var things = Scenes.FindAll<objectController>().ConvertAll(static t => (Thing: t, t.Object.Position));
        Assert.True(things.Count > 40);
        evening.Run(5);
        Assert.All(things, static t =>
            Assert.True(Vector3.Distance(t.Thing.Object.Position, t.Position) < 0.1f, $"{t.Thing} moved from {t.Position} to {t.Thing.Object.Position}."));
        // One may have somebody's hand on it.
        Assert.True(things.Count(static t => !t.Thing.Get<RigidBody>()!.IsSleeping) < 3);
    }
}
