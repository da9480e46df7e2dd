namespace LastOrders.Content;

public static partial class Ropes
{
    private static readonly Material Iron = new("iron") { Colour = new(0.13f, 0.135f, 0.15f, 1), Roughness = 0.4f, Metal = 0.35f };

    /// <summary>Slow, heavy, and nobody who was hit by it asks for more.</summary>
    public static readonly Template Mace = new Thing("Mace", 1.4f, Stuff.Metal)
    {
        Grip = 25, Punch = 4, Hurt = 12, // the fist gives way to it
        Parts = static it =>
        {
            var song = new AudioSource { Clip = Bangs.Woosh, Loop = true, PlayOnStart = true, Volume = 0, SpatialBlend = 1, Pitch = 0.6f };
            OnChain(it, "MaceHead", 1.15f, 8, new RigidBody { Mass = 6, MaxSpeed = 40, MaxAngularSpeed = 25, Damping = 0.1f, AngularDamping = 0.6f }, song,
                new Mace
                {
                    maceGrip = it, hitSound = Stuff.Metal.Knocks, breakSound = Bangs.Pin, hitsToBreak = 30, swingAudioSource = song,
                    forceMultiplier = -18, maxForceMagnitude = 420, minRelativeVelocityToCauseDamage = 49, hitTimer = 0.35f,
                });
            return [new Swung { reach = 5.6f, stepsTo = 4.9f, keepsOff = 4.7f, keys = Overhead(0.26f, 0.2f), second = Aside(0.24f, 0.2f) }];
        },
    };

    /// <summary>Two sticks that don't agree. The free hand takes the other one.</summary>
    public static readonly Template Nunchaku = new Thing("Nunchaku", 0.9f, Stuff.Wood)
    {
        Grip = 60, Punch = 4, Hurt = 8, Logic = static () => new NunchakuController(),
        Parts = static it =>
        {
            OnChain(it, "Nunchaku", 0.42f, 5, new RigidBody { Mass = 1.1f, MaxSpeed = 45, MaxAngularSpeed = 45, Damping = 0.05f, AngularDamping = 0.3f },
                new GrabbableEntity { hasObjectController = true, itemGrabData = new ItemGrabData { objectGrabStrength = 60 } },
                new objectController { hitSoundClip = Stuff.Wood.Knocks[0], groundHitSounds = Stuff.Wood.Knocks },
                new NunchakuJointController(),
                new NunchakuDamage { forceMultiplier = -9, maxForceMagnitude = 240, minRelativeVelocityToCauseDamage = 49, hitTimer = 0.3f });
            return [new Swung { reach = 5.2f, stepsTo = 3.5f, keepsOff = 3.4f, keys = Overhead(0.14f, 0.12f), second = Aside(0.12f, 0.12f) }];
        },
    };

    /// <summary>Beside its handle until somebody looks: then it hangs.</summary>
    private static void OnChain(SceneObject handle, string model, float length, int links, params ReadOnlySpan<Component> parts)
    {
        var end = Model.Load($"things/{model}.glb").Build();
        (end.Name, end.Layer) = (model, Layers.PropsLayer);
        foreach (var solid in end.GetAllBelow<Collider>()) (solid.Object.Layer, solid.Surface) = (Layers.PropsLayer, Stuff.Metal.Surface);
        var (top, eye) = (handle.Child("marker.chain")!, end.Child("marker.chain")!);
        end.LocalPosition = top.LocalPosition + new Vector3(length * 0.6f, -eye.LocalPosition.Y - length * 0.4f, 0);
        foreach (var part in parts) end.Add(part);
        end.Add(new FlyingEnd { from = top, to = eye, length = length, links = links, iron = Iron });
        handle.Add(end);
    }

    /// <summary>Back over the shoulder, and down on somebody's head.</summary>
    private static Swung.Key[] Overhead(float back, float ahead) =>
    [
        new(0, AtRest, 75), new(back, new(0.6f, 0.75f, 0.25f), 170), new(back + ahead, new(0.5f, -0.4f, 2.2f), 15, -8),
        new(back + ahead + 0.12f, new(0.5f, -0.85f, 2.05f), -20, -8), new(back + ahead + 0.5f, AtRest, 75),
    ];

    private static Swung.Key[] Aside(float back, float ahead) =>
    [
        new(0, AtRest, 75), new(back, new(1.35f, 0, 0.6f), 110, 60), new(back + ahead, new(0, -0.2f, 2.2f), 10, -10),
        new(back + ahead + 0.12f, new(-0.7f, -0.35f, 1.7f), 20, -60), new(back + ahead + 0.55f, AtRest, 75),
    ];
}
