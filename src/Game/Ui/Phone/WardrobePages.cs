/*
 * Builds the wardrobe page: a row of tabs, and below it the characters, the accessories or the
 * list of prizes, whichever phone.currentSubMenu names. What is open depends on the bars beaten,
 * asked of PlayerProgressionManager while building. Tiles that are open become a Choice which
 * tells the phone or the owner's wardrobe; the others go through Locked, where a press says what
 * is still needed. Nothing is stored here, so a change is seen only once the page is built again.
 */
using static LastOrders.CellphoneColorSchemeType;
using static LastOrders.PhoneParts;

namespace LastOrders;

/// <summary>Somebody whom one can be.</summary>
/// <param name="id">His place in <see cref="PlayerCharacterSelection.characters"/>.</param>
/// <param name="description">The id of the text below his name.</param>
/// <param name="UnlockCondition">Bars to beat before.</param>
public sealed record PlayerSelectCell(int id, string title, string description, int UnlockCondition, Vector4 behind);

/// <summary>Who one is, what he wears and what he has won.</summary>
internal static class WardrobePages
{
    /// <summary>
    /// Accessories looks up an icon here by the number of its kind, so the entries have to stand in
    /// the order of CustomizationItemsType, without gaps. A new kind belongs at the same place in
    /// both.
    /// </summary>
    private static readonly (CustomizationItemsType Kind, Icon Icon, Vector4 Colour)[] Kinds =
    [
        (CustomizationItemsType.bracelet, Icon.Beads, Purple), (CustomizationItemsType.ring, Icon.Gem, Teal), (CustomizationItemsType.watch, Icon.Watch, Blue),
        (CustomizationItemsType.bandage, Icon.Plaster, Pink), (CustomizationItemsType.tatto, Icon.Anchor, Grey),
    ];

    /// <summary>
    /// Without a manager nothing counts as beaten.
    /// </summary>
    private static int Beaten => PlayerProgressionManager.instance.OrNull()?.barFinishCount ?? 0;

    public static SceneObject Build(CellphoneController phone) => PhonePages.Page(phone, Say("ID_PHONE_WARDROBE", "Wardrobe"),
    [
        Tabs(phone), .. phone.currentSubMenu switch
        {
            PhoneSubMenuType.Accessories => Accessories(phone),
            PhoneSubMenuType.UnlockList => UnlockList(),
            _ => Characters(phone),
        },
    ]);

    private static SceneObject Tabs(CellphoneController phone)
    {
        var tabs = Fill(new Stack { isRow = true, isFixed = true, size = new(100, 48), rounding = 17, margin = new(4, 4, 4, 4), gap = 4, fills = true });
        tabs.Add(new CellphoneColorSchemeApplyer(secondary));
        foreach (var (type, name) in new[]
        {
            (PhoneSubMenuType.Characters, Say("ID_PHONE_CHARACTERS", "Who")), (PhoneSubMenuType.Accessories, Say("ID_PHONE_ACCESSORIES", "Wear")),
            (PhoneSubMenuType.UnlockList, Say("ID_PHONE_UNLOCKS", "Won")),
        })
        {
            bool isOpen = phone.currentSubMenu == type;
            // The plate has no colour of its own; Press gets the tab's colour below.
            var cell = Plate(40, 14, Vector4.Zero);
            cell.Add(Text(name, 24, isOpen ? primary : aux2, Align.Centre, 36, 0.05f).Width(98));
            tabs.Add(Press(cell, () => phone.SwitchSubMenu(type), isOpen ? selected : secondary));
        }
        return tabs;
    }

    /// <summary>What the locks count.</summary>
    private static SceneObject Tally() => Row(Sticker(Icon.Trophy, Yellow), Say("ID_PHONE_BEATEN", "Bars beaten"), null,
        Text($"{Beaten}", 28, selected, Align.Right, 32, 0.05f).Width(84));

