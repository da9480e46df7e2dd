namespace LastOrders;

/// <summary>
/// Whom somebody has around him while he hangs out: with whom he talks, at whom he looks, and what turns his head. He looks away again,
/// too, and never while his head has something to do.
/// </summary>
public sealed class Company(EnemyBip whose)
{
    private const float Sight = 16; // units
    private const float TurnSeconds = 1, Turning = 4; // for his head; radians a second, for all of him
    private const float Beside = 7; // units
    private const float Loyal = 40; // seconds after a talk

    private static readonly List<EnemyBip> found = []; // a scratch list for all: each of them looks round every few seconds
    private readonly List<EnemyBip> neighbours = [];
    private SceneObject? seen;
    private float interest, next;
    private bool hasPlayer;
    private float? turns; // since when he turns to his partner, and he to him

    /// <summary>With whom he talks; it is the same the other way round.</summary>
    public EnemyBip? Partner { get; private set; }

    /// <summary>With whom he has talked last, and until when that counts for something.</summary>
    private (EnemyBip? Who, float Until) friend;

    /// <summary>A player stands before him.</summary>
    private bool HasPlayer => whose.getTargetArea() == ColliderArea.nearArea && whose.targetPlayer.Exists();

    /// <summary>Who fights beside him: he doesn't take his eyes off that.</summary>
    public EnemyBip? Watched { get; set; }

    /// <summary>What leads his eyes, whomever he would look at: see <see cref="IKHelperLookAt"/>.</summary>
    public IKHelperLookAt? Leading { get; set; }

    private bool isLed;

    /// <summary>He doesn't face where he usually does.</summary>
    public bool IsTurned { get; private set; }

    /// <summary>He looks at somebody now.</summary>
    public bool IsLooking => seen.Exists() && interest > 0.5f;

    public bool HasNeighbours => neighbours.Exists(static e => e.Exists());

    public void Add(EnemyBip neighbour)
    {
        if (!neighbours.Contains(neighbour)) neighbours.Add(neighbour);
    }

    public void Remove(EnemyBip neighbour)
    {
        if (neighbours.Remove(neighbour) && Partner == neighbour) StopTalking();
    }

    /// <summary>In each frame in which he is free, parked or not.</summary>
    public void Update()
    {
        if (whose is { isNetworked: false, seating: not { IsSitting: true } }) Turn();
        bool hadPlayer = hasPlayer;
        hasPlayer = HasPlayer;
        if (hasPlayer && !hadPlayer) Greet();
        else if (Time.Now >= next) LookAround();
        if (turns is { } since)
        {
            SetLookWeight(Math.Min(1, (Time.Now - since) / TurnSeconds));
            if (interest == 1) turns = null;
        }
        if (whose.lookik.OrNull() is not { } gaze) return;
        isLed = Leading is { target: var shown } && shown.Exists();
        var (at, weight) = isLed ? (Leading!.target, Leading.weight) : (seen, interest);
        if (at.Exists()) gaze.Enabled = true;
        gaze.Target = at;
        gaze.Weight = whose.animator!.HasHeadFree ? weight : 0;
    }

    /// <summary>With his whole body: to the fight, or else to whom he talks with, and back to where he usually looks.</summary>
    private void Turn()
    {
        if ((Watched.OrNull() ?? (whose.strolls ? Partner.OrNull() : null))?.animator?.Object is not { } other)
            IsTurned = IsTurned && !TurnTo(Vector3.Transform(Vector3.UnitZ, whose.OriginalRotation));
        else if (IsTurned |= Watched.Exists() || !whose.canLookObject(other)) TurnTo(other.Position - whose.animator!.Object.Position);
    }

    /// <returns>He faces that way, more or less.</returns>
    private bool TurnTo(Vector3 way)
    {
        var walker = whose.animator!.Object;
        float off = MathF.IEEERemainder(Yaw.Of(way) - Yaw.Of(walker.Forward), MathF.Tau), most = Turning * Time.Delta;
        if (MathF.Abs(off) < 0.3f) return true;
        walker.Rotation = Quaternion.Normalize(Yaw.Turn(Math.Clamp(off, -most, most)) * walker.Rotation);
        return false;
    }

    /// <summary>Something more important has come up.</summary>
    public void LeaveOff()
    {
        if (Partner.Exists()) StopTalking();
        else if (seen is not null || isLed) LookAway();
    }

    /// <summary>Somebody near who has nothing to do either.</summary>
    public EnemyBip? FindPartner()
    {
        found.Clear();
        foreach (var e in neighbours)
            if (e.Exists() && e.State == EnemyState.Hangingout && !e.company.Partner.Exists() && !e.company.HasPlayer && CanFace(e) && e.company.CanFace(whose))
                found.Add(e);
        return whose.characterIsReady && found.Count > 0 ? Chance.Pick(found) : null;
    }

    /// <summary>Turns to a neighbour and he to him.</summary>
    public void StartTalking()
    {
        if (FindPartner() is not { } partner) return;
        Partner = partner;
        partner.company.Partner = whose;
        float until = Time.Now + Chance.Range(8f, 16f);
        (friend, partner.company.friend) = ((partner, until + Loyal), (whose, until + Loyal));
        LookAt(partner.headTransform, until);
        partner.company.LookAt(whose.headTransform, until);
        SetLookWeight(0);
        turns = Time.Now;
    }

