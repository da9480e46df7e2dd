namespace LastOrders;

/// <summary>What is taught, when it makes sense, and how one sees that the player has done it.</summary>
public sealed partial class Lessons
{
    private static readonly Lesson Hit = new("ID_LESSON_HIT", "{0}: a jab. Hold it, let go: a haymaker.",
        static player => !IsInTheStreet && !player.HoldsSomething && !IsAtPlay(player), HasStruck, DeskAction.RightFist)
    { isForFights = true };

    private static readonly Lesson Phone = new("ID_LESSON_PHONE", "{0}: your phone. Taxi, wardrobe, settings.",
        static _ => IsInTheStreet && Hit.IsKnown, static player => player.isPhoneVisible, DeskAction.Menu);

    private static readonly Lesson Tired = new("ID_LESSON_TIRED", "Tired arms. Let go of {0} for a moment.",
        static _ => Arms is { AreTired: true } && Keys!.IsHeld(DeskAction.Guard), static _ => Arms is { AreTired: true } && !Keys!.IsHeld(DeskAction.Guard),
        DeskAction.Guard)
    { isUrgent = true };

    private static readonly Lesson Guard = new("ID_LESSON_GUARD", "Hold {0} when a fist comes. Then hit back.", static _ => Fray.HasFoe,
        static _ => Fray.HasFoe && Keys!.IsHeld(DeskAction.Guard), DeskAction.Guard)
    { isForFights = true };

    /// <summary>Who has a drink in his hand drinks with that key.</summary>
    private static readonly Lesson Dark = new("ID_LESSON_GLASSES", "Too dark? With empty hands, {0} takes the glasses off.",
        static player => BaseWearable.Latest<GlassesProp>(player) is not null,
        static player => lastWorn.OrNull() is GlassesProp { isBeingWorn: false } off && Holds(player, off), DeskAction.Consume)
    { isUrgent = true };

    private static readonly Lesson Blind = new("ID_LESSON_OVERHEAD", "Something is over your head. {0} takes it off.",
        static _ => Desk is { IsBlinded: true }, static _ => false, DeskAction.RightGrab)
    { isUrgent = true, isAll = true, tellings = int.MaxValue };

