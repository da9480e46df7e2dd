using static LastOrders.CellphoneColorSchemeType;
using static LastOrders.PhoneParts;

namespace LastOrders;

/// <summary>A card on the taxi's page.</summary>
/// <param name="photo">In assets/phone; without one the card has the icon.</param>
public sealed record TaxiRide(GameScene scene, Vector4 colour, Icon icon, string? photo = null);

/// <summary>What stands on the phone's pages: each page is a list, from top to bottom.</summary>
public static class PhonePages
{
    public static readonly (PhoneMenuType Page, Icon Icon)[] InDock =
    [
        (PhoneMenuType.Notification, Icon.Bubble), (PhoneMenuType.Social, Icon.Mates), (PhoneMenuType.Avatar, Icon.Hanger),
        (PhoneMenuType.Travel, Icon.Taxi), (PhoneMenuType.Settings, Icon.Gear),
    ];

    public static SceneObject Build(CellphoneController phone) => phone.currentMenu switch
    {
        PhoneMenuType.Notification => Messages(phone),
        PhoneMenuType.Social => MatesPage.Build(phone),
        PhoneMenuType.Avatar => WardrobePages.Build(phone),
        PhoneMenuType.Settings => SettingsPages.Settings(phone),
        PhoneMenuType.Volume => SettingsPages.Volume(phone),
        PhoneMenuType.Themes => SettingsPages.Themes(phone),
        PhoneMenuType.Languages => SettingsPages.Languages(phone),
        PhoneMenuType.Keys => SettingsPages.Keys(phone),
        PhoneMenuType.Debug => BackRoom.Build(phone),
        PhoneMenuType.Travel => Taxi(phone),
        PhoneMenuType.Typing => phone.BuildTyping(),
        >= PhoneMenuType.NPC and <= PhoneMenuType.TermsOfUse => TabletPages.Build(phone),
        _ => Alert(phone),
    };

    /// <summary>The page that leads to another one.</summary>
    public static PhoneMenuType? Above(PhoneMenuType type) => type switch
    {
        PhoneMenuType.Volume or PhoneMenuType.Themes or PhoneMenuType.Languages or PhoneMenuType.Keys or PhoneMenuType.Debug => PhoneMenuType.Settings,
        PhoneMenuType.NPC or PhoneMenuType.TermsOfUse => PhoneMenuType.CustomizationStart,
        PhoneMenuType.LocalModels => PhoneMenuType.NPC,
        PhoneMenuType.ConfirmNPC => PhoneMenuType.LocalModels,
        _ => null,
    };

    public static PhoneSubMenuType? FirstSubMenu(PhoneMenuType type) => type switch
    {
        PhoneMenuType.Avatar => PhoneSubMenuType.Characters,
        PhoneMenuType.Social => GameGlobeData.isNetwork ? PhoneSubMenuType.MultiplayerOnlineFriends : PhoneSubMenuType.MultiplayerOffline,
        _ => null,
    };

    /// <summary>The name of a page above a list that scrolls.</summary>
    public static SceneObject Page(CellphoneController phone, string title, params ReadOnlySpan<SceneObject?> content)
    {
        const float Top = 50, Header = 58, Dock = 92;
        float warning = GameGlobeData.isNetwork && GameGlobeData.currentScene != GameScene.MainMenu ? 48 : 0;
        var page = new SceneObject(title, new Stack { isFixed = true, size = new(Wide, Tall), margin = new(0, Top, 0, 0) });
        var back = phone.PageAbove is { } above ? Press(Sign(Icon.Back, 26, selected), () => phone.SwitchMenu(above)) : null;
        page.Add(Beside(Header, 6, Space(2).Width(14), back, Text(title, 42, aux1, Align.Left, 50, 0.05f), Space(2).Width(14)));
        if (warning > 0) page.Add(NothingWaits(warning));
        var list = new SceneObject("list", new ScrollView { size = new(Wide, Tall - Top - Header - warning - Dock / 2), foot = Dock / 2, fills = true },
            new CellphoneColorSchemeApplyer(aux2, 0.6f));
        list.Add(Fill(new Stack { gap = 10, margin = new(Edge, 2, Edge, Dock / 2 + 10), size = new(Wide, 10) }, content));
        page.Add(list);
        return page;
    }

    /// <summary>In company a fight goes on around whoever looks at his phone, and who played alone before doesn't expect it.</summary>
    private static SceneObject NothingWaits(float height)
    {
        string words = Say("ID_PHONE_NOWAIT", "The game goes on!");
        var sign = new TextView { Text = words, height = 26, size = new(Wide - 3 * Edge, 30), lettering = Lettering.Phone };
        return Beside(height, 0, Space(2).Width(Edge), Plate(36, 12, Red, At(0, 0, sign)), Space(2).Width(Edge));
    }

