using System.Globalization;

namespace LastOrders;

/// <summary>Goes through a controller file line by line and names the place of every mistake.</summary>
public sealed class ConReader(string text, string file)
{
    private const int LongestLine = 195;
    private readonly StringReader reader = new(text);
    private string[] words = [];
    private int number;

    /// <summary>The kind of the present line, of <see cref="ConUtils"/>.</summary>
    public int Type { get; private set; }

    /// <summary>Trimmed.</summary>
    public string Line { get; private set; } = "";

    /// <summary>The line's second word: a name or a choice.</summary>
    public string Word => words.Length > 1 ? words[1] : throw Wrong("needs something after it");

    public float Number => NumberAt(1);
    public Vector3 Vector => new(NumberAt(1), NumberAt(2), NumberAt(3));

    /// <summary>Only "true" is true.</summary>
    public bool Flag => Word == "true";

    public int Whole => int.TryParse(Word, NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out int value)
        ? value : throw Wrong($"needs a whole number, not '{Word}'");

    /// <summary>Goes to the next line. False at the end of a block: its last word, the end of the text, or a line that is too long.</summary>
    public bool Read(int blockEnd)
    {
        if (reader.ReadLine() is not { } line) return false;
        number++;
        if (line.Length > LongestLine) return false;
        Line = line.Trim();
        words = Line.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        Type = ConUtils.getConLineType(Line);
        return Type != blockEnd;
    }

    public void ReadKnots(GenericTrajectory<float> knots, int blockEnd)
    {
        while (Read(blockEnd))
            if (Type == ConUtils.CON_NOT_IMPORTANT) knots.addKnot(NumberAt(0), NumberAt(1));
    }

    public void ReadKnots(GenericTrajectory<Vector3> knots, int blockEnd)
    {
        while (Read(blockEnd))
            if (Type == ConUtils.CON_NOT_IMPORTANT) knots.addKnot(NumberAt(0), Vector);
    }

    private float NumberAt(int word)
    {
        if (word >= words.Length) throw Wrong(word == 0 ? "needs numbers" : $"needs {word} number{(word > 1 ? "s" : "")}");
        return float.TryParse(words[word], NumberStyles.Float, CultureInfo.InvariantCulture, out float value)
            ? value : throw Wrong($"needs a number, not '{words[word]}'");
    }

    private InvalidDataException Wrong(string trouble) => new($"{file}:{number}: '{Line}' {trouble}.");
}

/// <summary>Writes controller files in the form in which they are read.</summary>
public sealed class ConWriter(TextWriter writer)
{
    public void Line(int depth, string text) => writer.WriteLine(new string('\t', depth) + text);
    public void Line(int depth, string word, float value) => Line(depth, word + " " + Text(value));
    public void Line(int depth, string word, bool value) => Line(depth, word + (value ? " true" : " false"));
    public void Line(int depth, string word, Vector3 value) => Line(depth, $"{word} {Text(value.X)} {Text(value.Y)} {Text(value.Z)}");
    public void Blank() => writer.WriteLine();

    public void Knots(int depth, string word, GenericTrajectory<float> knots)
    {
        Line(depth, word);
        for (int i = 0; i < knots.getKnotCount(); i++) Line(depth + 1, Text(knots.getKnotPosition(i)), knots.getKnotValue(i));
        Line(depth, "/" + word);
    }

    public void Knots(int depth, string word, GenericTrajectory<Vector3> knots)
    {
        Line(depth, word);
        for (int i = 0; i < knots.getKnotCount(); i++) Line(depth + 1, Text(knots.getKnotPosition(i)), knots.getKnotValue(i));
        Line(depth, "/" + word);
    }

    private static string Text(float value) => value.ToString("0.#######", CultureInfo.InvariantCulture);
}

/// <summary>A word that a line of a controller file can begin with, and the kind of line it makes.</summary>
public readonly record struct ConKeyWord(string keyWord, int retVal);

