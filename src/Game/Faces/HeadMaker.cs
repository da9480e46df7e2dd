namespace LastOrders;

/// <summary>What the player may change about a head after it was guessed.</summary>
/// <param name="IsWoman">Whose heads and hair styles are taken.</param>
/// <param name="Hair">A style of the file assets/cast/heads/man.glb or woman.glb; "bald"; null guesses.</param>
/// <param name="Lighter">Above 1 for fairer skin than the photo shows: nobody knows how dark the room was.</param>
public sealed record HeadWish(bool IsWoman, string? Hair = null, string? Beard = null, bool IsGrey = false, bool Glasses = false, float Lighter = 1);

/// <summary>Puts a photo's face on a member of the cast: the same bones, moods and bruises; new head, hair and skin.</summary>
public static class HeadMaker
{
    private const float Grey = 0.5029f, HairGrey = 0.2623f, EyeGrey = 0.2159f; // the colours in which art/cast/stranger.py paints
    private const float HeadSize = 1.27f;
    private const float Pull = 1.1f; // a little more than the photo says, as a caricature
    private static readonly Vector3 GreyHair = new(0.42f, 0.41f, 0.40f);
    private static readonly Vector3 Middle = new(0, 1.672f, 0.022f);

    public static Skin Make(Skin patron, Picture photo, Vector2[] points, HeadWish wish)
    {
        bool woman = wish.IsWoman;
        var plate = new FacePlate(photo, points, wish.Glasses, wish.Lighter);
        var stranger = Model.Load($"cast/heads/{(woman ? "woman" : "man")}.glb").Skin!;
        string hair = wish.Hair ?? HairOf(plate, woman), beard = wish.Beard ?? (!woman && plate.Beard > 0.55f ? "beard_full" : ""),
            glasses = !wish.Glasses ? "" : woman ? "glasses_cat" : "glasses_round";
        var mesh = stranger.Mesh;
        string[] wanted = ["skin", "ear", "mouth", "teeth", "eyeball", "spark", "lid", hair, beard, glasses];
        if (hair.StartsWith("long", StringComparison.Ordinal)) wanted = [.. wanted.Where(static n => n != "ear")];

        var (toPatron, size) = Fit(stranger, patron);
        var vertices = Shaped(mesh, plate, new ShapePull(points, Pull), toPatron);

        // One picture for the skin; hair keeps its grey one and is dyed by its material.
        var grey = mesh.Materials[mesh.Parts.First(static p => p.Name == "skin").Material].Picture!;
        var face = new Material("photo face") { Picture = PaintSkin(mesh, grey, plate), Roughness = 0.8f };
        List<Material> materials = [.. mesh.Materials.Select(m => m.Picture == grey ? face : Dyed(m, wish.IsGrey ? GreyHair : plate.Hair))];
        List<int> indices = [];
        List<MeshPart> parts = [];
        foreach (var part in mesh.Parts.Where(p => wanted.Contains(p.Name)))
        {
            parts.Add(new MeshPart(part.Name == hair ? "hair" : "face", indices.Count, part.IndexCount, part.Material));
            indices.AddRange(mesh.Indices.AsSpan(part.FirstIndex, part.IndexCount));
        }

        // The patron's own body, its skin recoloured.
        var old = patron.Mesh;
        int offset = vertices.Length, first = materials.Count;
        var own = old.Vertices.ToArray();
        foreach (ref var vertex in own.AsSpan()) vertex.Slot += (uint)first;
        materials.AddRange(old.Materials);
        foreach (var body in old.Parts.Where(static p => p.Name == "body")) // a piece for each of its pictures
        {
            var clothes = materials[first + body.Material] = old.Materials[body.Material].Copy();
            clothes.Picture = BodySkin.Recolour(old, body, clothes.Picture!, plate.Skin);
            parts.Add(new MeshPart("body", indices.Count, body.IndexCount, first + body.Material));
            foreach (int i in old.Indices.AsSpan(body.FirstIndex, body.IndexCount)) indices.Add(i + offset);
        }

        var shapes = mesh.BlendShapes.Select(s => s with { Moves = [.. s.Moves.Select(m => m * size)] }).ToArray();
        var made = new Mesh("photo", [.. vertices, .. own], [.. indices], parts, materials) { BlendShapes = shapes };
        return patron with { Mesh = made, FarMesh = null };
    }

