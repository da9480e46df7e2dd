namespace LastOrders;

/// <summary>
/// Somebody walks on stilts until he is struck twice, is disturbed, or one of them is pulled away from below him. Then he comes down, and
/// they hang on his legs for a moment more.
/// </summary>
public sealed class StiltController : Component
{
    private const float Sways = 0.9f; // seconds between the last straw and the fall
    private const int Strong = 1;     // blows that he can take up there

    public required EnemyBip enemy;
    public required Elevation height;

    /// <summary>How they are called. The place's first two are his, the left one first.</summary>
    public required string stilts;

    /// <summary>Seconds until each lets go of its leg.</summary>
    public float timeDropLeftStilt = 3.5f, timeDropRightStilt = 3;

    private static readonly (string Foot, string Leg)[] legs = [("lFoot", "lLowerLeg"), ("rFoot", "rLowerLeg")];
    private readonly GrabbableEntity?[] feet = new GrabbableEntity?[2];
    private int blows;
    private bool isSwaying;

    public bool dropped { get; private set; }

    protected override void OnStart()
    {
        if (!enemy.isNetworked && !enemy.isInSpot()) // he comes in once more: his stilts lie somewhere, and the gate is low
        {
            height.Enabled = false;
            dropped = true;
            return;
        }
        foreach (var (i, stilt) in GrabbableEntity.Known.Where(thing => thing.Object.Name == stilts).Take(feet.Length).Index().ToArray())
        {
            feet[i] = stilt;
            stilt.SetRigidbodyIsKinematic(true);
            stilt.OnGrabbedEntity += LoseBalance;
            stilt.Object.Add(new IgnoreCollisionWithBipedal { bipedal = enemy });
        }
        enemy.isPropped = true;
        enemy.OnStartHurt.Add(BeStruck);
    }

    private void BeStruck()
    {
        if (dropped || isSwaying) return;
        if (++blows > Strong) LoseBalance();
        else enemy.emotionSystem.OrNull()?.startDialog(DialogType.HitOnStilts, 0.2f, -1, true);
    }

    private void LoseBalance()
    {
        if (dropped || isSwaying) return;
        isSwaying = true;
        enemy.emotionSystem.OrNull()?.startDialog(DialogType.LosingBalanceOnStilts, 0, -1, true);
        After(Sways, DropStilts);
    }

    protected override void OnLateFrame()
    {
        if (dropped) return;
        if (enemy.isFallDown || enemy.isDragging || enemy.isDead) DropStilts();
        else if (enemy.State != EnemyState.Hangingout || feet.Any(static stilt => stilt is not null && !stilt.Exists())) LoseBalance();
        for (int i = 0; i < feet.Length && !dropped; i++)
            if (feet[i] is { IsGrabbed: false } stilt && stilt.Exists() && enemy.animator!.Bone(legs[i].Foot) is { } foot)
                stilt.Object.SetPose(foot.Position with { Y = enemy.animator.Object.Position.Y }, enemy.animator.Object.Rotation);
    }

    /// <summary>Only once.</summary>
    public void DropStilts()
    {
        if (dropped) return;
        dropped = true;
        enemy.isPropped = false;
        bool stands = !enemy.isNetworked && !enemy.isFallDown && !enemy.isDead && !enemy.isDragging; // else he is on his way down already
        var level = GameManager.instance!; // he may be put to sleep meanwhile
        LetGo(level, stands);
        height.Enabled = stands;
        if (!stands) return;
        enemy.WakeUp();
        enemy.reactionSystem.StopReacting(naturalEnd: false);
        level.Run(TopplesOver()); // and he gets up by himself
    }

    private void LetGo(GameManager level, bool stands)
    {
        for (int i = 0; i < feet.Length; i++)
            if (feet[i].OrNull() is { } stilt) level.Run(Drop(stilt, legs[i].Leg, !stands ? 0 : i == 0 ? timeDropLeftStilt : timeDropRightStilt));
    }

    /// <summary>Whoever is gone from one moment to the next leaves nothing standing in the air.</summary>
    protected override void OnDestroyed()
    {
        if (!dropped && GameManager.instance.OrNull() is { } level) LetGo(level, stands: false);
    }

    /// <summary>Stilts don't bend, and neither does he until he lies there.</summary>
    private IEnumerator<Wait> TopplesOver()
    {
        const float Push = 4, Longest = 1.6f, Landed = 1.3f; // units a second at his head, seconds, units
        yield return Wait.Step;
        enemy.controller!.Stiffen(true);
        yield return Wait.Step;
        enemy.FallDown();
        while (enemy.marionette!.PinWeight > 0) yield return Wait.Step;
        height.Enabled = false; // any sooner, and he would be drawn to the floor and bounce
        var (foot, way) = (enemy.animator!.Object.Position.Y, enemy.animator.Object.Forward);
        foreach (var limb in enemy.cwRigidBodies) limb.body!.Velocity += way * (Push * (limb.Object.Position.Y - foot) / 5);
        for (float since = Time.Now; Time.Now < since + Longest && enemy.Exists() && enemy.getBodyByName("head")!.Object.Position.Y > Landed;)
            yield return Wait.Step;
        if (enemy.Exists()) enemy.controller.Stiffen(false);
    }

    private IEnumerator<Wait> Drop(GrabbableEntity stilt, string leg, float after)
    {
        const float Tips = 0.25f; // radians: one that is left upright would stand there like a post
        stilt.SetRigidbodyIsKinematic(false);
        if (!stilt.IsGrabbed && after > 0)
        {
            var strap = stilt.Object.Add(new FixedJoint { Connected = enemy.marionette!.Muscles.First(muscle => muscle.Name == leg).Body });
            stilt.OnGrabbedEntity += () => strap.OrNull()?.Destroy();
            yield return Wait.Seconds(after);
            if (strap.Exists()) strap.Destroy();
        }
        yield return Wait.Step;
        if (stilt.Exists() && !stilt.IsGrabbed && stilt.Object.Up.Y > 0.9f)
            stilt.rigidbody!.Teleport(stilt.Object.Position, Quaternion.CreateFromAxisAngle(stilt.Object.Right, Tips) * stilt.Object.Rotation);
    }
}
