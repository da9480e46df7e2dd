namespace LastOrders;

/// <summary>
/// A box in which somebody waits for company. It bursts when a player comes near or something strikes it, and when there are too few others left
/// to beat; and there he stands, with his fists up.
/// </summary>
public sealed class NPCActivator : Component
{
    private const float Near = 5, Knock = 3;    // units; units a second
    private const int Lonely = 2, EveryFrames = 5;
    private const float FistsUp = 0.9f;         // seconds
    private const float Mass = 1.2f, Flies = 7; // kg and units a second, each wall

    /// <summary>Whose place it stands on, and his number.</summary>
    public required CharacterSpot spot;
    public required int npcID;
    public required SceneObject[] walls;
    public AudioClip[] tears = [];

    private bool hasHidden;

    public bool IsOpen { get; private set; }

    private EnemyBip? Inside => GameManager.instance.OrNull()?.GetEnemyBip(npcID, aliveEnemies: false);

    protected override void OnContactBegin(Contact contact)
    {
        if (!Conduit.IsGuest && contact.RelativeVelocity.Length() > Knock && contact.OtherObject.Layer != Layers.Scene) SetChildrenEnabled();
    }

    protected override void OnFrame()
    {
        if (Time.Frame % EveryFrames != 0 || IsOpen || GameManager.instance.OrNull() is not { GameState: GameState.Starting or GameState.Fighting } night
            || Inside is not { } he) return;
        hasHidden |= he.Object.Parent is { ActiveSelf: false };
        if (!hasHidden) return;
        if (Conduit.IsGuest ? he.Object.Parent is { ActiveSelf: true } : IsAnybodyNear(night) || IsLonely(night, he)) SetChildrenEnabled();
    }

    private bool IsAnybodyNear(GameManager night)
    {
        foreach (var player in night.players)
            if (player.Exists() && ((player.getPlayerHeadPosition() - Object.Position) with { Y = 0 }).Length() < Near) return true;
        return false;
    }

    private static bool IsLonely(GameManager night, EnemyBip he)
    {
        if (night.GameState != GameState.Fighting) return false;
        int others = 0;
        foreach (var other in night.currentAliveEnemies)
            if (other != he && other.Exists() && !other.isDead && night.EnemyCountsScore(other)) others++;
        return others <= Lonely;
    }

    /// <summary>Out he comes.</summary>
    public void SetChildrenEnabled()
    {
        if (IsOpen || Inside is not { } he || !hasHidden) return;
        IsOpen = true;
        SoundManager.instance.OrNull()?.playSound(Whim.Pick(tears), Object.Position, 1);
        foreach (var wall in walls) Fling(wall);
        if (!Conduit.IsGuest && GameManager.instance.OrNull() is { } night)
        {
            he.Object.Parent?.SetActive(true);
            spot.HideOnNetwork(false);
            he._canBeAggressiveWithoutInteraction = true;
            he.WakeUp();
            night.After(FistsUp, () =>
            {
                if (he is { State: EnemyState.Hangingout, isDead: false } && he.Exists()) he.patience.Quarrel(night);
            });
        }
        Object.Destroy();
    }

    private void Fling(SceneObject wall)
    {
        var away = MathLib.Direction((wall.Position - Object.Position) with { Y = 0 });
        wall.SetParent(null);
        wall.Layer = Layers.Debris;
        var body = new RigidBody { Mass = Mass, AngularDamping = 0.6f, SleepsAfter = 0.4f };
        wall.Add(body);
        body.Velocity = away * Flies + Vector3.UnitY * (Flies / 2);
        wall.Add(new DestroyOnInvisible());
    }
}
