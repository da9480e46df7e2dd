namespace LastOrders;

/// <summary>What flies out of a glass, or a stomach, lands somewhere and stays: a stain for every few drops, where they fall.</summary>
public sealed class Stains : Component
{
    private const float LongestFall = 1.2f, Piece = 0.1f; // seconds; a drop's way is looked at in pieces

    public DecalShape shape = DecalShape.Splat;

    /// <summary>Beer's, unless it is said: many lie on one another, and the floor shows through all the same.</summary>
    public Vector4 colour = new(0.15f, 0.08f, 0.025f, 0.2f);

    public (float Low, float High) size = (0.7f, 1.6f);

    /// <summary>Seconds between two, while it flows.</summary>
    public float every = 0.3f;

    public float lasts = 400;

    /// <summary>Seconds until a fresh splash leaves its first one.</summary>
    public float timeToActivate = 0.3f;

    private float wait;

    protected override void OnStart() => wait = timeToActivate;

    protected override void OnFrame()
    {
        if (Get<ParticleSystem>() is not { } flow || flow.Particles.Length == 0)
        {
            wait = timeToActivate;
            Doze();
            return;
        }
        wait -= Time.Delta;
        if (wait > 0) return;
        wait = every;
        var drop = flow.Particles[Whim.Range(0, flow.Particles.Length)];
        Land(drop.Position, drop.Velocity, Physics.Gravity * flow.gravity);
    }

    private void Land(Vector3 from, Vector3 velocity, float gravity)
    {
        for (float time = 0; time < LongestFall; time += Piece)
        {
            velocity.Y -= gravity * Piece;
            var way = velocity * Piece;
            if (Physics.Ray(from, way, way.Length(), out var wall, Layers.Mask(Layers.Scene)))
            {
                Decals.Add(shape, wall.Point, wall.Normal, Whim.Range(size.Low, size.High), colour, lasts);
                return;
            }
            from += way;
        }
    }
}

/// <summary>A thing that is thrown hard against the room leaves a mark there.</summary>
public sealed class Scuffs : Component
{
    /// <summary>Units a second into the surface, from which one sees it afterwards.</summary>
    public float fromSpeed = 9;

    public float size = 0.7f;

    private const float Lasts = 400, Between = 0.3f; // seconds

    private float last;

    protected override void OnContactBegin(Contact contact)
    {
        if (contact.OtherObject.Layer != Layers.Scene || Time.Now < last + Between) return;
        float speed = MathF.Abs(Vector3.Dot(contact.RelativeVelocity, contact.Normal));
        if (speed < fromSpeed) return;
        last = Time.Now;
        Decals.Add(DecalShape.Crack, contact.Point, contact.Normal, size * Math.Min(2, speed / fromSpeed), new(0.012f, 0.008f, 0.005f, 0.7f), Lasts);
    }
}

/// <summary>
/// The one way to leave a mark: holes, paint, ink and bruises, on whatever was met. Things and people take it along. In company two copies of a hand
/// and of a face never quite meet: <see cref="By"/> leaves the mark where it was decided whom it met, and tells the others.
/// </summary>
public static class Paint
{
    private const float SmallBruise = 0.26f, LargeBruise = 0.5f, BruiseSeconds = 180;
    private const float Sore = 8;                                                   // life that a blow costs, from which one sees it
    private static readonly Vector3 cheek = new(0.19f, 0.05f, -0.12f);              // seen from the tip of the nose

    /// <summary>Splashes that cover a face, seen like <see cref="cheek"/>, and their sizes. The eyes look out between them.</summary>
    private static readonly (Vector3 Spot, float Size)[] mask =
    [
        (new(0, -0.08f, 0), 0.65f), (new(0.25f, -0.08f, -0.15f), 0.8f), (new(-0.25f, -0.1f, -0.15f), 0.8f), (new(0.05f, 0.55f, -0.14f), 0.9f),
        (new(0, -0.32f, -0.1f), 0.9f),
    ];

    public static readonly Vector4 BruiseColour = new(0.10f, 0.012f, 0.06f, 0.55f);

