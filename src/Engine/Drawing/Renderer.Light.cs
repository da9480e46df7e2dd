namespace LastOrders.Engine;

/// <summary>What the shaders must know of a place's light.</summary>
public sealed partial class Renderer
{
    private readonly List<GlowCard> lamps = [];
    private readonly List<LightCone> cones = [];

    private int Write(in FrameConstants frame)
    {
        constants.Take<FrameConstants>(1, out int offset)[0] = frame;
        return offset;
    }

    private unsafe void BindFrame(int offset) => constants.Bind(0, offset, sizeof(FrameConstants));

    private static Vector3 Fog(PlaceLight? place) => place?.fog ?? new Vector3(0.02f);

    private FrameConstants Describe(World world, in Sight sight, float exposure)
    {
        var place = world.Views.Light;
        var probes = light.Probes;
        var frame = new FrameConstants
        {
            ToClip = sight.ToClip,
            Eye = new Vector4(sight.Eye, exposure * (place?.exposure ?? 1)),
            Fog = new Vector4(Fog(place), place?.fogDensity ?? 0.01f),
            ProbeStart = new Vector4(probes.Start, 0),
            ProbeStep = new Vector4(Vector3.One / probes.Step, 0),
            ProbeCount = new Vector4(probes.X, probes.Y, probes.Z, 0),
            Ground = ground.Area,
        };
        for (int i = 0; i < lampShadows?.Count; i++)
        {
            frame.ShadowPlace[i] = new Vector4(lampShadows.PlaceOf(i), 0);
            frame.ShadowToClip[i] = lampShadows.ToClip(i);
        }
        for (int i = 0; i < Math.Min(place?.groups.Length ?? 0, Limits.Groups); i++)
            frame.GroupColour[i] = new Vector4(place!.groups[i].Colour * place.groups[i].Level, 0);
        WriteLamps(world, sight.Eye, ref frame);
        WriteCones(world, sight.Eye, ref frame);
        frame.Counts = new Vector4(lamps.Count, lampShadows?.Count ?? 0, cones.Count, 0);
        return frame;
    }

    /// <summary>The lamps nearest to the viewer give highlights.</summary>
    private void WriteLamps(World world, Vector3 eye, ref FrameConstants frame)
    {
        Nearest.Choose(world.Views.Glows, eye, lamps, Limits.Lamps, static lamp => lamp.strength > 0);
        for (int i = 0; i < lamps.Count; i++)
        {
            var lamp = lamps[i];
            frame.LampPlace[i] = new Vector4(lamp.Object.Position, lamp.length / 2);
            frame.LampColour[i] = new Vector4(lamp.colour * lamp.strength * 2, 0);
            frame.LampAlong[i] = new Vector4(lamp.Object.Right, 0);
        }
    }

    private void WriteCones(World world, Vector3 eye, ref FrameConstants frame)
    {
        Nearest.Choose(world.Views.Cones, eye, cones, Limits.Cones, static cone => cone.strength > 0);
        for (int i = 0; i < cones.Count; i++)
        {
            var cone = cones[i];
            var (place, turn) = cone.Object.DrawnPose(world);
            const float Everywhere = -3; // no cosine is below that, not even the softened edge
            float edge = cone.angle >= 360 ? Everywhere : MathF.Cos(float.DegreesToRadians(cone.angle / 2));
            frame.ConePlace[i] = new Vector4(place, 1 / (cone.reach * cone.reach));
            frame.ConeWay[i] = new Vector4(Vector3.Transform(Vector3.UnitZ, turn), edge);
            frame.ConeColour[i] = new Vector4(cone.colour * cone.strength, 0);
        }
    }
}
