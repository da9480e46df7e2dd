namespace LastOrders.Engine;

/// <summary>Turns the parts of panels into flat pieces, the farthest first.</summary>
internal sealed class PanelPainter(PanelBatch batch)
{
    private static readonly Comparison<(PanelPart Part, float Depth, float Lift)> FarthestFirst = static (a, b) =>
        a.Part.layer != b.Part.layer ? a.Part.layer - b.Part.layer
        : a.Depth != b.Depth ? b.Depth.CompareTo(a.Depth)
        : a.Lift != b.Lift ? b.Lift.CompareTo(a.Lift)
        : a.Part.Id.CompareTo(b.Part.Id);

    // Images from files begin with their upper row, those that were drawn here with their lower one.
    private static readonly (Vector2, Vector2) FromFile = (Vector2.Zero, Vector2.One), DrawnHere = (Vector2.UnitY, Vector2.UnitX);

    private readonly List<(PanelPart Part, float Depth, float Lift)> order = [];
    private Vector3 center, right, up;
    private PanelLayer layer;
    private int? seenIn; // what lies on a sheet isn't asked for its place in the world

    private Room room = new(Vector2.Zero, 1, 1, new(float.MinValue), new(float.MaxValue));

    /// <summary>Where a sheet draws at the moment: everything is moved, shrunk, faded and cut by it.</summary>
    internal readonly record struct Room(Vector2 Middle, float Zoom, float Strength, Vector2 Low, Vector2 High)
    {
        public bool IsEmpty => Low.X >= High.X || Low.Y >= High.Y;
    }

    /// <summary>Draws smaller, fainter, elsewhere or only in part, until <see cref="Leave"/> gets what this returns.</summary>
    /// <param name="window">Nothing is drawn outside this size.</param>
    public Room Enter(Vector2 at, float scale = 1, float opacity = 1, Vector2? window = null)
    {
        var before = room;
        var (middle, zoom) = (room.Middle + at * room.Zoom, room.Zoom * scale);
        var half = (window ?? new Vector2(1e6f)) * zoom / 2;
        room = new(middle, zoom, room.Strength * opacity, Vector2.Max(room.Low, middle - half), Vector2.Min(room.High, middle + half));
        return before;
    }

    public void Leave(Room before) => room = before;

    /// <summary>Whether a part of this size would be cut away altogether.</summary>
    public bool IsHidden(Vector2 size)
    {
        var half = size * room.Zoom / 2;
        var (low, high) = (room.Middle - half, room.Middle + half);
        return room.IsEmpty || high.X < room.Low.X || high.Y < room.Low.Y || low.X > room.High.X || low.Y > room.High.Y;
    }

    /// <summary>For each unit of distance; on a smaller screen nobody sees that its picture stands still.</summary>
    private const float Smallest = 0.025f;

    /// <param name="lowest">Nothing below is wanted, nor above the highest.</param>
    public void Paint(World world, Vector3 eye, in Frustum sight, PanelLayer lowest = PanelLayer.Scene, PanelLayer highest = PanelLayer.OverTints)
    {
        order.Clear();
        foreach (var part in world.Views.Panels)
        {
            if (part.layer < lowest || part.layer > highest) continue;
            // Parts of one panel share its depth; among them the one lifted towards the reader comes last.
            var root = part.Object.Root.Position;
            order.Add((part, Vector3.Distance(eye, root), Vector3.Dot(part.Object.Position - root, part.Object.Forward)));
        }
        order.Sort(FarthestFirst);
        batch.Clear();
        foreach (var (part, _, _) in order)
        {
            var (place, turn) = part.Object.DrawnPose(world);
            (center, layer) = (place, part.layer);
            right = Vector3.Transform(Vector3.UnitX, turn) * part.Object.Scale.X;
            up = Vector3.Transform(Vector3.UnitY, turn) * part.Object.Scale.Y;
            if (part is PictureView { picture: LivePicture live } && part.size.Length() > Smallest * Vector3.Distance(eye, place)
                && sight.Touches(Around(place, part.size * 1.5f))) live.SeenIn = world.Views.Picture;
            seenIn = part is Sheet ? world.Views.Picture : null;
            part.Draw(this);
        }
        if (highest < PanelLayer.Top) return;
        foreach (var (from, to, colour) in world.Views.Strokes) Stroke(from, to, colour, eye);
        world.Views.Strokes.Clear();
    }

    public void Text(PlacedGlyph[] letters, Vector4 colour, Lettering lettering, float weight = 0)
    {
        var look = lettering switch { Lettering.Headline => PanelLook.Headline, Lettering.Phone => PanelLook.Phone, _ => PanelLook.Text };
        foreach (var letter in letters)
        {
            var size = letter.Glyph.Size * letter.Scale;
            Add(letter.Corner - new Vector2(0, size.Y), size, (letter.Glyph.Low, letter.Glyph.High), colour, new(weight, 0, 0), look, null);
        }
    }

    public void Area(Vector2 size, Vector4 colour, float rounding, Picture? picture) => Area(Vector2.Zero, size, colour, rounding, picture);

