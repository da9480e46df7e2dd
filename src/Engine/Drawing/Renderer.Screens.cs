namespace LastOrders.Engine;

/// <summary>Screens that show what cameras see. What nobody looks at isn't drawn.</summary>
public sealed partial class Renderer
{
    private const float ScreenExposure = 2.2f; // a screen gives light, where walls only send it back

    /// <summary>Draws the one in sight that has waited longest: light only, and everybody in few triangles.</summary>
    private void DrawScreen(World world)
    {
        if (Longest(world) is not { into: { } picture } camera) return;
        picture.DrawnAt = world.RealNow;
        camera.Aspect = picture.Width / (float)picture.Height;
        camera.TellBeforeDraw();
        surfaces.IsSmall = scenery.IsSmall = true;

        var sight = SightOf(world, camera);
        Gather(world, sight, sight.ToClip, ScreenExposure);
        Begin(textures.TargetOf(picture), Fog(world.Views.Light));
        DrawSolid();

        surfaces.IsSmall = scenery.IsSmall = false;
        camera.TellAfterDraw();
    }

    private static Camera? Longest(World world)
    {
        Camera? longest = null;
        foreach (var camera in world.Views.Cameras)
        {
            if (camera.into is not { } picture || picture.SeenIn < world.Views.Picture - 1) continue;
            bool isDue = world.RealNow - picture.DrawnAt >= picture.pause;
            if (isDue && (longest is null || picture.DrawnAt < longest.into!.DrawnAt)) longest = camera;
        }
        return longest;
    }
}
