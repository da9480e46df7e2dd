namespace LastOrders;

/// <summary>
/// A loose thing, told to the other peers. At rest it costs nothing. In somebody's hand each peer's copy hangs on that peer's copy of
/// the hand; thrown, it flies by itself everywhere from the same start. Only where it comes to rest is the host's word.
/// </summary>
public sealed class ObjectNetwork : EntityEventListener<IphysicsObject>
{
    private const float InFlight = 1.5f;              // seconds in which nobody corrects a throw: it would be torn back to where it was a moment ago
    private const float Gain = 6, Fastest = 12, Firm = 0.3f;
    private const float Near = 0.05f, Far = 3;        // units
    private const float Patience = 1, Apart = 1;      // second, units: what moves is never quite where the host has it
    private const float Resting = 0.5f;               // seconds in which it has hardly moved
    private const float Slide = 0.1f;                 // of the way, in each step

    /// <summary>It hangs on another thing with a body, and goes where that one goes.</summary>
    public bool isPart;

    private GrabbableEntity? grabbable;
    private ItemNetworkBehavior? item;
    private float freeUntil, caught; // seconds that something here has kept it from where it rests at the host's
    private (Vector3 Place, float Since) stay;

    /// <summary>A tool's motor is in its teeth.</summary>
    private IEnumerable<ISupply> Supplies => Object.GetAllBelow<ISupply>().Where(supply => ((Component)supply).Object.GetAbove<ConduitEntity>() == entity);

    /// <summary>The thing's own body.</summary>
    public RigidBody? rb { get; private set; }

    /// <summary>Nobody has it, and it lies still.</summary>
    /// <param name="mayMove">Going round on a carousel it never will.</param>
    internal bool IsLeft(bool mayMove) =>
        !isPart && rb is { } body && body.Exists() && (mayMove || body.Velocity.Length() < Near) && grabbable is not { IsGrabbed: true };

    /// <summary>It only glides to where the host has it, or into a friend's hand: what it meets on its way isn't hit.</summary>
    public bool IsSteered => entity is { IsAttached: true, IsOwner: false }
        && (grabbable is { IsGrabbed: true } ? grabbable.GetCurrentEntityGrabber()?.playerBip is { isNetworked: true } : Time.Now >= freeUntil);

    /// <summary>Null at the host's himself, and before he has told it.</summary>
    internal Vector3? PlaceAtTheHosts =>
        entity is { IsOwner: false, IsAttached: true } && state!.transform is { IsKnown: true, Position: var place } ? place : null;

    protected internal override void Attached()
    {
        (rb, grabbable, item) = (Get<RigidBody>(), Get<GrabbableEntity>(), Get<ItemNetworkBehavior>());
        if (entity!.IsOwner && !isPart && !Object.Has<IClockwork>()) state!.transform.Bound = Object;
        if (Get<StaticDestructibleObject>() is { } pane) pane.onStaticDestructibleExplode += SendObjectBreakEvent;
        if (Get<DestructibleObjectBase>() is { } furniture) furniture.onStaticDestructibleExplode += SendObjectBreakEvent;
        if (Get<ISetOff>() is { } scenery) scenery.WasSetOff += SendObjectBreakEvent;
        if (Get<objectController>() is { } drink && entity.IsOwner)
            drink.Poured += () => ThingUsed.Post(entity, drink.Left); // whoever wasn't there yet has seen nothing run out
        if (Get<HelmetProp>() is { } helmet) helmet.Cracked += () => ThingUsed.Post(entity, helmet.Left); // a friend may pick it up
        if (Get<FoodObject>() is { } food) food.Bitten += left => FoodBitten.Post(entity, left);
    }

    /// <summary>Whoever comes late finds the place as it is.</summary>
    protected internal override void Met(Connection newcomer)
    {
        TellRest(newcomer);
        bool isBroken = Get<ClothGrip>() is { IsTorn: true } || Get<DestructibleObjectBase>() is { hasExploded: true };
        for (int times = Math.Max(isBroken ? 1 : 0, Get<ISetOff>()?.TimesSetOff ?? 0); times > 0; times--) TellBroken(newcomer);
    }

