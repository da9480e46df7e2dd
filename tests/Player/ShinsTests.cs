using LastOrders.Content;

namespace LastOrders.Tests;

/// <summary>Whoever walks on pushes the furniture before him.</summary>
public sealed class ShinsTests
{
    [Theory]
    [InlineData("Chair", 0.8f, 1)]
    [InlineData("BarStool", 0.8f, 1)]
    [InlineData("RoundTable", 0.4f, 0.8f)]
    [InlineData("RoundTable", 0.4f, 0.8f, 22)]
    [InlineData("RoundTable", 0.4f, 0.8f, 45)]
    public void AChairGivesWayAndATableSlowly(string name, float least, float most, float turned = 0)
    {
        using var night = Night.In(GameScene.DebugItems);
        night.Run(2);
        foreach (var other in GrabbableEntity.Known.ToArray()) other.Object.Root.Destroy();
        var area = CameraRigs.trackingBase!;
        var ahead = CameraRigs.cameraTransform!.Forward with { Y = 0 };
        var start = area.Position;
        Input.Press(Key.W);
        night.Run(1.2);
        Input.Release(Key.W);
        float free = Vector3.Distance(start, area.Position);
        night.Manager.transferPlayerPosition(start, area.Rotation, true);
        night.Run(0.5);

        var thing = Catalogue.Named(name).Make(start with { Y = 0 } + Vector3.Normalize(ahead) * 2.2f, Yaw.Turn(float.DegreesToRadians(turned)));
        night.Run(0.5);
        var stood = thing.Position;
        Input.Press(Key.W);
        night.Run(1.2);
        Input.Release(Key.W);
        float pushed = Vector3.Distance(start, area.Position) / free;
        Assert.True(Vector3.Distance(stood, thing.Position) > 0.8f, $"{name} moved by {Vector3.Distance(stood, thing.Position):F2}");
        Assert.InRange(pushed, least, most);
    }

    /// <summary>With his legs through the wires of its basket.</summary>
    [Theory]
    [InlineData(90)]
    [InlineData(60)]
    [InlineData(0)]
    public void NobodyStandsInATrolleyThatCantGiveWay(float turned)
    {
        using var night = Night.In(GameScene.DebugItems);
        night.Run(2);
        foreach (var other in GrabbableEntity.Known.ToArray()) other.Object.Root.Destroy();
        var eye = CameraRigs.cameraTransform!;
        var ahead = Vector3.Normalize(eye.Forward with { Y = 0 });
        var trolley = Gadgets.ShoppingCart.Make(eye.Position with { Y = 0 } + ahead * 3, Yaw.Turn(Yaw.Of(ahead) + turned * MathF.PI / 180));
        Scenes.Add(new SceneObject("shelf", new BoxCollider { Size = new(4, 3, 1) })
        {
            LocalPosition = eye.Position with { Y = 1.5f } + ahead * 5.2f, LocalRotation = Yaw.Turn(Yaw.Of(ahead)), Layer = Layers.Scene,
        });
        night.Run(0.5);
        Input.Press(Key.W);
        for (int i = 0; i < 24; i++)
        {
            night.Run(0.1);
            var seen = trolley.ToLocal(eye.Position with { Y = 2 });
            Assert.False(MathF.Abs(seen.X) < 0.5f && MathF.Abs(seen.Z) < 1, $"He stands in it, at {seen:F1}.");
        }
    }

    [Theory]
    [InlineData("ChampagneBottle")]
    [InlineData("BeerCrate")]
    [InlineData("BeeHive")]
    public void WhatSomebodyBowsForStaysWhereItIs(string name)
    {
        using var night = Night.In(GameScene.DebugItems);
        night.Run(2);
        foreach (var other in GrabbableEntity.Known.ToArray()) other.Object.Root.Destroy();
        var eye = CameraRigs.cameraTransform!;
        var thing = Catalogue.Named(name).Make((eye.Position + Vector3.Normalize(eye.Forward with { Y = 0 }) * 1.5f) with { Y = 0.1f }, Quaternion.Identity);
        night.Run(0.8);
        var stood = thing.Position;
        night.LookAt(stood + Vector3.UnitY * 0.1f);
        night.Run(0.2);
        Input.Press(Key.E);
        night.RunUntil(() => night.Manager.playerBip!.rightEntityGrabber!.GetCurrentGrabbableEntity() is not null, within: 1.2);
        Input.Release(Key.E);
        Assert.True(Vector3.Distance(stood, thing.Position) < 0.3f, $"{name} was kicked {Vector3.Distance(stood, thing.Position):F1} units away.");
    }
}
