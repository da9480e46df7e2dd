/*
 * Draws the pages on which a patron gets a new face, and the page with letter keys for writing a
 * line. Build picks the tablet's page by phone.currentMenu, and the choices made on the way are
 * kept in phone.booth: Patrons stores who and a fresh wish, Photos hands the picked file to the
 * phone, and Confirm shows a preview that the rows and rings alter until it is sent in. Confirm
 * therefore needs a patron, a chosen photo and its points in the booth before it is built.
 * TypingPage stands apart from this and works on a TextField that its caller owns.
 */
using System.Text;
using static LastOrders.CellphoneColorSchemeType;
using static LastOrders.PhoneParts;

namespace LastOrders;

/// <summary>Patrons of one bar whose faces can be changed.</summary>
public sealed record Crowd(GameScene scene, IReadOnlyList<(string Name, bool IsWoman)> people);

/// <summary>The tablet in the street: who gets a new face, whose, and does it sit? Four steps, and a way back from each.</summary>
internal static class TabletPages
{
    /// <summary>
    /// The size of the photo in Rings. It serves for the view, for the part cut out of the photo
    /// and for the room the rings have; these must agree, or the rings no longer lie on what they
    /// mark.
    /// </summary>
    private const int PhotoWide = 300, PhotoTall = 330;
    private const float RingSize = 34;

    /// <summary>
    /// The styles that a press on the hair row walks through, in this order. Null is an entry like
    /// the others, so After finds it and goes on from it.
    /// </summary>
    private static readonly string?[] MenHair = [null, "side", "quiff", "crop", "buzz", "curly", "slick", "afro", "mop", "bald"];
    private static readonly string?[] WomenHair = [null, "long", "bob", "bun", "pony", "curly", "side", "bangs", "long_bangs", "crop_bangs", "mop"];
    /// <summary>
    /// Null and the empty string are two separate steps here, so don't merge them.
    /// </summary>
    private static readonly string?[] Beards = [null, "", "beard_moustache", "beard_full"];

    /// <summary>
    /// Menus that aren't named here, whichever they are, end at the welcome page.
    /// </summary>
    public static SceneObject Build(CellphoneController phone) => phone.currentMenu switch
    {
        PhoneMenuType.NPC => Patrons(phone),
        PhoneMenuType.LocalModels => Photos(phone),
        PhoneMenuType.ConfirmNPC => Confirm(phone),
        PhoneMenuType.TermsOfUse => Terms(phone),
        PhoneMenuType.OutOfService => PhonePages.Page(phone, Say("ID_TABLET_START", "New faces"),
            Space(60), Sticker(Icon.Cross, Red, 100),
                Text(Say("ID_TABLET_OUTOFSERVICE_MORE", "It only works while you play alone. It is shy."), 26, aux2, Align.Centre, 110), Leave(phone)),
        _ => Welcome(phone),
    };

    /// <summary>
    /// The key that gives back the old faces appears only if somebody's face is changed at the time
    /// the page is built.
    /// </summary>
    private static SceneObject Welcome(CellphoneController phone) => PhonePages.Page(phone, Say("ID_TABLET_START", "New faces"),
        Space(10), Sticker(Icon.Person, Purple, 110), Space(4),
        Text(Say("ID_TABLET_START_MORE", "Give a patron the face of a friend. Or of your boss."), 25, aux2, Align.Centre, 110),
        Key(Say("ID_TABLET_WHO", "Who gets a new face?"), () => phone.SwitchMenu(PhoneMenuType.NPC), height: 62),
        Faces.IsAnybodyChanged ? Key(Say("ID_TABLET_RESET", "Everybody back to normal?"), phone.AskForOwnFaces, loud: false) : null,
        Key(Say("ID_TABLET_TERMS", "House rules"), () => phone.SwitchMenu(PhoneMenuType.TermsOfUse), loud: false), Leave(phone));

    private static SceneObject Terms(CellphoneController phone) => PhonePages.Page(phone, Say("ID_TABLET_TERMS", "House rules"),
        Space(20), Text(Say("ID_TABLET_PRIVATE", "Photos never leave this computer."), 27, aux1, Align.Centre, 100),
        Text(Say("ID_TABLET_TERMS_MORE", "Only use faces of people who would laugh about it."), 27, aux1, Align.Centre, 130));

