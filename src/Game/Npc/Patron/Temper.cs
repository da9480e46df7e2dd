namespace LastOrders;

/// <summary>How somebody gets out of a beating.</summary>
public enum WayOut { Cover, Duck, Left, Right, Back, Leap }

/// <summary>What somebody does who has little left in him.</summary>
public enum Losing { GoesOn, Rages, Hides, KeepsAway }

/// <summary>How somebody fights, beside the blows that he knows. Shared by all who fight alike.</summary>
public sealed record FightingStyle
{
    /// <summary>His own guard and steps: see <see cref="Animator.Accent"/>.</summary>
    public string Accent { get; init; } = "";

    /// <summary>Blows in a row that he stands for, and what he does then.</summary>
    public int Takes { get; init; } = 3;
    public WayOut[] WaysOut { get; init; } = [WayOut.Cover, WayOut.Cover, WayOut.Back];

    /// <summary>Behind his arms he lets so many fists thud on them, or waits so many seconds, and strikes back.</summary>
    public int Catches { get; init; } = 2;

    /// <inheritdoc cref="Catches"/>
    public float Patience { get; init; } = 0.8f;

    /// <summary>Blows that follow one another as long as they find nobody.</summary>
    public int Combination { get; init; } = 1;

    /// <summary>Whoever comes nearer than this makes him jump back.</summary>
    public float Distance { get; init; } = 1.9f;

    /// <summary>He has had too much, and never stands quite still.</summary>
    public bool Sways { get; init; }

    /// <summary>Muscles unlike everybody's.</summary>
    public BipedalActionsObject? Muscles { get; init; }

    /// <summary>He comes in with a somersault.</summary>
    public bool Tumbles { get; init; }

    /// <summary>How often he takes a step: 1 is usual.</summary>
    public float Restless { get; init; } = 1;

    public Losing Losing { get; init; }
}

/// <summary>Lets a patron fight in his style: he takes a few blows in a row, gets out of it, and then it is his turn.</summary>
public sealed class Temper : EnemyBehaviourModifier
{
    private const float InARow = 1.3f;   // seconds between two blows that belong together
    private const float Shown = 0.06f;   // seconds that a blow throws him about before he pulls himself together
    private const float Toppling = 50;   // degrees of the chest
    private const float Little = 0.35f;  // of his life

    public required FightingStyle style;

    /// <summary>The player has no reason to hit the others: they only see to themselves.</summary>
    public bool strikesBack = true;

    /// <summary>How often he thinks of getting out when it is time to, 0 to 1.</summary>
    public float wits = 1;

    private int taken, caught, struck;
    private float lastHurt;
    private Routine? gettingOut;

    private bool IsLosing => enemy!.getLifeFraction() < Little;

    protected override void OnCreated()
    {
        base.OnCreated();
        enemy!.OnCaught.Add(() => caught++);
        (enemy.weariness.Sways, enemy.tumbles) = (style.Sways, style.Tumbles);
        enemy.animator!.Accent = style.Accent;
        (enemy.nearHitDistance.Y, enemy.middleHitDistance.X) = (style.Distance, style.Distance);
        enemy.restless = style.Restless;
    }

    protected override void OnCharacterInit() { }
    protected override void OnEndHurt() { }

    protected override void OnStartHurt()
    {
        taken = Time.Now < lastHurt + InARow ? taken + 1 : 1;
        lastHurt = Time.Now;
        gettingOut?.Stop();
        enemy!.isControlling = false;
        int takes = !IsLosing ? style.Takes : style.Losing switch { Losing.Rages => style.Takes + 2, Losing.Hides or Losing.KeepsAway => 1, _ => style.Takes };
        if (taken < takes || !Chance.Of(wits) || enemy is not { isNetworked: false, isDead: false, isFallDown: false, femaleRunningAway: false }) return;
        enemy.switchAnimationFixedFade("CoverUp", (int)BipedalActions.hurt, true, 0, 0);
        gettingOut = Run(GetOut(enemy));
    }

    /// <summary>A blow that finds nobody is followed by the next one, if that is his way.</summary>
    protected override void OnFrame()
    {
        if (enemy is not { IsStriking: true, isNetworked: false } he) struck = 0;
        else if (he.strikes.HasMissed && struck + 1 < style.Combination)
        {
            struck++;
            he.isAttacking = false;
            he.StartAttack();
        }
    }

    private IEnumerator<Wait> GetOut(EnemyBip he)
    {
        yield return Wait.Seconds(Shown);
        while (he.isHurting && (he.isKeepHurting || !IsOnHisFeet(he))) yield return Wait.Frame; // nailed to a wall, he stays there
        if (!he.isHurting || he.isFallDown) yield break;
        he.endHurt();
        if (!he.isInCombat()) yield break;
        he.StopCombatWalk();
        if (he.isWalkToAim) he.EndWalkToAim();
        taken = caught = 0;
        var way = !IsLosing ? Chance.Pick(style.WaysOut)
            : style.Losing switch { Losing.Hides => WayOut.Cover, Losing.KeepsAway => WayOut.Leap, _ => Chance.Pick(style.WaysOut) };
        Take(way, he);
        float since = Time.Now;
        bool IsBusy() => way == WayOut.Leap ? he.currWalkDirection == DefenseWalkDirection.defense_jump_backward
            : he.isDefense && !(way == WayOut.Cover && (caught >= style.Catches || Time.Now > since + style.Patience));
        while (IsBusy()) yield return Wait.Frame;
        if (!strikesBack || he.isHurting || !he.isInCombat() || he.IsDazed || he.targetPlayer is { turns.MayAnswer: false }) yield break;
        he.isDefense = he.isAttacking = false;
        he.StartAttack();
    }

    /// <summary>Steered by himself: the steps that he would choose otherwise wait, and so does his rest after a dodge.</summary>
    private static void Take(WayOut way, EnemyBip he)
    {
        he.isControlling = true;
        switch (way)
        {
            case WayOut.Leap: he.startDefenseWalk(DefenseWalkDirection.defense_jump_backward, true, true); break;
            case WayOut.Cover: he.actions.startDodge(DodgeDirection.any, "Cover"); break;
            case WayOut.Duck: he.actions.startDodge(DodgeDirection.down); break;
            case WayOut.Left: he.actions.startDodge(DodgeDirection.left); break;
            case WayOut.Right: he.actions.startDodge(DodgeDirection.right); break;
            case WayOut.Back: he.actions.startDodge(DodgeDirection.back); break;
        }
        he.isControlling = false;
    }

    private static bool IsOnHisFeet(EnemyBip he) => he is { isFallDown: false, isInAir: false }
        && MathLib.Angle(he.controller!.torso.getWorldCoordinatesVector(Vector3.UnitY), SimGlobals.upAxis) < Toppling;
}
