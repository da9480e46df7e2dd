namespace LastOrders;

/// <summary>
/// A place for a hand, seen from the eye: x towards that hand's side, y up, z ahead; where the fist points and where its thumb's
/// side is. World units.
/// </summary>
/// <param name="Follow">Share of the remaining way that the hand makes in a physics step.</param>
internal readonly record struct HandPlace(Vector3 At, Vector3 Points, Vector3 Thumb, float Follow)
{
    public static readonly HandPlace Rest = new(new(0.58f, -0.48f, 1.36f), new(-0.24f, 0.68f, 0.68f), new(-0.93f, -0.05f, -0.35f), 0.35f);
    public static readonly HandPlace Holding = new(new(0.62f, -0.62f, 1.25f), new(-0.1f, 0.15f, 1), new(-0.15f, 1, 0.1f), 0.35f);

    /// <summary>What hangs from the fist, and what reaches to all sides of it: a stool is held by a leg, its seat ahead like a lion tamer's.</summary>
    public static readonly HandPlace Hanging = Holding with { At = new(0.72f, -0.85f, 1.45f) };
    public static readonly HandPlace Bulky = new(new(1.3f, -1.35f, 1.5f), new(-0.1f, -0.8f, 0.55f), new(0.3f, 0.55f, 0.8f), 0.3f);

    /// <summary>Low enough for one to see what stands on it.</summary>
    public static readonly HandPlace Serving = Holding with { At = new(0.4f, -0.95f, 1.2f), Follow = 0.12f };

    /// <summary>Somebody who is dragged along lies on the floor: what one sees of him is what one looks down at.</summary>
    public static readonly HandPlace Dragging = new(new(0.6f, -2.35f, 1.75f), new(-0.1f, -0.6f, 0.8f), new(-0.2f, 0.8f, 0.6f), 0.2f);
    public static readonly HandPlace Heave = Dragging with { At = new(1, -1.5f, 1.4f) };

    /// <summary>At arm's length before the chest, where the blade holds whom it has met upright.</summary>
    public static readonly HandPlace Skewering = new(new(0.5f, -1.05f, 1.5f), new(0, -0.82f, 0.57f), new(0, 0.57f, 0.82f), 0.12f) { IsLevel = true };

    /// <summary>High enough for a friend to get his feet under himself, and not too near.</summary>
    public static readonly HandPlace Helping = Holding with { At = new(0.4f, -0.45f, 2) };

    /// <summary>Still there, but below what the player reads.</summary>
    public static readonly HandPlace Reading = Rest with { At = new(0.66f, -0.78f, 1.36f) };

    /// <summary>What the player holds is beside his leg meanwhile; a drink stays upright.</summary>
    public static readonly HandPlace ReadingArmed = new(new(0.95f, -2, 0.1f), new(0, -1, 0.15f), new(-0.2f, 0.15f, 1), 0.1f);
    public static readonly HandPlace ReadingWithDrink = Holding with { At = new(0.85f, -1.85f, 1.1f), Follow = 0.1f };

    /// <summary>Out of the way of the player's own head.</summary>
    public static readonly HandPlace Lowered = new(new(0.9f, -2, -0.1f), new(0, -1, 0.15f), new(-0.2f, 0.15f, 1), 0.4f);

    /// <summary>
    /// The fists frame the face, they don't cover it; their palms are towards it, as four fingers and a thumb across them are what reads as a fist.
    /// </summary>
    public static readonly HandPlace Guard = new(new(0.56f, -0.36f, 1.05f), new(-0.15f, 0.9f, 0.4f), new(0.95f, 0, -0.25f), 0.55f);

    /// <summary>A glove is twice as thick.</summary>
    public static readonly HandPlace GuardGloved = Guard with { At = new(0.72f, -0.62f, 1.3f) };

    /// <summary>What it holds stands up beside the face: nothing is spilt, and a bottle is in the way of a blow and not of the view.</summary>
    public static readonly HandPlace GuardArmed = Guard with { Points = new(-0.35f, 0.35f, 0.85f), Thumb = new(-0.1f, 0.95f, -0.35f) };

    /// <summary>There wherever one looks: neither up nor down with the gaze.</summary>
    public bool IsLevel { get; init; }

    public bool IsGuard => this == Guard || this == GuardGloved || this == GuardArmed;

    /// <summary>Large things are held low and away, or they would hide everything.</summary>
    public static readonly HandPlace Carrying = new(new(0.62f, -1.35f, 2), new(-0.15f, 0.1f, 1), new(-0.2f, 1, 0.1f), 0.3f);

    /// <summary>What has wheels stays on the floor, all of them, wherever one looks.</summary>
    public static readonly HandPlace Pushing = new(new(0.42f, -2.08f, 1.9f), Vector3.UnitZ, Vector3.UnitY, 0.3f) { IsLevel = true };

    /// <summary>A gun or a tool beside the view, and before the eye.</summary>
    public static readonly HandPlace Aiming = new(new(0.62f, -0.50f, 1.5f), new(0, 0, 1), new(0, 1, 0), 0.5f);
    public static readonly HandPlace Sighted = Aiming with { At = new(0, -0.39f, 1.45f) };

    /// <summary>Lower by what stands up over the barrel: one looks along its top, and sees whom one means.</summary>
    /// <param name="top">Units above the fist.</param>
    public static HandPlace SightedOver(float top)
    {
        const float Under = 0.14f, Lowest = -1.1f; // units below the line of sight
        return Sighted with { At = Sighted.At with { Y = Math.Clamp(-Under - top, Lowest, Sighted.At.Y) } };
    }

    /// <summary>A fan is as large as whom it blows at.</summary>
    public static readonly HandPlace AimingLarge = Aiming with { At = new(0.85f, -0.8f, 1.5f) };

    /// <summary>At arm's length and before the other shoulder: the arm that draws back doesn't cross the view.</summary>
    public static readonly HandPlace Drawing = Aiming with { At = new(-0.42f, -0.85f, 1.9f), Follow = 0.25f };

    /// <summary>Just inside the picture: one must see the fist gather strength.</summary>
    public static readonly HandPlace Charge = new(new(0.98f, -0.30f, 1.14f), new(-0.45f, 0.5f, 0.75f), new(-0.8f, 0.15f, -0.5f), 0.25f);
    /// <summary>A thing is raised behind the shoulder, out of the view.</summary>
    public static readonly HandPlace ChargeWith = new(new(1.0f, -0.12f, 1.05f), new(-0.25f, 0.45f, 0.85f), new(0.5f, 0.75f, -0.45f), 0.25f);

    public static readonly HandPlace WindUp = new(new(0.95f, 0.12f, 0.85f), new(0.05f, 0.9f, -0.1f), new(0, 0.2f, -1), 0.4f);

    /// <summary>Beside the knee.</summary>
    public static readonly HandPlace Bowl = new(new(0.75f, -2.25f, 0.7f), new(0, -0.7f, 0.7f), new(0, 0.7f, 0.7f), 0.3f);
    public static readonly HandPlace Mouth = new(new(0.08f, -0.33f, 0.66f), new(-0.9f, 0.25f, -0.1f), new(-0.1f, 1, -0.45f), 0.3f);

    /// <summary>Before the chest, and its cork away from the face.</summary>
    public static readonly HandPlace Uncorking = new(new(0.3f, -0.62f, 1.45f), new(-0.25f, -0.6f, 0.75f), new(0, 0.78f, 0.62f), 0.8f);

    /// <summary>Where on the body a thing is brought.</summary>
    public static HandPlace Of(ItemPlace place) => place switch
    {
        ItemPlace.Mouth => Mouth with { At = new(0.1f, -0.32f, 0.45f) },
        ItemPlace.Eyes => Mouth with { At = new(0.12f, -0.05f, 0.6f) },
        ItemPlace.Crown => Mouth with { At = new(0.15f, 0.45f, 0.35f) },
        ItemPlace.BeforeTheLips => new(new(0.1f, -0.74f, 0.65f), new(-0.1f, 0.1f, 1), new(-0.2f, 1, 0), 0.3f),
        _ => Mouth,
    };

    /// <param name="turn">Radians: about up, and about the forearm's side.</param>
    public HandPlace Turned(Vector2 turn)
    {
        var turned = Quaternion.CreateFromYawPitchRoll(turn.X, -turn.Y, 0);
        return this with { Points = Vector3.Transform(Points, turned), Thumb = Vector3.Transform(Thumb, turned) };
    }

    // Only how the hand is turned on its way.
    public static readonly HandPlace Jab = new(default, new(-0.1f, 0.02f, 1), new(-1, 0.25f, 0), 0.6f);
    public static readonly HandPlace Reach = new(default, new(-0.1f, -0.1f, 1), new(-0.1f, 1, 0), 0.4f);
    public static readonly HandPlace Throw = new(default, new(-0.1f, 0.1f, 1), new(0, 1, 0.3f), 0.5f);

    /// <summary>A fist that comes from the side, from above or from below: it points where it goes.</summary>
    /// <param name="from">As the player sees it: to his right, and up.</param>
    /// <param name="side">The hand's.</param>
    public static HandPlace Hook(Vector2 from, float side)
    {
        var thumb = from.Y < -0.5f ? new Vector3(1, 0.2f, -0.2f) : from.Y > 0.5f ? new(-1, 0.3f, 0.2f) : new(-0.3f, 1, 0.2f);
        return new(default, new(-0.55f * from.X * side, -0.55f * from.Y, 0.85f), thumb, 0.6f);
    }
}

