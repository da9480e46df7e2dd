namespace LastOrders;

/// <summary>What legs do by themselves when something stands in the way.</summary>
public sealed partial class DesktopDevice
{
    private const float Feeler = 0.8f, HeadRoom = 0.3f; // units: what is so near ahead stops the player, and what his head needs to each side

    /// <summary>Whoever walks at least this obliquely slides along; straight against a wall he stops.</summary>
    private const float Oblique = 0.4f;

    /// <summary>A post or the edge of an open door no farther aside than this is gone round.</summary>
    private const float Shoulder = 1;

    private const float Behind = 0.37f, Stooped = 0.35f; // units from below the player's eyes to his trunk, and what it is more when he looks at his feet
    private const float Turns = 0.6f, Squeezes = 0.5f; // room that it needs: the player still gets through where it is narrow

    private readonly DeskStep feet = new();

    /// <summary>How far the player still goes towards what he strikes or takes, within the play area.</summary>
    internal Vector3 StepLeft => Inwards(feet.Left);

    /// <summary>Seconds until then.</summary>
    internal float StepTakes => feet.Seconds;

    /// <summary>A blow throws the player back, by so many units; but nobody loses by it what his hand is already on its way to.</summary>
    private void Stagger(Vector3 way, float far)
    {
        const float Takes = 0.12f; // seconds
        if (PlayerBip.Local is { isFallDown: false } && left.Wanted is null && right.Wanted is null) feet.Begin(way, far, Takes);
    }

    /// <summary>A cart that is taken by its front turns round, and then something may stand before it: the player steps back to its handle.</summary>
    private void StandBehindCarts()
    {
        const float Under = 0.3f, Usual = 1.4f, Takes = 0.25f; // units ahead of the player's eyes, and seconds
        if (feet.Seconds > 0 || left is { Rolls: false } && right is { Rolls: false }) return;
        var hand = right.Rolls ? right : left;
        if (hand.GripOf(hand.Held!) is not { } handle) return;
        float ahead = Vector3.Dot(handle.Position - ToWorld(Head.Eye), Area!.Forward) / Size;
        if (ahead < Under) feet.Begin(-Area.Forward, (Usual - ahead) * Size, Takes);
    }

    /// <summary>Below the player's trunk, however far he leans.</summary>
    private Vector3 Stand => Area!.Position with { Y = GameGlobeData.planeLevel }
        - Area.Forward * ((Behind + Stooped * MathF.Sin(Math.Max(0, -Head.Pitch))) * Size);

    /// <summary>
    /// The player's eyes are over a table's edge, his trunk is before it. Whoever turns round there makes room for it, or he would stand inside.
    /// </summary>
    /// <param name="way">By which it has just moved.</param>
    private void TurnOnTheSpot(Vector3 way) => Area!.Position += OutOfTables(way, Turns);

    /// <summary>Walking backwards the player doesn't end in a table, either; where there is a wall, his eyes stop him.</summary>
    private void WatchHisBack(Vector3 way)
    {
        var aside = OutOfTables(way, Squeezes);
        if (aside == default || Physics.Ray(CameraRigs.cameraTransform!.Position, -aside, Behind + Turns, out _, Layers.Walls)) return;
        Area!.Position += aside;
    }

    private Vector3 OutOfTables(Vector3 way, float room) =>
        PlayerBip.Local is { isFallDown: false } && Stand is var there ? NavMesh.Slide(there - way, there, room) - there : default;

    private static Vector2 AlongWhatStops(Vector2 stick)
    {
        if (stick == default) return stick;
        if (GameManager.instance.OrNull()?.PlayArea is not { } area || CameraRigs.cameraTransform.OrNull() is not { } head) return stick;
        var view = Yaw.Turn(Yaw.Of(head.Forward));
        var way = Vector3.Transform(Vector3.Normalize(new(stick.X, 0, stick.Y)), view);
        if (area.IsWayFree(way) || area.IsHeldBack(way)) return stick;

        var floor = head.Position with { Y = GameGlobeData.planeLevel };
        var normal = Physics.Ray(head.Position, way, Feeler, out var wall, area.movementMask) ? wall.Normal
            : NavMesh.Ray(floor, floor + way * Feeler, out var edge, HeadRoom) ? edge.Normal : -way;
        var along = (way - normal * Vector3.Dot(way, normal)) with { Y = 0 };
        if (along.Length() < Oblique) along = RoundTheEdge(area, head.Position, way);
        if (along == default || !area.IsWayFree(Vector3.Normalize(along))) return stick;
        var aside = Vector3.Transform(Vector3.Normalize(along), Quaternion.Conjugate(view));
        return new(aside.X, aside.Z);
    }

    /// <summary>The side on which there is a way past; none before a wall.</summary>
    private static Vector3 RoundTheEdge(PlayArea area, Vector3 head, Vector3 way)
    {
        var right = Vector3.Cross(Vector3.UnitY, way);
        for (float aside = Shoulder / 2; aside <= Shoulder; aside += Shoulder / 2)
            foreach (var side in (ReadOnlySpan<Vector3>)[right, -right])
            {
                var beside = head + side * aside;
                if (!Physics.Ray(beside, way, Feeler + Shoulder, out _, area.movementMask) && area.NavMeshRaycast(beside + way * (Feeler + Shoulder)))
                    return side;
            }
        return default;
    }
}
