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
