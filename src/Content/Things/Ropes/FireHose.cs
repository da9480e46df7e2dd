namespace LastOrders.Content;

public static partial class Ropes
{
    private static readonly Material Canvas = new("canvas") { Colour = new(0.62f, 0.52f, 0.34f, 1), Roughness = 0.85f };

    /// <summary>Washes people out of the door.</summary>
    public static readonly Template FireHose = new Thing("FireHose", 1.6f, Stuff.Metal)
    {
        Use = ItemUse.Run, Punch = 5, Hurt = 14,
        Logic = static () => new objectController { jetSoundClip = Rushing },
        Parts = static it =>
        {
            Vector4 white = new(0.9f, 0.96f, 1, 0.6f), gone = white with { W = 0 };
            var spray = new ParticleSystem
            {
                shape = ParticleShape.Drop, playOnStart = false, rate = 240, life = (0.3f, 0.6f), speed = (16, 21),
                size = (0.03f, 0.09f), spread = 2.5f, gravity = 0.4f, drag = 0.5f, stretch = 0.05f, startColour = white, endColour = gone,
            };
            var splash = new ParticleSystem
            {
                shape = ParticleShape.Smoke, playOnStart = false, rate = 110, life = (0.25f, 0.6f), speed = (2, 8),
                size = (0.2f, 0.5f), spread = 180, growth = 3, gravity = 0.5f, drag = 1, startColour = white, endColour = gone,
            };
            var muzzle = it.Child("marker.muzzle")!;
            muzzle.Add(new SceneObject("Water", spray));
            muzzle.Add(new SceneObject("splash", splash,
                new Stains { shape = DecalShape.Puddle, colour = new(0.01f, 0.012f, 0.015f, 0.4f), every = 0.25f, lasts = 40 }));
            return [new FireHose { spray = spray, splash = splash }];
        },
    };

    private static readonly AudioClip Rushing = new("Rushing", 1.4f, static () =>
    {
        var s = new Sketch(1.8).Burst(0, 2400, 0.35, 0.01, 30, 1.2).Burst(0, 700, 0.5, 0.02, 30, 0.8);
        for (int i = 0; i < 90; i++) s.Bubble(s.Noise.Next() * 1.7, s.Noise.Pitch(400, 1800), s.Noise.Range(0.1, 0.4));
        return s.Looped(0.3).Loud(-17).Samples;
    });

    /// <summary>On its reel, at a wall. Whoever takes the nozzle pulls out as much hose as he needs.</summary>
    /// <param name="wall">The reel's middle, and which way it looks.</param>
    public static IEnumerable<SceneObject> HoseOnWall(Vector3 wall, float yaw)
    {
        const float Hangs = 1.5f;
        var reel = Model.Load("things/HoseReel.glb").Build();
        (reel.Name, reel.Layer) = ("hose reel", Layers.Scene);
        reel.SetPose(wall, Yaw.Turn(yaw));
        yield return reel;
        var nozzle = FireHose.Build();
        var end = nozzle.Child("marker.hose")!.LocalPosition;
        nozzle.SetPose(reel.Child("marker.hose")!.Position.SubtractY(Hangs + 0.47f),
            Yaw.Turn(yaw) * Quaternion.CreateFromAxisAngle(Vector3.UnitX, MathF.PI / 2));
        (nozzle.Get<RigidBody>()!.Damping, nozzle.Get<RigidBody>()!.AngularDamping) = (0.6f, 0.9f); // it doesn't swing all night
        var hose = new Rope
        {
            from = new Pin(reel, reel.Child("marker.hose")!.LocalPosition), to = new Pin(nozzle, end), Length = Hangs, points = 22, thickness = 0.045f,
            massPerUnit = 0.2f, bending = 0.5f, drag = 0.8f,
            layers = Hangings.Loose | Layers.Mask(Layers.Scene), material = Canvas, look = new Tube.Look(0.046f, Sides: 8, Cuts: 3),
        };
        var fireHose = nozzle.Get<FireHose>()!;
        (fireHose.kordRope, fireHose.drum) = (hose, reel.Child("part.drum"));
        nozzle.Add(new Cord { rope = hose });
        yield return nozzle;
        yield return new SceneObject("hose", hose);
    }
}