/// <summary>
/// How a thing lies in the hand, and how large and heavy it is there. A bottle stands up out of the fist, a chair hangs from it. So
/// the fist is rolled about the forearm until the thing is upright when carried and raised when it is to strike.
/// </summary>
internal sealed class Hold
{
    private const float Hangs = 0.3f; // that it reaches farther down than up
    private const float Bulky = 0.75f, Slim = 0.45f; // to a side
    private const float Large = 0.35f; // half of its second longest side
    private const float Far = 10;
    private const float SeenUpTo = 0.2f, SeenFrom = 0.35f; // slopes from the middle of the view: down to its top, and aside to its edge
    private const float Edge = 0.55f; // slope, a little within the picture's edge: what ends before it is seen whole, and stays out of the way
    private const float Highest = -0.45f;
    private const float Him = 0.3f, SeenOver = 0.25f; // slopes: from the middle of the view to the side of whom he fights, and down to his chest
    private const float Stout = 0.25f, Farthest = 0.6f; // units: half as wide and high; aside, and down
    private const float Deepest = 1.5f, OffTheFloor = 4.7f, Belly = 0.95f, Nearer = 0.9f; // units, of what takes both hands
    private const float Long = 5; // a cue still ends above whoever stands before him; what is longer would lean into him

    private float upright, levelled;
    private float leans; // radians ahead, until one sees the end of it: a mallet is more than its handle
    private Vector3 middle, half; // from the fist, as the hand sees it; and half of what it measures, along its own sides
    private Quaternion lies;
    private Vector3? top; // of what has to stay level, as the hand sees it
    private bool hangs, isSlim; // it lies along the forearm, and points ahead

