namespace LastOrders.Tests;

public sealed class SmallTableTests
{
    private static readonly Vector3 Barrel = new(-1.5f, 0, 3); // of the first bar
    private const float Rim = 1.15f; // units

    /// <summary>His chest stuck out of its top, for his friends, too.</summary>
    [Theory]
    [InlineData(0, 0)]
    [InlineData(60, 1)]
    [InlineData(180, -1)]
    public void WhoeverReachesOverABarrelAndTurnsRoundNeverStandsInIt(float side, float strolls)
    {
        using var night = Night.In(GameScene.ModernBar);
        night.SendEverybodyHome();
        var player = night.Manager.playerBip!;
        var away = Vector3.Transform(Vector3.UnitZ, Yaw.Turn(float.DegreesToRadians(side)));
        night.Manager.transferPlayerPosition(Barrel + away * 3.5f, Yaw.Turn(Yaw.Of(-away)), true);
        night.Run(1);
        night.LookAt(Barrel + Vector3.UnitY * 4);
        night.Hold(1, Key.W);
        var bottles = GrabbableEntity.Known.Where(static thing => Away(thing.Object.Position) < Rim && thing.Object.Name is "WineBottle" or "WhiskeyBottle");
        night.LookAt(bottles.MinBy(thing => Vector3.Distance(thing.Object.Position, CameraRigs.cameraTransform!.Position))!.colliders[0].Bounds.Center);
        night.Run(0.1);
        night.Tap(Key.E, then: 0.7);
        Assert.NotNull(player.rightEntityGrabber!.GetCurrentGrabbableEntity());

        if (strolls != 0) Input.Press(strolls > 0 ? Key.D : Key.S);
        for (int i = 0; i < 100; i++)
        {
            Input.MoveMouse(60, 0); // some two and a half times round
            night.Run(0.04);
            float far = Away(player.GetRootPosition());
            Assert.True(far > Rim + 0.05f, $"{far} units from its middle, at turn {i}.");
        }

        static float Away(Vector3 place) => ((place - Barrel) with { Y = 0 }).Length();
    }
}
