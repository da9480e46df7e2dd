namespace LastOrders.Rehearsals;

/// <summary>A button of the showroom: something that can be done with what stands there, beside what the player's hands can do.</summary>
/// <param name="Fits">Whether this one can do it.</param>
public sealed record Trick(string Name, Predicate<SceneObject> Fits, Action<SceneObject> Do)
{
    /// <summary>The player does it.</summary>
    public bool ByHand { get; init; }

    /// <summary>One a line, new ones at the end.</summary>
    public static readonly Trick[] All =
    [
        new("goes into the right hand", static x => x.Has<GrabbableEntity>(), static x => Hand.StartGrab(x.Get<GrabbableEntity>()!)) { ByHand = true },
        new("its button is pressed", static x => x.Has<GrabbableEntity>(), PressButton) { ByHand = true },
        new("falls", static x => x.Has<RigidBody>(), static x => x.Position += Vector3.UnitY * 4),
        new("breaks", static x => x.Has<ExploderObject>() || x.Has<BreakingComponent>(), Break),
        new("speaks", static x => x.HasBelow<EmotionSystem>(),
            static x => x.GetBelow<EmotionSystem>()!.startDialog(DialogType.Taunts, 0, -1, true)),
        new("takes a blow", static x => Somebody(x) is not null, static x => Strike(Somebody(x)!)),
        new("lies down", static x => Somebody(x) is not null, static x => Somebody(x)!.FallDown()),
        new("picks a fight", static x => Somebody(x) is EnemyBip, static x => GameManager.instance!.Quarrel.MakeEnemyAggressive((EnemyBip)Somebody(x)!)),
        new("is knocked once", static x => x.Has<DamageOnHitBase>(), static x => x.Get<DamageOnHitBase>()!.DealTestDamage()),
    ];

    /// <summary>Each blow, state and face of somebody whose behaviour is a list, and the next stage of his fight.</summary>
    public static IEnumerable<Trick> OfAgent(SceneObject shown)
    {
        if (shown.GetBelow<AIAgent>() is not { } agent) return [];
        var orders = new EnemyAttackController(agent);
        return
        [
            .. orders.Offense.Select(blow => new Trick(blow.animName, static _ => true, _ => orders.Attack(blow))),
            .. orders.States.Select(one => new Trick(one.Name, static _ => true, _ => orders.Enter(one.State))),
            new("stands still, and goes on", static _ => true, _ => agent.SetEnabled(!agent.Enabled)),
            new("a stage further", static _ => true, _ => orders.EnterNextStage()),
            .. Enum.GetValues<FacialStates>().Skip(1).Select(face => new Trick($"looks {face}", static _ => true, _ => orders.Show(face))),
        ];
    }

    private static EntityGrabber Hand => PlayerBip.Local!.rightEntityGrabber!;

    private static Bipedal? Somebody(SceneObject shown) => shown.GetBelow<Bipedal>();

    private static void PressButton(SceneObject thing)
    {
        Hand.StartGrab(thing.Get<GrabbableEntity>()!);
        Hand.OnTriggerInputDown();
        Hand.After(0.5f, Hand.OnTriggerInputUp);
    }

    private static void Break(SceneObject thing)
    {
        if (thing.Get<objectController>() is { } prop) prop.ExplodeActivate(null);
        else thing.Get<BaseItem>()!.BreakItem();
    }

    private static void Strike(Bipedal somebody)
    {
        var chest = somebody.getBodyByName("torso")!;
        new Blow(chest, chest.Object.Position, -somebody.animator!.Object.Forward * 150, 20).Land();
    }
}
