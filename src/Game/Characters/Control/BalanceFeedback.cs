using static LastOrders.ConUtils;

namespace LastOrders;

/// <summary>Degrees that a joint turns further the more the body drifts off its support.</summary>
public abstract class BalanceFeedback
{
    /// <summary>Where the drift is measured along.</summary>
    public Vector3 feedbackProjectionAxis = Vector3.UnitX;

    /// <summary>Gains of the distance and of the speed, and the range that each counts in.</summary>
    public float cd, cv, vMin, vMax, dMin, dMax;

    /// <summary>Against a negative distance or speed the joint turns the same way as against a positive one.</summary>
    public bool reversedCD, reversedCV;

    public abstract float getFeedbackContribution(SimBodyController con, CWJoint? j, float phi, Vector3 d, Vector3 v);
    public abstract void writeToFile(ConWriter writer);

    public void loadFromFile(ConReader reader)
    {
        while (reader.Read(CON_FEEDBACK_END)) read(reader);
    }

    protected virtual void read(ConReader reader)
    {
        switch (reader.Type)
        {
            case CON_CD: cd = reader.Number; break;
            case CON_CV: cv = reader.Number; break;
            case CON_FEEDBACK_PROJECTION_AXIS: feedbackProjectionAxis = MathLib.Direction(reader.Vector); break;
            case CON_D_MIN: dMin = reader.Number; break;
            case CON_D_MAX: dMax = reader.Number; break;
            case CON_V_MIN: vMin = reader.Number; break;
            case CON_V_MAX: vMax = reader.Number; break;
        }
    }

    /// <summary>The upper end wins where a range is upside down.</summary>
    protected static float Within(float value, float min, float max) => MathF.Min(MathF.Max(value, min), max);
}

/// <summary>Grows with the distance and speed along one of the body's own axes.</summary>
public sealed class LinearBalanceFeedback : BalanceFeedback
{
    public LinearBalanceFeedback() => (dMin, dMax, vMin, vMax) = (-100, 100, -100, 100);

    public override float getFeedbackContribution(SimBodyController con, CWJoint? j, float phi, Vector3 d, Vector3 v)
    {
        var figure = con.character;
        var axis = MathLib.getAxisIndex(feedbackProjectionAxis) switch
        {
            0 => figure.localLeftAxis,
            1 => figure.localUpAxis,
            _ => figure.localFrontAxis,
        };
        var (distance, speed) = (Vector3.Dot(d, axis), Vector3.Dot(v, axis));
        if (reversedCD) distance = MathF.Abs(distance);
        if (reversedCV) speed = MathF.Abs(speed);
        return cd * Within(distance, dMin, dMax) + cv * Within(speed, vMin, vMax);
    }

    protected override void read(ConReader reader)
    {
        base.read(reader);
        if (reader.Type == CON_REVERSEDCD) reversedCD = reader.Flag;
        else if (reader.Type == CON_REVERSEDCV) reversedCV = reader.Flag;
    }

    public override void writeToFile(ConWriter writer)
    {
        writer.Line(3, "feedback linear");
        writer.Line(4, "feedbackProjectionAxis", feedbackProjectionAxis);
        writer.Line(4, "cd", cd);
        writer.Line(4, "cv", cv);
        writer.Line(4, "reversedCD", reversedCD);
        writer.Line(4, "reversedCV", reversedCV);
        if (dMin > -100) writer.Line(4, "dMin", dMin);
        if (dMax < 100) writer.Line(4, "dMax", dMax);
        if (vMin > -100) writer.Line(4, "vMin", vMin);
        if (vMax < 100) writer.Line(4, "vMax", vMax);
        writer.Line(3, "/feedback");
    }
}

/// <summary>Grows as the centre of mass leaves the middle between both feet.</summary>
public sealed class DoubleStanceFeedback : BalanceFeedback
{
    /// <summary>Limits of the result: until a file widens them it is 0.</summary>
    public float maxFeedbackValue, minFeedbackValue;

    public float totalMultiplier = 15;

    public DoubleStanceFeedback() => (dMin, dMax, vMin, vMax) = (-10, 10, -0.3f, 0.3f);

    public override float getFeedbackContribution(SimBodyController con, CWJoint? j, float phi, Vector3 d, Vector3 v)
    {
        var segment = j?.child ?? con.root;
        float distance = Vector3.Dot(segment.getLocalCoordinatesVector(con.doubleStanceCOMError), feedbackProjectionAxis);
        float speed = Vector3.Dot(segment.getLocalCoordinatesVector(con.comVelocity), feedbackProjectionAxis);
        float turn = totalMultiplier * (cd * Within(distance, dMin, dMax) - cv * Within(speed, vMin, vMax));
        return Within(turn, minFeedbackValue, maxFeedbackValue);
    }

    protected override void read(ConReader reader)
    {
        base.read(reader);
        if (reader.Type == CON_MAX_FEEDBACK) maxFeedbackValue = reader.Number;
        else if (reader.Type == CON_MIN_FEEDBACK) minFeedbackValue = reader.Number;
    }

    public override void writeToFile(ConWriter writer)
    {
        writer.Line(3, "feedback COM_SupportCenterFeedback");
        writer.Line(3, "Not yet implemented...");
        writer.Line(3, "/feedback");
    }
}
