namespace LastOrders;

/// <summary>
/// A ring to throw through. At a desk, whatever is thrown roughly there goes up and comes down where the player looked, at the height of
/// the ring: as far off its middle as he aimed.
/// </summary>
public sealed class ThrowRing : Component
{
    private const float Cone = 9 * MathF.PI / 180;
    private static readonly List<ThrowRing> known = [];

    static ThrowRing() => World.OnFresh(known.Clear);

    /// <summary>Units by which the throw rises above it.</summary>
    public float above = 1.8f;

    protected override void OnEnabled() => known.Add(this);
    protected override void OnDisabled() => known.Remove(this);

    /// <summary>The ring that a throw is for.</summary>
    internal static ThrowRing? Meant(Vector3 eye, Vector3 look)
    {
        ThrowRing? found = null;
        float best = MathF.Cos(Cone);
        foreach (var ring in known)
            if (Vector3.Dot(Vector3.Normalize(ring.Object.Position - eye), look) is var near && near > best) (best, found) = (near, ring);
        return found;
    }

    /// <summary>Where the look meets the ring's height, from above: too high is too far.</summary>
    internal Vector3 Goal(Vector3 eye, Vector3 look)
    {
        var way = Object.Position - eye;
        var level = Vector3.Normalize(way with { Y = 0 });
        var off = look * (Vector3.Dot(way, level) / Math.Max(0.1f, Vector3.Dot(look, level))) - way;
        return Object.Position + off with { Y = 0 } + level * (off.Y * 0.5f);
    }

    internal Vector3 Flight(Vector3 from, Vector3 goal) => Ballistics.Lob(from, goal, above);

    /// <summary>A slow throw never leaves a hand exactly as meant: it is put right once the thing is free.</summary>
    internal void See(GrabbableEntity thing, Vector3 goal)
    {
        thing.OnReleaseEntity += LetGo;

        void LetGo()
        {
            thing.OnReleaseEntity -= LetGo;
            if (thing.objectController.OrNull() is { } ball) ball.isAtPlay = true;
            Run(Fly(thing.rigidbody!, goal));
        }
    }

    private IEnumerator<Wait> Fly(RigidBody thing, Vector3 goal)
    {
        yield return Wait.Step;
        if (!thing.Exists()) yield break;
        thing.Velocity = Flight(thing.Object.Position, goal);
        thing.AngularVelocity = Vector3.Cross(thing.Velocity with { Y = 0 }, Vector3.UnitY) * 0.8f;
    }
}

/// <summary>A row of dots along the way that a thing made for throwing would take if it were let go now.</summary>
internal sealed class ThrowPath
{
    private const int Dots = 14;
    private const float Apart = 0.035f; // seconds of flight

    private SceneObject? row;

    public void Show(Vector3 from, Vector3 velocity)
    {
        if (!row.Exists()) row = Scenes.Add(Build());
        row.SetActive(true);
        var eye = Camera.Main!.Object;
        bool isFree = true;
        var last = from;
        for (int i = 0; i < Dots; i++)
        {
            var place = Ballistics.At(from, velocity, (i + 1.5f) * Apart);
            isFree = isFree && !Physics.Line(last, place, out _, Layers.Mask(Layers.Scene));
            last = place;
            row.Children[i].SetActive(isFree);
            row.Children[i].SetPose(place, eye.Rotation);
        }
    }

    public void Hide() => row.OrNull()?.SetActive(false);

    private static SceneObject Build()
    {
        var row = new SceneObject("throw path");
        for (int i = 0; i < Dots; i++)
        {
            float size = 0.09f - 0.004f * i;
            row.Add(new SceneObject("dot", new PictureView { size = new(size, size), rounding = size / 2, colour = new(1, 1, 1, 0.7f - 0.04f * i) }));
        }
        return row;
    }
}
