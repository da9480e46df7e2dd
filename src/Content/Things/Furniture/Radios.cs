using static LastOrders.ItemComponent.ActivationEventType;

namespace LastOrders.Content;

/// <summary>What plays the stations: with buttons, a dial and the names beside them, as far as its model has them.</summary>
internal static class Radios
{
    private const float Near = 6, Farthest = 60, Carried = 20; // units
    private const float Usual = 138.6f; // degrees of a dial that stands at the volume with which a radio begins
    private static readonly Vector4 Ink = new(0.16f, 0.03f, 0.02f, 1), Lamplit = new(1, 0.62f, 0.25f, 1);

    /// <summary>Wired up, on the model that it is put onto.</summary>
    public static Component[] Jukebox(SceneObject it)
    {
        var radio = new JukeboxPlayer();
        Wire(it, radio, button => button.jukeBoxPlayer = radio, dial => dial.jukeBoxPlayer = radio);
        return [radio];
    }

    /// <inheritdoc cref="Jukebox"/>
    public static Component[] Boombox(SceneObject it)
    {
        const float Range = 9;
        var radio = new BoomboxPlayer { type = 1 };
        Wire(it, radio, button => button.boombox = radio, dial => dial.boombox = radio);
        it.Add(new SceneObject("range", new SphereCollider { Radius = Range, IsTrigger = true, LooksEvery = 5 }, new MusicPlayerRange { boombox = radio })
        {
            Layer = Layers.NearArea,
        });
        (radio.radioMusicSource!.SpatialBlend, radio.radioMusicSource.MinDistance, radio.radioMusicSource.MaxDistance) = (1, 2, Carried);
        return [radio, .. it.Child("marker.slot") is { } slot ? Slot(it, slot, radio) : []];
    }

    /// <summary>What is pushed in stays when the hand opens, and lies as the slot does.</summary>
    private static Component[] Slot(SceneObject it, SceneObject slot, BoomboxPlayer radio)
    {
        Toys.Feel(it, slot.Name, 0.9f, new() { activationEventList = [OnStart], maxActivations = 0, collidersSize = 4, layers = Toys.Things });
        var (tapes, hold) =
            (new ItemComponentTargetFilter { names = ["Cassette"] }, new JointControlComponent { joint = slot.Add(new FixedJoint { Enabled = false }) });
        var socket = new SnapGrabbableItemComponent
        {
            activationEventList = [OnCollisionTriggerEnter], targetFilter = tapes, socket = slot, jointControl = hold,
            snapOrientation = SnapGrabbableItemComponent.SnapOrientation.Socket,
            detachOnOpenHand = false, applyForceOnDetach = false, followHand = false, socketLookAtPoint = false,
        };
        var passes = new IgnoreCollisionComponent { id = CassetteSlot.Cassettes };
        return [tapes, hold, socket, passes, new CassetteSlot { boombox = radio, socket = socket, passes = passes }];
    }

    /// <summary>Loudspeakers somewhere, and nobody knows who chooses.</summary>
    public static SceneObject Loudspeaker(Vector3 at)
    {
        var radio = new JukeboxPlayer();
        var box = new SceneObject("Loudspeaker", new RigidBody { IsKinematic = true }, radio) { LocalPosition = at };
        Connect(box, radio);
        return box;
    }

    /// <summary>Half of it comes from its place, and half from everywhere: it is heard in every corner.</summary>
    private static void Connect(SceneObject it, JukeboxPlayerBase radio)
    {
        radio.radioMusicSource =
            new AudioSource
            {
                Group = AudioGroup.Music, Loop = true, Falloff = Falloff.Linear, SpatialBlend = 0.5f, MinDistance = Near, MaxDistance = Farthest,
            };
        radio.RadioStaticNoise =
            new AudioSource { Group = AudioGroup.Music, Loop = true, Clip = Sounds.Static, SpatialBlend = 0.5f, MinDistance = Near, MaxDistance = Farthest };
        it.Add(new SceneObject("Music", radio.radioMusicSource, radio.RadioStaticNoise));
    }

    private static void Wire(SceneObject it, JukeboxPlayerBase radio, Action<Clasp_JukeboxButton> toButton, Action<Clasp_Dial> toDial)
    {
        Connect(it, radio);
        radio.StationName = Label("marker.station", new(0.9f, 0.2f), 0.13f, Lamplit, Align.Centre);
        radio.stationNamesButtons_Left = Label("marker.names.left", new(0.62f, 1.15f), 0.09f, Ink, Align.Right);
        radio.stationNamesButtons_Right = Label("marker.names.right", new(0.62f, 1.15f), 0.09f, Ink, Align.Left);
        foreach (var part in it.Children.ToArray())
            if (part.Name.StartsWith("part.button.", StringComparison.Ordinal))
            {
                part.Name = part.Name["part.button.".Length..];
                var button = new Clasp_JukeboxButton
                {
                    isPlayButton = part.Name == "play", directionVector = part.LocalPosition.Z > 0 ? -Vector3.UnitZ : Vector3.UnitZ,
                };
                toButton(button);
                Buttons.Press(part, button);
            }
        if (it.Child("part.dial") is not { } knob) return;
        bool isBehind = knob.LocalPosition.Z < 0;
        knob.LocalRotation = Rotations.Around(isBehind ? -Vector3.UnitZ : Vector3.UnitZ, Usual);
        var dial = new Clasp_Dial
        {
            collidersInPrefab = [.. it.GetAllBelow<Collider>()], clampAngle = 180, isBehind = isBehind,
            grabbableEntity = Buttons.Grip(knob, GrabbableEntity.Fixture.Turned),
            collider = knob.Add(new SphereCollider { Radius = 0.1f }),
        };
        toDial(dial);
        knob.Add(new RigidBody { IsKinematic = true }); // hands hold it, and not the whole box
        knob.Add(new SphereCollider { Radius = 0.12f, IsTrigger = true }); // the solid one lets hands through, and so isn't felt
        knob.Add(dial.grabbableEntity);
        knob.Add(dial);

        TextView? Label(string marker, Vector2 size, float height, Vector4 colour, Align align) =>
            it.Child(marker)?.Add(new TextView { size = size, height = height, colour = colour, align = align });
    }
}
