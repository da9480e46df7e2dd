namespace LastOrders;

/// <summary>Leads a part of somebody's body to a target, as far as its weight says, for as long as it is there.</summary>
public abstract class IKHelper : Component
{
    public required EnemyBip whose;
    public SceneObject? target;
    public float weight = 1;
}

/// <summary>A patron looks there, whatever else there is to see.</summary>
public sealed class IKHelperLookAt : IKHelper
{
    protected override void OnStart()
    {
        whose.company.Stare(target, whose.emotionSystem?.expression.interestedID);
        whose.company.SetLookWeight(weight);
    }
}

/// <summary>An arm stretches towards it, or rises with its palm to it.</summary>
public sealed class IKHelperPointAt : IKHelper
{
    private const float Stretched = 0.97f, Bent = 0.55f; // of an arm's length
    private const float High = 0.5f;                     // units above the shoulder

    public HandTouchMode bodyPart = HandTouchMode.rightHand;
    public bool raises, isFist;

    protected override void OnFrame()
    {
        if (!target.Exists() || whose.animator is not { } body || whose.controller is not { } size) return;
        bool isLeft = bodyPart == HandTouchMode.leftHand;
        var shoulder = body.Bone(isLeft ? "lUpperArm" : "rUpperArm").Position;
        var way = MathLib.Direction(target.Position - shoulder);
        var level = MathLib.Direction(way with { Y = 0 });
        var inward = Vector3.Cross(Vector3.UnitY, level) * (isLeft ? 1 : -1);
        float arm = size.armLength * weight;
        if (!raises) whose.touching.Lay(bodyPart, null, shoulder + way * (arm * Stretched), way, -Vector3.UnitY);
        else if (isFist) whose.touching.Lay(bodyPart, null, shoulder + level * (arm * Bent), MathLib.Direction(level + inward * 0.7f), inward);
        else whose.touching.Lay(bodyPart, null, shoulder + level * (arm * Bent) + Vector3.UnitY * High - inward * 0.3f, Vector3.UnitY, level);
    }

    protected override void OnDisabled() => whose.touching.LetGo(bodyPart);
}
