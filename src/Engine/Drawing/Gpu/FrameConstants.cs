using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace LastOrders.Engine;

/// <summary>What every shader knows of one camera's picture. Mirrors the block in frame.glsl, name by name.</summary>
[StructLayout(LayoutKind.Sequential)]
internal struct FrameConstants
{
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
    public GroupRow GroupColour;
    public ConeRow ConePlace;
    public ConeRow ConeWay;
    public ConeRow ConeColour;

    [InlineArray(Limits.Lamps)]
    public struct LampRow
    {
        private Vector4 first;
    }

    [InlineArray(Limits.Shadows)]
    public struct ShadowPlaces
    {
        private Vector4 first;
    }

    [InlineArray(Limits.Shadows)]
    public struct ShadowClips
    {
        private Matrix4x4 first;
    }

    [InlineArray(Limits.Groups)]
    public struct GroupRow
    {
        private Vector4 first;
    }

    [InlineArray(Limits.Cones)]
    public struct ConeRow
    {
        private Vector4 first;
    }
}