    /// <summary>Every corner of the new head is pulled to the photo's proportions in head space, coloured, and set on the patron's neck.</summary>
    private static Vertex[] Shaped(Mesh head, FacePlate plate, ShapePull pull, Matrix4x4 toPatron)
    {
        var vertices = head.Vertices.ToArray();
        bool[] isDone = new bool[vertices.Length];
        foreach (var part in head.Parts)
            foreach (int i in head.Indices.AsSpan(part.FirstIndex, part.IndexCount))
            {
                if (isDone[i]) continue;
                isDone[i] = true;
                ref var vertex = ref vertices[i];
                var at = HeadOf(vertex.Position);
                bool isEye = part.Name is "eyeball" or "spark" or "lid";
                var from = isEye ? new Vector3(MathF.Sign(at.X) * FaceChart.Eye.X, FaceChart.Eye.Y, 0.08f) : at;
                vertex.Position = Vector3.Transform(GameOf(at + pull[from]), toPatron);
                vertex.Colour = part.Name switch
                {
                    "lid" => Tint(vertex.Colour, plate[new(at.X, at.Y)].Colour / Grey),
                    "glasses_cat" or "glasses_round" => Tint(vertex.Colour, new Vector3(0.02f, 0.015f, 0.015f) / Grey),
                    "eyeball" => Iris(vertex.Colour, plate.Iris),
                    _ => vertex.Colour,
                };
            }
        return vertices;
    }

    /// <summary>From the game's space at rest to that of a head of natural size: x as one sees it, y up, z forward.</summary>
    private static Vector3 HeadOf(Vector3 p) => new Vector3(-p.X / 3, p.Y / 3 - Middle.Y, p.Z / 3 - Middle.Z) / HeadSize;
    private static Vector3 GameOf(Vector3 h) => new(-3 * h.X * HeadSize, 3 * (h.Y * HeadSize + Middle.Y), 3 * (h.Z * HeadSize + Middle.Z));

    /// <summary>Both heads hang on the same bone; how far apart the eyes' bones are tells their sizes.</summary>
    private static (Matrix4x4 Way, float Size) Fit(Skin stranger, Skin patron)
    {
        int head = stranger.IndexOf("head"), left = stranger.IndexOf("lEye"), right = stranger.IndexOf("rEye");
        float Apart(Skin skin) => Vector3.Distance(Place(skin, left), Place(skin, right));
        Matrix4x4.Invert(patron.Rest[head], out var back);
        float size = Apart(patron) / Apart(stranger);
        return (stranger.Rest[head] * Matrix4x4.CreateScale(size) * back, size);

        static Vector3 Place(Skin skin, int joint)
        {
            Matrix4x4.Invert(skin.Rest[joint], out var place);
            return place.Translation;
        }
    }

    private static Material Dyed(Material grey, Vector3 hair)
    {
        var material = grey.Copy();
        material.Colour = new Vector4(Vector3.Max(hair, new(0.012f)) / HairGrey, 1);
        return material;
    }

    private static string HairOf(FacePlate plate, bool woman)
    {
        var (top, cheeks, neck) = plate.HairAt;
        bool fringe = plate.Hairline < 0.062f;
        if (!woman) return top == 0 ? "buzz" : fringe ? "mop" : cheeks > 0.6f ? "curly" : "side";
        if (fringe) return neck > 0.4f ? "long_bangs" : cheeks > 0.2f ? "bangs" : "mop";
        return neck > 0.4f ? "long" : cheeks > 0.2f ? "bob" : "bun";
    }

    private static uint Tint(uint packed, Vector3 by) => Pack(Unpack(packed) * by);

    private static uint Iris(uint packed, Vector3 iris)
    {
        var c = Unpack(packed);
        return c.Y is < 0.02f or > 0.45f ? packed : Pack(c / EyeGrey * Vector3.Lerp(iris, new(FacePlate.Light(iris)), 0.2f));
    }

    private static Vector3 Unpack(uint c)
    {
        var root = new Vector3(c & 255, c >> 8 & 255, c >> 16 & 255) / 255;
        return root * root;
    }

    private static uint Pack(Vector3 c) => Vertex.Pack(new(c, 1));

    private static Picture PaintSkin(Mesh mesh, Picture grey, FacePlate plate)
    {
        var pixels = (byte[])grey.Pixels.Clone();
        var tone = plate.Skin / Grey;
        foreach (var part in mesh.Parts)
        {
            if (part.Name is not ("skin" or "ear")) continue;
            bool isSkin = part.Name == "skin";
            Texels.Each(mesh, part, grey.Width, grey.Height, (x, y, place, normal) =>
            {
                int at = (y * grey.Width + x) * 4;
                var colour = Photo.Pixel(grey, x, y) * tone;
                if (isSkin)
                {
                    var head = HeadOf(place);
                    var (photo, cover) = plate[new(head.X, head.Y)];
                    cover *= FacePlate.Step(0.10f, 0.45f, normal.Z) * (head.Z > 0 ? 1 : 0);
                    colour = Vector3.Lerp(colour, photo, cover);
                }
                (pixels[at], pixels[at + 1], pixels[at + 2]) = (Photo.ToByte(colour.X), Photo.ToByte(colour.Y), Photo.ToByte(colour.Z));
            });
        }
        return new Picture("photo face", grey.Width, grey.Height, pixels);
    }
}
