using static LastOrders.ConUtils;

namespace LastOrders;

/// <summary>
/// The controller states of one kind of character, read from a text file and shared by all of that kind. A state's place in the
/// list is its number in <see cref="BipedalActions"/>.
/// </summary>
public sealed class SimBodyData
{
    public static readonly string[] bipBodies =
    [
        "pelvis", "waist", "torso", "head", "lUpperArm", "rUpperArm", "lLowerArm", "rLowerArm",
        "lUpperLeg", "rUpperLeg", "lLowerLeg", "rLowerLeg", "lFoot", "rFoot", "lHand", "rHand",
    ];

    /// <summary>Joint j moves body j + 1.</summary>
    public static readonly string[] bipJoints =
    [
        "pelvis_waist", "waist_torso", "torso_head", "lShoulder", "rShoulder", "lElbow", "rElbow",
        "lHip", "rHip", "lKnee", "rKnee", "lAnkle", "rAnkle", "lWrist", "rWrist",
    ];

    public readonly List<SimBodyConState> states = [];

    /// <summary>Told the number of states when a file has been read to its end.</summary>
    public event Action<int>? onDataLoadFinished;

    /// <summary>Adds the states of a text. A mistake in it is an <see cref="InvalidDataException"/> that names its place.</summary>
    /// <param name="file">For that message.</param>
    public void loadFromFile(string? text, string file = "controller file")
    {
        if (text is null) return;
        var reader = new ConReader(text, file);
        int offset = states.Count;
        while (reader.Read(blockEnd: 0))
        {
            if (reader.Type != CON_STATE_START) continue;
            var state = new SimBodyConState();
            states.Add(state);
            state.readState(reader, offset);
            resolveJoints(state);
        }
        onDataLoadFinished?.Invoke(states.Count);
    }

    public void addState(SimBodyConState state)
    {
        states.Add(state);
        resolveJoints(state);
    }

    public int getStateCount() => states.Count;
    public SimBodyConState? getState(int index) => index < states.Count ? states[index] : null;
    public static int getBodyIndex(string name) => Array.IndexOf(bipBodies, name);
    public static int getJointIndex(string name) => Array.IndexOf(bipJoints, name);

    /// <summary>The body that a joint moves, with SWING_ and STANCE_ understood for a stance.</summary>
    public static int getRBIndexBySymbolicName(string name, int stance) =>
        getJointIndex(ForStance(name, stance == 0 ? SimGlobals.LEFT_STANCE : SimGlobals.RIGHT_STANCE)) + 1;

    public static void resolveJoints(SimBodyConState state)
    {
        state.FindCurves();
        foreach (var joint in state.sTraj)
        {
            joint.leftStanceIndex = getJointIndex(ForStance(joint.jointName, SimGlobals.LEFT_STANCE));
            joint.rightStanceIndex = getJointIndex(ForStance(joint.jointName, SimGlobals.RIGHT_STANCE));
            if (joint.hitFeedback is { } hit) hit.hitARBIndex = getRBIndexBySymbolicName(joint.jointName, state.getStance());
        }
        foreach (var force in state.sExternalForces)
        {
            force.leftStanceARBIndex = getBodyIndex(ForStance(force.bName, SimGlobals.LEFT_STANCE));
            force.rightStanceARBIndex = getBodyIndex(ForStance(force.bName, SimGlobals.RIGHT_STANCE));
        }
    }

    /// <param name="stateFileName">Unused: states are written together.</param>
    public void writeToFile(string fileName, string stateFileName)
    {
        using var file = File.CreateText(fileName);
        var writer = new ConWriter(file);
        for (int i = 0; i < states.Count; i++) states[i].writeState(writer, i);
    }

    /// <summary>On the left foot the right side swings, on the right foot the left.</summary>
    private static string ForStance(string name, int stance)
    {
        const string swing = "SWING_", carrying = "STANCE_";
        var (carries, swings) = stance == SimGlobals.LEFT_STANCE ? ("l", "r") : ("r", "l");
        if (name.StartsWith(swing, StringComparison.Ordinal)) return swings + name[swing.Length..];
        return name.StartsWith(carrying, StringComparison.Ordinal) ? carries + name[carrying.Length..] : name;
    }
}