    /// <summary>How much the two of them look at each other.</summary>
    public void SetLookWeight(float weight)
    {
        interest = weight;
        if (Partner.OrNull()?.company is { } his) his.interest = weight;
    }

    /// <summary>
    /// He is struck. Whoever was just talking with him doesn't stand by for long, if there aren't too many already; whom he has married never does.
    /// </summary>
    public void CallFriend(GameManager night)
    {
        const int Enough = 3;
        if (FindSpouse(night) is { State: EnemyState.Hangingout, isNetworked: false } spouse)
        {
            ComeToHelp(spouse, night);
            return;
        }
        var likely = night.hasSpecialEnemySpawn ? FindNeighbour(night) : friend.Who;
        if (likely.OrNull() is not { State: EnemyState.Hangingout, _canBeAggressiveWithoutInteraction: true, isNetworked: false } mate
            || !night.EnemyCountsScore(mate) || !night.hasSpecialEnemySpawn && Time.Now > friend.Until
                || !Chance.Of(night.hasSpecialEnemySpawn ? 0.8f : 0.5f) || night.Quarrel.getFightingEnemyCount() >= Enough) return;
        friend = default;
        ComeToHelp(mate, night);
    }

    private static void ComeToHelp(EnemyBip mate, GameManager night)
    {
        mate.patience.Startle();
        night.After(Chance.Range(0.4f, 1.2f), () =>
        {
            if (mate is { State: EnemyState.Hangingout } && mate.Exists()) mate.patience.Quarrel(night);
        });
    }

    private EnemyBip? FindSpouse(GameManager night)
    {
        if (whose.role is not (EnemyRole.Bride or EnemyRole.Groom)) return null;
        var other = whose.role == EnemyRole.Bride ? EnemyRole.Groom : EnemyRole.Bride;
        return night.currentAliveEnemies.Find(e => e.Exists() && e.role == other);
    }

    /// <summary>Where everybody has a post of his own, his friend is whoever has the next one.</summary>
    private EnemyBip? FindNeighbour(GameManager night)
    {
        const float Call = 16; // units
        return night.currentAliveEnemies.Where(e => e.Exists() && e != whose && e is { State: EnemyState.Hangingout, isFemale: false } && Distance(e) < Call)
            .MinBy(Distance);

        float Distance(EnemyBip other) => Vector3.Distance(other.animator!.Object.Position, whose.animator!.Object.Position);
    }

    /// <summary>Heads turn when somebody is struck or goes down. From afar it is a good show.</summary>
    public void DrawLooks(IEnumerable<EnemyBip> room)
    {
        foreach (var other in room)
        {
            if (!other.Exists() || other == whose || other.State != EnemyState.Hangingout) continue;
            bool isBeside = Vector3.Distance(other.animator!.Object.Position, whose.animator!.Object.Position) < Beside;
            other.company.Stare(whose.headTransform, isBeside ? other.emotionSystem?.expression.disapprovingLookID : null);
            if (isBeside) other.patience.Startle();
        }
    }

    /// <summary>Whatever else he was about.</summary>
    /// <param name="face">By default it amuses him.</param>
    public void Stare(SceneObject? at, int? face = null)
    {
        LeaveOff();
        LookAt(at, Time.Now + Chance.Range(3f, 5f));
        whose.ShowFace(face ?? whose.emotionSystem?.expression.mildAmusementID);
    }

    /// <summary>At nothing for a while, then at a player who is close, at a neighbour who wants to talk, or at whoever there is.</summary>
    private void LookAround()
    {
        if (Partner.Exists()) StopTalking();
        bool looked = seen.Exists();
        LookAway();
        if (looked) return;
        if (HasPlayer && Chance.Of(0.8f)) Greet();
        else if (Chance.Of(0.7f)) StartTalking();
        if (seen.Exists() || GameManager.instance.OrNull() is not { } room) return;
        found.Clear();
        foreach (var e in room.currentAliveEnemies)
            if (e.Exists() && e != whose && e.animator is not null && CanSee(e)) found.Add(e);
        if (found.Count > 0) LookAt(Chance.Pick(found).headTransform, Time.Now + Chance.Range(1.5f, 4f));
    }

    private void Greet()
    {
        LeaveOff();
        LookAt(whose.targetPlayer!.controller?.head?.Object, Time.Now + Chance.Range(2.5f, 6f));
    }

    private bool CanSee(EnemyBip other)
    {
        var way = (other.animator!.Object.Position - whose.animator!.Object.Position) with { Y = 0 };
        return way.Length() < Sight && whose.canLookObject(other.animator.Object);
    }

    /// <summary>Who stands about freely turns to whoever he talks to.</summary>
    private bool CanFace(EnemyBip other) => whose.strolls || CanSee(other);

    private void LookAt(SceneObject? head, float until) => (seen, interest, next, turns) = (head, 1, until, null);

    private void StopTalking()
    {
        var other = Partner;
        Partner = null;
        LookAway();
        if (other.OrNull()?.company is not { } his || his.Partner != whose) return;
        his.Partner = null;
        his.LookAway();
        next = his.next = Time.Now + Chance.Range(2.5f, 8f); // enough for now
    }

    private void LookAway()
    {
        (seen, interest, next, turns, isLed) = (null, 0, Time.Now + Chance.Range(1.5f, 5f), null, false);
        if (whose.lookik.OrNull() is { } gaze) (gaze.Weight, gaze.Target) = (0, null);
    }
}
