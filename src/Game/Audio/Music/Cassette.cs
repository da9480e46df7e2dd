namespace LastOrders;

/// <summary>Pushed into a boombox, it plays one station's second song. Which one, the place where it lies says.</summary>
public sealed class Cassette : Component
{
    /// <summary>The number of a station.</summary>
    public int station;

    public ClipReference? Song =>
        MusicSourceStatic.instance.OrNull() is { } air && station < air.Channels.Length ? air.Channels[station].Clips.LastOrDefault() : null;
}

/// <summary>Where a boombox takes a cassette: it plays that one as long as it is in there, whoever has pushed it in.</summary>
public sealed class CassetteSlot : Component
{
    public required BoomboxPlayer boombox;
    public required SnapGrabbableItemComponent socket;

    /// <summary>Cassettes have its number.</summary>
    public required IgnoreCollisionComponent passes;

    public const int Cassettes = 1;

    private Cassette? inside;

    public bool IsFull => inside is not null;

    protected override void OnFrame()
    {
        var tape = socket.Snapped?.Get<Cassette>();
        if (tape == inside) return;
        inside = tape;
        if (tape is not null) passes.ActivateComponent(fromNetwork: true); // each peer sees for himself that it goes in
        else passes.DeactivateComponent(fromNetwork: true);
        SoundManager.instance.OrNull()?.PlaySound(SoundManager.SoundType.Button, Object.Position);
        boombox.PlayCassette(tape?.Song);
    }
}
