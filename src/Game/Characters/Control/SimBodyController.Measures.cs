namespace LastOrders;

/// <summary>Where the weight is against the feet, and where the body faces.</summary>
public partial class SimBodyController
{
    private const float FallenAngle = 45, LyingAngle = 30;

    /// <summary>In the world.</summary>
    public Vector3 comPosition, comVelocity;

    /// <summary>Centre of mass off the middle of the feet, and its velocity, in the body's frame.</summary>
    public Vector3 d, v;

    public float comOffsetSagittal, comOffsetCoronal;

    /// <summary>From the centre of mass to the middle of the feet, along the floor.</summary>
    public Vector3 doubleStanceCOMError;

    /// <summary>Degrees from upright.</summary>
    public float fallDownAngle;

    public bool isCharacterStandUp() => isFootInContactWithTheGround() && fallDownAngle < FallenAngle;
    public bool isCharacterOverFalldownAngle() => fallDownAngle > FallenAngle;
    public bool isFootInContactWithTheGround() => lFootTouchedTheGround || rFootTouchedTheGround;
    public Vector3 getStanceFootPos() => stanceFoot.getWorldBottomPosition();
    public Vector3 getSwingFootPos() => swingFoot.getWorldBottomPosition();

    public void updateDAndV()
    {
        var up = SimGlobals.upAxis;
        characterFrame = root.Object.Rotation;
        currentHeading = character.getHeading();
        (comPosition, comVelocity) = (character.getCOM(), character.getCOMVelocity());
        var toFrame = Quaternion.Conjugate(characterFrame);
        v = Vector3.Transform(comVelocity, toFrame);

        var feet = (getStanceFootPos() + getSwingFootPos()) / 2;
        var lean = comPosition - feet;
        d = Vector3.Transform(lean, toFrame);
        fallDownAngle = MathLib.Angle(lean, up);
        doubleStanceCOMError = -lean;
        doubleStanceCOMError[worldUpAxisID] = 0;

        // Face down the hips say nothing about where somebody heads: his length does.
        if (fallDownAngle > LyingAngle && Vector3.Dot(Vector3.Transform(character.localFrontAxis, characterFrame), up) < 0)
            currentHeading = HeadingTo(head.Object.Position - root.Object.Position);
    }

    /// <summary>How far off the feet the weight shall be at a phase of the present state.</summary>
    public void computeD0(float phase, out Vector3 d0) => computeDorV(phase, currentState?.dTrajX, currentState?.dTrajZ, stance, out d0);

    /// <summary>How fast it shall move there.</summary>
    public void computeV0(float phase, out Vector3 v0) => computeDorV(phase, currentState?.vTrajX, currentState?.vTrajZ, stance, out v0);

    /// <summary>Written for the left stance; in the right one, sides are mirrored.</summary>
    public static void computeDorV(float phase, GenericTrajectory<float>? x, GenericTrajectory<float>? z, int stance, out Vector3 result)
    {
        float aside = x?.evaluate_catmull_rom(phase) ?? 0;
        result = new(stance == SimGlobals.RIGHT_STANCE ? -aside : aside, 0, z?.evaluate_catmull_rom(phase) ?? 0);
    }

    public void setDesiredHeading(Quaternion heading)
    {
        float angle = MathLib.Angle(Vector3.Transform(character.initalFront, currentHeading), Vector3.Transform(character.initalFront, heading));
        desiredHeading = Quaternion.Lerp(currentHeading, heading, Math.Clamp((15.6f - angle / 17) * Time.Delta, 0, 1));
    }

    /// <param name="angle">Degrees around up.</param>
    public void setDesiredHeading(float angle) =>
        setDesiredHeading(Quaternion.CreateFromAxisAngle(SimGlobals.upAxis, float.DegreesToRadians(angle)));

    public void setDesiredHeading(Vector3 targetPosition) => setDesiredHeading(HeadingTo(targetPosition - root.Object.Position));

    /// <summary>The turn around up that brings the body's first front to a direction.</summary>
    private Quaternion HeadingTo(Vector3 direction)
    {
        direction[worldUpAxisID] = 0;
        var front = character.initalFront;
        float angle = float.DegreesToRadians(MathLib.Angle(front, direction));
        if (Vector3.Dot(Vector3.Cross(front, direction), SimGlobals.upAxis) < 0) angle = -angle;
        return Quaternion.CreateFromAxisAngle(SimGlobals.upAxis, angle);
    }
}