    /// <summary>
    /// The tiles are the same everywhere, but only in the main menu can they be used; elsewhere
    /// they are faded and locked, and a line of text replaces the tally.
    /// </summary>
    private static SceneObject[] Characters(CellphoneController phone)
    {
        var grid = Grid(2, 12, [.. phone.playerAvatars.Select(cell =>
        {
            bool isLocked = !IsUnlocked(cell.UnlockCondition);
            // The networked player who already goes as this character, if there is one. His name
            // then replaces the description and the face fades to 0.35, but the tile remains a
            // Choice. Locked characters aren't searched for, so their tile doesn't tell who wears
            // them.
            var friend = isLocked ? null : GameManager.instance.OrNull()?.players.Find(player => player.OrNull() is { isNetworked: true, network: { } his }
                && his.characterId == cell.id)?.network;
            // The title is also the name of the picture's file, so whoever renames a character has
            // to rename the file too. Black at 0.6 leaves only an outline of a locked one.
            var face = new PictureView { size = new(124, 124), picture = PictureFile.Load($"phone/{cell.title}.png"),
                colour = isLocked ? new(0, 0, 0, 0.6f) : friend is null ? Vector4.One : new(1, 1, 1, 0.35f) };
            var picture = Plate(130, 18, isLocked ? CellphoneColorScheme.Paint("3A3432") : cell.behind, At(0, 3, face), isLocked ? Sign(Icon.Lock, 40) : null);
            var words = Column(0, Text(isLocked ? "???" : cell.title, 25, aux1, Align.Centre, 28, 0.05f),
                Text(friend?.state?.nameString ?? (isLocked ? Toward(cell.UnlockCondition) : Say(cell.description, "")), 19, aux2, Align.Centre, 22),
                    Space(2));
            return isLocked ? Locked(phone, cell.UnlockCondition, picture, words)
                : Choice(cell.id == GameGlobeData.currentPlayerCharacterID, 24, _ => phone.SelectCharacter(cell), picture, words);
        })]);
        grid.Add(new ToggleGroup());
        if (GameGlobeData.currentScene == GameScene.MainMenu) return [Tally(), grid];
        grid.Get<Stack>()!.opacity = Faint;
        // Takes every Control and not only toggles, because locked tiles are made by Press and
        // would otherwise still open their alert.
        foreach (var key in grid.GetAllBelow<Control>(inactive: true)) key.IsLocked = true;
        return [Text(Say("ID_PHONE_WHOSTREET", "Nobody changes into somebody else in here. Try the street."), 21, selected, Align.Left, 54), grid];
    }

    private static SceneObject[] Accessories(CellphoneController phone)
    {
        // Without an owner or his wardrobe the page has nothing but its tabs.
        if (phone.owner.OrNull()?.costumization.OrNull() is not { } wardrobe) return [];
        // Kinds of which the wardrobe has no item get no key.
        var kinds = Beside(56, 8, [.. Kinds.Where(kind => wardrobe.GetCustomizationItemObject(kind.Kind).Count > 0).Select(kind =>
        {
            bool isOpen = phone.shownAccessories == kind.Kind;
            return Press(Plate(56, 19, isOpen ? selected : secondary, Sign(kind.Icon, 32, isOpen ? primary : aux2)), () => phone.ShowAccessories(kind.Kind),
                isOpen ? selected : secondary);
        })]);
        var icon = Kinds[(int)phone.shownAccessories].Icon;
        var grid = Grid(3, 10, [.. wardrobe.GetCustomizationItemObject(phone.shownAccessories).Select(item =>
        {
            var data = item.customizableData;
            bool isLocked = !IsUnlocked(data.UnlockCondition);
            // The lock goes before everything; then comes the item's own icon, and the icon of its
            // kind if it has none.
            var sign = Sign(isLocked ? Icon.Lock : data.Icon == Icon.None ? icon : data.Icon, 46);
            sign.Get<TextView>()!.colour = isLocked ? Grey : data.image;
            var name = Text(isLocked ? Toward(data.UnlockCondition) : Say(data.translationID, data.name), 19, isLocked ? aux2 : aux1, Align.Centre, 40);
            var picture = Plate(76, 15, primary, sign);
            // Taking an item off is also a choice: the toggle then reports false, and -1 goes to
            // the wardrobe for this kind.
            return isLocked ? Locked(phone, data.UnlockCondition, picture, name)
                : Choice(item.isSelected, 21, on => wardrobe.SelectCustomizeItem(data.type, on ? item.ID : -1), picture, name);
        })]);
        // One may wear nothing of a kind, so the last toggle can be switched off as well.
        grid.Add(new ToggleGroup { mayBeEmpty = true });
        return [kinds, Tally(), grid];
    }

