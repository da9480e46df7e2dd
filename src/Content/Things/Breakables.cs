namespace LastOrders.Content;

/// <summary>What is part of the building and still breaks: a wall brick by brick, a pig on its column.</summary>
internal static class Breakables
{
    private const int Rows = 6, Columns = 5, Savings = 7;
    private const float Heard = 2; // units a second: who only brushes past is not
    private static readonly Vector3 Brick = new(0.9f, 0.42f, 0.45f);

    private static readonly Material Clay = new("clay") { Colour = new(0.42f, 0.13f, 0.08f, 1), Roughness = 0.9f };
    private static readonly Material Pale = new("pale clay") { Colour = new(0.5f, 0.2f, 0.13f, 1), Roughness = 0.9f };
    private static readonly Material Stone = new("column") { Colour = new(0.3f, 0.29f, 0.27f, 1), Roughness = 0.8f };
    private static readonly Surface Rough = new("brick", 0.8f);

    /// <summary>Whoever knocks out a brick gets those that rest on it as well.</summary>
    public static IEnumerable<SceneObject> Wall(Vector3 at)
    {
        var wall = new DestructibleFragment[Rows, Columns];
        for (int row = Rows - 1; row >= 0; row--)
            for (int i = 0; i < Columns; i++)
            {
                // Each second row is half a brick aside, so a brick carries two.
                int aside = row % 2 == 0 ? -1 : 1;
                DestructibleFragment[] above = row == Rows - 1 ? [] : i + aside is >= 0 and < Columns
                    ? [wall[row + 1, i], wall[row + 1, i + aside]] : [wall[row + 1, i]];
                wall[row, i] = new DestructibleFragment { fragmentsToDrop = above, groundHitAudios = [.. Sounds.WoodKnocks] };
                var brick = new SceneObject("brick", new MeshView(Shapes.Box(Brick - new Vector3(0.02f), (row + i) % 3 == 0 ? Pale : Clay)),
                    new BoxCollider { Size = Brick - new Vector3(0.02f), Surface = Rough }, new RigidBody { Mass = 3, IsKinematic = true }, wall[row, i],
                    new BreakOnHitLayer
                    {
                        desiredBreakLayerMask = Layers.Mask(Layers.PropsLayer, Layers.EnemyRole, Layers.PlayerRole), minVelocityForDamage = 6,
                    })
                {
                    LocalPosition = at + new Vector3((i + row % 2 * 0.5f) * Brick.X, (row + 0.5f) * Brick.Y, 0), Layer = Layers.Scene,
                };
                if (row == 0) brick.Add(new NavObstacle { HalfSize = new(Brick.X / 2, Brick.Z / 2) });
                yield return brick;
            }
    }

    /// <summary>It bursts, too, when only its column is struck.</summary>
    public static IEnumerable<SceneObject> PigOnColumn(Vector3 at)
    {
        const float High = 2.4f;
        var pig = Model.Load("things/PiggyBank.glb").Build();
        pig.Name = "pig";
        pig.LocalPosition = at.AddY(High);
        foreach (var part in pig.Children) part.Layer = Layers.Scene;
        var pieces = new Pieces(pig, 3, Stuff.Glass);
        pig.Add(new RigidBody { IsKinematic = true });
        pig.Add(new ExploderObject { eforce = pieces.Push }).onExplodeHandler += () =>
        {
            for (int i = 0; i < Savings; i++)
                Conduit.Spawn(Toys.Coin, pig.Position + new Vector3(Chance.Range(-0.2f, 0.2f), 0.1f * (i + 1), Chance.Range(-0.2f, 0.2f)), Quaternion.Identity);
        };
        pig.Add(new DestructibleObject { explodeAudios = [.. Stuff.Glass.Breaks] });
        pig.Add(new DamageOnHitBase { minVelocityForDamage = 4, minVelocityForSound = Heard, nonBreakableHitSound = Stuff.Glass.Knocks });
        yield return pig;
        yield return new SceneObject("column", new MeshView(Shapes.Turned(Stone, 24, (0, 0.5f), (High - 0.1f, 0.38f), (High, 0.45f), (High, 0))),
            new CylinderCollider { Radius = 0.45f, Height = High, Center = new(0, High / 2, 0) },
                new DamageableReceiver { targetDestructibleObj = pig },
                new DamageOnHitBase { minVelocityForDamage = 6, minVelocityForSound = Heard, nonBreakableHitSound = Sounds.WoodKnocks })
        {
            LocalPosition = at, Layer = Layers.Scene,
        };
    }
}