    /// <summary>
    /// Only closes the phone. TabletInTheStreet notices in its OnFrame that the phone is no longer
    /// visible, and then shows the tablet in its place again.
    /// </summary>
    private static SceneObject Leave(CellphoneController phone) => Key(Say("ID_TABLET_LEAVE", "Put it back"), phone.Close, loud: false);

    /// <summary>
    /// Each crowd gives two things, its bar's name and a grid of its people, and SelectMany strings
    /// them together in the crowds' order.
    /// </summary>
    private static SceneObject Patrons(CellphoneController phone) => PhonePages.Page(phone, Say("ID_TABLET_WHO", "Who gets a new face?"),
    [
        .. phone.crowds.SelectMany(crowd => (SceneObject[])
        [
            Text(CellphoneController.NameOf(crowd.scene), 21, aux2, room: 32, weight: 0.04f),
            Grid(3, 8, [.. crowd.people.Select(one => Patron(phone, one.Name, one.IsWoman))]),
        ]),
    ]);

    /// <summary>
    /// The name is more than a label: Faces is asked by it, and the booth keeps it as the patron to
    /// change.
    /// </summary>
    private static SceneObject Patron(CellphoneController phone, string name, bool isWoman)
    {
        bool isChanged = Faces.IsChanged(name);
        // The player's own picture is shown only if the face is changed and a picture of it can be
        // had; in both other cases the patron's usual face stands there.
        var cell = Fill(new Stack { rounding = 16, margin = new(6, 8, 6, 2), gap = 2, fills = true },
            isChanged && Faces.PictureOf(name) is { } own ? At(0, 0, new PictureView { size = new(70, 78), rounding = 16, picture = own })
            : Face(name, 78, Teal), Text(name, 20, aux1, Align.Centre, 26));
        cell.Add(new CellphoneColorSchemeApplyer(secondary));
        // The wish is made anew with the patron, so hair or glasses tried on somebody else don't
        // carry over, and IsWoman is right for the lists in Confirm.
        return Press(cell, () =>
        {
            (phone.booth.Patron, phone.booth.Wish) = (name, new(isWoman));
            // Comes before the switch, because the next page is built from what the booth knows
            // about the folder.
            phone.booth.LookIntoTheFolder();
            phone.SwitchMenu(PhoneMenuType.LocalModels);
        }, secondary);
    }

    /// <summary>
    /// A running search hides the message that nothing was found. The count, such as "3 / 12",
    /// stands there only while fewer photos are read than there are, so it is missing for an empty
    /// folder too. The folder's path is shown in both cases; without photos it follows a longer
    /// text and gets 110 of height instead of 24.
    /// </summary>
    private static SceneObject Photos(CellphoneController phone) => PhonePages.Page(phone, Say("ID_TABLET_WHOSE", "Whose?"),
        phone.booth.IsSearching ? Text(Say("ID_TABLET_PROGRESS", "One moment. Somebody is losing face."), 21, selected, Align.Left, 50)
            : phone.booth.FoundNothing ? Text(Say("ID_TABLET_NOTHING", "Nothing found."), 21, selected, Align.Left, 30) : null,
        Text(phone.booth.Photos.Count > 0 ? FaceBooth.Folder
            : $"{Say("ID_TABLET_EMPTY", "No photos here yet. Put some into this folder:")}\n{FaceBooth.Folder}", 19, aux2, Align.Left,
            phone.booth.Photos.Count > 0 ? 24 : 110),
        phone.booth.Read < phone.booth.Photos.Count ? Text($"{phone.booth.Read} / {phone.booth.Photos.Count}", 24, selected, Align.Centre, 30) : null,
        Beside(56, 8, Key(Say("ID_TABLET_OPENFOLDER", "Open the folder"), phone.OpenFolder, loud: false),
            Key(Say("ID_TABLET_OTHERFOLDER", "Another folder"), phone.AskForFolder, loud: false)),
        Key(Say("ID_TABLET_SEARCH", "Search the web"), phone.SearchPictures, Icon.Globe, loud: false),
        Grid(2, 10, [.. phone.booth.Photos.Select(photo => Photo(phone, photo))]));