    /// <summary>
    /// What is left of it. Whoever puts it down tells all: a friend whose game stood still meanwhile has seen two shots or bites as one.
    /// </summary>
    internal void TellRest(Connection? newcomer = null)
    {
        if (entity is not { IsAttached: true }) return;
        if (Get<FoodObject>() is { foodAmount: < FoodObject.Whole and var left })
        {
            var bitten = FoodBitten.Create(entity);
            (bitten.left, bitten.TargetConnection) = (left, newcomer);
            bitten.Send();
        }
        if (Supplies.Select(static supply => supply.Left).DefaultIfEmpty(1).Min() is < 1 and var rest)
        {
            var used = ThingUsed.Create(entity);
            (used.left, used.TargetConnection) = (rest, newcomer);
            used.Send();
        }
    }

    /// <summary>
    /// A pane that the host has no more was broken, also for whoever comes only now: what stands behind it is free. A lamp had come down. A balloon
    /// is cut off its pole, and sails away if he is there to see it.
    /// </summary>
    protected internal override void Leaves()
    {
        Get<StaticDestructibleObject>()?.Explode();
        Get<ChandelierController>()?.DropRope();
        if (Object.Has<GlueComponent>() && !GameGlobeData.isLoading) Get<objectController>()?.OtherGrip.OrNull()?.Get<BalloonLogic>()?.BreakString();
    }

    private void SendObjectBreakEvent()
    {
        if (entity is { IsAttached: true }) DestructibleObjectBreak.Post(entity);
    }

    /// <summary>
    /// What a guest has seen first the host believes or doesn't, and only then the others hear of it. Breaking here tells them once more; they have
    /// broken theirs already, which ends the echo.
    /// </summary>
    public override void OnEvent(DestructibleObjectBreak received)
    {
        if (received.IsFromSelf) return;
        if (!received.IsFromHost)
        {
            if (!Conduit.IsHost || Object.Has<ClothGrip>() || !Evidence.SupportsBreak(received.Sender, PeerListener.Teller(received), Object)) return;
            foreach (var other in Conduit.Connections)
                if (other.Slot != received.Sender) TellBroken(other);
        }
        Get<StaticDestructibleObject>()?.Explode();
        Get<DestructibleObjectBase>()?.Explode();
        Get<ClothGrip>()?.Tear();
        Get<ISetOff>()?.SetOff();
    }

    private void TellBroken(Connection to)
    {
        var told = DestructibleObjectBreak.Create(entity);
        told.TargetConnection = to;
        told.Send();
    }

    /// <summary>How it left somebody's hand.</summary>
    public void SetBodyStateFromNetwork(in GrabbableEntityReleaseState released)
    {
        if (!rb.Exists()) return;
        rb.Teleport(released.position, released.rotation);
        (rb.Velocity, rb.AngularVelocity) = (released.velocity, released.angularVelocity);
        LeaveAlone();
    }

    /// <summary>It moves by itself here, too: nobody corrects it so long.</summary>
    public void LeaveAlone(float seconds = InFlight) => freeUntil = Time.Now + seconds;

    /// <summary>Something here has pushed it: it goes on from the same place for everybody.</summary>
    public void TellPush()
    {
        if (entity is { IsAttached: true } && rb.OrNull() is { } body) ThingPushed.Post(entity, body.Object.Position, body.Velocity, body.AngularVelocity);
    }

    public override void OnEvent(ThingPushed received)
    {
        const float Beside = 18, Fastest = 80; // units from whoever plays at that table; units a second
        if (received.IsFromSelf || grabbable is { IsGrabbed: true } || Vector3.Distance(received.position, Object.Position) > Far
            || !PeerListener.IsAt(received, Object.Position, Beside) || !(received.velocity.Length() <= Fastest)) return;
        SetBodyStateFromNetwork(new GrabbableEntityReleaseState
        {
            position = received.position, rotation = Object.Rotation, velocity = received.velocity, angularVelocity = received.angularVelocity,
        });
    }

