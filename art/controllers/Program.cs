// Writes assets/controllers: art/controllers/build
// Four files of 47 states each, from the table below. Tune here, never there.
using System.Numerics;
using LastOrders;

// What a state asks of spine, legs and arms (spring and damper of their muscles), how firmly the body follows its clip (pin),
// and how the balance turns the hips upright (torque) and pulls them over the feet (force).
var follow = new Preset(Spine: (2000, 100), Legs: (2000, 100), Arms: (2000, 100), Pin: 1, Torque: (10, 100), Force: (1200, 400));
var stand = new Preset(Spine: (1600, 100), Legs: (1800, 100), Arms: (1000, 60), Pin: 1, Torque: (20, 100), Force: (1200, 400), Balances: true);
var guard = stand with { Slack = 0.6f };
var reel = new Preset(Spine: (1200, 100), Legs: (1800, 100), Arms: (400, 50), Pin: 1, Torque: (15, 100), Force: (400, 250), Balances: true)
{
    Seconds = 0.35f, Slack = 0.42f, Next = BipedalActions.hurtEnd,
};
var recover = reel with { Torque = (60, 200) }; // after the first step he pulls himself upright
var stunned = follow with
{
    Arms = (700, 60),
    ArmPin = 0.3f,
    Seconds = 2.2f, // his chest circles, his arms trail behind it
    Curves = [("waist_torso", Curve.Around(Curve.Left, 8, 0)), ("waist_torso", Curve.Around(Curve.Front, 8, 0.25f))],
};
// In the water his clip paddles. His muscles see to it that he lies on his belly, and that his chin stays up, with each stroke anew.
var afloat = new Preset(Spine: (420, 140), Legs: (280, 84), Arms: (210, 56), Pin: 0, Torque: (10, 60), Force: (0, 0))
{
    Curves = [("root", Curve.Held(Curve.Left, -62))],
    Seconds = 0.9f, EndsByHand = true, Next = BipedalActions.fall_down, Pushes = [("head", Curve.Beats(160, 60, 2))],
};
// Held by the collar his legs look for the floor, by turns, and his arms for a hold.
var hung = new Preset(Spine: (400, 50), Legs: (660, 40), Arms: (330, 30), Pin: 0, Torque: (0, 0), Force: (0, 0))
{
    Seconds = 0.7f, EndsByHand = true, Next = BipedalActions.fall_down,
    Curves =
    [
        ("SWING_Hip", Curve.Around(Curve.Left, 34, 0, 22)), ("SWING_Knee", Curve.Around(Curve.Left, 30, 0.2f, -40)),
        ("STANCE_Hip", Curve.Around(Curve.Left, 34, 0.5f, 22)), ("STANCE_Knee", Curve.Around(Curve.Left, 30, 0.7f, -40)),
    ],
};
var swingsUp = hung with { Curves = Legs(55, -10) };
var swingsBack = hung with { Curves = Legs(-25, -70) };
var limp = new Preset(Spine: (60, 20), Legs: (40, 12), Arms: (30, 8), Pin: 0, Torque: (0, 0), Force: (0, 0));

Dictionary<int, Preset> usual = new()
{
    [1] = stand, [7] = guard, [20] = limp, [30] = hung, [33] = swingsUp, [34] = swingsBack, [36] = limp, [40] = reel, [41] = recover, [42] = afloat,
    [46] = stunned,
};
Write("patron", usual);
// He sets his feet wide apart, and needs a step more to find himself.
Write("drunk", new(usual) { [40] = Drunk(reel), [41] = Drunk(recover) });
// A player's hands follow his own: a blow shakes only his back and his head.
Write("player", new()
{
    [1] = stand, [7] = guard, [20] = limp, [36] = limp,
    [40] = stand with { SpinePin = 0.2f, Next = BipedalActions.hurtEnd }, [41] = stand with { SpinePin = 0.2f },
});
// Twice as heavy as anybody else.
Write("boss", new()
{
    [1] = Heavy(stand), [7] = Heavy(guard), [20] = limp, [36] = limp, [40] = Heavy(reel) with { Torque = (45, 200) }, [41] = Heavy(recover),
});

// Both alike, in degrees: thighs forwards, shins forwards.
(string, TrajectoryComponent)[] Legs(float hip, float knee) =>
    [("SWING_Hip", Curve.Held(Curve.Left, hip)), ("STANCE_Hip", Curve.Held(Curve.Left, hip)), ("SWING_Knee", Curve.Held(Curve.Left, knee)),
        ("STANCE_Knee", Curve.Held(Curve.Left, knee))];
Preset Drunk(Preset sober) => sober with { Apart = 0.2f, Slack = sober.Slack * 0.8f };
Preset Heavy(Preset light) => light with { Torque = (light.Torque.Kp * 2, light.Torque.Kd * 2), Force = (light.Force.Kp * 2, light.Force.Kd * 2) };

void Write(string name, Dictionary<int, Preset> special)
{
    var data = new SimBodyData();
    foreach (var action in Enum.GetValues<BipedalActions>())
        data.addState(special.GetValueOrDefault((int)action, follow).ToState(action));
    string file = Path.Combine(LastOrders.Engine.Assets.Folder, "controllers", name + ".txt");
    data.writeToFile(file, "");
    File.WriteAllText(file, "# Written by art/controllers: change the table there." + File.ReadAllText(file));
    Console.WriteLine($"{file}: {data.getStateCount()} states");
}

