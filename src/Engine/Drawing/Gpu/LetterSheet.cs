using Silk.NET.OpenGL;

namespace LastOrders.Engine;

/// <summary>The letters of a typeface on the graphics card, sent again whenever there are new ones.</summary>
internal sealed class LetterSheet(Typeface face) : IDisposable
{
    private readonly uint texture = Gpu.Gl.GenTexture();
    private int sent = -1;

    public void Bind(Unit unit)
    {
        Gpu.Bind(unit, TextureTarget.Texture2D, texture);
        if (sent == face.Version) return;
        sent = face.Version;
        var gl = Gpu.Gl;
        gl.TexImage2D<byte>(TextureTarget.Texture2D, 0, InternalFormat.R8, Typeface.SheetSize, Typeface.SheetSize, 0,
            PixelFormat.Red, PixelType.UnsignedByte, face.Sheet);
        gl.GenerateMipmap(TextureTarget.Texture2D);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureMinFilter, (int)GLEnum.LinearMipmapLinear);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureMaxLevel, 3);
    }

    public void Dispose() => Gpu.Gl.DeleteTexture(texture);
}