    /// <summary>An empty gun is empty for whoever comes late, too, and a glass that lies there.</summary>
    public override void OnEvent(ThingUsed received)
    {
        const float Filled = 0.1f; // second: what was made by the same packet has yet to begin, and begins full
        if (received.IsFromSelf || received.left is not (>= 0 and var left) || !PeerListener.IsAt(received, Object.Position)) return;
        After(Filled, () =>
        {
            foreach (var supply in Supplies)
                if (left < supply.Left) supply.Left = left;
        });
    }

    public override void OnEvent(FoodBitten received)
    {
        if (!received.IsFromSelf && PeerListener.IsAt(received, Object.Position)) Get<FoodObject>()?.ShowLeft(received.left);
    }

    protected override void OnStep()
    {
        if (isPart || entity is not { IsOwner: false, IsAttached: true } || !state!.transform.IsKnown || rb.OrNull() is not { } body) return;
        if (grabbable is { IsGrabbed: true } || Time.Now < freeUntil || item is { ignoreNetworkPosition: true }) return;
        if (Vector3.Distance(state.transform.Position, stay.Place) > Near) stay = (state.transform.Position, Time.Now);
        if (body.IsKinematic && (Get<Clinging>() is { KnowsItsPlace: true } || Get<BaseWearable>() is { isBeingWorn: true })) return;
        if (body.IsKinematic || item is { alwaysFollow: true }) Follow(body);
        else Settle(body, Time.Now > stay.Since + Resting);
    }

    /// <summary>Nothing here moves it: it is where the host's is.</summary>
    private void Follow(RigidBody body)
    {
        var (position, rotation) = state!.transform.At(Session.Current!.Shown(entity!));
        if (position == Object.Position && rotation == Object.Rotation) return;
        if (body.IsKinematic) body.MoveTo(position, rotation);
        else
        {
            body.Teleport(position, rotation);
            (body.Velocity, body.AngularVelocity) = (default, default);
        }
    }

    /// <param name="rests">It lies there on the host, so there is room: steered by speed alone it would stay caught behind a chair.</param>
    private void Settle(RigidBody body, bool rests)
    {
        var way = state!.transform.Position - Object.Position;
        caught = way.Length() > (rests ? Near : Apart) ? caught + World.StepSeconds : rests ? caught : 0;
        bool isCaught = caught > Patience; // by a joint, by its own chain, or because what it lies on is missing here
        if (rests && way.Length() < Near)
        {
            if (isCaught) body.IsKinematic = true;
            return;
        }
        body.Wake();
        bool isUnseen = GameGlobeData.isLoading; // a candle that glides there would set alight what it passes
        if (rests || isUnseen || isCaught || way.Length() > Far)
        {
            if (isCaught && rests) foreach (var joint in Object.Components.OfType<Joint>()) joint.Enabled = false;
            float share = isCaught || isUnseen ? 1 : Slide;
            body.Teleport(Vector3.Lerp(Object.Position, state.transform.Position, share), Quaternion.Slerp(Object.Rotation, state.transform.Rotation, share));
            (body.Velocity, body.AngularVelocity) = (default, default);
            return;
        }
        body.Velocity = Vector3.Lerp(body.Velocity, (way * Gain).AtMost(Fastest), Firm);
    }
}

/// <summary>Knows when everything is there that stands in a venue from the beginning.</summary>
public sealed class ScenarioConduitEntityManager : Component
{
    public static bool EverythingLoaded;

    static ScenarioConduitEntityManager() => World.Renews(typeof(ScenarioConduitEntityManager));

    protected override void OnCreated()
    {
        EverythingLoaded = true;
        GameManager.ServerScenarioConduitEntitysLoaded = !GameGlobeData.isNetwork;
    }

    protected override void OnStart()
    {
        if (Conduit.IsHost) GameManager.instance.OrNull()?.SendConduitEntitiesLimit();
    }
}