    /// <summary>Darkness that fades out towards the edges.</summary>
    public void Shadow(Vector2 size, Vector4 colour, float softness) =>
        Add(-size / 2, size, (Vector2.Zero, Vector2.One), colour, new Vector3(size / 2, Math.Min(softness, Math.Min(size.X, size.Y) / 2)), PanelLook.Shadow,
            null);

    public void Slider(Slider slider)
    {
        if (slider.colour.W == 0) return; // only felt
        var size = slider.size;
        float thick = Math.Min(size.X, size.Y), along = (slider.upright ? size.Y : size.X) - thick;
        var way = slider.upright ? Vector2.UnitY : Vector2.UnitX;
        var bar = slider.upright ? new Vector2(thick * 0.35f, size.Y) : new Vector2(size.X, thick * 0.35f);
        var done = slider.upright ? new Vector2(bar.X, thick + along * slider.Share) : new Vector2(thick + along * slider.Share, bar.Y);
        Area(Vector2.Zero, bar, new Vector4(0.08f, 0.07f, 0.06f, slider.colour.W), thick, null);
        Area(way * ((slider.Share - 1) * along / 2), done, Vector4.Lerp(slider.colour, new Vector4(0, 0, 0, 1), 0.5f), thick, null);
        Area(way * ((slider.Share - 0.5f) * along), new Vector2(thick), Shade(slider), thick, null);
    }

    public void Toggle(Toggle toggle)
    {
        if (toggle.colour.W == 0) return;
        float rim = Math.Min(toggle.size.X, toggle.size.Y);
        Area(Vector2.Zero, toggle.size, Shade(toggle), rim * 0.25f, null);
        Area(Vector2.Zero, toggle.size - new Vector2(rim * 0.2f), new Vector4(0.03f, 0.027f, 0.022f, 1), rim * 0.18f, null);
        if (toggle.IsOn) Area(Vector2.Zero, toggle.size - new Vector2(rim * 0.42f), Shade(toggle), rim * 0.12f, null);
    }

    /// <summary>Lighter when pointed at, darker while pressed, grey when locked.</summary>
    public Vector4 Shade(Control control)
    {
        var colour = control.colour;
        if (control.IsLocked) return new Vector4(new Vector3((colour.X + colour.Y + colour.Z) / 6), colour.W);
        float light = control.IsPressed ? 0.7f : control.IsPointedAt ? 1.6f : 1;
        return new Vector4(new Vector3(colour.X, colour.Y, colour.Z) * light, colour.W);
    }

    private static Bounds Around(Vector3 place, Vector2 size) => new(place - new Vector3(size.Length() / 2), place + new Vector3(size.Length() / 2));

    private void Stroke(Vector3 from, Vector3 to, Vector4 colour, Vector3 eye)
    {
        var side = Vector3.Cross(to - from, eye - from);
        if (side.LengthSquared() < 1e-9f) return;
        side = Vector3.Normalize(side) * (0.002f * Vector3.Distance(from, eye));
        batch.Add(from - side / 2, to - from, side, (Vector2.Zero, Vector2.One), colour, new Vector4(1, 1, 0, (float)PanelLook.Area), null, PanelLayer.Top);
    }

    private void Area(Vector2 middle, Vector2 size, Vector4 colour, float rounding, Picture? picture) =>
        Add(middle - size / 2, size, picture is LivePicture ? DrawnHere : FromFile, colour,
            new Vector3(size / 2, Math.Min(rounding, Math.Min(size.X, size.Y) / 2)), PanelLook.Area, picture);

    /// <param name="low">Lower left corner; pictures and letters have their first row on top.</param>
    private void Add(Vector2 low, Vector2 size, (Vector2 Low, Vector2 High) area, Vector4 colour, Vector3 shape, PanelLook look, Picture? picture)
    {
        colour.W *= room.Strength;
        if (colour.W <= 0) return;
        (low, size) = (room.Middle + low * room.Zoom, size * room.Zoom);
        if (!Cut(ref low, ref size, ref area)) return;
        if (picture is LivePicture live && seenIn is { } now) live.SeenIn = now;
        var corner = center + right * low.X + up * low.Y;
        var (across, along) = (right * size.X, up * size.Y);
        batch.Add(corner, across, along, area, colour, new Vector4(shape, (float)look), picture, layer);
    }

    /// <summary>What lies outside the window is cut off together with its share of the picture, whose first row is on top.</summary>
    private bool Cut(ref Vector2 low, ref Vector2 size, ref (Vector2 Low, Vector2 High) area)
    {
        var high = low + size;
        var (newLow, newHigh) = (Vector2.Max(low, room.Low), Vector2.Min(high, room.High));
        if (newLow == low && newHigh == high) return true;
        if (newLow.X >= newHigh.X || newLow.Y >= newHigh.Y) return false;
        var (from, to) = ((newLow - low) / size, (newHigh - low) / size);
        var whole = area.High - area.Low;
        area = (new(area.Low.X + whole.X * from.X, area.High.Y - whole.Y * to.Y), new(area.Low.X + whole.X * to.X, area.High.Y - whole.Y * from.Y));
        (low, size) = (newLow, newHigh - newLow);
        return true;
    }
}
