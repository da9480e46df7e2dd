namespace LastOrders.Tests;

/// <summary>Cloth where people meet it.</summary>
public sealed class LinenTests
{
    /// <summary>By the keys of a desk: walking back with the hem in the hand, or jerked with the button of that hand.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void PulledSlowlyEverythingComesAlongAndJerkedMostOfItStays(bool isJerked)
    {
        using var night = Night.In(GameScene.RooftopBar);
        var (cloth, cake) = (Scenes.Find("tablecloth")!.Get<Cloth>()!, Scenes.Find("WeddingCake")!);
        night.Run(6);
        var table = cake.Position;
        SceneObject[] laid = [cake, .. Scenes.Active.Roots.Where(root => root.Name == "BeerGlass" && Vector3.Distance(root.Position, table) < 2.5f)];
        Assert.Equal(7, laid.Length);
        Assert.True(cloth.IsStill);
        Assert.InRange(table.Y, 2.1f, 2.5f);

        var hem = Scenes.Active.Roots.Where(static root => root.Name == "ClothHem").MinBy(static root => root.Position.Z)!;
        CameraRigs.SetCameraTfm(hem.Position with { Y = 0 } - Vector3.UnitZ * 1.4f, Quaternion.Identity);
        night.Run(0.3);
        night.LookAt(hem.Position);
        night.Tap(Key.E);
        night.Run(0.5);
        Assert.True(hem.Get<GrabbableEntity>()!.IsGrabbed);
        if (isJerked) night.Tap(Key.MouseRight, then: 2);
        else night.Hold(3, Key.S);
        night.Run(2);
        int standing = laid.Count(thing => thing.Exists() && thing.Position.Y > 2 && (thing.Position - table) is var off && off.X * off.X + off.Z * off.Z < 5);
        string where = string.Join(", ", laid.Select(static thing => thing.Exists() ? $"{thing.Name} {thing.Position:F1}" : "broken"));
        Assert.True(isJerked ? standing > 3 : standing < 2, // a single glass may find its feet on the bare table
             $"{standing} of {laid.Length} stand: {where}; the hem is at {hem.Position}, the cloth around {cloth.Net.Around(0).Center}");
        Assert.InRange(cloth.Net.Around(0).Center.Y, -0.5f, 3f);
    }
}