    private static SceneObject Messages(CellphoneController phone)
    {
        var messages = NotificationsManager.instance.OrNull()?.notificationList ?? [];
        return Page(phone, Say("ID_PHONE_MESSAGES", "Messages"),
        [
            GameGlobeData.currentScene == GameScene.MainMenu ? Key(Say("ID_PAUSE_GOON", "Go on"), phone.Close, height: 64)
                : Key(Say("ID_PHONE_GOON", "Back to the brawl"), phone.Close, Icon.Fist, height: 64),
            Space(2),
            .. messages.AsEnumerable().Reverse().Select(message => Message(phone, message)),
            messages.Count > 0 ? null : Text(Say("ID_PHONE_NOMESSAGES", "Nobody has written. Go and meet somebody."), 22, aux2, Align.Centre, 90),
        ]);
    }

    private static SceneObject Message(CellphoneController phone, Notification message)
    {
        var words = Column(0, Text(message.GetTranslatedTitle(), 24, weight: 0.05f, room: 26), Text(message.GetTranslatedDescription(), 20, aux2, room: 42));
        var dot = message.WasRead ? null
            : new SceneObject("new", new PictureView { size = new(12, 12), rounding = 6 }, new CellphoneColorSchemeApplyer(selected));
        var card = Card(0, new(10, 8, 14, 8), Beside(70, 12, Face(message.sender, 60, ColourOf(message.sender)), words, dot));
        return Press(card, () => phone.ShowNotification(message), secondary);
    }

    private static Vector4 ColourOf(string who) => new[] { Orange, Teal, Blue, Yellow, Purple, Green, Pink }[who.Sum(static letter => letter) % 7];

    private static SceneObject Taxi(CellphoneController phone) =>
        Page(phone, Say("ID_PHONE_WHERETO", "Where to, boss?"),
        [
            Conduit.IsGuest ? Text(Say("ID_LESSON_HOST", "Your host goes first. You go along."), 24, aux1, Align.Centre, 60) : null,
            .. phone.rides.Where(ride => ride.scene != GameScene.DebugItems || phone.ShowsSecrets).Select(ride => Ride(phone, ride)),
        ]);

    /// <summary>Guests go where their host goes.</summary>
    private static SceneObject Ride(CellphoneController phone, TaxiRide ride)
    {
        bool isHere = ride.scene == GameGlobeData.currentScene, isBeaten = ride.scene != GameScene.MainMenu && GameGlobeData.getBarIsFinished(ride.scene);
        bool canGo = !isHere && !Conduit.IsGuest;
        string state = isHere ? Say("ID_PHONE_HERE", "You are here") : isBeaten ? Say("ID_PHONE_WON", "Beaten") : Say("ID_PHONE_OPEN", "Open all night");
        var card = Fill(new Stack { rounding = 20, margin = new(5, 5, 5, 0), fills = true, opacity = canGo || isHere ? 1 : Faint });
        card.Add(new CellphoneColorSchemeApplyer(secondary));
        var photo = ride.photo is { } file ? At(0, 0, new PictureView { size = new(318, 96), rounding = 16, picture = PictureFile.Load($"phone/{file}") })
            : Sign(ride.icon, 62);
        card.Add(Plate(96, 16, ride.colour, photo));
        card.Add(Beside(44, 8, Space(2).Width(4), Text(CellphoneController.NameOf(ride.scene), 25, room: 28, weight: 0.04f),
            Text(state, 19, isHere || isBeaten ? selected : aux2, Align.Right, 24).Width(124), Space(2).Width(4)));
        return canGo ? Press(card, () => phone.Teleport(ride.scene), secondary) : card;
    }

    /// <summary>One question, large, with the answers where the thumb is.</summary>
    private static SceneObject Alert(CellphoneController phone)
    {
        var (title, text, hasYesNo, hasOK, icon, who, isGrave) = phone.alert;
        var page = Fill(new Stack { isFixed = true, size = new(Wide, Tall), margin = new(22, 108, 22, 20), gap = 10 });
        page.Add(who is null ? Sticker(icon, Orange, 120) : Face(who, 190, ColourOf(who)));
        page.Add(Space(10));
        if (title != "") page.Add(Text(title, 42, aux1, Align.Centre, title.Length > 18 ? 90 : 52, 0.05f));
        page.Add(Text(text, 26, aux2, Align.Centre, 110));
        page.Add(Space(46));
        if (hasYesNo)
            page.Add(Beside(64, 12, Key(Say("ID_PHONE_NO", "No"), phone.ButtonNo, loud: isGrave, height: 64),
                Key(Say("ID_PHONE_YES", "Yes"), phone.ButtonYes, loud: !isGrave, height: 64)));
        else if (hasOK) page.Add(Key(Say("ID_PHONE_OK", "OK"), phone.ButtonOK, height: 64));
        return page;
    }
}
