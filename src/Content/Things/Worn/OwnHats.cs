namespace LastOrders.Content;

/// <summary>The hats with which people come, cut from their models. In a fight they are the first to leave.</summary>
public static class OwnHats
{
    /// <summary>Whose they are. Peers name a hat by its place in the list: new ones come at the end.</summary>
    private static readonly Dictionary<string, Template> hats = new Thing[]
    {
        Of("Hank"),
        Of("Benny"),
        Of("Earl"),
        Of("Clem"),
        Of("Doc"),
        Of("Dale"),
        Of("Zeke"),
        Of("Slim"),
        Of("Lil"),
        Of("Chester"),
        Of("Buck"),
        Of("Nana"),
        Of("Kurt"),
        Of("Nigel"),
        Of("Skids"),
        Of("Mo"),
        Of("Sal"),
        Of("Fitz"),
        Of("Otto", Stuff.Plastic),
        Of("Ivan"),
        Of("Greta"),
        Of("Kyle"),
        Of("Hugo"),
        Of("Nick"),
        Of("Bruno"),
        Of("Norm", Stuff.Plastic),
        Of("Stan"),
        Of("Murphy"),
        Of("Barnes"),
        Of("Novak"),
        Of("Pip"),
        Of("Brick", Stuff.Plastic),
        Of("Ray"),
        Of("Maestro"),
    }.ToDictionary(static hat => hat.Name[..^Ending.Length], static hat => (Template)hat);

    private const string Ending = ".Hat";
    private const float Air = 0.9f; // bears them for a moment

    public static IEnumerable<Template> All => hats.Values;

    /// <summary>Somebody who has just been built has his on, if he owns one.</summary>
    public static void PutOn(Bipedal body, string person)
    {
        if (hats.TryGetValue(person, out var hat) && body.animator!.Bone("head").Child(NodeOf(person)) is { } seen)
            body.addHat(seen.Add(new OwnHat { thing = hat, whose = body }));
    }

    private static string NodeOf(string person) => person + "_hat";

    private static Thing Of(string person, Stuff? of = null) => new(person + Ending, 0.4f, of ?? Stuff.Soft)
    {
        Use = ItemUse.Touch, Belongs = ItemPlace.Crown, Shape = () => Cut(person), Parts = hat =>
        {
            hat.Get<RigidBody>()!.Damping = Air;
            return [new HatProp { wearSound = (of ?? Stuff.Soft).Knocks[0], wearParameters = new(new(0, 0.12f, -0.05f), Quaternion.Identity, Vector3.One) }];
        },
    };

    /// <summary>With all that a model of its own would bring: what is solid, where hands hold it, and where a head comes.</summary>
    private static SceneObject Cut(string person)
    {
        var model = Figure.ModelOf(person);
        var picture = model.Build(NodeOf(person));
        picture.Name = "whole";
        (picture.Get<MeshView>()!.CastsShadow, picture.Get<MeshView>()!.HasOwnShadow) = (true, true);
        var hat = new SceneObject(person + Ending, new ConvexCollider { Points = Hull(picture.Get<MeshView>()!.Mesh!) });
        hat.Add(picture);

        var (place, turn) = model.Find(NodeOf(person))!.PoseOn(model.Find("head")!);
        var back = Quaternion.Conjugate(turn);
        hat.Add(new SceneObject("marker.wear") { LocalPosition = Vector3.Transform(Figure.CrownOf(model) - place, back), LocalRotation = back });

        var brim = new Vector3(0, 0, picture.Get<MeshView>()!.Mesh!.Bounds.Min.Z);
        foreach (var (grip, side) in ((string, int)[])[(GrabbableEntity.GrabPointLeft, -1), (GrabbableEntity.GrabPointRight, 1)])
            hat.Add(new SceneObject(grip) { LocalPosition = brim, LocalRotation = Quaternion.CreateFromAxisAngle(Vector3.UnitZ, side * MathF.PI / 2) });
        return hat;
    }

    /// <summary>The corners that lie farthest out: few are enough for a hat to roll on its brim.</summary>
    private static Vector3[] Hull(Mesh mesh)
    {
        var ways = from rise in (float[])[-1.2f, -0.4f, 0.1f, 0.6f, 1.2f]
                   from turn in Enumerable.Range(0, 10).Select(static i => i * MathF.Tau / 10)
                   select new Vector3(MathF.Cos(rise) * MathF.Sin(turn), MathF.Sin(rise), MathF.Cos(rise) * MathF.Cos(turn));
        return [.. ways.Select(way => mesh.Vertices.MaxBy(corner => Vector3.Dot(corner.Position, way)).Position).Distinct()];
    }
}
