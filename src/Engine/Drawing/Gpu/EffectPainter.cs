namespace LastOrders.Engine;

/// <summary>Turns particles, marks, ribbons and the haze of lamps into sprites for one camera.</summary>
internal sealed class EffectPainter(SpriteBatch sprites)
{
    private const float Farthest = 40, Nearer = 0.002f, Above = 0.015f;

    private readonly Dictionary<SkinView, Matrix4x4[]> bones = [];
    private Vector3 eye, right, up;
    private float behind;
    private Probes light = Probes.Even;

    public void Paint(World world, Vector3 eye, Quaternion turn, Probes light)
    {
        (this.eye, this.light) = (eye, light);
        right = Vector3.Transform(Vector3.UnitX, turn);
        up = Vector3.Transform(Vector3.UnitY, turn);
        sprites.Clear();
        var views = world.Views;
        behind = 1000; // marks lie on something: all that is in the air is nearer
        bones.Clear();
        foreach (var mark in views.Marks.All) Paint(mark);
        foreach (var coat in views.Marks.Coats) Paint(coat, world);
        foreach (var system in views.Particles)
            if (!system.isLiquid) Paint(system, world.FrameBlend / World.FramesPerSecond);
        foreach (var line in views.Lines) Paint(line);
        foreach (var trail in views.Trails) Paint(trail, world);
        foreach (var glow in views.Glows) Paint(glow, world);
        foreach (var cone in views.Cones) Paint(cone, world);
    }

    private void Paint(in Mark mark)
    {
        if (mark.Left == 0) return;
        var lit = Rgb(mark.Colour) * light.On(mark.Point, mark.Normal);
        var (colour, strength) = (new Vector4(lit, 1), mark.Colour.W * mark.Left);
        if (mark.Pieces.Length == 0) Add(mark.Sprite, mark.Point + mark.Normal * Above, mark.Across, mark.Along, colour, strength, behind);
        var (low, high) = SpriteSheet.Area(mark.Sprite);
        for (int i = 0; i < mark.Pieces.Length; i += 4)
            sprites.Add(Corner(mark.Pieces[i]), Corner(mark.Pieces[i + 1]), Corner(mark.Pieces[i + 2]), Corner(mark.Pieces[i + 3]), behind);
        behind--;

        SpriteCorner Corner(in MarkCorner corner)
        {
            var way = eye - corner.Place; // raised towards the eye, it doesn't stand out beside a post
            return new(corner.Place + way * (Nearer + Above / MathF.Max(way.Length(), 0.1f)), low + (high - low) * (corner.Seen + Vector2.One) / 2,
                colour, strength);
        }
    }

    private void Paint(Coat coat, World world)
    {
        var (view, mark) = (coat.View, coat.Mark);
        if (view.IsDestroyed || !view.IsShown || !view.Enabled || !view.Object.IsActive || !view.IsVisible || mark.Left == 0 || coat.IsHidden) return;
        var places = coat.Place(world, person => BonesOf(world, person));
        if (Vector3.DistanceSquared(places[0], eye) > Farthest * Farthest) return;
        var (low, high) = SpriteSheet.Area(mark.Sprite);
        var facing = Vector3.Cross(places[coat.Quads[2]] - places[coat.Quads[0]], places[coat.Quads[1]] - places[coat.Quads[0]]);
        var lit = light.At(places[0], facing.LengthSquared() > 1e-12f ? Vector3.Normalize(facing) : Vector3.UnitY);
        float bright = Vector3.Dot(lit, new(0.3f, 0.5f, 0.2f));    // held back as on everything that isn't the room
        var colour = new Vector4(Rgb(mark.Colour) * Vector3.Lerp(new(bright), lit, 0.7f) * 1.1f / (1 + 0.9f * bright), 1);
        float strength = mark.Colour.W * mark.Left;
        for (int i = 0; i < coat.Quads.Length; i += 4)
            sprites.Add(Corner(i), Corner(i + 1), Corner(i + 2), Corner(i + 3), behind);
        behind--;

        SpriteCorner Corner(int at)
        {
            int corner = coat.Quads[at];
            return new(coat.PlaceOf(corner) + (eye - coat.PlaceOf(corner)) * Nearer, low + (high - low) * (coat.UvOf(corner) + Vector2.One) / 2, colour,
                strength);
        }
    }