internal sealed record Preset((float Kp, float Kd) Spine, (float Kp, float Kd) Legs, (float Kp, float Kd) Arms, float Pin,
    (float Kp, float Kd) Torque, (float Kp, float Kd) Force, bool Balances = false)
{
    /// <summary>Length of a recovery step.</summary>
    public float Seconds { get; init; } = 0.5f;

    /// <summary>How far the weight may be off the middle of the feet.</summary>
    public float Slack { get; init; } = 0.4f;

    /// <summary>Where the back and the head follow less firmly than the rest.</summary>
    public float? SpinePin { get; init; }

    /// <summary>The same for his arms.</summary>
    public float? ArmPin { get; init; }

    /// <summary>How joints move beside the clip, over the state's time. Up to three turns a joint: around his left, his front and his up.</summary>
    public (string Joint, TrajectoryComponent Way)[] Curves { get; init; } = [];

    /// <summary>Forces on a segment, upwards: N over the state's time.</summary>
    public (string Segment, GenericTrajectory<float> Up)[] Pushes { get; init; } = [];

    /// <summary>How much farther out than his hips a foot comes down, in units.</summary>
    public float Apart { get; init; }

    /// <summary>It lasts until he is told.</summary>
    public bool EndsByHand { get; init; }

    /// <summary>What follows in time; a state without it follows itself until somebody asks for another.</summary>
    public BipedalActions? Next { get; init; }

    /// <summary>Recovery steps change feet.</summary>
    public SimBodyConState ToState(BipedalActions action)
    {
        var state = new SimBodyConState
        {
            name = action.ToString(), nextStateIndex = (int)(Next ?? action), stateTime = Seconds, doubleStanceMode = Balances, doIPBelence = Balances,
            belenceError = Slack, stepHeight = 0.5f, rootExternalTorqueKp = Torque.Kp, rootExternalTorqueKd = Torque.Kd,
            rootExternalForceKp = Force.Kp, rootExternalForceKd = Force.Kd, coronalStepWidth = Apart,
        };
        if (EndsByHand) state.transitionOnFootState = SimBodyConState.TRANSITIONONMANUAL;
        foreach (var (segment, up) in Pushes)
        {
            var push = new ExternalForce { bName = segment };
            push.forceY.copy(up);
            state.sExternalForces.Add(push);
        }
        state.setStance(Balances ? SimBodyConState.STATE_REVERSE_STANCE : SimBodyConState.STATE_KEEP_STANCE);
        Add(["root"], (0, 0), Pin);
        Add(["SWING_Hip", "STANCE_Hip", "SWING_Knee", "STANCE_Knee"], Legs, Pin);
        Add(["SWING_Shoulder", "STANCE_Shoulder", "SWING_Elbow", "STANCE_Elbow", "SWING_Wrist", "STANCE_Wrist"], Arms, ArmPin ?? Pin);
        Add(["pelvis_waist", "waist_torso", "torso_head"], Spine, SpinePin ?? Pin);
        Add(["SWING_Ankle", "STANCE_Ankle"], Legs, Pin);
        foreach (var (joint, way) in Curves) state.getTrajectory(joint)!.components.Add(way);
        return state;

        void Add(string[] joints, (float Kp, float Kd) muscle, float pin)
        {
            foreach (string joint in joints)
                state.sTraj.Add(new Trajectory { jointName = joint, jointKp = muscle.Kp, jointKd = muscle.Kd, pinWeight = pin });
        }
    }
}

/// <summary>Turns that come and go with a state's time.</summary>
internal static class Curve
{
    public static readonly Vector3 Left = Vector3.UnitX, Front = Vector3.UnitZ;

    /// <summary>To and fro once.</summary>
    /// <param name="late">Share of the time by which it comes after others.</param>
    /// <param name="about">Degrees that it is turned in the middle.</param>
    public static TrajectoryComponent Around(Vector3 axis, float degrees, float late, float about = 0)
    {
        var way = new TrajectoryComponent { rotationAxis = axis, offset = about };
        way.baseTraj.copy(Over(degrees, late));
        return way;
    }

    public static TrajectoryComponent Held(Vector3 axis, float degrees) => new() { rotationAxis = axis, offset = degrees };

    private static GenericTrajectory<float> Over(float most, float late)
    {
        var way = new GenericTrajectory<float>();
        for (int i = 0; i <= 8; i++) way.addKnot(i / 8f, MathF.Round(most * MathF.Sin((i / 8f - late) * MathF.Tau), 2));
        return way;
    }

    /// <summary>Never less than that, and more so many times.</summary>
    public static GenericTrajectory<float> Beats(float least, float more, int times)
    {
        var way = new GenericTrajectory<float>();
        for (int i = 0; i <= 4 * times; i++) way.addKnot(i / (4f * times), MathF.Round(least + more * (1 - MathF.Cos(i * MathF.Tau / 4)) / 2));
        return way;
    }
}
