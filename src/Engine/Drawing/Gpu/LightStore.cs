using Silk.NET.OpenGL;

namespace LastOrders.Engine;

/// <summary>The baked light of the present place on the graphics card. A place without any gets an even, soft light.</summary>
internal sealed class LightStore : IDisposable
{
    private static readonly Picture Even = new("even light", 1, 1, [128, 128, 128, 255]);
    private readonly Textures textures;
    private string? file;
    private uint probes;

    public LightStore(Textures textures) => this.textures = textures;

    public uint Map { get; private set; }
    public Probes Probes { get; private set; } = Probes.Even;

    public void Show(PlaceLight? light)
    {
        string wanted = light?.file ?? "";
        if (file == wanted) return;
        file = wanted;
        Probes = light?.Probes ?? Probes.Even;
        Map = textures.OfData(light?.Map ?? Even);
        Send();
    }

    public void Bind()
    {
        Gpu.Bind(1, TextureTarget.Texture2D, Map);
        Gpu.Bind(2, TextureTarget.Texture3D, probes);
    }

    public void Dispose() => Gpu.Gl.DeleteTexture(probes);

    private void Send()
    {
        var gl = Gpu.Gl;
        if (probes != 0) gl.DeleteTexture(probes);
        probes = gl.GenTexture();
        gl.BindTexture(TextureTarget.Texture3D, probes);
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
