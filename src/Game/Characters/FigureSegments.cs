namespace LastOrders;

/// <summary>The sixteen segments of a person: how heavy they are, what they look like to others, how far they turn.</summary>
internal static class FigureSegments
{
    /// <param name="Above">What it hangs on: nothing for the pelvis.</param>
    /// <param name="Radius">Of its capsule, in units of a person with hips at <see cref="HipHeight"/>.</param>
    private sealed record Part(string Name, string Above, float Kilos, float Radius, JointRange? Range);

    private const float HipHeight = 2.85f, KneeGap = 0.02f;

    /// <summary>A player's fists fly with his own; everybody else's follow their clips more gently.</summary>
    private static readonly (float, float) QuickGrip = (1500, 20), LooseGrip = (300, 6);

    private const float LeastInertia = 0.05f, LeastShare = 0.25f;

    private static readonly JointRange Spine = new(Tilt(0, 10), Vector3.UnitZ, 30, 25, 28);
    private static readonly JointRange Neck = new(Vector3.UnitY, Vector3.UnitZ, 50, 35, 65);
    private static readonly JointRange Elbow = new(new(0, 0.26f, -0.97f), Vector3.UnitY, 80, 15, 85);
    private static readonly JointRange Wrist = new(Vector3.UnitY, Vector3.UnitZ, 60, 60, 25);
    private static readonly JointRange Hip = new(Tilt(180, -45), Vector3.UnitZ, 80, 45, 45);
    private static readonly JointRange Ankle = new(-Vector3.UnitZ, Vector3.UnitY, 45, 22, 22);

    private static readonly Part[] Trunk =
    [
        new("pelvis", "", 11, 0.33f, null),
        new("waist", "pelvis", 9, 0.31f, Spine),
        new("torso", "waist", 16, 0.36f, Spine),
        new("head", "torso", 5, 0.33f, Neck),
    ];

    private static readonly Part[] Arm =
    [
        new("UpperArm", "torso", 2.5f, 0.14f, null),
        new("LowerArm", "UpperArm", 1.8f, 0.12f, Elbow),
        new("Hand", "LowerArm", 1, 0.13f, Wrist),
    ];

    private static readonly Part[] Leg =
    [
        new("UpperLeg", "pelvis", 6.5f, 0.2f, Hip),
        new("LowerLeg", "UpperLeg", 3.5f, 0.15f, JointRange.Knee(-2, 150)),
        new("Foot", "LowerLeg", 1.5f, 0, Ankle),
    ];

    /// <summary>In the order in which everybody counts them: trunk, arms, legs, left before right.</summary>
    public static List<Muscle> Build(Skeleton skeleton, bool isPlayer, Physique physique)
    {
        List<Muscle> made = [];
        void Add(Part part, string side)
        {
            string above = side + part.Above;
            made.Add(Make(part, side, skeleton, made.Find(m => m.Name == above || m.Name == part.Above), isPlayer, physique));
        }
        foreach (var part in Trunk) Add(part, "");
        foreach (var limb in new[] { Arm, Leg })
            foreach (string side in new[] { "l", "r" })
                foreach (var part in limb) Add(part, side);
        return made;
    }

    private static Muscle Make(Part part, string side, Skeleton skeleton, Muscle? above, bool isPlayer, Physique physique)
    {
        string name = side + part.Name;
        var rest = skeleton.Rest;
        int joint = skeleton[name];
        float size = skeleton.Hips / HipHeight, radius = part.Radius * size;
        var (collider, middle) = Shape(part.Name, rest, joint, side, radius, size);
        if (physique.Boxes.TryGetValue(name, out var box) || physique.Boxes.TryGetValue(part.Name, out box))
            (collider, middle) = (new BoxCollider { Size = box.Size, Center = box.Middle }, box.Middle);
        float kilos = part.Kilos * physique.Weight;
        var body = new RigidBody { Mass = kilos, Damping = 0.4f, AngularDamping = 0.2f, Inertia = InertiaOf(kilos, collider, middle) };
        var segment = new SceneObject(name, body, collider)
        {
            Layer = isPlayer ? Layers.PlayerRole : Layers.EnemyRole,
            Tag = (isPlayer ? "playerTrunk" : "enemyTrunk") + (part.Name is "Hand" or "LowerArm" ? "_Hand" : part.Name is "Foot" or "LowerLeg" ? "_Foot" : ""),
        };
        if (name == "head" && !isPlayer && collider is CapsuleCollider) segment.Add(NeckOf(size));
        segment.SetPose(rest.Positions[joint], rest.Rotations[joint]);
        if (above is not null) segment.Add(new MuscleJoint { Connected = above.Body, Range = part.Range ?? Shoulder(side) });
        segment.Add(new DamageReceiver { sourceType = isPlayer ? Damage.SourceType.Player : Damage.SourceType.Enemy, hasMinDelayBetweenEffects = true });
        segment.Add(new CWRigidBody { bodyName = name });
        segment.Add(new CWJoint());
        if (name == (isPlayer ? "lHand" : "torso")) segment.Add(new ElevatorActivator()); // a player's trunk passes through all areas
        if (Bottom(part.Name, rest, joint, side) is var (marker, length))
            segment.Add(new SceneObject(side + marker) { LocalPosition = length });
        return new Muscle(body, above, middle) { Grip = isPlayer && part.Name is ("Hand" or "LowerArm") ? QuickGrip : LooseGrip };
    }

