using System.Diagnostics;

namespace LastOrders.Bench;

/// <summary>What the game's own pictures lose when they are packed for the graphics card, and how long that takes.</summary>
internal static class PackedPictures
{
    public static void Run(string folder)
    {
        HashSet<Picture> seen = [];
        double time = 0, before = 0, after = 0;
        foreach (string file in Directory.GetFiles(Assets.PathOf(folder), "*.glb").Order())
        {
            var model = Model.Load($"{folder}/{Path.GetFileName(file)}");
            var meshes = model.Nodes.Select(static node => node.Mesh).Append(model.Skin?.Mesh).OfType<Mesh>();
            foreach (var picture in meshes.SelectMany(static mesh => mesh.Materials).Select(static material => material.Picture).OfType<Picture>())
            {
                if (picture.IsClear || !seen.Add(picture)) continue;
                var clock = Stopwatch.StartNew();
                var packed = Blocks.Pack(picture.Pixels, picture.Width, picture.Height);
                time += clock.Elapsed.TotalMilliseconds;
                before += picture.Pixels.Length;
                after += packed.Length;
                var shown = Blocks.Unpack(packed, picture.Width, picture.Height);
                Console.WriteLine($"{Loss(picture.Pixels, shown),5:0.0} dB  {picture.Width,4} x {picture.Height,-4} {model.Name}: {picture.Name}");
            }
        }
        Console.WriteLine($"{seen.Count} pictures: {before / 1e6:0.0} MB become {after / 1e6:0.0}, " +
            $"in {time:0} ms ({time / before * 4e6:0.0} ms a million pixels)");
    }

    private static double Loss(byte[] wanted, byte[] shown)
    {
        double sum = 0;
        for (int i = 0; i < wanted.Length; i++) sum += Math.Pow(wanted[i] - shown[i], 2);
        return 10 * Math.Log10(255 * 255 / Math.Max(sum / wanted.Length, 1e-3));
    }
}
