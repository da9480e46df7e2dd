namespace LastOrders.Tests;

public class BlocksTests
{
    /// <summary>Odd sizes too: their last blocks reach over the edge.</summary>
    [Theory]
    [InlineData("all the same", 64, 64)]
    [InlineData("from dark to light", 64, 64)]
    [InlineData("from dark to light", 37, 30)]
    [InlineData("from dark to light", 1, 1)]
    [InlineData("red beside green", 40, 6)]
    [InlineData("black beside white", 35, 5)]
    public void PackedPicturesLookAsTheyDid(string look, int width, int height)
    {
        var pixels = new byte[width * height * 4];
        for (int i = 0; i < width * height; i++)
        {
            int x = i % width;
            byte[] colour = look switch
            {
                "all the same" => [200, 120, 90],
                "from dark to light" => [(byte)(20 + x * 3), (byte)(10 + x * 2), (byte)(5 + x)],
                "red beside green" => x % 2 == 0 ? [220, 30, 40] : [30, 220, 40],
                _ => x % 3 == 0 ? [0, 0, 0] : [255, 255, 255],
            };
            colour.CopyTo(pixels, i * 4);
            pixels[i * 4 + 3] = 255;
        }

        var shown = Blocks.Unpack(Blocks.Pack(pixels, width, height), width, height);

        Assert.All(pixels.Zip(shown), static pair => Assert.InRange(pair.Second, pair.First - 6, pair.First + 6));
    }

    /// <summary>Nothing is left to pack when somebody has walked in.</summary>
    [Fact]
    public void APlaceIsPackedWhileItIsRead()
    {
        (int before, PackedPicture.Side) = (PackedPicture.Side, 256);
        try
        {
            var place = ModelFile.Read("places/SP_AlleyBar.glb");
            var rooms = place.Nodes.Select(static node => node.Mesh).OfType<Mesh>().Where(static mesh => mesh.HasBakedLight).ToArray();
            var pictures = rooms.SelectMany(static room => room.Materials).Where(static m => !m.IsGlass && m.Picture is { IsClear: false })
                .Select(static m => m.Picture!).ToArray();
            Assert.NotEmpty(pictures);
            Assert.All(pictures, static picture => Assert.Equal((picture.Width, picture.Height), (picture.OnWall?.Width, picture.OnWall?.Height)));
        }
        finally { PackedPicture.Side = before; }
    }
}
