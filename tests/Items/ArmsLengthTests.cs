using LastOrders.Content;

namespace LastOrders.Tests;

/// <summary>Somebody who stands at arm's length pushes the barrel aside, and a shot has no way to go.</summary>
public sealed class ArmsLengthTests
{
    [Theory, InlineData(4, 2.4f), InlineData(5, 1.8f), InlineData(5, 2.2f)]
    public void AShotgunFellsWhomeverOneLooksAt(int seed, float away)
    {
        using var night = Night.In(GameScene.SaloonBar, seed);
        var he = Before(night, "Shotgun", away);
        for (int shot = 0; shot < 2 && !he.isFallDown; shot++) Shoot(night, he);
        Assert.True(he.isFallDown, $"He stands there with {he.life:0}.");
    }

    [Theory, InlineData("Revolver"), InlineData("NailGun"), InlineData("CorkRifle"), InlineData("AirsoftGun"), InlineData("CapGun"), InlineData("WeedWhacker")]
    public void WhateverIsShotHurtsHim(string name)
    {
        using var night = Night.In(GameScene.SaloonBar, seed: 4);
        var he = Before(night, name, 1.8f);
        for (int shot = 0, felt = 0; shot < 6; shot++)
        {
            float life = he.life;
            Shoot(night, he);
            if (he.life < life && ++felt == 3) return;
        }
        Assert.Fail("Six shots, and he has felt less than three.");
    }

    [Theory, InlineData("Shotgun"), InlineData("CorkRifle"), InlineData("Flamethrower"), InlineData("Revolver")]
    public void ABarrelIsSteadyBeforeAWall(string name)
    {
        using var night = Night.In(GameScene.ModernBar);
        night.Run(2.5);
        CameraRigs.SetCameraTfm(new(0, 0, -4), Quaternion.Identity);
        night.Run(0.5);
        var muzzle = night.Give(Catalogue.Named(name)).Below("marker.muzzle")!;
        var eye = CameraRigs.cameraTransform!.Position;
        Scenes.Add(new SceneObject("wall", new BoxCollider { Size = new(8, 12, 0.4f) }) { Layer = Layers.Scene, Position = eye + Vector3.UnitZ * 3 });
        night.LookAt(eye + new Vector3(0, -0.3f, 2));
        night.Run(1);
        for (int i = 0; i < 20; i++)
        {
            var before = muzzle.Position;
            night.World.RunFrames();
            Assert.InRange(Vector3.Distance(before, muzzle.Position), 0, 0.03f);
        }
    }

    /// <summary>The player has a gun, and walks up to him.</summary>
    private static EnemyBip Before(Night night, string gun, float away)
    {
        GameGlobeData.SetGodModeOn(true);
        night.Run(2);
        var he = night.Manager.currentAliveEnemies.First(static one => !one.isFemale && one.role != EnemyRole.Bartender);
        Sparring.Face(he, 5.5f);
        night.Run(0.2);
        night.Give(Catalogue.Named(gun), then: 1);
        for (int i = 0; i < 60 && ((Head(he) - CameraRigs.cameraTransform!.Position) with { Y = 0 }).Length() > away; i++)
        {
            night.LookAt(Head(he));
            night.Hold(0.05, Key.W);
        }
        return he;
    }

    private static void Shoot(Night night, EnemyBip he)
    {
        night.LookAt(Head(he));
        night.Run(0.3);
        night.LookAt(Head(he)); // he steps about
        night.Hold(0.1, Key.MouseRight);
        night.Run(0.7);
    }

    private static Vector3 Head(EnemyBip he) => he.getBodyByName("head")!.Object.Position;
}
