namespace LastOrders;

/// <summary>
/// Teaches by doing: one short sentence says what to try next, and goes when it is done. What the player does without being told is never said.
/// </summary>
public sealed class Lessons : Component
{
    private const float Letters = 0.078f, Widest = 2.3f, Border = 0.04f;
    private const float Patience = 20, Rest = 40, Praised = 0.9f; // seconds: until it is dropped, until it comes again
    private const float Look = 3, Letter = 0.06f; // seconds to notice news, and to read a letter of it
    private const int Evening = 2; // times that it comes
    private const float Breath = 1.2f, Quiet = 5, Turn = 20; // seconds after a lesson: to the next, to a message, and to the next when nobody listened
    private const float Lull = 4; // and from one about fights to the next: he has his hands full
    private static readonly Vector4 Ink = new(1, 0.94f, 0.78f, 1), Done = new(0.45f, 1, 0.4f, 1);

    /// <param name="id">Also that of its text.</param>
    /// <param name="isWanted">It makes sense right now.</param>
    private sealed class Lesson(string id, string english, Func<PlayerBip, bool> isWanted, Func<PlayerBip, bool> isDone, DeskAction? key = null)
    {
        private readonly string mark = "ZUP_Lesson_" + id;
        private bool isKnown;
        private int lookedUp = -1;

        /// <summary>It teaches how to fight: the only kind that comes in a fight.</summary>
        public bool isForFights { get; init; }

        /// <summary>About friends, falls and tired arms: it can't wait until the fight is over, or another lesson.</summary>
        public bool isUrgent { get; init; }

        /// <summary>There is nothing else to do: it comes again and again.</summary>
        public bool isAll { get; init; }

        /// <summary>It tells what has happened and asks for nothing: after so many times he knows.</summary>
        public int tellings { get; init; }

        /// <summary>A message that says the same.</summary>
        public NotificationTitle? told { get; init; }

        /// <summary>The key that it names, where that depends on the moment.</summary>
        public Func<DeskAction?> keyNow { get; init; } = () => key;

        /// <summary>It comes whenever there is a key to name, however often he has been told.</summary>
        public bool isDueWithKey { get; init; }

        /// <summary>Makes of its words what fits the moment.</summary>
        public Func<string, string> wording { get; init; } = static words => words;

        public string Text => wording(YOX_LanguageSystem.Format(id, english, keyNow() is { } named ? Keys!.Name(named) : Keys!.NameOfWalking));

        /// <summary>Nothing is left to do once it has been read.</summary>
        public bool IsNews => tellings > 0 && !isAll;

        /// <summary>Looked up only after a change of the settings, for every lesson is asked in every frame.</summary>
        public bool IsKnown
        {
            get
            {
                if (lookedUp != Preferences.Changes)
                    (isKnown, lookedUp) = (Preferences.GetInt(mark) >= Math.Max(1, tellings), Preferences.Changes);
                return isKnown;
            }
        }

        public bool IsWanted(PlayerBip player) => isWanted(player);
        public bool IsDone(PlayerBip player) => isDone(player);

        public void Learn()
        {
            Preferences.Set(mark, 1);
            if (told is { } title && NotificationsManager.instance.OrNull() is { } messages && messages.GetNotificationsByType(title) is { } message)
                messages.SetNotificationAsViewed(message);
        }

        public void Forget() => Preferences.Delete(mark);

        public void Tell(int times)
        {
            if (tellings > 0) Preferences.Set(mark, Preferences.GetInt(mark) + times);
        }
    }

    /// <summary>A lesson before the player's eyes: asked, perhaps praised, and over.</summary>
    private sealed class LessonCard(Lesson lesson, Glass glass)
    {
        private float since = Time.RealNow;
        private (bool IsForPad, DeskAction? Key, LanguageSetting Language)? written;

        public Lesson Lesson => lesson;
        public GlassNote Note { get; } = new(glass, Letters, Widest, Ink, 0.72f, "lesson");
        public bool IsPraised { get; private set; }
        public bool IsOver => Time.RealNow - since > (IsPraised ? Praised : lesson.IsNews ? Look + Letter * Note.Text.Length : Patience);

        public void Praise() => (Note.Ink, IsPraised, since) = (Done, true, Time.RealNow);

