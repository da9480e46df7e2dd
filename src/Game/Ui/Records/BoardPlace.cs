namespace LastOrders;

/// <summary>Where the night's boards come down: right before the player, with nothing and nobody between them and him.</summary>
internal sealed class BoardPlace(ScoreManager scores)
{
    private const float FullSize = 6.2f, Wanted = 3, Near = 2, Nearest = 0.4f; // units from the eye; how large it looks stays the same
    private const float BoardHalf = 4, BoardTall = 2.2f, LampHalf = 0.8f, Elbows = 1.3f, Shoulders = 0.9f; // units, of a board of full size
    private const float LooksDown = -1.2f; // units
    private const float Lowest = -2.6f, Highest = 0.3f, Level = 0.15f; // slopes
    private const float Aslant = 1.2f; // of its full distance, when it hangs far below
    private const int Fine = 4; // looks to each side of its middle: between two a corner of something could come through
    private static readonly float[] Asides = [0, 0.12f, -0.12f, 0.24f, -0.24f]; // radians: farther, and it would be cut off and seen askew

    /// <summary>Each player's board comes down where he looks: before whatever stands there, and the smaller the nearer that is.</summary>
    /// <param name="least">Room that it needs; where there is less, it stays where it was.</param>
    public bool HangInSight(float least = float.MinValue)
    {
        if (scores.ScoreMenu.OrNull() is not { } menu || Camera.Main.OrNull()?.Object is not { } eye) return false;
        bool lies = PlayerBip.Local is { isFallDown: true }; // then the player looks down at himself
        var from = eye.Position;
        Quaternion? facing = null; // of a board that is seen from high above
        float ahead = Yaw.Of(eye.Forward), best = least - 0.4f, above = lies ? LooksDown : 0.2f;
        if (lies && GameManager.instance!.KnockOut.ownFall is { } fall)
        {
            var way = fall.MakeRoomForTheBoard() - fall.Eye;
            (from, ahead) = (fall.Eye, Yaw.Of(fall.Sight - fall.Eye));
            above = way.Y / (way with { Y = 0 }).Length() * FullSize;
            facing = Rotations.Facing(Vector3.Normalize(fall.SightAtLast - fall.Eye));
        }
        // the player often looks at whom he has beaten
        float slope = Math.Clamp(eye.Forward.Y / MathF.Max(0.1f, new Vector2(eye.Forward.X, eye.Forward.Z).Length()), Lowest, Highest);
        var reach = new Vector3(FullSize + BoardHalf);
        var drawn = new DrawnWalls(new(from - reach, from + reach), without: menu);
        foreach (float aside in Asides)
        {
            var turn = Yaw.Turn(ahead + aside);
            var middle = Vector3.Transform(lies ? new(0, above, FullSize) : new Vector3(0, above + slope * FullSize, FullSize).AtMost(Aslant * FullSize), turn);
            // whoever looks down at it sees a board, not a trapeze
            var leans = facing ?? (lies || MathF.Abs(slope) < Level ? turn : Rotations.Facing(middle));
            float room = RoomFor(from, middle, turn, leans, lies, drawn);
            if (room < best + 0.4f) continue;
            best = room;
            float size = Math.Max(room, Nearest) / FullSize;
            menu.SetPose(from + middle * size, leans);
            menu.LocalScale = new(size);
            if (room >= Near) return true;
        }
        return best >= least;
    }

    private const float Readable = 1, TimeToRead = 2, Blink = 0.2f; // units from the eye; real seconds

    /// <summary>
    /// Who wins with his nose on a wall, or lunges on past his board, would have its back. It comes down anew where he looks, until he has read it.
    /// </summary>
    public IEnumerator<Wait> StayInSight()
    {
        var looked = Vector3.Zero;
        bool isForSomebodyWhoLies = PlayerBip.Local is { isFallDown: true }; // and who gets up for it
        for (float read = 0; read < TimeToRead;)
        {
            yield return Wait.RealSeconds(Blink);
            if (scores is not { scoreMenuShown: true, ScoreMenu: { } menu } || !menu.Exists()) yield break;
            if (PlayerBip.Local is not { isFallDown: false } || Camera.Main.OrNull()?.Object is not { } eye) continue;
            bool isSteady = Vector3.Dot(looked, eye.Forward) > 0.99f;
            looked = eye.Forward;
            bool isBefore = menu.ToLocal(eye.Position).Z < 0 && Vector3.Dot(looked, MathLib.Direction(menu.Position - eye.Position)) > 0.7f;
            if (isBefore && !isForSomebodyWhoLies && menu.LocalScale.X * FullSize >= Readable)
                read += scores.Scoreboard.Exists(static board => board.Object.LocalPosition.Y > 0) ? 0 : Blink; // it is still on its way
            else if (isSteady && HangInSight(Readable))
            {
                isForSomebodyWhoLies = false;
                foreach (var board in scores.Scoreboard) scores.Run(board.ScrollAnew());
            }
        }
    }

    /// <summary>How far away it can hang with nothing before it.</summary>
    private static float RoomFor(Vector3 eye, Vector3 middle, Quaternion turn, Quaternion leans, bool lies, DrawnWalls drawn)
    {
        // A beam, a lamp's cord or a sign that hangs in the air has no body.
        float room = Math.Min(Wanted, FullSize * 0.9f * drawn.Before(eye, middle, Vector3.Transform(Vector3.UnitX * BoardHalf, leans),
            Vector3.Transform(Vector3.UnitY * BoardTall, leans)));
        for (int x = -Fine; x <= Fine; x++)
            for (int y = -Fine / 2; y <= Fine / 2; y++)
            {
                var way = middle + Vector3.Transform(new(x * BoardHalf / Fine, y * BoardTall / (Fine / 2), 0), leans);
                if (Physics.Ray(eye, way, way.Length(), out var wall, Layers.Mask(Layers.Scene, Layers.PropsLayer)))
                    room = Math.Min(room, FullSize * 0.9f * wall.Distance / way.Length());
            }
        foreach (var lamp in Scenes.FindAll<GlowCard>()) Spare(lamp.Object.Position, BoardHalf, BoardTall, LampHalf);
        foreach (var patron in GameManager.instance.OrNull()?.currentAliveEnemies ?? [])
        {
            if (!patron.Exists()) continue;
            Spare(patron.GetRootPosition(), BoardHalf, float.MaxValue, Elbows, Shoulders);
            Spare(patron.OriginalPosition, BoardHalf, float.MaxValue, Elbows, Shoulders); // the patron goes back there now
        }
        foreach (var bull in Scenes.FindAll<MechanicalBull>())
            Spare(bull.Object.Position, BoardHalf, float.MaxValue, MechanicalBull.Reach, MechanicalBull.Reach);
        foreach (var friend in GameManager.instance.OrNull()?.players ?? [])
            if (friend is { isNetworked: true } && friend.Exists()) Spare(friend.GetRootPosition(), BoardHalf, float.MaxValue, Elbows, Shoulders);
        return lies ? Math.Min(room, Near) : room; // people go home past him

        void Spare(Vector3 place, float wide, float tall, float half, float aside = 0)
        {
            var seen = Vector3.Transform(place - eye, Quaternion.Conjugate(turn));
            float size = seen.Z / FullSize;
            if (size > 0 && Math.Abs(seen.X) < wide * size + aside && Math.Abs(seen.Y) < tall * size) room = Math.Min(room, seen.Z - half);
        }
    }
}
