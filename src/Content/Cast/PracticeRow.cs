namespace LastOrders.Content;

/// <summary>People in a row before the player, to be struck, dragged and tuned; every other one has his fists up.</summary>
internal static class PracticeRow
{
    private const float Apart = 3, Away = 9;
    private static readonly string[] People = ["Otis", "Mia", "Gus", "Benny", "Dolores", "Axel"];

    /// <param name="start">Where the player begins. It looks backwards, as all of these points do.</param>
    public static IEnumerable<SceneObject> Build(SceneObject start)
    {
        for (int i = 0; i < People.Length; i++)
        {
            var figure = Figure.Build<PracticeFigure>(People[i]);
            figure.isOnGuard = i % 2 == 1;
            OwnHats.PutOn(figure, People[i]);
            figure.Object.Add(new DragBodies());
            figure.Object.Add(new ActionEditor());
            figure.Object.Root.SetPose(start.ToWorld(new((i - 2.5f) * Apart, 0, -Away)), start.Rotation);
            yield return figure.Object.Root;
        }
        yield return new SceneObject("FigureTools", new FigureTools());
    }
}