    /// <summary>How it is carried, so that one sees past it.</summary>
    public HandPlace Carried => IsLevel ? HandPlace.Serving
        // a ball would be below the picture, and so would the fist behind a chair's back
        : hangs ? HandPlace.Hanging with { At = HandPlace.Hanging.At + Vector3.UnitY * (Width > Bulky ? 0.18f : Math.Clamp(1 - Length, 0, 0.3f)) }
        : Width < Bulky || isSlim ? HandPlace.Holding.Turned(new(0, -leans))
        : HandPlace.Bulky with { At = HandPlace.Bulky.At - Vector3.UnitY * (0.7f * Math.Max(0, Length - 1.2f)) };

    /// <summary>
    /// The fist rises until one sees the upper part of what it holds: a hat hangs below the hand that holds its brim, a stool stands above the one at its leg.
    /// </summary>
    /// <param name="place">Where the hand would be.</param>
    /// <param name="turn">How it is turned there.</param>
    /// <param name="side">The hand's.</param>
    public HandPlace InSight(HandPlace place, Quaternion turn, float side)
    {
        var (at, reach) = Bulk(place, turn, side);
        float up = Math.Max(0, Math.Min(-SeenUpTo * at.Z - at.Y - reach.Y, -Edge * at.Z - at.Y + reach.Y));
        float aside = Math.Max(0, Math.Min(at.X - reach.X - SeenFrom * at.Z, at.X + reach.X - Edge * at.Z));
        place = place with { At = new(place.At.X - aside, Math.Max(place.At.Y, Math.Min(Highest, place.At.Y + up)), place.At.Z) };
        float covers = MathF.Min(reach.X, reach.Y) < Stout ? 0 : Math.Clamp(Him * at.Z - (at.X - reach.X), 0, Farthest);
        float sinks = up > 0 || covers == 0 ? 0 : Math.Clamp(at.Y + reach.Y, 0, Farthest); // a plush bear is as large as a man's chest
        return place with { At = place.At + new Vector3(covers, -sinks, 0) };
    }

