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

    /// <summary>The host makes something new; a guest takes what lies nearest.</summary>
    private static void GetHoldOfSomething(EntityGrabber hand)
    {
        if (hand.GetCurrentGrabbableEntity() is not null) return;
        var thing = Conduit.Spawn(Chance.Pick(Catalogue.All), hand.Object.Position, hand.Object.Rotation)?.Get<GrabbableEntity>()
            ?? GrabbableEntity.Known.Where(static known => known is { IsGrabbed: false, Object.IsActive: true, GrabType: GrabbableEntity.GrabbableType.Object })
                .MinBy(known => Vector3.DistanceSquared(known.Object.Position, hand.Object.Position));
        if (thing is null) return;
        Had.Add(thing.Object.Name);
        hand.StartGrab(thing);
    }

    private static void LookThrough(CellphoneController phone, PlayerBip player)
    {
        if (Chance.Of(0.2f)) player.OpenCellphone(false, false);
        else phone.SwitchMenu(Chance.Pick(pages));
    }
}