    /// <summary>Or shots and looks pass between head and chest. Fists have enough to meet there.</summary>
    private static CapsuleCollider NeckOf(float size) =>
        new() { Radius = 0.15f * size, Height = 0.5f * size, Center = new(0, -0.15f * size, 0), IsOnlySeen = true };

    /// <summary>Limbs reach to what is at their end: shins to the sole and forearms to the knuckles, for these are what stands and strikes.</summary>
    private static (Collider Collider, Vector3 Middle) Shape(string part, BodyPose rest, int joint, string side, float radius, float size)
    {
        if (part is "pelvis" or "waist" or "torso" or "head")
        {
            bool isHead = part == "head";
            float up = part switch { "pelvis" => 0.02f, "waist" => 0.2f, "torso" => 0.46f, _ => 0.36f } * size;
            var across = isHead ? Quaternion.Identity : Quaternion.CreateFromAxisAngle(Vector3.UnitZ, MathF.PI / 2);
            float height = isHead ? 2.3f * radius : 2 * radius + 0.4f * size;
            var place = new Vector3(0, up, isHead ? 0.05f * size : 0);
            return (new CapsuleCollider { Radius = radius, Height = height, Center = place, Turn = across }, place);
        }
        if (part == "Foot")
        {
            var box = new Vector3(0.28f, 0.72f, 0.18f) * size;
            var center = new Vector3(0, 0.17f * size, rest.Positions[joint].Y - box.Z / 2);
            return (new BoxCollider { Size = box, Center = center }, center);
        }
        float length = part switch
        {
            "Hand" => 0.36f * size,
            "LowerArm" => Bottom(part, rest, joint, side)!.Value.Place.Y,
            "LowerLeg" => rest.Positions[joint].Y,
            _ => Vector3.Distance(rest.Positions[joint], rest.Positions[joint + 1]) - KneeGap,
        };
        var middle = new Vector3(0, length / 2, 0);
        return (new CapsuleCollider { Radius = radius, Height = length, Center = middle }, middle);
    }

    /// <summary>Soles and palms, marked on the segment itself and on the one above.</summary>
    private static (string Name, Vector3 Place)? Bottom(string part, BodyPose rest, int joint, string side) => part switch
    {
        "LowerLeg" => ("Pelma", new Vector3(0, rest.Positions[joint].Y, 0)),
        "Foot" => ("Pelma", new Vector3(0, 0, rest.Positions[joint].Y)),
        "LowerArm" => ("Palm", new Vector3(0, Vector3.Distance(rest.Positions[joint], rest.Positions[rest.Skeleton[side + "Middle1"]]), 0)),
        "Hand" => ("Palm", new Vector3(0, Vector3.Distance(rest.Positions[joint], rest.Positions[rest.Skeleton[side + "Middle1"]]) / 2, 0)),
        _ => null,
    };

    private static JointRange Shoulder(string side) => new(new Vector3(side == "l" ? -0.45f : 0.45f, -0.4f, 0.75f), Vector3.UnitY, 110, 85, 180);

    /// <summary>Around the joint, where the weight is thought to sit; thin bones get a little more, or they would tremble.</summary>
    private static Vector3 InertiaOf(float kilos, Collider shape, Vector3 middle)
    {
        var size = shape switch
        {
            BoxCollider box => box.Size,
            CapsuleCollider capsule when capsule.Turn.Z != 0 => new Vector3(capsule.Height, 2 * capsule.Radius, 2 * capsule.Radius),
            CapsuleCollider capsule => new Vector3(2 * capsule.Radius, capsule.Height, 2 * capsule.Radius),
            _ => Vector3.One,
        };
        var square = size * size / 12 + middle * middle;
        var inertia = kilos * new Vector3(square.Y + square.Z, square.X + square.Z, square.X + square.Y);
        return Vector3.Max(inertia, new(MathF.Max(LeastInertia, LeastShare * MathF.Max(inertia.X, MathF.Max(inertia.Y, inertia.Z)))));
    }

    /// <summary>Straight up, turned forward by some degrees; from 180 straight down.</summary>
    private static Vector3 Tilt(float from, float forward)
    {
        float angle = float.DegreesToRadians(from + forward);
        return new Vector3(0, MathF.Cos(angle), MathF.Sin(angle));
    }
}
