namespace LastOrders.Content;

/// <summary>A telephone on a wall, whose line ends in the ceiling. Its handset is heavier than it looks.</summary>
public static class StorePhone
{
    private static readonly Material cord = new("cord") { Colour = new(0.30f, 0.008f, 0.012f, 1), Roughness = 0.35f };

    public static readonly Template Handset = new Thing("StorePhoneHandset", 0.9f, Stuff.Plastic)
    {
        Punch = 6, Hurt = 12, Belongs = ItemPlace.BeforeTheLips, Parts = static _ => [new AudioSource { SpatialBlend = 1, MinDistance = 3 }],
    };

    /// <param name="yaw">Which way it looks, in radians.</param>
    /// <param name="ceiling">Where the store hears it from.</param>
    public static SceneObject[] OnWall(Vector3 at, float yaw, Vector3 ceiling)
    {
        var box = Fittings.Of("StorePhone", at, yaw);

        var handset = Handset.Build();
        var hook = box.Child("marker.handset")!;
        handset.SetPose(hook.Position, box.Rotation);
        var rope = new Rope
        {
            from = new Pin(box, box.Child("marker.cord")!.LocalPosition), to = new Pin(handset, handset.Child("marker.cord")!.LocalPosition),
            Length = 2.2f, reach = 3, pull = 160, Strength = 420, points = 10, thickness = 0.05f, massPerUnit = 0.05f, layers = Hangings.Loose,
            material = cord, look = new Tube.Look(0.018f, Sides: 5, Cuts: 36, Lay: 17, Coil: 0.065f),
        };
        box.Add(new SceneObject("rope", rope));
        handset.Add(new Cord { rope = rope });
        var intercom = new AudioSource { SpatialBlend = 0.6f, MinDistance = 14 };
        handset.Add(new StorePhoneHandsetLogic
        {
            phoneWelcomeAudioClip = StoreSounds.Welcome, phoneBeep = StoreSounds.PhoneBeep, intercomAudioSource = intercom, phoneCordRope = rope,
        });
        return [box, handset, new SceneObject("Intercom", intercom) { LocalPosition = ceiling }];
    }
}
