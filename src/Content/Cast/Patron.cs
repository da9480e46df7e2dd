namespace LastOrders.Content;

/// <summary>Somebody who can be met in a bar: a body from the cast with a temper, a voice and a number.</summary>
public sealed record Patron(string Name, EnemyAnimationData Style, Speaker Voice)
{
    /// <summary>Chance of a blow in each frame in which one is possible, out of 1000: 5 strikes every three seconds, 20 at once.</summary>
    public int Difficulty { get; init; } = 5;

    /// <summary>1 to 3: life 100, 150 or 200.</summary>
    public int Level { get; init; } = 1;
    public bool IsFemale { get; init; }
    public EnemyRole Role { get; init; }

    /// <param name="id">His place in the venue's table.</param>
    public Template Template(int id) => new(Name, () => Build(id));

    private SceneObject Build(int id)
    {
        var bip = Figure.Build<EnemyBip>(Name);
        (bip.id, bip.realName, bip.role, bip.isFemale) = (id, Name, Role, IsFemale);
        (bip.difficulty, bip.level, bip.maxLife) = (Difficulty, Level, 50 + 50 * Level);
        bip.LoadAnimationData(Style);
        bip.OnEndHurt.Add(() => bip.startDodge(DodgeDirection.any, "")); // once bitten

        var top = bip.Object.Root;
        var walker = bip.animator!.Object;
        bip.headTransform = bip.animator.Bone("head");
        AddVoice(bip, walker);
        walker.Add(new HeldDrink { animator = bip.animator, drink = Barware.Pint });
        AddGrips(bip);
        bip.nearCollider = walker.Add(new SceneObject("NearArea",
            new EnemyNearArea { owner = bip }, new SphereCollider { Radius = 3.6f, IsTrigger = true, Center = new(0, 2.5f, 0) },
            new RigidBody { IsKinematic = true }) { Tag = "enemyNearArea" });
        bip.disabledCharacterColliderObject = walker.Add(new SceneObject("Placeholder",
            new DisabledCharacterCollision { bip = bip }, new CapsuleCollider { Radius = 0.6f, Height = 5.1f, Center = new(0, 2.55f, 0) },
            new RigidBody { IsKinematic = true }) { Layer = Layers.Character });
        bip.disabledCharacterColliderObject.SetActive(false);
        return top;
    }

    private void AddVoice(EnemyBip bip, SceneObject walker)
    {
        var lip = bip.headTransform!.Add(new LipSync());
        bip.emotionSystem = walker.Add(new EmotionSystem
        {
            expression = new Expression
            {
                lip = lip,
                dialogs =
                [
                    new(DialogType.Casual, Lines.Casual(Voice)), new(DialogType.Aggressive, Lines.Aggressive(Voice)),
                    new(DialogType.BeingHit, Lines.BeingHit(Voice)), new(DialogType.Taunts, Lines.Taunts(Voice)),
                    new(DialogType.CrawlingBack, Lines.CrawlingBack(Voice)), new(DialogType.FlungByHit, Lines.FlungByHit(Voice)),
                    new(DialogType.Electrocuted, Lines.Electrocuted(Voice)), new(DialogType.Vomiting, Lines.Vomiting(Voice)),
                ],
            },
        });
    }

    /// <summary>Beaten, he can be dragged about by any part.</summary>
    private static void AddGrips(EnemyBip bip)
    {
        foreach (var muscle in bip.marionette!.Muscles)
            muscle.Body.Object.Add(new GrabbableEntity { grabbableType = GrabbableEntity.GrabbableType.Body, enemyBip = bip, isGrabbable = false });
        bip.grabbableBodyController = bip.Object.Add(new GrabbableBodyController());
    }
}
