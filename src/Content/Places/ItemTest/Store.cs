namespace LastOrders.Content;

/// <summary>One of everything in the catalogue, on shelves by family; large things stand in the row before them. What is taken is replaced.</summary>
internal static class Store
{
    private const float Gap = 0.35f, FamilyGap = 0.9f, Tallest = 2, Long = 1.2f;

    public static IEnumerable<SceneObject> Fill(Markers place)
    {
        var shelves = new Queue<SceneObject>(place["shelf"].OrderByDescending(static s => s.Position.Y));
        var (board, ground) = (shelves.Dequeue(), place.One("floor"));
        float at = 0, floor = 0;
        foreach (var family in Catalogue.All.GroupBy(static t => t.Family))
        {
            bool isLettered = false;
            foreach (var kind in family)
            {
                var thing = kind.Build();
                var turn = AlongTheShelf(thing);
                var room = RoomOf(thing, turn);
                if (room.Size.Z > board.Scale.Z * 1.3f || room.Size.Y > Tallest)
                {
                    Put(thing, ground, floor, room, turn);
                    floor += room.Size.X + Gap;
                }
                else
                {
                    if (at + room.Size.X > board.Scale.X && shelves.Count > 0) (board, at) = (shelves.Dequeue(), 0);
                    if (!isLettered) yield return Letters(board, at, family.Key);
                    isLettered = true;
                    Put(thing, board, at, room, turn);
                    at += room.Size.X + Gap;
                }
                yield return thing;
                yield return Restock(kind, thing);
            }
            at += FamilyGap;
        }
    }

    private static void Put(SceneObject thing, SceneObject board, float along, Bounds room, Quaternion turn)
    {
        var at = new Vector3(along - room.Min.X, 0.01f - room.Min.Y, -room.Center.Z);
        thing.SetPose(board.Position + Vector3.Transform(at, board.Rotation), board.Rotation * turn);
    }

    private static SceneObject Restock(Template kind, SceneObject first)
    {
        var spawner = new ObjectSpawner
        {
            spawnPrefabs = [new(kind)], respawn = true, respawnOn = ObjectSpawner.RespawnOn.Grab, spawnOnStart = false,
        };
        spawner.SetSpawnedObject(first);
        return new SceneObject("spawner", spawner) { LocalPosition = first.Position, LocalRotation = first.Rotation };
    }

    private static SceneObject Letters(SceneObject board, float along, string family)
    {
        var text = new TextView
        {
            Text = family, size = new(3, 0.2f), height = 0.17f, align = Align.Left, colour = new(0.95f, 0.85f, 0.6f, 1), isHeadline = true,
        };
        var at = new Vector3(along + 1.5f, -0.055f, -board.Scale.Z / 2 - 0.01f);
        return new SceneObject("family", text) { LocalPosition = board.Position + Vector3.Transform(at, board.Rotation), LocalRotation = board.Rotation };
    }

    /// <summary>What is long lies down, its length along the shelf.</summary>
    private static Quaternion AlongTheShelf(SceneObject thing)
    {
        var size = RoomOf(thing, Quaternion.Identity).Size;
        float thick = Math.Max(size.X, size.Z);
        if (size.Y > 6 * thick || (size.Y > Long && size.Y > 2.8f * thick)) return Quaternion.CreateFromAxisAngle(Vector3.UnitZ, -MathF.PI / 2);
        return size.Z > 1.3f * size.X ? Yaw.Turn(MathF.PI / 2) : Quaternion.Identity;
    }

    private static Bounds RoomOf(SceneObject thing, Quaternion turn)
    {
        Bounds? room = null;
        foreach (var view in thing.GetAllBelow<MeshView>())
        {
            var mesh = view.Mesh!.Bounds;
            for (int i = 0; i < 8; i++)
            {
                var corner = new Vector3((i & 1) == 0 ? mesh.Min.X : mesh.Max.X, (i & 2) == 0 ? mesh.Min.Y : mesh.Max.Y, (i & 4) == 0
                    ? mesh.Min.Z : mesh.Max.Z);
                var at = Vector3.Transform(view.Object.ToWorld(corner), turn);
                room = room?.Including(at) ?? new Bounds(at, at);
            }
        }
        return room ?? default;
    }
}
