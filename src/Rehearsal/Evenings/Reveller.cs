using LastOrders.Content;

namespace LastOrders.Rehearsals;

/// <summary>
/// Somebody at a wild evening: a <see cref="Rehearsal"/> moves his legs and fists, and he gets hold of everything there is, uses it, bites into it,
/// wears it, throws it, and looks at his phone in the middle of a fight.
/// </summary>
public sealed class Reveller : Component
{
    private static readonly DeskAction[] whims =
    [
        DeskAction.LeftFist, DeskAction.RightFist, DeskAction.LeftGrab, DeskAction.RightGrab, DeskAction.Consume, DeskAction.Consume, DeskAction.Strike,
        DeskAction.Steady, DeskAction.FreeHand, DeskAction.Duck, DeskAction.Spectator,
    ];

    /// <summary>Those that the phone's own buttons lead to without a question before.</summary>
    private static readonly PhoneMenuType[] pages =
    [
        PhoneMenuType.Notification, PhoneMenuType.Social, PhoneMenuType.Avatar, PhoneMenuType.Settings, PhoneMenuType.Volume, PhoneMenuType.Themes,
        PhoneMenuType.Travel, PhoneMenuType.Languages, PhoneMenuType.Keys,
    ];

    private static readonly Key[] phoneKeys = [Key.Up, Key.Down, Key.Left, Key.Right, Key.Enter, Key.Enter];

    private readonly Controls controls = new(isPad: false);
    private float nextWhim, nextThing;

    /// <summary>What he had in his hands, one after the other.</summary>
    public static List<string> Had { get; } = [];

    /// <summary>Sits down at this place's keys.</summary>
    public static void Enter(bool isInvincible)
    {
        GameGlobeData.SetGodModeOn(isInvincible);
        Had.Clear();
        Scenes.KeepAcrossScenes(new SceneObject("reveller", new Rehearsal(), new Reveller()));
    }

    protected override void OnFrame()
    {
        if (GameGlobeData.isLoading || GameManager.instance.OrNull() is not { GameState: >= GameState.OutSide and < GameState.GameEnd } night
            || night.playerBip.OrNull() is not { isFallDown: false } player)
        {
            controls.LetGo();
            return;
        }
        if (Time.RealNow >= nextThing)
        {
            nextThing = Time.RealNow + Chance.Range(1.5f, 5);
            GetHoldOfSomething(Chance.Of(0.5f) ? player.leftTEntityGrabber! : player.rightEntityGrabber!);
        }
        if (Time.RealNow < nextWhim) return;
        nextWhim = Time.RealNow + Chance.Range(0.05f, 1.5f);
        controls.LetGo();
        if (player.isPhoneVisible) LookThrough(player.phoneMenu!, player);
        else if (Chance.Of(0.02f)) player.OpenCellphone(true, true);
        else controls.Hold(Chance.Pick(whims), true);
    }

    /// <summary>
    /// The host makes something new, now and then for a friend; a guest takes what lies nearest. Or he pulls out what sticks in somebody, or takes
    /// somebody by the collar. What he has already flies into somebody's face, point first.
    /// </summary>
    private static void GetHoldOfSomething(EntityGrabber hand)
    {
        const float Reach = 4; // units
        if (hand.GetCurrentGrabbableEntity() is { } held)
        {
            if (held.GrabType == GrabbableEntity.GrabbableType.Object && Chance.Of(0.4f)) Hurl(hand);
            return;
        }
        var here = hand.Object.Position;
        var thing = Chance.Range(0, 8) switch
        {
            0 => Nearest(static known => known.GrabType == GrabbableEntity.GrabbableType.Body && known.Object.GetAbove<Bipedal>() != PlayerBip.Local),
            1 or 2 => Nearest(static known => known.Get<Clinging>() is { IsStuck: true } || known.Object.Has<JointManager>()),
            _ => Conduit.Spawn(Chance.Pick(Catalogue.All), here, hand.Object.Rotation)?.Get<GrabbableEntity>(),
        } ?? Nearest(static known => known.GrabType == GrabbableEntity.GrabbableType.Object);
        if (Chance.Of(0.3f) && Pick(GameManager.instance!.players.Where(static player => player.Exists() && player.isNetworked)) is { } friend)
            Conduit.Spawn(Chance.Pick(Catalogue.All), friend.getPlayerHeadPosition() + friend.Object.Forward, Quaternion.Identity);
        if (thing is null) return;
        Had.Add(thing.Object.Name);
        hand.StartGrab(thing);

        GrabbableEntity? Nearest(Func<GrabbableEntity, bool> isMeant) => GrabbableEntity.Known
            .Where(known => known is { IsGrabbed: false, Object.IsActive: true } && Vector3.Distance(known.Object.Position, here) < Reach)
            .Where(isMeant).MinBy(known => Vector3.DistanceSquared(known.Object.Position, here));
    }

    private static void Hurl(EntityGrabber hand)
    {
        if (Pick(Bipedal.Known.Where(static one => one is { characterIsReady: true, Object.IsActive: true } && one != PlayerBip.Local)
            .OrderBy(one => Vector3.DistanceSquared(one.GetRootPosition(), hand.Object.Position)).Take(4)) is { } victim)
            Hurl(hand, Chance.Pick(victim.marionette!.Muscles.ToArray()).Body.Object.Position);
    }

    /// <summary>What this hand holds flies there, point first and so fast that it stays where it can.</summary>
    public static void Hurl(EntityGrabber hand, Vector3 target)
    {
        const float Speed = 25;
        if (hand.GetCurrentGrabbableEntity() is not { } held) return;
        hand.OpenHand(ForceDropObject.force, true);
        if (held.rigidbody.OrNull() is not { IsKinematic: false } body) return;
        var way = Vector3.Normalize(target - held.Object.Position);
        body.Teleport(held.Object.Position, Rotations.Facing(way));
        body.Velocity = way * Speed;
        hand.TellFlight();
    }

    private static T? Pick<T>(IEnumerable<T> some) where T : class => some.ToArray() is { Length: > 0 } all ? Chance.Pick(all) : null;

    private static void LookThrough(CellphoneController phone, PlayerBip player)
    {
        if (Chance.Of(0.1f)) player.OpenCellphone(false, false);
        else if (Chance.Of(0.2f)) phone.SwitchMenu(Chance.Pick(pages));
        else Input.Tap(Chance.Pick(phoneKeys));
    }
}
