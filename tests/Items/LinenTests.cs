using LastOrders.Content;

namespace LastOrders.Tests;

/// <summary>Cloth where people meet it.</summary>
public sealed class LinenTests
{
    [Fact]
    public void WhoeverPullsTheTableclothHasTheCakeOnTheFloor()
    {
        using var night = Night.In(GameScene.RooftopBar);
        var (cloth, cake) = (Scenes.Find("tablecloth")!.Get<Cloth>()!, Scenes.Find("WeddingCake")!);
        night.Run(6);
        var table = cake.Position;
        Assert.True(cloth.IsStill);
        Assert.InRange(table.Y, 2.1f, 2.5f);

        var hem = Scenes.Active.Roots.Where(static root => root.Name == "ClothHem").MinBy(static root => root.Position.Z)!;
        CameraRigs.SetCameraTfm(hem.Position with { Y = 0 } - Vector3.UnitZ * 1.4f, Quaternion.Identity);
        night.Run(0.3);
        night.LookAt(hem.Position);
        night.Tap(Key.E);
        night.Run(0.5);
        Assert.True(hem.Get<GrabbableEntity>()!.IsGrabbed);
        Input.Press(Key.S);
        float most = 0;
        for (int i = 0; i < 150; i++)
        {
            night.Run(0.02);
            most = MathF.Max(most, cloth.Net.TopSpeed());
        }
        Input.Release(Key.S);
        night.Run(2);
        Assert.True(!cake.Exists() || cake.Position.Y < 1.5f, $"the cake is at {cake.Position} and was at {table}, the hem at {hem.Position}, the cloth around {cloth.Net.Around(0).Center}, fastest {most}");
        Assert.InRange(cloth.Net.Around(0).Center.Y, -0.5f, 3f);
    }
}
