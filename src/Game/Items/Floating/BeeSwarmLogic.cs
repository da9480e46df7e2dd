namespace LastOrders;

/// <summary>
/// Bees that somebody has let out: they rise, look about, and are all over the nearest head for ten seconds. Then they have seen enough of
/// this bar.
/// </summary>
public sealed class BeeSwarmLogic : Component
{
    private const float Stings = 9.5f, Leaves = 9, Cries = 3; // seconds; and from one cry to the next
    private const float Close = 6, Hurts = 4;                 // units
    private const float Sky = 50;
    private const float UntilTold = 1; // second in which a guest's bees wait for the host's choice

    public float lookOutTime = 5, lookOutHeight = 4;

    /// <summary>What somebody does who has them round his head.</summary>
    public ReactionData? reactionData;

    /// <summary>Of the swarm, and of one bee about its middle: a head's size, and an angry one.</summary>
    public float speed = 7, calm = 0.8f, angry = 0.62f;

    private readonly List<(SceneObject Bee, Vector3 Axis, float Pace, float Phase)> bees = [];
    private Vector3 goal;
    private float spread = 0.05f, pace;

    /// <summary>Whom they have chosen.</summary>
    public Bipedal? _bip { get; private set; }

    protected override void OnStart()
    {
        foreach (var bee in Object.Children.Where(static c => c.HasBelow<MeshView>()))
            bees.Add((bee, Vector3.Normalize(new(Whim.Range(-1f, 1f), Whim.Range(1f, 2f), Whim.Range(-1f, 1f))), Whim.Range(5f, 9f), Whim.Range(0f, 7f)));
        Run(Live());
    }

    protected override void OnFrame()
    {
        var way = goal - Object.Position;
        if (way.Length() > 0.01f) Object.Position += way / way.Length() * MathF.Min(way.Length(), pace * Time.Delta);
        foreach (var (bee, axis, turns, phase) in bees)
        {
            float angle = Time.Now * turns + phase;
            var side = Vector3.Normalize(Vector3.Cross(axis, Vector3.UnitZ));
            var at = Vector3.Transform(side, Quaternion.CreateFromAxisAngle(axis, angle)) * (spread * (1 + 0.35f * MathF.Sin(angle * 1.7f + phase)));
            bee.Rotation = Yaw.Turn(Yaw.Of(Vector3.Cross(axis, at)));
            bee.LocalPosition = at;
        }
    }

    private static bool IsHere(Bipedal? enemy) => enemy is { controller.head: not null, Object.Root.IsActive: true } && enemy.Exists();
    private static Vector3 FaceOf(Bipedal enemy) => enemy.animator!.Bone("head").ToWorld(new(0, 0.3f, 0.1f));

    private IEnumerator<Wait> Live()
    {
        (goal, pace) = (Object.Position with { Y = Math.Max(lookOutHeight, Object.Position.Y) }, 2);
        Tween.Value(Object, spread, calm, 2, now => spread = now);
        while (_bip is null)
        {
            yield return Wait.Seconds(lookOutTime);
            for (float since = Time.Now; Conduit.IsGuest && _bip is null && Time.Now < since + UntilTold;) yield return Wait.Frame;
            if (_bip is not null || (_bip = Nearest()) is null) continue;
            if (Conduit.IsHost) ThingDeeds.SendBeesChose(_bip);
        }

        var victim = _bip;
        pace = speed;
        Tween.Value(Object, spread, angry, 0.7f, now => spread = now);
        while (IsHere(victim) && Vector3.Distance(Object.Position, goal = FaceOf(victim)) > Close) yield return Wait.Frame;
        if (IsHere(victim) && !victim.isNetworked)
        {
            victim.WakeUp();
            if (reactionData is not null) victim.PlayReaction(reactionData);
        }
        float cried = -Cries;
        for (float time = 0; time < Stings && IsHere(victim); time += Time.Delta)
        {
            goal = FaceOf(victim);
            if (time > cried + Cries && Vector3.Distance(Object.Position, goal) < Hurts)
            {
                cried = time;
                if (victim.emotionSystem.OrNull() is { } face) face.startEmotion(face.expression.inPainEmotionID);
                victim.emotionSystem.OrNull()?.startDialog(DialogType.BeingHit, 0, -1, true);
            }
            yield return Wait.Frame;
        }
        goal = Object.Position + Vector3.UnitY * Sky;
        yield return Wait.Seconds(IsHere(victim) ? Leaves : 0);
        Object.Destroy();
    }

    /// <summary>The host's have looked about, and all friends' go for the same one.</summary>
    public static void GoFor(Bipedal victim)
    {
        if (Scenes.FindAll<BeeSwarmLogic>().Where(static swarm => swarm._bip is null).MinBy(swarm => Vector3.Distance(swarm.Object.Position, FaceOf(victim)))
            is { } swarm) swarm._bip = victim;
    }

    /// <summary>Of two that are as near, the one who came later.</summary>
    private Bipedal? Nearest() => GameManager.instance.OrNull()?.currentAliveEnemies.AsEnumerable().Reverse().Concat<Bipedal>(Bipedal.Known.OfType<AIBip>())
        .Where(IsHere)
        .MinBy(enemy => Vector3.Distance(FaceOf(enemy), Object.Position));
}

/// <summary>Lets them out, once: when what they live in breaks, or else in its first frame.</summary>
public sealed class StartBeeSwarm : Component
{
    public Template? activateObj;

    private bool done;

    protected override void OnStart()
    {
        if (Get<ExploderObject>() is { } hive) hive.onExplodeHandler += Release;
        else Release();
    }

    private void Release()
    {
        if (done) return;
        done = true;
        activateObj?.Make(Object.Position, Quaternion.Identity);
    }
}