    /// <summary>What can't be used stays, and says why.</summary>
    private static SceneObject Photo(CellphoneController phone, FaceBooth.Photo photo)
    {
        // Null means that nothing speaks against the photo, whether it was found good or has no
        // verdict yet. Faults without a case of their own count as broken.
        string? fault = photo.Fault switch
        {
            null or PhotoFault.None => null,
            PhotoFault.TooBig => Say("ID_TABLET_TOOBIG", "Too big"),
            PhotoFault.NoPicture => Say("ID_TABLET_NOPICTURE", "Not a picture"),
            _ => Say("ID_TABLET_BROKEN", "Broken"),
        };
        // With a small picture that is shown, otherwise the fault, and if there is none either,
        // three dots for a photo that isn't ready.
        var small = photo.Small is { } picture ? At(0, 0, new PictureView { size = new(FaceBooth.Thumb, FaceBooth.Thumb), rounding = 14, picture = picture })
            : At(0, 0, new TextView { Text = fault ?? "...", height = 22, size = new(130, 60), lettering = Lettering.Phone, colour = new(1, 1, 1, 0.6f) });
        var plate = Plate(FaceBooth.Thumb, 14, aux3, small);
        // Both are needed for a press: a photo without a fault may still lack its small picture,
        // and stays a plain plate until then.
        return fault is null && photo.Small is not null ? Press(plate, () => phone.ChoosePhoto(photo.File), aux3) : plate;
    }

    /// <summary>
    /// The page stays as it is while the player tries things: the rows and rings change the booth
    /// and call preview.Show again, without a refresh. The callbacks read booth.Wish when pressed,
    /// not when built, so each press goes on from the one before.
    /// </summary>
    private static SceneObject Confirm(CellphoneController phone)
    {
        var booth = phone.booth;
        var preview = new HeadPreview();
        preview.Show(booth.Patron, booth.Chosen!, booth.Points, booth.Wish);
        var head = Plate(260, 18, aux3, At(0, 0, new PictureView { size = new(300, 260), rounding = 18, picture = preview.picture }));
        head.Add(preview);
        // Chosen once for the page, since none of its rows changes IsWoman.
        var hair = booth.Wish.IsWoman ? WomenHair : MenHair;

        void Change(HeadWish wish)
        {
            // Stored as well as shown: the next press starts from the booth's wish, not from the
            // preview.
            booth.Wish = wish;
            preview.Show(booth.Patron, booth.Chosen!, booth.Points, wish);
        }

        // At most one hint is shown, and a missing face goes before a blurred one. The skin row
        // multiplies by 1.3 until the value is above 2.5, then starts over: 0.6, 0.78, 1.01, 1.32,
        // 1.71, 2.23, 2.90, and 0.6 again. The beard row is left out for women, and the key for
        // another face if there is just one.
        return PhonePages.Page(phone, Say("ID_TABLET_WELL", "Well?"),
            booth.Found.Count == 0
                ? Text($"{Say("ID_TABLET_NOFACE", "No face seen")}. {Say("ID_TABLET_POINTS_MORE", "Slide the rings onto eyes, mouth and chin.")}", 21, selected,
                Align.Left, 50)
                : booth.IsBlurred ? Text(Say("ID_TABLET_SMALLFACE", "Face too small"), 21, selected, Align.Left, 50) : null,
            head,
            Key(Say("ID_TABLET_SENDIN", "Send in"), phone.SendIn, Icon.Fist, height: 62),
            Card(
                Step(Icon.Hanger, Teal, "ID_TABLET_HAIR", "Hair", () => Change(booth.Wish with { Hair = After(hair, booth.Wish.Hair) })),
                Step(Icon.Palette, Grey, "ID_TABLET_HAIRCOLOUR", "Hair colour", () => Change(booth.Wish with { IsGrey = !booth.Wish.IsGrey })),
                booth.Wish.IsWoman ? null : Step(Icon.Mug, Orange, "ID_TABLET_BEARD", "Beard",
                    () => Change(booth.Wish with { Beard = After(Beards, booth.Wish.Beard) })),
                Step(Icon.Beads, Blue, "ID_TABLET_GLASSES", "Glasses", () => Change(booth.Wish with { Glasses = !booth.Wish.Glasses })),
                Step(Icon.Star, Yellow, "ID_TABLET_SKIN", "Skin",
                    () => Change(booth.Wish with { Lighter = booth.Wish.Lighter > 2.5f ? 0.6f : booth.Wish.Lighter * 1.3f }))),
            Text(Say("ID_TABLET_POINTS", "Do they sit right?"), 21, aux2, room: 32, weight: 0.04f),
            Rings(booth, () => preview.Show(booth.Patron, booth.Chosen!, booth.Points, booth.Wish)),
            Beside(56, 10, Key(Say("ID_TABLET_TURN", "Turn photo"), phone.TurnPhoto, loud: false),
                booth.Found.Count > 1 ? Key(Say("ID_TABLET_OTHERFACE", "Other face"), phone.TakeNextFace, loud: false) : null));
    }