    /// <summary>What takes both hands is held against the belly, and sinks until one sees over it.</summary>
    /// <inheritdoc cref="InSight"/>
    public HandPlace Below(HandPlace place, Quaternion turn, float side)
    {
        var (at, reach) = Bulk(place, turn, side);
        float nearer = Math.Clamp(at.Z - reach.Z - Belly, 0, Nearer), deepest = Math.Clamp(at.Y - reach.Y + OffTheFloor, 0, Deepest);
        float sinks = Math.Clamp(at.Y + reach.Y + SeenOver * (at.Z + reach.Z - nearer), 0, deepest);
        return place with { At = place.At - new Vector3(0, sinks, nearer) };
    }

    /// <summary>What is raised to be thrown is beside the player's face or above it, whichever is less of a way: he has to see at whom he throws.</summary>
    /// <inheritdoc cref="InSight"/>
    public HandPlace OffTheFace(HandPlace place, Quaternion turn, float side)
    {
        const float Behind = 0.15f, Free = 0.45f, Most = 1.1f; // units
        var (at, reach) = Bulk(place, turn, side);
        float aside = Free - at.X + reach.X, up = Free - at.Y + reach.Y;
        if (at.Z + reach.Z < Behind || aside <= 0 || up <= 0) return place;
        return place with { At = place.At + (aside < up ? Vector3.UnitX * Math.Min(aside, Most) : Vector3.UnitY * Math.Min(up, Most)) };
    }

    /// <summary>Its middle, seen from the eye, and half of what it measures there.</summary>
    private (Vector3 At, Vector3 Reach) Bulk(HandPlace place, Quaternion turn, float side)
    {
        var sides = turn * lies;
        return (place.At + Vector3.Transform(middle, turn) * new Vector3(side, 1, 1),
            Side(Vector3.UnitX) * half.X + Side(Vector3.UnitY) * half.Y + Side(Vector3.UnitZ) * half.Z);

        Vector3 Side(Vector3 own) => Vector3.Abs(Vector3.Transform(own, sides));
    }

    public bool IsLevel => top is not null;

    /// <summary>Raised before the face, it would hide whoever is about to strike.</summary>
    public bool IsLarge { get; private set; }

    /// <summary>Radians about the forearm, as it is now.</summary>
    public float Roll { get; private set; }

    /// <summary>As it is when it is carried.</summary>
    public float RestingRoll => upright;

    /// <summary>From the fist to its far end, and to its sides.</summary>
    public float Length { get; private set; }

    /// <summary>How far it sticks out of the fist on the other side, towards whoever swings it.</summary>
    public float Butt { get; private set; }

    /// <inheritdoc cref="Length"/>
    public float Width { get; private set; }

    /// <summary>How far its bulk lies beside what the hand holds, as the hand sees it: a chair is held by one of four legs.</summary>
    public Vector3 Aside { get; private set; }

    /// <summary>From the fist to the highest that one sees of it: a drum on a gun is in nobody's way, but hides whom one aims at.</summary>
    public float Top { get; private set; }

    /// <summary>Of a blade: from the fist to its tip, as the hand sees it.</summary>
    public Vector3 Blade { get; private set; }

    /// <summary>How much longer everything takes with it: 1 for a bottle, 1.5 for a stool, 2.1 for a table, 3 for somebody who hangs on it.</summary>
    public float Heft => held is not null && JointManager.HoldsSomebody(held) ? Math.Max(heft, Person) : heft;

    private const float Person = 3;
    private SceneObject? held;
    private float heft = 1;

