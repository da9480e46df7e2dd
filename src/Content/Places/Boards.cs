namespace LastOrders.Content;

/// <summary>The boards of a place: the one that comes down with the night's figures, and those that speak in chalk.</summary>
internal static class Boards
{
    private static readonly Vector4 Chalk = new(0.86f, 0.84f, 0.78f, 1), Warm = new(1, 0.72f, 0.35f, 1);

    /// <summary>Letters a board that hangs where it is read, and pulls it up out of sight until the end.</summary>
    /// <param name="size">Width and height of the writing surface.</param>
    /// <returns>What holds the board; shown and hidden with it.</returns>
    public static SceneObject ScoreBoard(SceneObject board, Vector2 size, ScoreManager scores, float hiddenAbove = 12)
    {
        var holder = new SceneObject("ScoreMenu") { LocalPosition = board.Position, LocalRotation = board.Rotation };
        board.SetParent(holder, keepWorldPose: false);
        (board.LocalPosition, board.LocalRotation) = (new(0, hiddenAbove, 0), Quaternion.Identity);

        float line = size.Y / 10, column = size.X / 3;
        scores.ScoreMenu = holder;
        scores.Scoreboard.Add(board.Add(new ScoreboardController
        {
            scrollSpeed = 0.2f,
            thisBarTitle = Text(0, 0, Warm, 1.2f, headline: true),
            gameHitsLabel = Text(0, 1.3f, Chalk),
            gameKOsLabel = Text(0, 2.3f, Chalk),
            gameTimeLabel = Text(0, 3.3f, Chalk),
            allTimeTitle = Text(1, 0, Warm, 1.2f, headline: true),
            AllTimeHitsLabel = Text(1, 1.3f, Chalk),
            AllTimeKOsLabel = Text(1, 2.3f, Chalk),
            TotalBarsConqueredLabel = Text(1, 3.3f, Chalk),
            discoveriesTitle = Text(2, 0, Warm, 1.2f, headline: true),
            Discoverables = Text(2, 2.4f, Chalk, 0.8f, lines: 4),
            Score = Text(1, 4.6f, Warm, 1.6f),
            VictoryText = Text(1, 7.2f, Chalk, 1.3f, lines: 5, width: 2.8f),
        }));
        return holder;

        TextView Text(int x, float y, Vector4 colour, float scale = 1, int lines = 1, float width = 0.95f, bool headline = false)
        {
            var text = new TextView { height = line * 0.8f * scale, size = new(column * width, line * lines), colour = colour, isHeadline = headline };
            board.Add(new SceneObject("text", text) { LocalPosition = new((x - 1) * column, size.Y / 2 - line * (y + 0.9f), -0.2f) });
            return text;
        }
    }

    /// <summary>A slate on which messages to the player appear.</summary>
    /// <param name="atRest">What stands there otherwise.</param>
    public static SceneObject ChalkLine(SceneObject place, Vector2 size, string atRest)
    {
        var text = new TextView { size = size, height = size.Y / 3.2f, colour = Chalk };
        return new SceneObject("ChalkBoard", text, new ChalkBoard { text = text, atRest = atRest }) { LocalPosition = place.Position, LocalRotation = place.Rotation };
    }
}
