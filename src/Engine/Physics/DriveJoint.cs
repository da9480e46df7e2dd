using Jitter2.Dynamics.Constraints;
using Jitter2.LinearMath;
using Solid = Jitter2.Dynamics.RigidBody;

namespace LastOrders.Engine;

/// <summary>Pulls the connected body to this object's pose, along each axis and around two angular groups. Solved implicitly: stiff is stable.</summary>
public sealed class DriveJoint : Joint
{
    private readonly LinearAxisServo[] along = new LinearAxisServo[3];
    private AngularServo? around;

    public Drive X { get; set { field = value; Tune(); } }
    public Drive Y { get; set { field = value; Tune(); } }
    public Drive Z { get; set { field = value; Tune(); } }

    /// <summary>Around this object's x axis; the weaker of the two groups decides for all axes.</summary>
    public Drive AngularX { get; set { field = value; Tune(); } }

    public Drive AngularYZ { get; set { field = value; Tune(); } }

    private protected override void Connect(Solid connected, Solid own, Vector3 anchor)
    {
        ReadOnlySpan<JVector> axes = [JVector.UnitX, JVector.UnitY, JVector.UnitZ];
        for (int i = 0; i < 3; i++)
        {
            along[i] = Make<LinearAxisServo>(own, connected);
            along[i].Initialize(JVector.Transform(axes[i], own.Data.Orientation), anchor.ToSolver(), anchor.ToSolver(), 0);
        }
        around = Make<AngularServo>(own, connected);
        around.Initialize();
        Tune();
    }

    private void Tune()
    {
        if (around is not { IsValid: true }) return;
        Tune(along[0], X);
        Tune(along[1], Y);
        Tune(along[2], Z);
        var drive = AngularX.Spring <= AngularYZ.Spring ? AngularX : AngularYZ;
        around.MaximumTorque = drive.MaxForce;
        (around.Softness, around.Bias) = SpringDamper.Angular(drive.Spring, drive.Damper);
        around.IsEnabled = drive.Spring + drive.Damper > 0;
    }

    private static void Tune(LinearAxisServo servo, Drive drive)
    {
        servo.MaximumForce = drive.MaxForce;
        (servo.Softness, servo.Bias) = SpringDamper.Linear(drive.Spring, drive.Damper);
        servo.IsEnabled = drive.Spring + drive.Damper > 0;
    }
}
