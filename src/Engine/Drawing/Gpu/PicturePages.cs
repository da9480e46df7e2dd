namespace LastOrders.Engine;

/// <summary>
/// The pictures of people and things, on a few pages. Whatever shares a mesh has all of its pictures on one page, so it is
/// drawn with one call, whatever its materials.
/// </summary>
internal sealed class PicturePages(int side) : IDisposable
{
    private readonly List<PicturePage> pages = [];

    public int Count => pages.Count;

    /// <summary>A page that has them all. Pictures may change at any time, so this is asked for every picture of the game.</summary>
    /// <param name="last">Where they were found last time.</param>
    public PicturePage With(IReadOnlyList<Material> materials, PicturePage? last)
    {
        if (last is { IsGone: false } && last.Lacks(materials) == 0) return last;
        PicturePage? best = null;
        bool isPacked = PackedPicture.Side > 0 && !materials.Any(static material => material.Picture is { IsClear: true });
        foreach (var page in pages)
            if (page.IsPacked == isPacked && page.Lacks(materials) is var lacking && lacking <= page.Free && !(best?.Lacks(materials) <= lacking)) best = page;
        if (best is null) pages.Add(best = new PicturePage(side, isPacked));
        best.Add(materials);
        return best;
    }

    /// <summary>Gives back what isn't among these.</summary>
    public void Keep(HashSet<Picture> shown)
    {
        foreach (var page in pages)
        {
            page.Keep(shown);
            if (page.Free == PicturePage.Layers) page.Dispose();
        }
        pages.RemoveAll(static page => page.IsGone);
    }

    public void Dispose()
    {
        foreach (var page in pages) page.Dispose();
    }
}
