using static LastOrders.ItemComponent.ActivationEventType;

namespace LastOrders.Content;

public static partial class Toys
{
    /// <summary>The number of the lamps: whoever has its controller has them all.</summary>
    public const int Lamps = 1;

    /// <summary>All of them strike the same one, whichever it is: so it never sounds wrong.</summary>
    private static readonly AudioClip[] LampNotes =
    [
        .. new[] { 659, 784, 880, 1047, 1175 }.Select(static hertz => new AudioClip($"Lamp{hertz}", 0.7f, () => new Sketch(0.7)
            .Strike(0, [hertz, hertz * 2.76, hertz * 5.4], 0.22, 0.5).Faded().Loud(-30).Samples)),
    ];

    /// <summary>Shines in one colour after the other, together with all the others. One of them is struck, and all know it.</summary>
    public static readonly Template PartyLamp = new Thing("PartyLamp", 0.8f, Stuff.Glass)
    {
        BreaksAt = 5, Hurt = 28, Group = Lamps,
        Parts = static it =>
        {
            var shade = it.Child("part.shade")!.Get<View>();
            var colour = new ColorSortComponent
            {
                mesh = shade, glow = 2.5f, colors = [new(1, 0.1f, 0.3f, 1), new(0.1f, 0.5f, 1, 1), new(0.2f, 1, 0.3f, 1), new(1, 0.6f, 0.1f, 1)],
            };
            // each pane has its own colour
            var dark = new MaterialSortComponent { target = shade, materials = [new Material("off") { Glow = new(0.03f), Roughness = 0.15f }] };
            var (on, off) =
                (new GenericItemComponentActivator { activationEventList = [OnCustomActionOne] },
                    new GenericItemComponentActivator { activationEventList = [OnCustomActionTwo] });
            on.activateEvents.Add(colour.ActivateComponent);
            off.activateEvents.Add(dark.ActivateComponent);
            var struck = new CollisionDetectionComponent
            {
                activationEventList = [OnStart], useVelocityOfColliderAgent = true, minimumCollisionVelocity = 2, invokeActionEvents = false,
            };
            struck.CallOnCollision.Add(() =>
            {
                if (!struck.IsParting) Strike(it.Get<BaseItem>()!);
            });
            var note = new SoundEffectComponent
            {
                activationEventList = [OnCustomActionOne], clips = LampNotes, useClipIndexFromEventController = true, randomizePitch = false, canSpam = true,
                audioSource = it.Add(new AudioSource { SpatialBlend = 1, MinDistance = 2, MaxDistance = 18, Volume = 0.5f }),
            };
            return [on, off, colour, dark, struck, note];
        },
    };

    /// <summary>All of them flash; and once more, and their colours stand still.</summary>
    private static void Strike(BaseItem lamp)
    {
        if (Conduit.IsGuest) return;
        var shows = Scenes.FindAll<BaseItemEventController>().FindAll(static show => show.id == Lamps);
        if (shows.Exists(static show => show.IsLooping)) shows.ForEach(static show => show.StopLoop());
        else
        {
            lamp.SendBeginEventToController(Lamps);
            shows.ForEach(static show => show.StartLoop());
        }
    }

    /// <summary>What makes those of a place a party.</summary>
    public static SceneObject LightShow() => new("lamps", new BaseItemEventController
    {
        id = Lamps, loop = true, startActive = false, generateRandomIndex = true, randomIndexLength = LampNotes.Length, loopDelayToActive = 0.35f,
        loopDelayToDeactivate = 0.35f,
        onBeginActivationEventList = [OnCustomActionOne], onFinishActivationEventList = [OnCustomActionOne],
    });
}
