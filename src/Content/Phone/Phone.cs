namespace LastOrders.Content;

/// <summary>The player's phone, and what its lists offer.</summary>
public static class Phone
{
    private const float GlassAbove = 0.0215f; // of the phone's middle

    public static readonly Template Template = new("Phone", Build);

    private static readonly CellphoneColorScheme[] Themes =
    [
        CellphoneColorScheme.Of("Amber", "2A1710", "43271A", "FFF0D6", "C79F7C", "6A4430", "F5A32B"),
        CellphoneColorScheme.Of("Cream", "EBD5AE", "FFF4DE", "3B2013", "97714F", "D8BE94", "D4452F"),
        CellphoneColorScheme.Of("Stout", "131012", "262024", "F6EDE2", "9C8F93", "433A40", "E8C07A"),
        CellphoneColorScheme.Of("Cherry", "3A0E18", "5C1B29", "FFE9DC", "D79A93", "84303F", "FF6B5E"),
        CellphoneColorScheme.Of("Tiles", "0E2C26", "194438", "F3F0DA", "92B9A2", "2F6450", "F2B53C"),
        CellphoneColorScheme.Of("Neon", "17102E", "2A1D4D", "F4EBFF", "A794D6", "443273", "FF4FA0"),
    ];

    private static readonly PlayerSelectCell[] People =
    [
        new(0, "Todd", "ID_TITLE_TODD", 0, PhoneParts.Teal),
        new(2, "Paloma", "ID_TITLE_PALOMA", 0, PhoneParts.Red),
        new(1, "Kai", "ID_TITLE_KAI", 2, PhoneParts.Orange),
        new(3, "Tracy", "ID_TITLE_TRACY", 3, PhoneParts.Purple),
    ];

    /// <summary>How the taxi's cards look; which of them there are follows from the venues.</summary>
    private static readonly TaxiRide[] Rides =
    [
        new(GameScene.MainMenu, PhoneParts.Blue, Icon.Star, "MainMenu.jpg"),
        new(GameScene.ModernBar, PhoneParts.Red, Icon.Pint, "ModernBar.jpg"),
        new(GameScene.SaloonBar, PhoneParts.Orange, Icon.Potion, "SaloonBar.jpg"),
        new(GameScene.RooftopBar, PhoneParts.Purple, Icon.Music, "RooftopBar.jpg"),
        new(GameScene.AlleyBar, PhoneParts.Grey, Icon.Bat, "AlleyBar.jpg"),
        new(GameScene.WallMart, PhoneParts.Green, Icon.Hanger, "WallMart.jpg"),
        new(GameScene.PoliceStation, PhoneParts.Blue, Icon.Shield, "PoliceStation.jpg"),
        new(GameScene.Airport, PhoneParts.Teal, Icon.Watch, "Airport.jpg"),
        new(GameScene.Carnival, PhoneParts.Pink, Icon.Heart, "Carnival.jpg"),
        new(GameScene.DebugItems, PhoneParts.Grey, Icon.Ruler),
    ];

    private static SceneObject Build()
    {
        var model = Model.Load("phone/Phone.glb");
        var phone = model.IsStandIn ? new SceneObject("Phone") : model.Build(); // a crate would hide the screen
        var controller = new CellphoneController
        {
            sounds = [Sounds.Buttons[0], Sounds.Tip, Sounds.Ring, Sounds.PlasticGrips[0]], themes = Themes, playerAvatars = People,
            crowds = [.. Venues.All.Where(static venue => !venue.IsClosed && venue.Patrons.Length > 0)
                .Select(static venue => new Crowd(venue.Scene, [.. venue.Patrons.Select(static patron => (patron.Name, patron.IsFemale))]))],
            rides = [.. Rides.Where(static ride => Venues.All.Any(venue => venue.Scene == ride.scene && !venue.IsClosed))],
        };
        phone.Add(new SceneObject("screen", controller) { LocalPosition = new(0, 0, -GlassAbove), LocalScale = new(PlayerBip.PhonePoint) });
        if (phone.GetBelow<MeshView>()?.OwnMaterial("phoneCase") is { } rubber) controller.onColorSchemeChange += theme => rubber.Colour = theme.selected;
        return phone;
    }
}