        /// <summary>
        /// Always at the upper edge, above the face of whoever stands before him: a card that makes way for heads jumps about in a fight. Below only
        /// while the view from outside hangs there.
        /// </summary>
        public void Show()
        {
            var now = (Input.IsPadInUse, lesson.keyNow(), YOX_LanguageSystem.languageSetting);
            if (!IsPraised && written != now) (Note.Text, written) = (lesson.Text, now); // the pad, or the bottle, is in his hands now
            var place = new Vector2(0, 1 - Border - Note.Size.Y / 2);
            Note.HangAt(place, -place);
        }
    }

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
            static _ => ChoosesADoor && !GameGlobeData.getBarIsFinished(SceneLoader.FirstVenue), static _ =>
            !IsInTheStreet) { isAll = true, told = NotificationTitle.WELCOME },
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

    private static bool heldAMissile, usesFists, wasTired, wasArmed; // the last two when he last stood

    private static BaseWearable? lastWorn;
    private static bool hasTakenOff, hasPutOnAgain; // with his own hand

    /// <summary>How often each came since the program began.</summary>
    private static Dictionary<Lesson, int> tonight = [];

    private LessonCard? card;
    private float ended, next; // when the last one went, and when there is time for another
    private readonly Dictionary<Lesson, float> dropped = [];

    static Lessons() => World.Renews(typeof(Lessons));

    /// <summary>What is asked of the player now.</summary>
    public GlassNote? Card => card?.Note;

    /// <summary>Nobody shall read two things at once, nor between two lessons.</summary>
    public bool IsBusy => card is not null || Time.RealNow - ended < Quiet;

    private static DesktopDevice? Desk => CameraRigs.instance.OrNull()?.Get<DesktopDevice>();
    private static DeskKeys? Keys => Desk?.Keys;
    private static RaisedArms? Arms => Desk?.Arms;
    private static bool IsInTheStreet => GameGlobeData.currentScene == GameScene.MainMenu;

    /// <summary>A guest goes where his host goes.</summary>
    private static bool ChoosesADoor => IsInTheStreet && !Conduit.IsGuest;

    /// <summary>For whoever knows his keys and loses all the same: another one each night. Who was armed knows the first.</summary>
    private static readonly (string Id, string English)[] Tricks =
    [
        ("ID_TIP_WEAPON", "Better than fists: whatever you can lift."),
        ("ID_TIP_GOD", "Too rough? Phone, {0}: \"{1}\"."),
        ("ID_CELLPHONE_NOTIFICATION_32", "Hit one at a time, and keep your guard up."),
        ("ID_CELLPHONE_NOTIFICATION_6", "A moving head is hard to hit."),
        ("ID_CELLPHONE_NOTIFICATION_4", "Almost everything here can be thrown."),
        ("ID_CELLPHONE_NOTIFICATION_26", "A patron who is out cold can be dragged and thrown."),
    ];

    private const int Mercy = 1; // among the tricks: a host has it for all
    private static int nights;

    /// <summary>What would have helped him whom a blow has just floored.</summary>
    public static string Advice => Keys is null ? "" : wasTired ? Tired.Text : !Guard.IsKnown ? Guard.Text
        : nights <= Evening && ScoreManager.GameKOs == 0 && ScoreManager.GameHits >= SomeHits ? YOX_LanguageSystem.GetText("ID_TIP_OUT",
            "Down isn't out. Hit them again, until it says KO.")
        : Trick;

    private const int SomeHits = 4; // of which he thinks that they should have counted for more

    private static string Trick
    {
        get
        {
            int at = Math.Max(0, nights - 1) % Tricks.Length;
            if (at == 0 && wasArmed || at == Mercy && Conduit.IsGuest) at = Mercy + 1;
            var (id, english) = Tricks[at];
            return YOX_LanguageSystem.Format(id, english, YOX_LanguageSystem.GetText("ID_PHONE_SETTINGS", "Settings"),
                YOX_LanguageSystem.GetText("ID_MODE_GOD", "Nothing hurts me"));
        }
    }

    protected override void OnStart()
    {
        if (!IsInTheStreet) nights++;
    }

    /// <summary>Everything is taught anew.</summary>
    public static void Forget()
    {
        tonight.Clear();
        foreach (var lesson in All) lesson.Forget();
    }

    protected override void OnLateFrame()
    {
        if (Keys is null || Get<Glass>() is not { } glass) return;
        if (!CanLearn() || PlayerBip.Local is not { } player)
        {
            if (!Phone.IsKnown && PlayerBip.Local is { isPhoneVisible: true }) Phone.Learn(); // everything else waits while it is out
            if (card is not null) End(isIgnored: false);
            return;
        }
        Watch(player);
        var first = MostUrgent(player);
        if (card is not null) GoOn(player, first);
        else if (first is not null && IsTimeFor(first)) Ask(first, glass);
    }

    /// <summary>Until it is done or read, he doesn't care, a fight begins, or something more urgent comes.</summary>
    private void GoOn(PlayerBip player, Lesson? first)
    {
        var lesson = card!.Lesson;
        bool isCutShort = first is { isUrgent: true } && Array.IndexOf(All, first) < Array.IndexOf(All, lesson) || !IsItsTime(lesson);
        if (card.IsOver) End(isIgnored: !card.IsPraised);
        else if (card.IsPraised || !isCutShort && lesson.IsWanted(player)) card.Show();
        else
        {
            if (isCutShort && lesson.IsNews) Count(lesson, -1);
            End(isIgnored: false);
        }
    }

    private bool IsTimeFor(Lesson first) => first.isUrgent ? Time.RealNow >= ended + Breath
        : Time.RealNow >= next && !Keys!.IsHeld(DeskAction.Guard); // the next thing he has to know may be that his arms tire

    private void Ask(Lesson lesson, Glass glass)
    {
        Count(lesson, 1);
        card = new(lesson, glass);
        card.Show();
    }

    /// <param name="times">Below 0: he had no time to read it, and it comes again.</param>
    private static void Count(Lesson lesson, int times)
    {
        tonight[lesson] = tonight.GetValueOrDefault(lesson) + times;
        lesson.Tell(times);
    }

    private void End(bool isIgnored)
    {
        var lesson = card!.Lesson;
        card.Note.Panel.Destroy();
        (card, ended) = (null, Time.RealNow);
        next = ended + (isIgnored && !lesson.IsNews ? Turn : Fray.IsOn && (lesson.isForFights || lesson.isUrgent) ? Lull : Breath);
        if (isIgnored && !lesson.isAll) dropped[lesson] = ended + Rest;
    }

    private static bool IsItsTime(Lesson lesson) =>
        lesson.isUrgent || GameManager.instance is { playerBip: { isFallDown: false, HelpsSomebody: false } } && !Fray.IsWithTheBoss
            && (lesson.isForFights || !Fray.IsOn);

    protected override void OnDestroyed() => card?.Note.Panel.Destroy();

    private Lesson? MostUrgent(PlayerBip player)
    {
        foreach (var lesson in All)
            if (!lesson.IsKnown && IsItsTime(lesson) && lesson.IsWanted(player)
                && (IsDue(lesson) || lesson.isDueWithKey && lesson.keyNow() is not null)) return lesson;
        return null;
    }

    /// <summary>Not so soon again, nor so often.</summary>
    private bool IsDue(Lesson lesson) =>
        Time.RealNow > dropped.GetValueOrDefault(lesson) && (lesson.isAll || tonight.GetValueOrDefault(lesson) < Evening);

    private void Watch(PlayerBip player)
    {
        WatchHisHead(player);
        foreach (var lesson in All)
        {
            if (lesson.IsKnown || !lesson.IsDone(player)) continue;
            lesson.Learn();
            if (lesson == card?.Lesson) card.Praise();
        }
        heldAMissile = HoldsAMissile(player);
        if (!player.isFallDown) (wasTired, wasArmed) = (Tired.IsWanted(player), HoldsAThing(player));
    }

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

    /// <summary>Whoever is in the workshop or the showroom is no newcomer.</summary>
    private static bool CanLearn() => GameGlobeData.currentScene != GameScene.DebugItems && !GameGlobeData.isLoading && !GameGlobeData.isGamePaused
        && ScoreManager.instance.OrNull() is not { scoreMenuShown: true }
        && GameManager.instance.OrNull() is { GameState: not GameState.GameEnd, playerBip: { } player } && (!player.isFallDown || GameGlobeData.isNetwork);

    /// <summary>Who has floored him, if anybody knows.</summary>
    private static string Verdict => ScoreboardController.WhoDidIt ?? YOX_LanguageSystem.GetText("ID_KO_COLD", "You're out cold.");

    private static bool IsAtAFriend => Desk is { CanHelpAFriend: true };

    /// <summary>Neither a person nor a knob; and whoever has just drawn a gun reads how it shoots.</summary>
    private static bool IsMissile(EntityGrabber? hand) => Thing(hand) is { itemGrabData: null or { use: ItemUse.Strike or ItemUse.Throw } };

    private static GrabbableEntity? Thing(EntityGrabber? hand) =>
        hand.OrNull()?.GetCurrentGrabbableEntity().OrNull() is { GrabType: GrabbableEntity.GrabbableType.Object, fixture: GrabbableEntity.Fixture.None } thing
            ? thing : null;

    /// <summary>With his fists: what he throws hits, too.</summary>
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