    /// <summary>Where a face was struck. What meets mouth or chin shows on the cheekbone above: so dark a field down there would be a beard.</summary>
    public static void Bruise(Blow blow)
    {
        if (blow.IsReplayed || blow.Damage < Sore || blow.Segment is not { partType: BodyPartType.Head } head || head.Get<Collider>() is not { } skull) return;
        var at = blow.At;
        if (blow.Victim?.nosePoint.OrNull() is { } nose && nose.ToLocal(at) is var spot && spot.Y < cheek.Y)
            at = nose.ToWorld(cheek with { X = spot.X < 0 ? -cheek.X : cheek.X });
        var outward = at - skull.Bounds.Center;
        if (outward.LengthSquared() < 1e-6f) return;
        float size = float.Lerp(SmallBruise, LargeBruise, blow.Hit.Strength);
        Share(skull, new Decal(DecalShape.Bruise, at, outward, new Vector2(size), BruiseColour) { Seconds = BruiseSeconds, Part = "face" });
    }

    /// <summary>From the forehead to the chin, and from cheek to cheek.</summary>
    /// <returns>False when it wasn't a head.</returns>
    public static bool Face(Collider met, Vector4 colour, float seconds)
    {
        if (met.Object.Get<CWRigidBody>() is not { partType: BodyPartType.Head, ownerBipedal.nosePoint: { } nose }) return false;
        foreach (var (spot, size) in mask) Splash(met, nose, spot, size, colour, seconds);
        return true;
    }

    /// <summary>What gets past an arm that was held before a face.</summary>
    public static void Dab(SceneObject nose, Vector4 colour, float seconds)
    {
        if (nose.GetAbove<Collider>() is not { } head) return;
        for (int i = 0; i < 3; i++) Splash(head, nose, new(Whim.Range(-0.25f, 0.25f), Whim.Range(-0.2f, 0.5f), -0.1f), 0.3f, colour, seconds);
    }

    private static void Splash(Collider head, SceneObject nose, Vector3 spot, float size, Vector4 colour, float seconds)
    {
        foreach (string part in (ReadOnlySpan<string>)["face", "hair"]) // not the chest below
            Share(head, new Decal(DecalShape.Splat, nose.ToWorld(spot), Vector3.Transform(spot with { Z = 0.5f }, nose.Rotation), new Vector2(size), colour)
            { Up = nose.Up, Seconds = seconds, Part = part });
    }

    /// <summary>Whether it is decided here what somebody has met. What nobody did is the host's.</summary>
    public static bool IsOurs(Bipedal? by) => !(by.OrNull()?.isNetworked ?? Conduit.IsGuest);

    /// <returns>False when there is nothing to see there.</returns>
    public static bool By(Bipedal? by, Collider met, in Decal mark) => !IsOurs(by) || !MarkDeeds.HasRoom() || Share(met, mark);

    /// <inheritdoc cref="By(Bipedal?, Collider, in Decal)"/>
    public static bool By(Bipedal? by, in RayHit hit, DecalShape shape, float size, Vector4 colour, float seconds) =>
        By(by, hit.Collider, new Decal(shape, hit.Point, hit.Normal, new Vector2(size), colour) { Seconds = seconds });

    private static bool Share(Collider met, in Decal mark)
    {
        int surfaces = Leave(met, mark, out bool isOnRoom);
        if (isOnRoom) MarkDeeds.Tell(mark);
        else MarkDeeds.TellLast(surfaces);
        return surfaces > 0;
    }

    /// <summary>Each peer for itself.</summary>
    /// <returns>False when there is nothing to see there.</returns>
    public static bool On(Collider met, in Decal mark) => Leave(met, mark, out _) > 0;

    /// <returns>On how many surfaces it is.</returns>
    private static int Leave(Collider met, in Decal mark, out bool isOnRoom)
    {
        isOnRoom = false;
        if ((met.Object.Get<CWRigidBody>()?.ownerBipedal ?? Bipedal.Behind(met)).OrNull() is { } person)
            return person.animator.OrNull() is { } body && Decals.Add(mark, body.View) ? 1 : 0;
        if ((met.Body?.Object ?? met.Object.GetAbove<objectController>()?.Object) is not { } thing)
        {
            Decals.Add(mark);
            isOnRoom = true;
            return 1;
        }
        int surfaces = 0;
        foreach (var view in thing.GetAllBelow<MeshView>())
            if (Decals.Add(mark, view)) surfaces++;
        return surfaces;
    }

    public static bool On(in RayHit hit, DecalShape shape, float size, Vector4 colour, float seconds) =>
        On(hit.Collider, new Decal(shape, hit.Point, hit.Normal, new Vector2(size), colour) { Seconds = seconds });
}
