using Silk.NET.OpenGL;

namespace LastOrders.Engine;

/// <summary>The baked light of the present place on the graphics card. A place without any gets an even, soft light.</summary>
internal sealed class LightStore(Textures textures) : IDisposable
{
    public static readonly Picture Even = new("even light", 1, 1, [128, 128, 128, 255]);
    private readonly float[] levels = new float[Limits.Groups];
    private PlaceLight? shown;
    private uint map, layers, probes;
    private Probes? mixed;

    /// <summary>Some lamps can be switched.</summary>
    public bool HasLayers => layers != 0;

    /// <summary>As bright as the lamps are now.</summary>
    public Probes Probes { get; private set; } = Probes.Even;

    public void Show(PlaceLight? light)
    {
        bool isNew = probes == 0 || shown != light;
        if (!isNew && !LevelsChanged(light)) return;
        if (isNew)
        {
            shown = light;
            map = textures.OfData(light?.Map ?? Even);
            layers = light?.Layers is { } picture ? textures.OfData(picture) : 0;
            LevelsChanged(light);
        }
        var always = light?.Probes ?? Probes.Even;
        Probes = HasLayers ? mixed = always.With(light!.groups, mixed) : always;
        Send();
    }

    public void Bind()
    {
        Gpu.Bind(Unit.LightMap, TextureTarget.Texture2D, map);
        Gpu.Bind(Unit.Probes, TextureTarget.Texture3D, probes);
        if (HasLayers) Gpu.Bind(Unit.Layers, TextureTarget.Texture2D, layers);
    }

    public void Dispose() => Gpu.Gl.DeleteTexture(probes);

    private bool LevelsChanged(PlaceLight? light)
    {
        bool changed = false;
        for (int i = 0; i < Math.Min(light?.groups.Length ?? 0, levels.Length); i++)
        {
            changed |= levels[i] != light!.groups[i].Level;
            levels[i] = light.groups[i].Level;
        }
        return changed;
    }

    private void Send()
    {
        var gl = Gpu.Gl;
        if (probes == 0) probes = gl.GenTexture();
        Gpu.Bind(Unit.Probes, TextureTarget.Texture3D, probes);
        gl.PixelStore(PixelStoreParameter.UnpackAlignment, 2);
        gl.TexImage3D<Half>(TextureTarget.Texture3D, 0, InternalFormat.Rgb16f, (uint)Probes.X, (uint)Probes.Y, (uint)Probes.Z * 6, 0,
            PixelFormat.Rgb, PixelType.HalfFloat, Probes.Colours);
        gl.PixelStore(PixelStoreParameter.UnpackAlignment, 4);
        gl.TexParameter(TextureTarget.Texture3D, TextureParameterName.TextureMinFilter, (int)GLEnum.Linear);
        gl.TexParameter(TextureTarget.Texture3D, TextureParameterName.TextureWrapS, (int)GLEnum.ClampToEdge);
        gl.TexParameter(TextureTarget.Texture3D, TextureParameterName.TextureWrapT, (int)GLEnum.ClampToEdge);
        gl.TexParameter(TextureTarget.Texture3D, TextureParameterName.TextureWrapR, (int)GLEnum.ClampToEdge);
    }
}
