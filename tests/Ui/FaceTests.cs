using System.Net;

namespace LastOrders.Tests;

/// <summary>A photo becomes a patron; whatever else lies in that folder does no harm.</summary>
public sealed class FaceTests : IDisposable
{
    private readonly string folder = Directory.CreateTempSubdirectory("last-orders-faces-").FullName;
    private readonly Rehearsals.Silence silence = new();

    private static string PhotoOf(string name) => Path.Combine(AppContext.BaseDirectory, "Photos", name);

    public void Dispose()
    {
        Faces.Reset();
        Preferences.Open(null);
        silence.Dispose();
        Directory.Delete(folder, recursive: true);
    }

    [Fact]
    public void HeKeepsTheNewFaceThroughARestartAndLosesItWhenAsked()
    {
        Preferences.Open(Path.Combine(folder, "game.json"));
        Assert.Equal(PhotoFault.None, PhotoFile.Read(PhotoOf("Stranger.jpg"), out var photo));
        var face = Assert.Single(new FaceFinder().Find(photo!));
        Assert.InRange(Vector2.Distance(face.Points[0], face.Points[16]), 100, 300);

        Faces.Put("Otis", photo!, face.Points, new HeadWish(false));
        var own = Model.Load("cast/Otis.glb");
        var first = Faces.Of(own, "Otis").Skin!;
        Assert.NotEqual(own.Skin!.Mesh.Vertices.Length, first.Mesh.Vertices.Length);
        Assert.Equal(own.Skin.Joints.Select(static joint => joint.Name), first.Joints.Select(static joint => joint.Name));
        Assert.All(first.Mesh.Vertices, static corner => Assert.True(float.IsFinite(corner.Position.LengthSquared())));

        Faces.Open(); // the next start
        Assert.Equal(first.Mesh.Vertices.Length, Faces.Of(own, "Otis").Skin!.Mesh.Vertices.Length);
        Faces.Reset();
        Faces.Open();
        Assert.Same(own, Faces.Of(own, "Otis"));
    }

    /// <summary>Half files, text, noise, endless pictures: each gets a word, none a crash.</summary>
    [Fact]
    public void AHundredBrokenFilesDoNoHarm()
    {
        byte[] good = File.ReadAllBytes(PhotoOf("Stranger.jpg"));
        var chance = new Random(4);
        var faults = new HashSet<PhotoFault>();
        for (int i = 0; i < 100; i++)
        {
            byte[] bad = (byte[])good.Clone();
            if (i % 4 == 0) bad = bad[..chance.Next(bad.Length)];
            else if (i % 4 == 1) chance.NextBytes(bad.AsSpan(chance.Next(2, 600), 400));
            else if (i % 4 == 2) chance.NextBytes(bad);
            else bad = [0x89, 0x50, 0x4E, 0x47, 0x0D, 0x0A, 0x1A, 0x0A, 0, 0, 0, 13, 0x49, 0x48, 0x44, 0x52, 0, 0, 0xEA, 0x60, 0, 0, 0xEA, 0x60, 8, 6, 0, 0, 0];
            string file = Path.Combine(folder, $"{i}.jpg");
            File.WriteAllBytes(file, bad);
            faults.Add(PhotoFile.Read(file, out _));
        }
        Assert.Superset(new HashSet<PhotoFault> { PhotoFault.NoPicture, PhotoFault.TooBig }, faults);
        Assert.Equal(PhotoFault.Unreadable, PhotoFile.Read(Path.Combine(folder, "gone.jpg"), out _));
    }

    [Theory]
    [InlineData("93.184.216.34", true)]
    [InlineData("2606:2800:220:1::1", true)]
    [InlineData("127.0.0.1", false)]
    [InlineData("10.0.0.7", false)]
    [InlineData("192.168.1.1", false)]
    [InlineData("172.20.0.1", false)]
    [InlineData("169.254.169.254", false)]
    [InlineData("::1", false)]
    [InlineData("fd00::1", false)]
    [InlineData("::ffff:192.168.1.1", false)]
    public void APictureSearchReachesNobodyAtHome(string address, bool isPublic) => Assert.Equal(isPublic, PictureSearch.IsPublic(IPAddress.Parse(address)));

    [Fact]
    public void TheFirstPictureOfAResultPageIsItsSign() => Assert.Equal(["https://b.example/2.jpg?w=1"],
        PictureSearch.AddressesIn("""<img src="https://a.example/1.jpg;"><IMG src="https://b.example/2.jpg?w=1;"> <img src="http://c.example/3.jpg;">""").Select(static a => a.ToString()));
}
