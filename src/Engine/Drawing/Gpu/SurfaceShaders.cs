namespace LastOrders.Engine;

internal enum SurfaceKind { Room, Thing, Person, Glass }

/// <summary>The shaders of everything that has a mesh. Each is compiled when it is first needed.</summary>
internal sealed class SurfaceShaders(Quality quality) : IDisposable
{
    private readonly Dictionary<(SurfaceKind, bool, bool), Shader> known = [];

    /// <summary>Draws for a screen in the world: few pixels, seen from afar. Light is all they need.</summary>
    public bool IsSmall { get; set; }

    /// <summary>The place has lamps that can be switched.</summary>
    public bool HasLayers { get; set; }

    public void Use(SurfaceKind surface)
    {
        var wanted = (surface, IsSmall, HasLayers && surface == SurfaceKind.Room);
        if (!known.TryGetValue(wanted, out var shader)) known[wanted] = shader = new Shader("surface.vert", "surface.frag", [.. Defines(surface)]);
        shader.Use();
    }

    public void Dispose()
    {
        foreach (var shader in known.Values) shader.Dispose();
    }

    private IEnumerable<string> Defines(SurfaceKind surface)
    {
        if (surface == SurfaceKind.Room) yield return "BAKED";
        if (surface == SurfaceKind.Room && HasLayers) yield return "LAYERS";
        if (surface == SurfaceKind.Person) yield return "SKIN";
        if (surface == SurfaceKind.Glass) yield return "GLASS";
        if (IsSmall) yield break;
        yield return "STEADY";
        yield return "POLISH";
        if (surface is SurfaceKind.Room or SurfaceKind.Thing) yield return "SHADOWS";
        if (quality == Quality.Low) yield break;
        yield return "LAMPS";
        if (surface == SurfaceKind.Room) yield return "LAMP_SHADOWS";
    }
}
