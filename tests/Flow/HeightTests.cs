namespace LastOrders.Tests;

public sealed class HeightTests
{
    /// <summary>Whoever wants to be taller looks at the board, presses, and is; and stays so.</summary>
    [Fact]
    public void TheBoardOnTheStreetMakesThePlayerTaller()
    {
        using var night = Night.FromTheStart();
        var slider = Scenes.Find("Height")!;
        Assert.Equal(50, GameGlobeData.GetPlayerHeight());
        float before = Eyes, hips = Hips(night);

        night.LookAt(slider.Position + slider.Right * (slider.Get<Slider>()!.size.X * 0.4f));
        night.Hold(0.3, Key.MouseLeft);
        night.Run(2); // he grows once the slider is let go
        Assert.InRange(GameGlobeData.GetPlayerHeight(), 85, 95);
        Assert.InRange(Eyes, before * 1.15f, before * 1.35f);

        // the body has grown with him
        var head = night.Manager.playerBip!.controller!.head!.Object.Position;
        Assert.InRange(head.Y, Eyes - 1, Eyes + 0.5f);
        Assert.Equal(hips / before, Hips(night) / Eyes, 0.02f);
    }

    private static float Hips(Night night) => night.Manager.playerBip!.animator!.Bone("pelvis").Position.Y;

    private static float Eyes => CameraRigs.cameraTransform!.Position.Y;
}