    /// <summary>What is most urgent comes first.</summary>
    private static readonly Lesson[] All =
    [
        new("ID_LESSON_FALLEN", "A friend can pull you up, but it takes longer each time.",
            static player => player.isFallDown && Friend(isFallen: false), static player => player.timesPickedUpAfterFall > 0)
        {
            isUrgent = true, wording = static words => $"{Verdict} {words}",
        },
        new("ID_SCOREBOARD_BY", "{0} knocked you out.", // that is what they laugh about, each time: it may have been a friend
            static player => player.isFallDown && Friend(isFallen: false) && ScoreboardController.WhoDidIt is not null,
            static _ => false) { isUrgent = true, isAll = true, tellings = int.MaxValue, wording = static _ => Verdict },
        new("ID_CELLPHONE_NOTIFICATION_24", "Hit a woman, and the whole room is against you.",
            static player => GameManager.instance.OrNull()?.Quarrel.IsNewlyAgainst(player) == true,
            static _ => false) { isUrgent = true, isAll = true, tellings = int.MaxValue },
        new("ID_LESSON_HELMET", "Your helmet is gone. The next blow knocks you out.", static player => player.peril.OrNull() is { HasJustLostCover: true },
            static _ => false) { isUrgent = true, tellings = int.MaxValue }, // nothing else says so for long
        new("ID_LESSON_SPARED", "Your helmet took that blow. It won't last long.", static player => player.peril.OrNull() is { HasJustFoundCover: true },
            static _ => false) { isUrgent = true, tellings = 2 },
        new("ID_LESSON_FRIEND", "{0} helps your friend up.", static player => !player.isFallDown && Friend(isFallen: true),
            static player => player.HelpsSomebody)
        {
            isUrgent = true, isDueWithKey = true, keyNow = static () => IsAtAFriend ? DeskAction.RightGrab : null,
            wording = static words => IsAtAFriend ? words
                : YOX_LanguageSystem.GetText("ID_LESSON_TO_FRIEND", "A friend is out cold. Go there and look down."),
        },
        new("ID_LESSON_HOST", "Your host goes first. You go along.", static _ => BarLoader.WaitsForTheHost,
            static _ => false) { isUrgent = true, isAll = true, tellings = int.MaxValue }, // whoever has been in a bar with him tries the next door, too
        new("ID_LESSON_HELD", "Somebody is after you. Shake him off, then you can leave.", static _ => WalkOut.IsHeld,
            static _ => false) { isUrgent = true, isAll = true, tellings = int.MaxValue },
        new("ID_LESSON_LEAVE", "Walk on, and this night is over. Then other doors open.",
            static player => !Conduit.IsGuest && BarLoader.IsBefore(player), static _ => BarLoader.HasLedOut) { isUrgent = true },
        new("ID_LESSON_PART", "Walk on, and you leave your friends here.",
            static player => Conduit.IsGuest && BarLoader.IsBefore(player), static _ => BarLoader.HasLedOut) { isUrgent = true },
        new("ID_LESSON_DOOR", "This door opens when your night here is over.", static player => !Fray.IsOn && OtherDoor.IsBefore(player),
            static _ => false) { isUrgent = true, tellings = 2 },
        Tired,
        new("ID_LESSON_OPEN", "Friends can join you now: on their phones, under Mates.",
            static _ => Conduit.IsHost && GameManager.IsByHimself && !Fray.IsOn, static _ => false) { isUrgent = true, tellings = 2 }, // all looks as before
        new("ID_LESSON_COVERED", "You wear a helmet. It takes the first blows for you.", static player =>
            player.peril.OrNull() is { IsNewlyCovered: true } && BaseWearable.Latest<BaseWearable>(player) is not null,
            static _ => false) { tellings = 1, isForFights = true },
        new("ID_LESSON_BARE", "You wore that on your head. {0} puts it back on.", // an empty hand comes back from the head with what was there
            static player => lastWorn.OrNull() is { isBeingWorn: false } off and not GlassesProp && Holds(player, off), static _ => hasPutOnAgain,
            DeskAction.Consume),
        Blind,
        Dark,
        Guard,
        new("ID_LESSON_ENTER", "{0}: walk into the bar with the pink sign.",
            static _ => ChoosesADoor && !GameGlobeData.getBarIsFinished(SceneLoader.FirstVenue), static _ => !IsInTheStreet)
        {
            isAll = true, told = NotificationTitle.WELCOME,
        },
        new("ID_LESSON_TAKE", "Go up to a bottle and look at it. {0} takes it.",
            static player => !IsInTheStreet && !Fray.HasFoe && !IsAtPlay(player), HoldsAThing, DeskAction.RightGrab)
        {
            told = NotificationTitle.GRABITEM,
            wording = static words => HasABottleNear ? words
                : YOX_LanguageSystem.Format("ID_LESSON_TAKE_ANY", "Go up to something small and look at it. {0} takes it.", Keys!.Name(DeskAction.RightGrab)),
        },
        new("ID_LESSON_THROW", "Look at somebody. Hold {0} and let go: it flies.", static player => HoldsAMissile(player) && !IsAtPlay(player), HasThrown)
        {
            keyNow = static () => PlayerBip.Local is { } player && !IsMissile(player.rightEntityGrabber) && IsMissile(player.leftTEntityGrabber)
                ? DeskAction.LeftGrab : DeskAction.RightGrab,
        },
        Hit,
        new("ID_LESSON_NEXT", "This bar is yours now, and closed. Try the saloon next door.",
            static _ => ChoosesADoor && GameGlobeData.getBarIsFinished(SceneLoader.FirstVenue) && !GameGlobeData.getAllBarsFinished(),
            static _ => !IsInTheStreet && GameGlobeData.currentScene != SceneLoader.FirstVenue),
        Phone,
    ];

    private static bool heldAMissile, usesFists, wasTired, wasArmed; // the last two when the player last stood

