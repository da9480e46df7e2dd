using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace LastOrders.Engine;

/// <summary>What every shader knows of one camera's picture. Mirrors the block in frame.glsl, name by name.</summary>
[StructLayout(LayoutKind.Sequential)]
internal struct FrameConstants
{
    public const int MostLamps = 8;
    public const int MostShadows = 4;

    public Matrix4x4 ToClip;
    public Vector4 Eye;
    public Vector4 Fog;
    public Vector4 ProbeStart;
    public Vector4 ProbeStep;
    public Vector4 ProbeCount;
    public Vector4 Ground;
    public Vector4 Counts;
    public LampRow LampPlace;
    public LampRow LampColour;
    public LampRow LampAlong;
    public ShadowPlaces ShadowPlace;
    public ShadowClips ShadowToClip;

    [InlineArray(MostLamps)]
    public struct LampRow
    {
        private Vector4 first;
    }

    [InlineArray(MostShadows)]
    public struct ShadowPlaces
    {
        private Vector4 first;
    }

    [InlineArray(MostShadows)]
    public struct ShadowClips
    {
        private Matrix4x4 first;
    }
}
