using static LastOrders.ItemComponent.ActivationEventType;

namespace LastOrders.Content;

public static partial class Toys
{
    private const float Sky = 8.2f;     // units over the floor: under most ceilings

    private static readonly AudioClip Patter = new("Patter", 1, static () =>
    {
        var s = new Sketch(1.3);
        for (int i = 0; i < 90; i++) s.Burst(s.Noise.Range(0, 1.25), s.Noise.Pitch(1500, 5000), 1.5, 0.0002, 0.008, s.Noise.Range(0.2, 0.8));
        return s.Looped(0.3).Loud(-25).Samples;
    });

    /// <summary>Whoever carries it has a little cloud of his own. It comes along, but doesn't turn with him.</summary>
    public static readonly Template RainStick = new Thing("RainStick", 0.8f, Stuff.Wood)
    {
        BreaksAt = 9, Knocks = 4, Punch = 6, Hurt = 12,
        Parts = static it =>
        {
            var cloud = it.Add(new SceneObject("cloud", new RigidBody { IsKinematic = true }, new ParticleSystem
            {
                shape = ParticleShape.Smoke, rate = 16, life = (1.2f, 2), speed = (0.1f, 0.3f), size = (0.6f, 1), growth = 1.5f, spread = 180, radius = 0.9f,
                drag = 1,
                startColour = new(0.35f, 0.37f, 0.42f, 0.55f), endColour = new(0.4f, 0.42f, 0.48f, 0),
            }));
            cloud.Add(new SceneObject("rain", new ParticleSystem
            {
                shape = ParticleShape.Drop, rate = 110, life = (0.7f, 0.9f), speed = (0.1f, 0.4f), size = (0.02f, 0.035f), spread = 180, radius = 0.9f,
                gravity = 1, stretch = 0.05f,
                startColour = new(0.65f, 0.75f, 0.9f, 0.7f), endColour = new(0.65f, 0.75f, 0.9f, 0.5f), diesOnHit = true,
                collidesWith = Layers.Mask(Layers.Scene, Layers.EnemyRole),
            }));
            return
            [
                new ObjectActivatorComponent
                {
                    activationEventList = [OnGrab], deactivationEventList = [OnDrop], objectToActivate = cloud, transformToChange = cloud,
                    followsOldParent = true,
                },
                new MantainHeightComponent
                {
                    activationEventList = [OnGrab], deactivationEventList = [OnDrop], targetHeight = Sky, rigidbody = cloud.Get<RigidBody>(),
                },
                Hum(it, Patter, OnGrab, OnDrop),
            ];
        },
    };
}