    /// <summary>
    /// Looks like a row of the settings, but its button is its own and calls the action directly.
    /// </summary>
    private static SceneObject Step(Icon icon, Vector4 colour, string id, string english, Action pressed)
    {
        var row = Row(Sticker(icon, colour), Say(id, english), null, Sign(Icon.Turn, 22, aux2), height: 52);
        var button = row.Add(new Button { colour = default }); // as often as one likes: no press waits for the one before
        button.Clicked.Add(pressed);
        row.Add(new PointedLook(button, row.Get<Stack>()!));
        row.Add(new Squish());
        return row;
    }

    /// <summary>
    /// The entry after the current one, and the first after the last: "bald" is at 9 of 10, and (9
    /// + 1) % 10 gives 0. Something that isn't in the list is found at -1 and so leads to the first
    /// entry as well.
    /// </summary>
    private static string? After(string?[] all, string? now) => all[(Array.IndexOf(all, now) + 1) % all.Length];

    /// <summary>The photo with four rings to push about: both eyes, mouth, chin.</summary>
    private static SceneObject Rings(FaceBooth booth, Action moved)
    {
        var four = FaceChart.Four(booth.Points);
        // The mean of the eyes and the chin, without the mouth. With eyes at (80, 100) and (120,
        // 100) and the chin at (100, 190) it is (100, 130).
        var middle = (four[0] + four[1] + four[3]) / 3;
        // How many of the photo's pixels one unit of the page covers. The view is 1.9 times as
        // wide as the distance between points 0 and 16: at 150 pixels, 150 * 1.9 / 300 = 0.95. The
        // lower bound keeps the division below from failing if both points coincide. There must be
        // at least 17 points.
        float scale = Math.Max(Vector2.Distance(booth.Points[0], booth.Points[16]) * 1.9f / PhotoWide, 0.01f);
        var plate = Plate(PhotoTall, 18, aux3,
            At(0, 0, new PictureView
            {
                size = new(PhotoWide, PhotoTall), rounding = 18,
                picture = FaceBooth.Part(booth.Chosen!, middle, scale, PhotoWide, PhotoTall)
            }));
        var rings = new SceneObject[4];
        for (int i = 0; i < 4; i++)
        {
            // From the photo to the page. With the numbers above the first eye gives (-20, -30) /
            // 0.95, about (-21, -32); y is turned round when the ring is placed, because it grows
            // downwards in the photo and upwards on the page.
            var at = (four[i] - middle) / scale;
            // The handle is 12 larger than the visible ring, so it is easier to catch. Its room is
            // half the photo to each side, 150 and 165, counted from the middle.
            var handle = new Handle { size = new(RingSize + 12), room = new(PhotoWide / 2, PhotoTall / 2) };
            rings[i] = plate.Add(new SceneObject("ring",
                new PictureView { size = new(RingSize), rounding = RingSize / 2, colour = new(1, 0.45f, 0.05f, 0.55f) },
                handle)
            { LocalPosition = new(at.X, -at.Y, 0) });
            rings[i].Add(At(0, 0, new PictureView { size = new(6), rounding = 3, colour = White }));
            handle.Moved.Add(() =>
            {
                // The way back from page to photo, with y turned round again: (-21, 32) becomes
                // about (80, 100). All four rings are sent, in the order in which Four gave them,
                // even if one moved. Middle and scale stay those of the build, so the photo
                // doesn't slide away below the finger.
                booth.Correct([.. rings.Select(ring => middle + new Vector2(ring.LocalPosition.X, -ring.LocalPosition.Y) * scale)]);
                // After Correct, since the preview is drawn from the booth's points.
                moved();
            });
        }
        return plate;
    }
}

