namespace LastOrders.Content;

/// <summary>Somebody has built himself a ring with a roof, out of pallets. It stands as long as nobody is thrown into it.</summary>
internal static class Shack
{
    private const float Width = 3.2f, Depth = 2.2f, Top = 5.9f; // from its middle to its posts, and how high the beams lie

    private static readonly Quaternion Standing = Quaternion.CreateFromAxisAngle(Vector3.UnitZ, MathF.PI / 2),
        OnEdge = Quaternion.CreateFromAxisAngle(Vector3.UnitX, MathF.PI / 2);

    /// <summary>Its open side looks back along z.</summary>
    /// <param name="fallen">Told when its roof comes down.</param>
    public static SceneObject At(Vector3 middle, Action fallen)
    {
        var shack = new SceneObject("Shack") { LocalPosition = middle };
        var ground = shack.Add(new SceneObject("ground", new RigidBody { StaysKinematic = true })).Get<RigidBody>()!;
        var posts = new ShackPart[4]; // in front, then behind; the left one first
        for (int i = 0; i < posts.Length; i++)
            posts[i] = Board("ShackPost", new(i % 2 == 0 ? -Width : Width, 3.15f, i < 2 ? -Depth : Depth), Standing, 4, new NavObstacle { Radius = 0.3f });
        var front = Board("ShackBoard", new(0, Top, -Depth - 0.2f), OnEdge, 3, null, posts[0], posts[1]);
        var back = Board("ShackBoard", new(0, Top, Depth + 0.2f), OnEdge, 3, null, posts[2], posts[3]);
        foreach (var beam in (ReadOnlySpan<ShackPart>)[front, back])
        {
            beam.topSmokeParticles = Flames.Trickle(shack, beam.Object.LocalPosition);
            beam.Loosened.Add(fallen);
        }
        for (int i = 0; i < 9; i++)
            Board("ShackPlank", new(-2.9f + i * 0.725f, Top + 0.37f, 0), Yaw.Turn(MathF.PI / 2 + 0.02f * (i * 5 % 3 - 1)), 3, null, front, back);
        for (int i = 0; i < 6; i++)
            Board("ShackBoard", new(0, 0.6f + i * 0.82f, Depth + 0.2f), OnEdge, 2, i == 0 ? new NavObstacle { HalfSize = new(3.4f, 0.2f) } : null, posts[2],
                posts[3]);
        for (int i = 0; i < 5; i++)
            Board("ShackPlank", new(-Width - 0.3f, 0.6f + i * 0.95f, 0), Yaw.Turn(MathF.PI / 2) * OnEdge, 2, i == 0
                ? new NavObstacle { HalfSize = new(2.5f, 0.2f) } : null, posts[0], posts[2]);

        shack.Add(new IgnoreCollisionWithAllChildren()); // a roof that falls shall meet heads, and not walls
        shack.Add(new SceneObject("proxy", new BoxCollider { Size = new(16, 6, 16), Center = new(0, 3, 0), IsTrigger = true },
            new ShacksProxy { acceptableColliderTags = ["playerTrunk"], breakForceAndTorque = 2200, timeToDisableCollisions = 0.3f }));
        return shack;

        ShackPart Board(string model, Vector3 at, Quaternion turn, float mass, NavObstacle? stands, params ReadOnlySpan<ShackPart> on)
        {
            var board = Model.Load($"things/{model}.glb").Build();
            (board.Name, board.LocalPosition, board.LocalRotation, board.Layer) = (model, at, turn, Layers.PropsLayer);
            foreach (var collider in board.GetAllBelow<Collider>()) (collider.Object.Layer, collider.Surface) = (Layers.PropsLayer, Stuff.Wood.Surface);
            _ = new Pieces(board, mass, Stuff.Wood);
            board.Add(new RigidBody { Mass = mass, AngularDamping = 0.5f, SleepsAfter = 0.4f });
            board.Add(new ActivateCharacters());
            board.Add(new FixedJoint { Connected = ground }); // a chain of so many joints would never stand still
            var part = board.Add(new ShackPart { impactRequiredToCauseDamage = 3, invidualSmokeParticle = Flames.Puff, cracks = Sounds.WoodBreaks });
            foreach (var below in on) below.carries.Add(part);
            if (stands is not null) board.Add(stands);
            shack.Add(board);
            return part;
        }
    }
}