    private static BaseWearable? lastWorn;
    private static bool hasTakenOff, hasPutOnAgain; // with the player's own hand

    private static DesktopDevice? Desk => CameraRigs.instance.OrNull()?.Get<DesktopDevice>();
    private static DeskKeys? Keys => Desk?.Keys;
    private static RaisedArms? Arms => Desk?.Arms;
    private static bool IsInTheStreet => GameGlobeData.currentScene == GameScene.MainMenu;

    /// <summary>A guest goes where his host goes.</summary>
    private static bool ChoosesADoor => IsInTheStreet && !Conduit.IsGuest;

    private void WatchHisHead(PlayerBip player)
    {
        bool isWorn = lastWorn.OrNull() is { isBeingWorn: true };
        hasPutOnAgain = hasTakenOff && isWorn;
        hasTakenOff = !isWorn && (hasTakenOff || lastWorn.OrNull() is { } off && Holds(player, off));
        lastWorn = BaseWearable.Latest<BaseWearable>(player) ?? lastWorn;
    }

    private static bool Holds(PlayerBip player, BaseWearable thing) =>
        player.leftTEntityGrabber.OrNull()?.GetCurrentGrabbableEntity()?.Object == thing.Object
        || player.rightEntityGrabber.OrNull()?.GetCurrentGrabbableEntity()?.Object == thing.Object;

    /// <summary>Who has floored him, if anybody knows.</summary>
    private static string Verdict => ScoreboardController.WhoDidIt ?? YOX_LanguageSystem.GetText("ID_KO_COLD", "You're out cold.");

    private static bool IsAtAFriend => Desk is { CanHelpAFriend: true };

    /// <summary>Neither a person nor a knob; and whoever has just drawn a gun reads how it shoots.</summary>
    private static bool IsMissile(EntityGrabber? hand) => Thing(hand) is { itemGrabData: null or { use: ItemUse.Strike or ItemUse.Throw } };

    private static GrabbableEntity? Thing(EntityGrabber? hand) =>
        hand.OrNull()?.GetCurrentGrabbableEntity().OrNull() is { GrabType: GrabbableEntity.GrabbableType.Object, fixture: GrabbableEntity.Fixture.None } thing
            ? thing : null;

    /// <summary>With the fists: what the player throws hits, too.</summary>
    private static bool HasStruck(PlayerBip player)
    {
        usesFists |= !player.HoldsSomething && (Keys!.IsHeld(DeskAction.LeftFist) || Keys.IsHeld(DeskAction.RightFist));
        return usesFists && ScoreManager.GameHits > 0;
    }

    /// <summary>At a stall of the fair, fists and bottles are for something else.</summary>
    private static bool IsAtPlay(PlayerBip player) => !Fray.HasFoe && FairStall.IsBefore(player);

    private static bool HasThrown(PlayerBip player) => heldAMissile && !HoldsAMissile(player);

    /// <summary>Letting go is no throw for whoever has set his hands to let go with the key.</summary>
    private static bool HoldsAMissile(PlayerBip player) =>
        !GameGlobeData.triggerHold && (IsMissile(player.leftTEntityGrabber) || IsMissile(player.rightEntityGrabber));

    private static bool HasABottleNear
    {
        get
        {
            const float Near = 12; // units
            var eye = Camera.Main.OrNull()?.Object.Position ?? default;
            foreach (var thing in GrabbableEntity.Known)
                if (!thing.IsGrabbed && thing.objectController.OrNull() is { } prop && (prop.kind & (ThingKind.Bottle | ThingKind.Beer)) != 0
                    && Vector3.Distance(thing.Object.Position, eye) < Near) return true;
            return false;
        }
    }

    private static bool HoldsAThing(PlayerBip player) => Thing(player.leftTEntityGrabber) is not null || Thing(player.rightEntityGrabber) is not null;

    private static bool Friend(bool isFallen)
    {
        foreach (var body in Bipedal.Known)
            if (body is PlayerBip { isNetworked: true } && body.Exists() && body.isFallDown == isFallen) return true;
        return false;
    }
}
