namespace LastOrders.Content;

/// <summary>The boards of a place: the one that comes down with the night's figures, and those that speak in chalk.</summary>
internal static class Boards
{
    private static readonly Vector4 Chalk = new(0.86f, 0.84f, 0.78f, 1), Warm = new(1, 0.72f, 0.35f, 1), Yellow = new(1, 0.78f, 0.12f, 1),
        Slate = new(0.020f, 0.024f, 0.021f, 1);

    /// <summary>Letters a board that hangs where it is read, and pulls it up out of sight until the end.</summary>
    /// <param name="size">Width and height of the writing surface.</param>
    /// <returns>What holds the board; shown and hidden with it.</returns>
    public static SceneObject ScoreBoard(SceneObject board, Vector2 size, ScoreManager scores, float hiddenAbove = 12)
    {
        var holder = new SceneObject("ScoreMenu") { LocalPosition = board.Position, LocalRotation = board.Rotation };
        board.SetParent(holder, keepWorldPose: false);
        (board.LocalPosition, board.LocalRotation) = (new(0, hiddenAbove, 0), Quaternion.Identity);

        const float Lines = 12.5f, Margin = 0.035f; // the frame stands out before the slate: whoever looks from aside or above sees less of its edges
        float line = size.Y / Lines, column = size.X * (1 - 2 * Margin) / 3;
        var covers = board.Add(new SceneObject("slate", new PictureView { size = size, colour = Slate, onTop = true }) { LocalPosition = new(0, 0, -0.17f) });
        covers.SetActive(false);
        scores.ScoreMenu = holder;
        scores.Scoreboard.Add(board.Add(new ScoreboardController
        {
            scrollSpeed = 0.2f, size = size, slate = covers,
            verdict = Text(1, 0.3f, Yellow, 2.3f, width: 2.8f, headline: true),
            newPrize = Text(1, 2.5f, Yellow, width: 2.8f),
            thisBarTitle = Text(0, 3.45f, Warm, 1.1f, headline: true),
            gameKOsLabel = Text(0, 4.5f, Chalk),
            gameHitsLabel = Text(0, 5.35f, Chalk),
            gameTimeLabel = Text(0, 6.2f, Chalk),
            allTimeTitle = Text(1, 3.45f, Warm, 1.1f, headline: true),
            AllTimeKOsLabel = Text(1, 4.5f, Chalk),
            AllTimeHitsLabel = Text(1, 5.35f, Chalk),
            TotalBarsConqueredLabel = Text(1, 6.2f, Chalk),
            discoveriesTitle = Text(2, 3.45f, Warm, 1.1f, headline: true),
            newDiscoverables = Text(2, 4.5f, Yellow, 0.8f, lines: 1.5f),
            Discoverables = Text(2, 6f, Chalk, 0.7f, lines: 1.2f),
            Score = Text(1, 7.15f, Warm, 1.15f, width: 2.8f),
            sum = Text(1, 8.05f, Warm, 0.92f, width: 2.8f),
            VictoryText = Text(1, 9.05f, Chalk, 1, lines: 2.6f, width: 2.8f),
        }));
        return holder;

        // From the upper edge of its first line.
        TextView Text(int x, float y, Vector4 colour, float scale = 1, float lines = 1, float width = 0.95f, bool headline = false)
        {
            float tall = line * Math.Max(lines, scale);
            var text = new TextView { height = line * 0.85f * scale, size = new(column * width, tall), colour = colour, isHeadline = headline };
            var place = board.Add(new SceneObject("text", text) { LocalPosition = new((x - 1) * column, size.Y / 2 - line * y - tall / 2, -0.2f) });
            if (colour == Yellow) place.Add(new ColorCurve { c1 = Yellow });
            return text;
        }
    }

    /// <summary>A slate on which messages to the player appear.</summary>
    /// <param name="atRest">What stands there otherwise.</param>
    public static SceneObject ChalkLine(SceneObject place, Vector2 size, string atRest)
    {
        var text = new TextView { size = size * 0.93f, height = size.Y / 3.2f, colour = Chalk };
        return new SceneObject("ChalkBoard", text, new ChalkBoard { text = text, atRest = atRest })
        {
            LocalPosition = place.Position, LocalRotation = place.Rotation,
        };
    }
}