/// <summary>Something that the player is asked to write.</summary>
/// <param name="done">Gets it without the spaces round it; never an empty one.</param>
/// <param name="takes">Which letters belong into it; all, unless it is choosy.</param>
public sealed record Wanted(string title, string start, int most, Action<string> done, Predicate<Rune>? takes = null)
{
    /// <summary>The page that asks, to which one comes back.</summary>
    public PhoneMenuType from = PhoneMenuType.Social;

    /// <summary>
    /// False unless the one who asks sets it; the page below looks the same either way.
    /// </summary>
    public bool mayBeEmpty;

    /// <summary>What stands there already is read, kept with OK, or written anew; it is nothing to go on from.</summary>
    public bool isWrittenAnew;
}

/// <summary>A line to write into, with keys below for those who have a pad or a finger; a keyboard writes into it too.</summary>
internal static class TypingPage
{
    /// <summary>
    /// Each line becomes a row of keys and each character a key that types itself. All rows have
    /// ten, so the keys stand in columns.
    /// </summary>
    private const string Rows = "1234567890\nqwertyuiop\nasdfghjkl-\nzxcvbnm.:'";

    /// <summary>
    /// All keys write into the one line passed in. OK only calls phone.TextDone; the page itself
    /// never calls wanted.done.
    /// </summary>
    public static SceneObject Build(CellphoneController phone, Wanted wanted, TextField line)
    {
        var card = Card(0, new(16, 12, 16, 12), new SceneObject("line", line, new CellphoneColorSchemeApplyer(aux1)));
        var rows = Rows.Split('\n').Select(row => Beside(50, 3, [.. row.Select(letter => Letter(line, letter.ToString(), letter.ToString()))]));
        // Deleting has no way of its own: the last key writes the rubout character, and the line
        // deals with it as with any other input.
        return PhonePages.Page(phone, wanted.title,
        [
            card, Space(6), .. rows,
            Beside(50, 3, Capital(line), Letter(line, "/", "/"), Letter(line, " ", Say("ID_PHONE_SPACE", "space")).Width(150),
                Letter(line, Input.Rubout.ToString(), PhoneParts.Letter(Icon.Back))),
            Space(10), Key(Say("ID_PHONE_OK", "OK"), phone.TextDone, height: 60),
        ]);
    }

    /// <summary>One writes faster than the phone's other keys let themselves be pressed.</summary>
    private static SceneObject Letter(TextField line, string typed, string shown) => Cap(shown, () => line.Write(typed));

    /// <summary>Turns the last letter into a capital, and back.</summary>
    private static SceneObject Capital(TextField line) => Cap("aA", () =>
    {
        // An empty text has no last letter, and the index below would throw.
        if (line.Text == "") return;
        line.isMarked = false;
        char last = line.Text[^1];
        // "bob" becomes "boB", and "bob" again with the next press. Digits and signs have no other
        // case and stay as they are.
        line.Text = line.Text[..^1] + (char.IsLower(last) ? char.ToUpperInvariant(last) : char.ToLowerInvariant(last));
    });

    private static SceneObject Cap(string shown, Action pressed)
    {
        // Words need more room than letters: "space" gets 140, while "a" and "aA" get 30.
        var cap = Plate(46, 11, aux3, Text(shown, 25, aux1, Align.Centre, 30).Width(shown.Length > 2 ? 140 : 30));
        var button = cap.Add(new Button { colour = default });
        button.Clicked.Add(pressed);
        cap.Add(new PointedLook(button, cap.Get<PictureView>()!, aux3));
        cap.Add(new Squish { pressed = 0.85f });
        return cap;
    }
}
