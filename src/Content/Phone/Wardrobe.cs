using static LastOrders.CustomizationItemsType;

namespace LastOrders.Content;

/// <summary>What can be worn, and how many bars have to be beaten for it.</summary>
internal static class Wardrobe
{
    private const string Arm = "rLowerArm", Finger = "rIndex1";
    private const float Wrist = 0.9f, Knuckle = 0.62f, Forearm = 0.52f; // shares of the limb

    private static readonly Vector3 Gold = new(0.85f, 0.52f, 0.14f), Steel = new(0.6f, 0.62f, 0.66f), Leather = new(0.03f, 0.02f, 0.018f);

    /// <summary>One a line, new ones at the end of their kind: stored choices are places in this list.</summary>
    public static readonly CustomizableData[] All =
    [
        new(bracelet, "Beads", "ID_ITEM_BEADS", 0, PhoneParts.Red, static who => Beads(who, new(0.55f, 0.05f, 0.03f))),
        new(bracelet, "Studs", "ID_ITEM_STUDS", 0, PhoneParts.White, Studs),
        new(bracelet, "Friendship", "ID_UNLOCK_BRACE1", 6, PhoneParts.Teal, static who => Beads(who, new(0.02f, 0.35f, 0.38f))),
        new(bracelet, "Bottle caps", "ID_UNLOCK_BRACE2", 15, PhoneParts.Orange, static who => new Tailor(who)
            .Row(Arm, Wrist, 0.03f, 2.1f, Metal(Steel), Metal(new(0.6f, 0.05f, 0.04f)))),
        new(bracelet, "Almost gold", "ID_UNLOCK_BRACE3", 41, PhoneParts.Yellow, static who => new Tailor(who).Row(Arm, Wrist, 0.024f, 1.6f, Metal(Gold))),
        new(bracelet, "Tracy's", "ID_UNLOCK_TRACY", 18, PhoneParts.Purple, static who => Beads(who, new(0.22f, 0.04f, 0.45f))),

        new(ring, "Signet", "ID_ITEM_SIGNET", 0, PhoneParts.Yellow, static who => Ring(who, Gold, Metal(Gold))),
        new(ring, "Ruby", "ID_UNLOCK_RING1", 4, PhoneParts.Red, static who => Ring(who, Gold, Stuff(new(0.6f, 0.01f, 0.03f), 0.1f))),
        new(ring, "Can tab", "ID_UNLOCK_RING2", 17, PhoneParts.Grey, static who => Ring(who, Steel, null)),
        new(ring, "Champion", "ID_UNLOCK_RING3", 31, PhoneParts.Blue, static who => Ring(who, Gold, Stuff(new(0.03f, 0.12f, 0.6f), 0.1f), 0.032f)),
        new(ring, "Paloma's", "ID_UNLOCK_PALOMA", 30, PhoneParts.Green, static who => Ring(who, Steel, Stuff(new(0.01f, 0.35f, 0.12f), 0.1f), 0.026f)),

        new(watch, "Diver", "ID_ITEM_DIVER", 0, PhoneParts.Blue, static who => Watch(who, new(0.02f, 0.09f, 0.22f), Steel)),
        new(watch, "Five o'clock", "ID_UNLOCK_WATCH1", 29, PhoneParts.Orange, static who => Watch(who, new(0.18f, 0.07f, 0.02f), Steel)),
        new(watch, "Retirement", "ID_UNLOCK_WATCH2", 40, PhoneParts.Yellow, static who => Watch(who, Leather, Gold)),

        new(bandage, "Plaster", "ID_ITEM_PLASTER", 0, PhoneParts.Pink, static who => new Tailor(who).Plaster(Drawings, 3)),
        new(bandage, "Tea towel", "ID_UNLOCK_BAND1", 11, PhoneParts.Red, static who => Band(who, new(0.6f, 0.12f, 0.1f), 0.16f)),
        new(bandage, "Boxing wraps", "ID_UNLOCK_BAND2", 22, PhoneParts.White, static who => Band(who, new(0.85f, 0.78f, 0.68f), 0.3f)),
        new(bandage, "Duct tape", "ID_UNLOCK_BAND3", 35, PhoneParts.Grey, static who => Band(who, new(0.35f, 0.36f, 0.38f), 0.13f)),

        new(tatto, "Anchor", "ID_ITEM_ANCHOR", 0, PhoneParts.Blue, static who => Tattoo(who, 0)),
        new(tatto, "Heart", "ID_ITEM_HEART", 0, PhoneParts.Red, static who => Tattoo(who, 1)) { Icon = Icon.Heart },
        new(tatto, "Mug", "ID_ITEM_MUG", 0, PhoneParts.Yellow, static who => Tattoo(who, 2)) { Icon = Icon.Mug },
    ];

    private static Picture Drawings => PictureFile.Load("phone/tattoos.png");

    private static SceneObject Beads(PlayerBip who, Vector3 colour)
    {
        var bead = Stuff(colour, 0.25f);
        return new Tailor(who).Row(Arm, Wrist, 0.021f, 1.9f, Metal(Gold), bead, bead, bead, bead, bead);
    }

    private static SceneObject Studs(PlayerBip who)
    {
        var tailor = new Tailor(who);
        var band = tailor.Band(Arm, Wrist, 0.05f, 0.012f, Stuff(Leather, 0.5f));
        tailor.Row(Arm, Wrist, 0.016f, 3.4f, Metal(Steel)).SetParent(band);
        return band;
    }

    private static SceneObject Ring(PlayerBip who, Vector3 colour, Material? stone, float size = 0.021f)
    {
        var tailor = new Tailor(who);
        var band = tailor.Band(Finger, Knuckle, 0.015f, 0.007f, Metal(colour));
        return stone is null ? band : tailor.Set(band, Finger, Knuckle, Tailor.Ball(size, stone), 0.012f);
    }

    private static SceneObject Watch(PlayerBip who, Vector3 strap, Vector3 metal)
    {
        var tailor = new Tailor(who);
        var dial = Shapes.Turned(Metal(metal), 24, (0, 0.06f), (0.02f, 0.06f), (0.026f, 0.052f), (0.022f, 0.046f), (0.022f, 0));
        return tailor.Set(tailor.Band(Arm, Wrist - 0.12f, 0.045f, 0.011f, Stuff(strap, 0.6f)), Arm, Wrist - 0.12f, dial, 0.006f);
    }

    private static SceneObject Band(PlayerBip who, Vector3 colour, float height) => new Tailor(who).Band(Arm, Forearm, height, 0.014f, Stuff(colour, 0.95f));

    private static SceneObject Tattoo(PlayerBip who, int drawing) => new Tailor(who).Tattoo(Drawings, drawing);

    private static Material Metal(Vector3 colour) => new("metal") { Colour = new(colour, 1), Roughness = 0.22f, Metal = 0.7f };
    private static Material Stuff(Vector3 colour, float roughness) => new("stuff") { Colour = new(colour, 1), Roughness = roughness };
}
