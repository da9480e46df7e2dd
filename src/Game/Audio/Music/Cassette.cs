namespace LastOrders;

/// <summary>Pushed into a boombox, it plays one station's second song. Which one, the place where it lies says.</summary>
public sealed class Cassette : Component
{
    private static readonly List<Cassette> known = [];

    static Cassette() => World.OnFresh(known.Clear);

    /// <summary>The number of a station.</summary>
    public int station;

    public static Listed<Cassette> Known => new(known);

    public GrabbableEntity? entity { get; private set; }

    public ClipReference? Song => MusicSourceStatic.instance.OrNull() is { } air && station < air.Channels.Length ? air.Channels[station].Clips.LastOrDefault() : null;

    protected override void OnEnabled() => known.Add(this);
    protected override void OnDisabled() => known.Remove(this);
    protected override void OnStart() => entity = Get<GrabbableEntity>();
}

/// <summary>
/// Where a boombox takes a cassette: brought near it lies as the slot does, and stays when the hand opens. Taken out again, it is only a cassette.
/// </summary>
public sealed class CassetteSlot : Component
{
    private const float Near = 0.5f, Away = 0.8f; // units: where it goes in by itself, and how far it must have been before it does so again

    public required BoomboxPlayer boombox;
    public required SceneObject slot;

    /// <summary>Cassettes have its number.</summary>
    public required IgnoreCollisionComponent passes;

    public const int Cassettes = 1;

    private Cassette? inside, pulledOut;
    private FixedJoint? joint;

    public bool IsFull => inside is not null;

    protected override void OnFrame()
    {
        if (inside is not null)
        {
            if (!inside.Exists() || inside.entity is { IsGrabbed: true }) PullOut();
            return;
        }
        foreach (var cassette in Cassette.Known)
        {
            float away = Vector3.Distance(cassette.Object.Position, slot.Position);
            if (cassette == pulledOut && away > Away) pulledOut = null;
            if (away > Near || cassette == pulledOut) continue;
            PushIn(cassette);
            return;
        }
    }

    private void PushIn(Cassette cassette)
    {
        if (cassette.Get<RigidBody>() is not { } body || Get<RigidBody>() is not { } box) return;
        if (cassette.entity?.GetCurrentEntityGrabber() is { } hand)
        {
            if (hand.playerBip is { isNetworked: true }) return; // his own peer opens his hand
            hand.OpenHand(ForceDropObject.force, true);
        }
        passes.ActivateComponent(fromNetwork: true); // each peer sees for himself that it goes in
        body.Teleport(slot.Position, slot.Rotation);
        joint = cassette.Object.Add(new FixedJoint { Connected = box });
        inside = cassette;
        SoundManager.instance.OrNull()?.PlaySound(SoundManager.SoundType.Button, slot.Position);
        boombox.PlayCassette(cassette.Song);
    }

    private void PullOut()
    {
        joint.OrNull()?.Destroy();
        passes.DeactivateComponent(fromNetwork: true);
        (pulledOut, inside, joint) = (inside.OrNull(), null, null);
        boombox.PlayCassette(null);
    }
}
