using Jitter2.Dynamics.Constraints;
using Solid = Jitter2.Dynamics.RigidBody;

namespace LastOrders.Engine;

/// <summary>Pulls the two anchors together as soon as they are farther apart than a distance.</summary>
public sealed class SpringJoint : Joint
{
    private DistanceLimit? pull;

    /// <summary>N/m.</summary>
    public float Spring { get; set { field = value; Tune(); } }

    public float Damper { get; set { field = value; Tune(); } }
    public float MaxDistance { get; set => Alter(ref field, value); }

    private protected override void Connect(Solid connected, Solid own, Vector3 anchor)
    {
        pull = Make<DistanceLimit>(connected, own);
        pull.Initialize(anchor.ToSolver(), anchor.ToSolver(), new LinearLimit(0, MaxDistance));
        Tune();
    }

    private void Tune()
    {
        if (pull is not { IsValid: true }) return;
        (pull.Softness, pull.Bias) = SpringDamper.Linear(Spring, Damper);
    }
}