    /// <param name="thing">Nothing for an empty hand.</param>
    /// <param name="grip">Where the hand holds it.</param>
    public void Take(GrabbableEntity? thing, SceneObject? grip)
    {
        (upright, leans, hangs, isSlim, Length, Butt, Width, heft) = (0, 0, false, false, 0, 0, 0, 1);
        (Aside, Blade, top, IsLarge, Top) = (default, default, null, false, 0);
        held = thing?.Object;
        if (thing?.rigidbody.OrNull() is not { } body || grip is null) return;
        heft = MathF.Pow(Math.Max(1, body.Mass), 0.28f);
        var up = Vector3.Transform(body.Object.Up, Quaternion.Conjugate(grip.Rotation));
        if (new Vector2(up.X, up.Y).Length() > 0.5f) upright = MathF.Atan2(up.X, up.Y);
        if (thing.itemGrabData is { isLevel: true }) top = up;
        if (body.Object.Child("marker.tip") is { } tip) Blade = Vector3.Transform(tip.Position - grip.Position, Quaternion.Conjugate(grip.Rotation));

        var solid = thing.GetPhysicalColliders().Where(static part => part.IsRunning).ToArray();
        float above = Reaches(body.Object.Up), below = Reaches(-body.Object.Up);
        hangs = below > above + Hangs;
        (Length, Butt) = (Math.Max(above, below), Math.Min(above, below));
        if (thing.Object.Has<Sword>()) Length = Math.Max(Length, Blade.Length()); // its point isn't solid, and strikes all the same
        var (right, ahead) = (body.Object.Right, body.Object.Forward);
        float toRight = Reaches(right), toLeft = Reaches(-right), toFront = Reaches(ahead), toBack = Reaches(-ahead);
        Width = Math.Max(Math.Max(toRight, toLeft), Math.Max(toFront, toBack));
        var seen = Quaternion.Conjugate(grip.Rotation);
        Aside = Vector3.Transform(right * ((toRight - toLeft) / 2) + ahead * ((toFront - toBack) / 2), seen);
        (middle, lies) = (Aside + Vector3.Transform(body.Object.Up * ((above - below) / 2), seen), seen * body.Object.Rotation);
        half = new Vector3(toLeft + toRight, above + below, toFront + toBack) / 2;
        IsLarge = half.X + half.Y + half.Z - Math.Max(half.X, Math.Max(half.Y, half.Z)) - Math.Min(half.X, Math.Min(half.Y, half.Z)) > Large;
        isSlim = Length < Slim && Reaches(grip.Right) < Slim && Reaches(-grip.Right) < Slim;
        Top = body.Object.GetAllBelow<MeshView>().Select(Rises).DefaultIfEmpty().Max();
        if (Length < Long) leans = LeanToBeSeen(Vector3.Transform(body.Object.Up * above, seen));

        float Rises(MeshView view)
        {
            if (view.Mesh is not { Bounds: var drawn }) return 0;
            var up = Vector3.Transform(body.Object.Up, Quaternion.Conjugate(view.Object.Rotation));
            return Vector3.Dot(view.Object.ToWorld(drawn.Center) - grip.Position, body.Object.Up)
                + Vector3.Dot(drawn.Size / 2 * view.Object.Scale, Vector3.Abs(up));
        }

        float Reaches(Vector3 way) =>
            solid.Select(part => Vector3.Dot(part.ClosestPoint(grip.Position + way * Far) - grip.Position, way)).DefaultIfEmpty().Max();
    }

    /// <param name="end">Its upper one, as the hand sees it.</param>
    private static float LeanToBeSeen(Vector3 end)
    {
        var (fist, points) = (HandPlace.Holding.At, HandPlace.Holding.Points);
        float edge = MathF.Atan(Edge), under = (Edge * fist.Z - fist.Y) * MathF.Cos(edge); // from the fist straight to the picture's edge
        if (end.Length() <= under) return 0;
        float own = MathF.Atan2(end.Z, new Vector2(end.X, end.Y).Length()) - MathF.Atan2(points.Y, points.Z);
        return Math.Max(0, MathF.Acos(under / end.Length()) - edge - own);
    }

    public void Advance(bool strikes, float steps)
    {
        float roll = Roll;
        DeskHead.Glide(ref roll, hangs && strikes ? Raised : upright, 0.3f / Heft, steps);
        Roll = roll;
        DeskHead.Glide(ref levelled, IsLevel && !strikes ? 1 : 0, 0.3f, steps);
    }

    /// <summary>Of what hangs from the fist: how much of the half turn is left until it stands up out of it, 0 to 1.</summary>
    public float Hanging => hangs ? MathF.Abs(Roll - Raised) / MathF.PI : 0;

    private float Raised => upright - MathF.PI * MathF.Sign(upright);

    /// <summary>The same turn of the hand, but for what would tip a tray.</summary>
    public Quaternion Level(Quaternion hand) =>
        top is { } up ? Quaternion.Slerp(Quaternion.Identity, MathLib.Carry(Vector3.Transform(up, hand), Vector3.UnitY), levelled) * hand : hand;
}