    private Matrix4x4[] BonesOf(World world, SkinView person)
    {
        if (!bones.TryGetValue(person, out var known))
            bones[person] = known = [.. person.Bones.Select((bone, i) => person.Skin.Rest[i] * bone.DrawnMatrix(world))];
        return known;
    }

    /// <param name="ahead">Seconds since the last frame: particles fly on in between.</param>
    private void Paint(ParticleSystem system, float ahead)
    {
        var sprite = (Sprite)(int)system.shape;
        var lit = system.glows ? Vector3.One : light.At(system.Object.Position, Vector3.UnitY);
        foreach (ref readonly var particle in system.Particles)
        {
            float age = particle.Age / particle.Life;
            var colour = Vector4.Lerp(system.startColour, system.endColour, age);
            float size = particle.Size * (1 + (system.growth - 1) * age) / 2;
            var center = particle.Position + particle.Velocity * ahead;
            var (across, along) = Shape(system, particle, size);
            Add(sprite, center, across, along, new Vector4(Rgb(colour) * lit, system.glows ? 0 : 1), colour.W, Vector3.Distance(eye, center));
        }
    }

    /// <summary>Turned towards the viewer; sparks are drawn out along their flight.</summary>
    private (Vector3 Across, Vector3 Along) Shape(ParticleSystem system, in Particle particle, float size)
    {
        float length = system.stretch * particle.Velocity.Length() / 2;
        if (length > size)
        {
            var flight = Vector3.Normalize(particle.Velocity);
            var side = Vector3.Cross(flight, eye - particle.Position);
            if (side.LengthSquared() > 1e-6f) return (flight * length, Vector3.Normalize(side) * size);
        }
        var (sin, cos) = MathF.SinCos(particle.Turn);
        return ((right * cos + up * sin) * size, (right * -sin + up * cos) * size);
    }

    private void Paint(LineView line)
    {
        float clear = line.glows ? Clearness(line) : 1;
        if (clear <= 0) return;
        for (int i = 1; i < line.Points.Count; i++)
        {
            float from = (i - 1f) / (line.Points.Count - 1), to = i / (line.Points.Count - 1f);
            float Width(float way) => line.startWidth + (line.endWidth - line.startWidth) * way;
            float Strength(float way) => float.Lerp(line.startColour.W, line.endColour.W, way) * clear;
            Ribbon(line.Points[i - 1], line.Points[i], Width(from), Width(to), Vector4.Lerp(line.startColour, line.endColour, to), Strength(from), Strength(to),
                line.glows);
        }
    }

    /// <summary>Whoever stands in a sunbeam sees none of it: it would be a sheet with an edge before his eyes.</summary>
    private float Clearness(LineView line)
    {
        float nearest = float.MaxValue, width = MathF.Max(line.startWidth, line.endWidth);
        for (int i = 1; i < line.Points.Count; i++)
        {
            Vector3 from = line.Points[i - 1], way = line.Points[i] - from;
            float along = Math.Clamp(Vector3.Dot(eye - from, way) / MathF.Max(way.LengthSquared(), 1e-6f), 0, 1);
            nearest = MathF.Min(nearest, Vector3.Distance(eye, from + way * along));
        }
        float away = Math.Clamp(nearest / MathF.Max(width, 1e-3f) - 0.5f, 0, 1);
        return away * away;
    }

    private void Paint(TrailView trail, World world)
    {
        var (before, age) = (Vector3.Zero, -1f);
        foreach (var (point, time) in trail.Trace)
        {
            float left = 1 - Math.Clamp((Time.Now - time) / trail.seconds, 0, 1);
            if (age >= 0) Ribbon(before, point, trail.width * age, trail.width * left, trail.colour, trail.colour.W * age, trail.colour.W * left,
                trail.glows);
            (before, age) = (point, left);
        }
        if (age >= 0 && trail.IsEmitting)
            Ribbon(before, trail.Object.DrawnPose(world).Position, trail.width * age, trail.width, trail.colour, trail.colour.W * age, trail.colour.W,
                trail.glows);
    }

    private void Ribbon(Vector3 from, Vector3 to, float fromWidth, float toWidth, Vector4 colour, float fromStrength, float toStrength, bool glows)
    {
        var side = Vector3.Cross(to - from, eye - from);
        if (side.LengthSquared() < 1e-9f) return;
        side = Vector3.Normalize(side) / 2;
        var ((low, high), light) = (SpriteSheet.Area(Sprite.Band), new Vector4(Rgb(colour), glows ? 0 : 1));
        sprites.Add(new(from - side * fromWidth, low, light, fromStrength), new(to - side * toWidth, new(high.X, low.Y), light, toStrength),
            new(to + side * toWidth, high, light, toStrength), new(from + side * fromWidth, new(low.X, high.Y), light, fromStrength),
            Vector3.Distance(eye, to));
    }

