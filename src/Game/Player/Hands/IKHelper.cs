namespace LastOrders;

/// <summary>Leads a part of somebody's body to a target, as far as its weight says, for as long as it is there.</summary>
public abstract class IKHelper : Component
{
    public required EnemyBip whose;
    public SceneObject? target;
    public float weight = 1;
}

/// <summary>A patron looks there, whatever else there is to see. Whoever gets something to do looks at that, and back afterwards.</summary>
public sealed class IKHelperLookAt : IKHelper
{
    protected override void OnStart()
    {
        whose.company.LeaveOff();
        whose.ShowFace(whose.emotionSystem?.expression.interestedID);
        whose.company.Leading = this;
    }

    protected override void OnFrame()
    {
        if (whose.company.Leading?.target.Exists() != true) whose.company.Leading = this; // another one has come and gone
    }

    protected override void OnDisabled()
    {
        if (whose.company.Leading == this) whose.company.Leading = null;
    }
}

/// <summary>A hand or a foot goes to it, or as far towards it as the limb reaches; or a hand rises with its palm to it.</summary>
public sealed class IKHelperPointAt : IKHelper
{
    private const float Stretched = 0.97f, Bent = 0.55f; // of a limb's length
    private const float High = 0.5f;                     // units above the shoulder

    public HandTouchMode bodyPart = HandTouchMode.rightHand;
    public bool raises, isFist;

    private bool leads;

    protected override void OnFrame()
    {
        bool isFoot = bodyPart is HandTouchMode.leftFoot or HandTouchMode.rightFoot;
        bool isNeeded = isFoot && !whose.IsFree; // to walk and to fight on
        if (!target.Exists() || isNeeded || whose.animator is not { } body || whose.controller is not { } size)
        {
            LetGo();
            return;
        }
        leads = true;
        var (above, length) = bodyPart switch
        {
            HandTouchMode.leftHand => ("lUpperArm", size.armLength),
            HandTouchMode.leftFoot => ("lUpperLeg", size.legLength),
            HandTouchMode.rightFoot => ("rUpperLeg", size.legLength),
            _ => ("rUpperArm", size.armLength),
        };
        var joint = body.Bone(above).Position;
        var way = target.Position - joint;
        var place = joint + way.AtMost(length * Stretched);
        if (isFoot)
        {
            whose.touching.Lay(bodyPart, null, place, weight: weight);
            return;
        }
        way = MathLib.Direction(way);
        var level = MathLib.Direction(way with { Y = 0 });
        var inward = Vector3.Cross(Vector3.UnitY, level) * (bodyPart == HandTouchMode.leftHand ? 1 : -1);
        var raised = joint + level * (size.armLength * Bent);
        if (!raises) whose.touching.Lay(bodyPart, null, place, way, -Vector3.UnitY, weight: weight);
        else if (isFist) whose.touching.Lay(bodyPart, null, raised, MathLib.Direction(level + inward * 0.7f), inward, weight: weight);
        else whose.touching.Lay(bodyPart, null, raised + Vector3.UnitY * High - inward * 0.3f, Vector3.UnitY, level, weight: weight);
    }

    protected override void OnDisabled() => LetGo();

    private void LetGo()
    {
        if (leads) whose.touching.LetGo(bodyPart);
        leads = false;
    }
}
