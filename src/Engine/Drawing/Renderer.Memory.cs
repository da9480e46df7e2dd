namespace LastOrders.Engine;

/// <summary>What lies on the graphics card: sent while the screen is still dark, and given back when its place is left.</summary>
public sealed partial class Renderer
{
    private int prepared; // number of the newest view that is there
    private int place;

    /// <summary>For whoever wants to see that nothing piles up.</summary>
    public string Holdings => $"{scenery.Count} meshes, {textures.Count} textures, {pages.Count} pages of pictures";

    private void Prepare(World world)
    {
        if (place != world.Views.Place) LetGo(world);
        place = world.Views.Place;

        int newest = prepared;
        foreach (var view in world.Views.Shown)
        {
            if (view.Id <= prepared) continue;
            scenery.Prepare(view);
            newest = Math.Max(newest, view.Id);
        }
        if (newest > prepared) scenery.Tidy();
        prepared = newest;
    }

    /// <summary>Whatever the new place shows, too, stays.</summary>
    private void LetGo(World world)
    {
        HashSet<Mesh> meshes = [BodyShadows.Egg];
        HashSet<Picture> shown = [SpriteSheet.Picture, LightStore.Even];
        void Add(Picture? picture)
        {
            if (picture is not null) shown.Add(picture);
        }

        foreach (var view in world.Views.Shown)
        {
            if (view.Mesh is { } mesh) meshes.Add(mesh);
            foreach (var material in view.Materials) Add(material.Picture);
        }
        foreach (var panel in world.Views.Panels) Add((panel as PictureView)?.picture);
        Add(world.Views.Light?.Map);
        Add(world.Views.Light?.Layers);
        scenery.Keep(meshes);
        textures.Keep(shown);
        pages.Keep(shown);
    }
}