    private const float Clears = 2; // radii from which a haze is seen whole

    private void Paint(GlowCard glow, World world)
    {
        var (place, turn) = glow.Object.DrawnPose(world);
        var towards = Vector3.Normalize(eye - place);
        var center = place + towards * Math.Min(0.6f, glow.radius / 2);
        var colour = new Vector4(glow.colour, 0);
        float distance = Vector3.Distance(eye, center);
        // Whoever stands in the haze has little of it before his eyes: it would veil all that he sees.
        float strength = glow.strength * MathF.Min(1, Vector3.DistanceSquared(eye, place) / (Clears * Clears * glow.radius * glow.radius));
        if (glow.length > 0)
        {
            var along = Vector3.Transform(Vector3.UnitX, turn) * (glow.length / 2 + glow.radius * 0.6f);
            var side = Vector3.Cross(along, towards);
            if (side.LengthSquared() > 1e-6f) Add(Sprite.Soft, center, along, Vector3.Normalize(side) * glow.radius, colour, strength, distance);
        }
        else
        {
            float share = MathF.Max(0.4f, 1 - glow.before / distance); // of the way from the eye: it looks as large there
            if (glow.before > 0) strength *= Shown(place, world.Views.Shown); // farther back, the edge of a counter would cut it off
            Add(Sprite.Soft, eye + (center - eye) * share, right * (glow.radius * share), up * (glow.radius * share), colour, strength, distance);
        }
        if (glow.cone <= 0) return;

        var flat = Vector3.Cross(Vector3.UnitY, towards);
        if (flat.LengthSquared() < 1e-6f) return;
        var wide = Vector3.Normalize(flat) * glow.cone * 0.55f;
        Add(Sprite.Cone, place - Vector3.UnitY * glow.cone / 2, wide, Vector3.UnitY * glow.cone / 2, colour, strength * 0.3f, distance);
    }

    /// <summary>0 for what is right behind somebody, 1 where nobody is near the way to it.</summary>
    private float Shown(Vector3 place, List<View> views)
    {
        const float Hides = 0.3f, Beside = 0.6f, Near = 0.4f; // units from a bone, and before it
        var way = Vector3.Normalize(place - eye);
        float far = Vector3.Distance(eye, place) - Near, nearest = Beside;
        foreach (var view in views)
            if (view is SkinView { IsShown: true } person) // his own hands, too
                foreach (var bone in person.Bones)
                {
                    var to = bone.Position - eye;
                    float along = Vector3.Dot(to, way);
                    if (along > 0 && along < far) nearest = MathF.Min(nearest, (to - way * along).Length());
                }
        return Math.Clamp((nearest - Hides) / (Beside - Hides), 0, 1);
    }

    private void Paint(LightCone cone, World world)
    {
        if (cone.haze <= 0 || cone.strength <= 0) return;
        var (place, turn) = cone.Object.DrawnPose(world);
        var colour = new Vector4(cone.colour, 0);
        float distance = Vector3.Distance(eye, place);
        if (cone.angle >= 180)
        {
            Add(Sprite.Soft, place, right * cone.reach / 8, up * cone.reach / 8, colour, cone.haze, distance);
            return;
        }
        var way = Vector3.Transform(Vector3.UnitZ, turn);
        var side = Vector3.Cross(way, Vector3.Normalize(eye - place));
        float slant = side.Length(); // seen along the beam there is no side to show
        if (slant < 0.05f) return;
        float length = cone.reach * 0.4f, width = length * MathF.Tan(float.DegreesToRadians(cone.angle / 2));
        Add(Sprite.Cone, place + way * length / 2, side / slant * width, way * -length / 2, colour, cone.haze * slant, distance);
    }

    private void Add(Sprite sprite, Vector3 center, Vector3 across, Vector3 along, Vector4 colour, float strength, float distance) =>
        sprites.Add(sprite, center - across - along, center + across - along, center + across + along, center - across + along, colour, strength, distance);

    private static Vector3 Rgb(Vector4 colour) => new(colour.X, colour.Y, colour.Z);
}
