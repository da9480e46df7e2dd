using System.Text;

namespace LastOrders.Tests;

/// <summary>What strangers can write into a file that the game opens. Each is refused with a reason, and none ends the program.</summary>
public sealed class HostileFileTests
{
    private const string Triangle = """
        "accessors": [{"bufferView":0,"componentType":5126,"count":3,"type":"VEC3"}, {"bufferView":1,"componentType":5125,"count":3,"type":"SCALAR"}],
        "bufferViews": [{"buffer":0,"byteLength":36}, {"buffer":0,"byteOffset":36,"byteLength":12}], "buffers": [{"byteLength":48}],
        "meshes": [{"primitives":[{"attributes":{"POSITION":0},"indices":1}]}]
        """;

    [Fact]
    public void AnHonestTriangleIsRead() =>
        Assert.Equal(3, Read("""{"asset":{"version":"2.0"},"scenes":[{"nodes":[0]}],"nodes":[{"name":"it","mesh":0}],""" + Triangle + "}").Find("it")!.Mesh!.Vertices.Length);

    [Theory]
    [InlineData("two places", """ "scenes":[{"nodes":[0]}],"nodes":[{"children":[0]}]""")]
    [InlineData("circle", """ "scenes":[{"nodes":[0]}],"nodes":[{},{"children":[2]},{"children":[1]}]""")]
    [InlineData("two places", """ "scenes":[{"nodes":[0,1]}],"nodes":[{"children":[1]},{}]""")]
    [InlineData("two places", """ "scenes":[{"nodes":[0,0,0]}],"nodes":[{}]""")]
    [InlineData("no node 7", """ "scenes":[{"nodes":[7]}],"nodes":[{}]""")]
    [InlineData("another file", """ "scenes":[{"nodes":[0]}],"nodes":[{}],"images":[{"uri":"../../../secret.png"}]""")]
    [InlineData("another file", """ "scenes":[{"nodes":[0]}],"nodes":[{}],"buffers":[{"byteLength":9,"uri":"/etc/passwd"}]""")]
    [InlineData("corners", """ "scenes":[{"nodes":[0]}],"nodes":[{}],"accessors":[{"componentType":5126,"count":2000000000,"type":"VEC3"}]""")]
    [InlineData("lies at", """ "scenes":[{"nodes":[0]}],"nodes":[{"translation":[1e30,0,0]}]""")]
    [InlineData("no corner", """ "scenes":[{"nodes":[0]}],"nodes":[{"mesh":0}],""" + Triangle, 3)]
    [InlineData("lies at", """ "scenes":[{"nodes":[0]}],"nodes":[{"mesh":0}],""" + Triangle, 0, float.NaN)]
    public void AModelMayNotHurtWhoeverOpensIt(string reason, string content, int lastCorner = 2, float x = 1)
    {
        var refusal = Assert.Throws<InvalidDataException>(() => Read("""{"asset":{"version":"2.0"},""" + content + "}", lastCorner, x));
        Assert.Contains(reason, refusal.Message);
    }

    [Fact]
    public void NeitherMayAThousandMeshesOfAMillionCorners()
    {
        string nodes = string.Join(",", Enumerable.Repeat("""{"mesh":0}""", 1000)), roots = string.Join(",", Enumerable.Range(0, 1000));
        string big = Triangle.Replace("\"count\":3,\"type\":\"VEC3\"", "\"count\":1000000,\"type\":\"VEC3\"");
        Assert.Throws<InvalidDataException>(() => Read($$"""{"asset":{"version":"2.0"},"scenes":[{"nodes":[{{roots}}]}],"nodes":[{{nodes}}],{{big}}}"""));
    }

    [Theory]
    [InlineData("")]
    [InlineData("glTF")]
    [InlineData("#!/bin/sh\nrm -rf everything that is dear to you")]
    public void WhatIsNoModelIsRefused(string content) =>
        Assert.Throws<InvalidDataException>(() => ModelCheck.Check(Encoding.UTF8.GetBytes(content)));

    [Theory]
    [InlineData("")]
    [InlineData("GIF89a and some more bytes behind it")]
    [InlineData("89504E470D0A1A0A0000000D4948445200FFFFFF00FFFFFF0806000000")] // 16 million pixels wide and high
    [InlineData("89504E470D0A1A0A0000000D49484452000000080000000808060000")]   // cut off
    [InlineData("FFD8FFC0001108FFFFFFFF03012200021101031101FFD9")]
    [InlineData("FFD8FFE0FFFF0000000000000000")]
    public void APictureMayNotTakeAllMemory(string content)
    {
        byte[] bytes = content.StartsWith("89", StringComparison.Ordinal) || content.StartsWith("FF", StringComparison.Ordinal)
            ? Convert.FromHexString(content) : Encoding.UTF8.GetBytes(content);
        Assert.Throws<InvalidDataException>(() => PictureFile.Decode("it", bytes));
    }

    [Theory]
    [InlineData("../art/pictures/bar.jpg")]
    [InlineData("/etc/passwd")]
    [InlineData("things/../../README.md")]
    public void NoNameLeadsOutOfTheAssets(string name)
    {
        Assert.Throws<UnauthorizedAccessException>(() => Assets.PathOf(name));
        using var silence = new Silence();
        Assert.True(Model.Load(name).IsStandIn);
        Assert.Equal(2, PictureFile.Load(name).Width);
    }

    /// <summary>One triangle as a file: three corners, and the numbers of the corners.</summary>
    private static Model Read(string text, int lastCorner = 2, float x = 1)
    {
        byte[] json = Encoding.UTF8.GetBytes(text.PadRight((text.Length + 3) / 4 * 4));
        using var file = new MemoryStream();
        using var writer = new BinaryWriter(file);
        foreach (int number in (int[])[0x46546C67, 2, 28 + json.Length + 48, json.Length, 0x4E4F534A]) writer.Write(number);
        writer.Write(json);
        foreach (int number in (int[])[48, 0x004E4942]) writer.Write(number);
        foreach (float figure in (float[])[0, 0, 0, x, 0, 0, 0, 1, 0]) writer.Write(figure);
        foreach (int corner in (int[])[0, 1, lastCorner]) writer.Write(corner);
        ModelCheck.Check(file.ToArray());
        return ModelFile.Read("it", file.ToArray());
    }
}