/// <summary>The words of the controller files.</summary>
public static class ConUtils
{
    public const int CON_NOT_IMPORTANT = 1;
    public const int CON_COMMENT = 2, CON_STATE_START = 5, CON_STATE_END = 6, CON_NEXT_STATE = 7, CON_STATE_DESCRIPTION = 8;
    public const int CON_TRANSITION_ON = 9, CON_STATE_STANCE = 10, CON_STARTING_STANCE = 11, CON_START_AT_STATE = 12;
    public const int CON_CHARACTER_STATE = 13, CON_STATE_TIME = 14, CON_TRAJECTORY_START = 15, CON_TRAJECTORY_END = 16;
    public const int CON_REVERSE_ANGLE_ON_STANCE = 17, CON_ROTATION_AXIS = 18, CON_BASE_TRAJECTORY_START = 19, CON_BASE_TRAJECTORY_END = 20;
    public const int CON_FEEDBACK_START = 21, CON_FEEDBACK_END = 22, CON_CD = 23, CON_CV = 24, CON_FEEDBACK_PROJECTION_AXIS = 25;
    public const int LOAD_RB_FILE = 26, LOAD_CON_FILE = 27, CON_TRAJ_COMPONENT = 28, CON_TRAJ_COMPONENT_END = 29;
    public const int CON_SYNCHRONIZE_CONTROLLERS = 30, CON_LOAD_COMPOSITE_CONTROLLER = 31, CON_STRENGTH_TRAJECTORY_START = 32;
    public const int CON_STRENGTH_TRAJECTORY_END = 33, CON_CHAR_FRAME_RELATIVE = 34, CON_EXTERNALFORCE = 35, CON_EXTERNALFORCE_END = 36;
    public const int CON_D_MIN = 37, CON_D_MAX = 38, CON_V_MIN = 39, CON_V_MAX = 40, CON_D_TRAJX_START = 41, CON_D_TRAJX_END = 42;
    public const int CON_D_TRAJZ_START = 43, CON_D_TRAJZ_END = 44, CON_V_TRAJX_START = 45, CON_V_TRAJX_END = 46, CON_V_TRAJZ_START = 47;
    public const int CON_V_TRAJZ_END = 48, CON_CD_NEG = 50, CON_CD_POS = 51, CON_CV_NEG_POS = 52, CON_CV_NEG_NEG = 53, CON_CV_POS_NEG = 54;
    public const int CON_CV_POS_POS = 55, CON_MAX_FEEDBACK = 56, CON_MIN_FEEDBACK = 57, CON_D_SCALE_TRAJECTORY_START = 58;
    public const int CON_D_SCALE_TRAJECTORY_END = 59, CON_V_SCALE_TRAJECTORY_START = 60, CON_V_SCALE_TRAJECTORY_END = 61, CON_OFFSET = 62;
    public const int CON_NOT_REVERSE_STANCE = 63, CON_DOUBLESTANCEMODE = 64, CON_DOIPBELENCE = 65, CON_VELSAGITTAL = 66;
    public const int CON_VELCORONAL = 67, CON_STEPHEIGHT = 69, CON_SAGITTALSTEPWIDTH = 70, CON_CORONALSTEPWIDTH = 71, CON_REVERSEDCD = 72;
    public const int CON_REVERSEDCV = 73, CON_ROOTEXTERNALTORQUEKP = 74, CON_ROOTEXTERNALTORQUEKD = 75, CON_ROOTEXTERNALFORCEKP = 76;
    public const int CON_ROOTEXTERNALFORCEKD = 77, CON_VELSAGITTAL_INAIR = 78, CON_FIXEDPOSITIONKP = 79, CON_FIXEDPOSITIONKD = 80;
    public const int CON_BODYSPRINGKP = 81, CON_BODYSPRINGKD = 82, CON_COMOFFSETSAGITTAL = 83, CON_COMOFFSETCORONAL = 84;
    public const int CON_EXTERNALFORCE_X = 85, CON_EXTERNALFORCE_Y = 86, CON_EXTERNALFORCE_Z = 87, CON_EXTERNALTORQUE_X = 88;
    public const int CON_EXTERNALTORQUE_Y = 89, CON_EXTERNALTORQUE_Z = 90, CON_EXTERNALFORCE_X_END = 91, CON_EXTERNALFORCE_Y_END = 92;
    public const int CON_EXTERNALFORCE_Z_END = 93, CON_EXTERNALTORQUE_X_END = 94, CON_EXTERNALTORQUE_Y_END = 95;
    public const int CON_EXTERNALTORQUE_Z_END = 96, CON_HITFEEDBACK = 97, CON_HITFEEDBACK_END = 98, CON_HITFORCE = 99, CON_HITMINTIME = 100;
    public const int CON_HITBODYSPRINGKP = 101, CON_HITBODYSPRINGKD = 102, CON_HITROOTEXTERNALFORCEKP = 103;
    public const int CON_HITROOTEXTERNALFORCEKD = 104, CON_HITROOTEXTERNALTORQUEKP = 105, CON_HITROOTEXTERNALTORQUEKD = 106;
    public const int CON_HITPOWER = 107, CON_SWINGSTEPLENGTH = 108, CON_STANDSTEPLENGTH = 109, CON_CONTINUETRAJECTORY = 110;
    public const int CON_BELENCEERROR = 111, CON_JOINT_KP = 112, CON_JOINT_KD = 113, CON_IKPOSITION_START = 114, CON_IKPOSITION_END = 115;
    public const int CON_BASE_POSITION_START = 116, CON_BASE_POSITION_END = 117, CON_PINWEIGHT = 118, CON_COVER_ROTATION = 120;