    private static SceneObject[] UnlockList()
    {
        const float Long = 300;
        // The bar is full at the dearest prize. Max throws on an empty list, so there must be at
        // least one.
        int all = PlayerProgressionManager.unlockableItemList.Values.Max();
        // The cast keeps the fraction, which whole numbers would cut to 0. With 3 of 12 beaten,
        // done is 75; more than 12 still gives 300.
        float done = Long * Math.Min(1, Beaten / (float)all);
        // Views are placed by their middle, so the filled part is moved left to begin at the bar's
        // edge: (75 - 300) / 2 = -112.5, and half of 75 further left is -150.
        var bar = Plate(14, 7, aux3, At((done - Long) / 2, 0, new PictureView { size = new(done, 14), rounding = 7 },
            new CellphoneColorSchemeApplyer(selected)));
        return
        [
            Card(4, new(14, 10, 14, 16), Tally(), bar),
            .. PlayerProgressionManager.unlockableItemList.Select(static prize =>
            {
                // Open with enough bars beaten, or all at once if the manager says so.
                bool isLocked = Beaten < prize.Value && PlayerProgressionManager.instance.OrNull() is not { unlockAllItems: true };
                var (icon, colour) = LookOf(prize.Key);
                var card = Card(Row(Sticker(isLocked ? Icon.Lock : icon, colour), Say(prize.Key, "Missing Text"), Needs(prize.Value),
                    isLocked ? null : Sign(Icon.Tick, 24, selected)));
                card.Get<Stack>()!.opacity = isLocked ? Faint : 1;
                return card;
            }),
        ];
    }

    /// <summary>
    /// Cuts off the prefix by its length without looking at it, so each key has to begin with it.
    /// Numbers from 1 to 3 at the end are dropped, so "ID_UNLOCK_RING2" is treated as "RING". Names
    /// without a case get a red star.
    /// </summary>
    private static (Icon, Vector4) LookOf(string prize) => prize["ID_UNLOCK_".Length..].TrimEnd('1', '2', '3') switch
    {
        "KAI" => (Icon.Person, Orange),
        "RING" or "PALOMA" => (Icon.Gem, Teal),
        "BRACE" or "TRACY" => (Icon.Beads, Purple),
        "BAND" => (Icon.Plaster, Pink),
        "WATCH" => (Icon.Watch, Blue),
        "BATS" => (Icon.Bat, Yellow),
        "PEEJAR" => (Icon.Pint, Yellow),
        _ => (Icon.Star, Red),
    };

    /// <summary>
    /// The tile has room only for the short count of Toward, so a press shows the full sentence.
    /// </summary>
    private static SceneObject Locked(CellphoneController phone, int needed, params ReadOnlySpan<SceneObject?> children) =>
        Press(Card(2, new(7, 7, 7, 7), children), () => phone.ShowAlertMenu(Needs(needed), true, Icon.Lock), secondary);

    /// <summary>How far the player is: room is scarce there, and a press tells the rest.</summary>
    private static string Toward(int bars) => YOX_LanguageSystem.Format("ID_PHONE_TOWARD", "{0} / {1} bars", Beaten, bars);

    /// <summary>
    /// One bar has a text of its own, because the other is worded for several.
    /// </summary>
    private static string Needs(int bars) =>
        bars == 1 ? Say("ID_MENU_UI_CLEARONE", "Clear 1 bar to unlock") : YOX_LanguageSystem.Format("ID_MENU_UI_CLEAR", "Clear {0} bars to unlock", bars);

    /// <summary>As for everything else: guests may use whatever the host's bar has.</summary>
    private static bool IsUnlocked(int bars) => PlayerProgressionManager.instance.OrNull()?.checkUnlockCondition(bars) ?? bars == 0;
}
