using LastOrders.Content;

namespace LastOrders.Tests;

/// <summary>What things do for the player's eyes and for his record.</summary>
public sealed class ThingRuleTests
{
    [Fact]
    public void WhatCanBeTakenIsLitOnlyWhileItIsLookedAt()
    {
        using var night = Night.InShowroom("Pint");
        var pint = Scenes.Find<Stand>()!.Shown!;
        bool IsLit() => pint.GetAllBelow<View>().Any(static view => view.Highlight.W > 0);
        night.Run(1);
        night.LookAt(pint.Position + Vector3.UnitY * 0.2f);
        night.Run(0.2);
        Assert.True(IsLit());
        night.LookAt(pint.Position + new Vector3(4, 1, 0));
        night.Run(0.2);
        Assert.False(IsLit());
    }

    [Theory]
    [InlineData(0, 250, 260)]
    [InlineData(0.5, 110, 150)]
    [InlineData(1.1, 0, 0)]
    public void ABrokenGlassSplashesWithWhatWasStillInIt(double poured, int least, int most)
    {
        using var night = Night.InShowroom("Pint");
        var pint = Scenes.Find<Stand>()!.Shown!.Get<objectController>()!;
        night.Run(1);
        pint.SetEnableFullUpdate();
        pint.SetObjectStillPosition(true);
        pint.Object.Rotation = Quaternion.CreateFromAxisAngle(Vector3.UnitX, MathF.PI);
        night.Run(poured * pint.particlesDuration);
        pint.ExplodeActivate(null);
        Assert.InRange(Scenes.Find("Splash")?.Get<ParticleSystem>()!.Particles.Length ?? 0, least, most);
    }

    /// <summary>For half a second; then the next knock counts. One thing is programmed, the other put together.</summary>
    [Theory]
    [InlineData("Pint")]
    [InlineData("PartyLamp")]
    public void NothingBreaksInTheHandOfWhoeverTurnsAtOneGo(string name)
    {
        using var night = Night.In(GameScene.DebugItems);
        night.Run(2.5);
        var thing = Catalogue.Named(name).Make(new(0, 4, 0), Quaternion.Identity);
        night.Run(0.1);
        thing.Get<IItem>()!.SnapTurnItem();
        Throw();
        Assert.True(thing.Exists());
        night.Run(0.8);
        Throw();
        Assert.False(thing.Exists());

        void Throw()
        {
            thing.SetPose(new(0, 4, 0), Quaternion.Identity);
            if (thing.Get<objectController>() is { } prop) prop.canExplode = true; // as after half a second in a hand
            thing.Get<RigidBody>()!.Velocity = Vector3.UnitY * -20;
            night.Run(0.3);
        }
    }

    [Theory]
    [InlineData("BeerGlass", "Skillz")]
    [InlineData("BaseballBat", "Batz")]
    [InlineData("PoolCue", "")]
    public void SomeBlowsAreStunts(string with, string stunts)
    {
        using var night = Night.InShowroom("Otis");
        night.Run(1);
        var hand = night.Manager.playerBip!.rightEntityGrabber!;
        hand.StartGrab(Catalogue.Named(with).Make(hand.Object.Position, hand.Object.Rotation).Get<GrabbableEntity>()!);
        night.Run(1);
        var otis = Scenes.Find<EnemyBip>(inactive: true)!;
        float before = otis.life;
        for (int strokes = 0; strokes < 3 && otis.life == before; strokes++) // a long cue may pass him
        {
            night.LookAt(otis.getBodyByName("head")!.Object.Position);
            night.Tap(Key.MouseRight, then: 1);
        }
        Assert.True(otis.life < before);
        var known = DiscoveryManager.DiscoveredAchievements.Select(static stunt => stunt.ID).Intersect([DiscoveryID.Skillz, DiscoveryID.Batz]);
        Assert.Equal(stunts, string.Join(' ', known));
    }

    /// <summary>It lands on one corner after the other: that is one knock.</summary>
    [Fact]
    public void ABoomboxStandsOneFallAndNotTwo()
    {
        using var night = Night.InShowroom("Pint");
        night.Run(2.5); // until then nothing counts
        var box = Wedding.Boombox.Make(new(3, 4.5f, 3), Quaternion.Identity);
        night.Run(1.5);
        Assert.True(box.Exists());
        box.Get<RigidBody>()!.Teleport(new(3, 4.5f, 3), Quaternion.Identity);
        night.Run(1.5);
        Assert.False(box.Exists());
    }
}
