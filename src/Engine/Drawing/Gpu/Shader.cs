using Silk.NET.OpenGL;

namespace LastOrders.Engine;

/// <summary>A compiled pair of shaders. Branches are compiled out by <c>#define</c>: software renderers pay for every "if".</summary>
internal sealed class Shader : IDisposable
{
    /// <summary>Attributes lie at the same place in every shader.</summary>
    private static readonly string[] Attributes =
    [
        "aPosition", "aNormal", "aUv", "aLightUv", "aColour", "aJoints", "aWeights", "aSlot", "aRow0", "aRow1", "aRow2", "aHighlight",
    ];

    private static readonly string[] Blocks = ["Frame", "Palette", "Bones"];

    private readonly uint program;
    private readonly Dictionary<string, int> places = [];

    public Shader(string vertex, string fragment, params ReadOnlySpan<string> defines)
    {
        var gl = Gpu.Gl;
        string head = "#version 330 core\n" + Limits.Defines + string.Concat(defines.ToArray().Select(d => $"#define {d}\n")) + Read("frame.glsl");
        program = gl.CreateProgram();
        uint first = Compile(ShaderType.VertexShader, head, vertex), second = Compile(ShaderType.FragmentShader, head, fragment);
        gl.AttachShader(program, first);
        gl.AttachShader(program, second);
        for (uint i = 0; i < Attributes.Length; i++) gl.BindAttribLocation(program, i, Attributes[i]);
        gl.LinkProgram(program);
        if (gl.GetProgram(program, ProgramPropertyARB.LinkStatus) == 0)
            throw new InvalidOperationException($"{vertex} and {fragment} don't fit: {gl.GetProgramInfoLog(program)}");
        gl.DeleteShader(first);
        gl.DeleteShader(second);

        gl.UseProgram(program);
        for (uint i = 0; i < Blocks.Length; i++)
            if (gl.GetUniformBlockIndex(program, Blocks[i]) is var block and not uint.MaxValue) gl.UniformBlockBinding(program, block, i);
        foreach (var unit in Enum.GetValues<Unit>())
            if (Place("u" + unit) is var place and >= 0) gl.Uniform1(place, (int)unit);
    }

    public void Use() => Gpu.Gl.UseProgram(program);
    public void Set(string name, float value) => Gpu.Gl.Uniform1(Place(name), value);
    public void Set(string name, Vector2 value) => Gpu.Gl.Uniform2(Place(name), value);
    public void Set(string name, Vector4 value) => Gpu.Gl.Uniform4(Place(name), value);
    public unsafe void Set(string name, Matrix4x4 value) => Gpu.Gl.UniformMatrix4(Place(name), 1, false, (float*)&value);
    public void Dispose() => Gpu.Gl.DeleteProgram(program);

    private int Place(string name)
    {
        if (!places.TryGetValue(name, out int place)) places[name] = place = Gpu.Gl.GetUniformLocation(program, name);
        return place;
    }

    private static uint Compile(ShaderType kind, string head, string file)
    {
        var gl = Gpu.Gl;
        uint shader = gl.CreateShader(kind);
        gl.ShaderSource(shader, head + "#line 1\n" + Read(file));
        gl.CompileShader(shader);
        return gl.GetShader(shader, ShaderParameterName.CompileStatus) != 0 ? shader
            : throw new InvalidOperationException($"{file}: {gl.GetShaderInfoLog(shader)}");
    }

    private static string Read(string file)
    {
        using var stream = typeof(Shader).Assembly.GetManifestResourceStream("Shaders/" + file)
            ?? throw new FileNotFoundException($"The shader '{file}' isn't built into the program.");
        return new StreamReader(stream).ReadToEnd();
    }
}

internal enum SurfaceKind { Room, SmoothRoom, Thing, Person, Glass, Things, GlassThings }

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
        if (IsSmall && surface == SurfaceKind.SmoothRoom) surface = SurfaceKind.Room;
        var wanted = (surface, IsSmall, HasLayers && IsRoom(surface));
        if (!known.TryGetValue(wanted, out var shader)) known[wanted] = shader = new Shader("surface.vert", "surface.frag", [.. Defines(surface)]);
        shader.Use();
    }

    public void Dispose()
    {
        foreach (var shader in known.Values) shader.Dispose();
    }

    private IEnumerable<string> Defines(SurfaceKind surface)
    {
        if (IsRoom(surface)) yield return "BAKED";
        if (IsRoom(surface) && HasLayers) yield return "LAYERS";
        if (surface == SurfaceKind.Person) yield return "SKIN";
        if (surface is SurfaceKind.Glass or SurfaceKind.GlassThings) yield return "GLASS";
        if (surface is SurfaceKind.Things or SurfaceKind.GlassThings) yield return "TOGETHER";
        if (IsSmall) yield break;
        yield return "STEADY";
        yield return "POLISH";
        if (surface == SurfaceKind.SmoothRoom) yield return "MIRROR";
        if (surface is SurfaceKind.Room or SurfaceKind.SmoothRoom or SurfaceKind.Thing or SurfaceKind.Things) yield return "SHADOWS";
        if (quality == Quality.Low) yield break;
        yield return "LAMPS";
        if (IsRoom(surface)) yield return "LAMP_SHADOWS";
    }

    private static bool IsRoom(SurfaceKind surface) => surface is SurfaceKind.Room or SurfaceKind.SmoothRoom;
}

/// <summary>How much the shaders have room for. They get these figures by name (MOST_LAMPS…), so they stand here alone.</summary>
internal static class Limits
{
    /// <summary>Lamps that give highlights.</summary>
    public const int Lamps = 8;

    /// <summary>Lamps in whose light people throw shadows.</summary>
    public const int Shadows = 3;

    /// <summary>Groups of baked lamps that can be switched: one for each channel of a picture.</summary>
    public const int Groups = 4;

    /// <summary>Lights that move.</summary>
    public const int Cones = 4;

    /// <summary>Of one mesh.</summary>
    public const int Materials = 24, Bones = 64;

    /// <summary>Things drawn with one call, and their materials. Every card has room for as many, and a byte names them.</summary>
    public const int Together = 256;

    public static readonly string Defines = $"""
        #define MOST_LAMPS {Lamps}
        #define MOST_SHADOWS {Shadows}
        #define MOST_GROUPS {Groups}
        #define MOST_CONES {Cones}
        #define MOST_MATERIALS {Together}
        #define MOST_BONES {Bones}
        #define MOST_TOGETHER {Together}

        """;
}