    /// <summary>In this order: a line is of the kind of the first word that it begins with, so longer words stand before their beginnings.</summary>
    public static readonly ConKeyWord[] keywords =
    [
        new("#", CON_COMMENT), new("ConState", CON_STATE_START), new("/ConState", CON_STATE_END), new("nextState", CON_NEXT_STATE),
        new("description", CON_STATE_DESCRIPTION), new("transitionOn", CON_TRANSITION_ON), new("stateStance", CON_STATE_STANCE),
        new("startingStance", CON_STARTING_STANCE), new("startAtState", CON_START_AT_STATE), new("loadCharacterState", CON_CHARACTER_STATE),
        new("time", CON_STATE_TIME), new("trajectory", CON_TRAJECTORY_START), new("/trajectory", CON_TRAJECTORY_END),
        new("baseTrajectory", CON_BASE_TRAJECTORY_START), new("/baseTrajectory", CON_BASE_TRAJECTORY_END),
        new("rotationAxis", CON_ROTATION_AXIS), new("reverseTargetAngleOnStance", CON_REVERSE_ANGLE_ON_STANCE),
        new("feedbackProjectionAxis", CON_FEEDBACK_PROJECTION_AXIS), new("feedback", CON_FEEDBACK_START),
        new("/feedback", CON_FEEDBACK_END), new("cdNeg", CON_CD_NEG), new("cdPos", CON_CD_POS), new("cd", CON_CD),
        new("cvNegNeg", CON_CV_NEG_NEG), new("cvNegPos", CON_CV_NEG_POS), new("cvPosNeg", CON_CV_POS_NEG), new("cvPosPos", CON_CV_POS_POS),
        new("cv", CON_CV), new("loadRBFile", LOAD_RB_FILE), new("loadController", LOAD_CON_FILE), new("component", CON_TRAJ_COMPONENT),
        new("/component", CON_TRAJ_COMPONENT_END), new("synchronizeControllers", CON_SYNCHRONIZE_CONTROLLERS),
        new("loadCompositeController", CON_LOAD_COMPOSITE_CONTROLLER), new("strengthTrajectory", CON_STRENGTH_TRAJECTORY_START),
        new("/strengthTrajectory", CON_STRENGTH_TRAJECTORY_END), new("characterFrameRelative", CON_CHAR_FRAME_RELATIVE),
        new("externalforce", CON_EXTERNALFORCE), new("/externalforce", CON_EXTERNALFORCE_END), new("forceX", CON_EXTERNALFORCE_X),
        new("forceY", CON_EXTERNALFORCE_Y), new("forceZ", CON_EXTERNALFORCE_Z), new("torqueX", CON_EXTERNALTORQUE_X),
        new("torqueY", CON_EXTERNALTORQUE_Y), new("torqueZ", CON_EXTERNALTORQUE_Z), new("/forceX", CON_EXTERNALFORCE_X_END),
        new("/forceY", CON_EXTERNALFORCE_Y_END), new("/forceZ", CON_EXTERNALFORCE_Z_END), new("/torqueX", CON_EXTERNALTORQUE_X_END),
        new("/torqueY", CON_EXTERNALTORQUE_Y_END), new("/torqueZ", CON_EXTERNALTORQUE_Z_END), new("dMin", CON_D_MIN),
        new("dMax", CON_D_MAX), new("vMin", CON_V_MIN), new("vMax", CON_V_MAX), new("dTrajX", CON_D_TRAJX_START),
        new("/dTrajX", CON_D_TRAJX_END), new("dTrajZ", CON_D_TRAJZ_START), new("/dTrajZ", CON_D_TRAJZ_END),
        new("vTrajX", CON_V_TRAJX_START), new("/vTrajX", CON_V_TRAJX_END), new("vTrajZ", CON_V_TRAJZ_START),
        new("/vTrajZ", CON_V_TRAJZ_END), new("minFeedback", CON_MIN_FEEDBACK), new("maxFeedback", CON_MAX_FEEDBACK),
        new("dScaleTraj", CON_D_SCALE_TRAJECTORY_START), new("/dScaleTraj", CON_D_SCALE_TRAJECTORY_END),
        new("vScaleTraj", CON_V_SCALE_TRAJECTORY_START), new("/vScaleTraj", CON_V_SCALE_TRAJECTORY_END), new("offset", CON_OFFSET),
        new("noReverseStance", CON_NOT_REVERSE_STANCE), new("doubleStanceMode", CON_DOUBLESTANCEMODE), new("doIPBelence", CON_DOIPBELENCE),
        new("velSagittal", CON_VELSAGITTAL), new("velCoronal", CON_VELCORONAL), new("stepHeight", CON_STEPHEIGHT),
        new("sagittalStepWidth", CON_SAGITTALSTEPWIDTH), new("coronalStepWidth", CON_CORONALSTEPWIDTH), new("reversedCD", CON_REVERSEDCD),
        new("reversedCV", CON_REVERSEDCV), new("rootExternalTorqueKp", CON_ROOTEXTERNALTORQUEKP),
        new("rootExternalTorqueKd", CON_ROOTEXTERNALTORQUEKD), new("rootExternalForceKp", CON_ROOTEXTERNALFORCEKP),
        new("rootExternalForceKd", CON_ROOTEXTERNALFORCEKD), new("velInAir", CON_VELSAGITTAL_INAIR),
        new("fixedPositionKp", CON_FIXEDPOSITIONKP), new("fixedPositionKd", CON_FIXEDPOSITIONKD), new("bodySpringKp", CON_BODYSPRINGKP),
        new("bodySpringKd", CON_BODYSPRINGKD), new("comOffsetSagittal", CON_COMOFFSETSAGITTAL),
        new("comOffsetCoronal", CON_COMOFFSETCORONAL), new("hitFeedback", CON_HITFEEDBACK), new("/hitFeedback", CON_HITFEEDBACK_END),
        new("hitForce", CON_HITFORCE), new("hitMinTime", CON_HITMINTIME), new("hitBodySpringKp", CON_HITBODYSPRINGKP),
        new("hitBodySpringKd", CON_HITBODYSPRINGKD), new("hitRootExternalForceKp", CON_HITROOTEXTERNALFORCEKP),
        new("hitRootExternalForceKd", CON_HITROOTEXTERNALFORCEKD), new("hitRootExternalTorqueKp", CON_HITROOTEXTERNALTORQUEKP),
        new("hitRootExternalTorqueKd", CON_HITROOTEXTERNALTORQUEKD), new("hitPower", CON_HITPOWER),
        new("swingStepLength", CON_SWINGSTEPLENGTH), new("standStepLength", CON_STANDSTEPLENGTH),
        new("continueTrajectory", CON_CONTINUETRAJECTORY), new("belenceError", CON_BELENCEERROR), new("jointKp", CON_JOINT_KP),
        new("jointKd", CON_JOINT_KD), new("IKPosition", CON_IKPOSITION_START), new("/IKPosition", CON_IKPOSITION_END),
        new("basePosition", CON_BASE_POSITION_START), new("/basePosition", CON_BASE_POSITION_END), new("pinWeight", CON_PINWEIGHT),
        new("coverRotation", CON_COVER_ROTATION),
    ];

    public static int getConLineType(string? line)
    {
        if (line is null) return CON_COMMENT;
        foreach (var word in keywords)
            if (line.StartsWith(word.keyWord, StringComparison.Ordinal)) return word.retVal;
        return CON_NOT_IMPORTANT;
    }
}
