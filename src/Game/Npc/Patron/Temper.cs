namespace LastOrders;

/// <summary>How somebody gets out of a beating.</summary>
public enum WayOut { Cover, Duck, Left, Right, Back, Leap }

/// <summary>What he does about blows: he takes a few in a row, gets out of it, and then it is his turn.</summary>
public sealed class Temper : EnemyBehaviourModifier
{
    private const float InARow = 1.3f;  // seconds between two blows that belong together
    private const float Shown = 0.06f;  // seconds that a blow throws him about before he pulls himself together
    private const float Toppling = 50;  // degrees of the chest

    /// <summary>Blows in a row that he stands for.</summary>
    public int takes = 2;
    public WayOut[] waysOut = [WayOut.Cover, WayOut.Back];

    /// <summary>Fists that he lets thud on his arms before he strikes back.</summary>
    public int catches = 2;

    /// <summary>Seconds behind his arms when nobody strikes them.</summary>
    public float patience = 0.8f;

    private int taken, caught;
    private float lastHurt;
    private Routine? gettingOut;

    protected override void OnCreated()
    {
        base.OnCreated();
        enemy?.OnCaught.Add(() => caught++);
    }

    protected override void OnCharacterInit() { }
    protected override void OnEndHurt() { }
    protected override void OnStartFallDown() { }

    protected override void OnStartHurt()
    {
        taken = Time.Now < lastHurt + InARow ? taken + 1 : 1;
        lastHurt = Time.Now;
        gettingOut?.Stop();
        enemy!.isControlling = false;
        if (taken < takes || enemy is not { isNetworked: false, isDead: false, isFallDown: false, femaleRunningAway: false }) return;
        enemy.switchAnimationFixedFade("CoverUp", (int)BipedalActions.hurt, true, 0, 0);
        gettingOut = Run(GetOut(enemy));
    }

    private IEnumerator<Wait> GetOut(EnemyBip he)
    {
        yield return Wait.Seconds(Shown);
        while (he.isHurting && !IsOnHisFeet(he)) yield return Wait.Frame;
        if (!he.isHurting || he.isFallDown) yield break;
        he.endHurt();
        if (!he.isInCombat()) yield break;
        he.StopCombatWalk();
        if (he.isWalkToAim) he.EndWalkToAim();
        taken = 0;
        he.isControlling = true;
        var way = Chance.Pick(waysOut);
        if (way == WayOut.Leap) he.startDefenseWalk(DefenseWalkDirection.defense_jump_backward, true, true);
        else if (way == WayOut.Cover) he.startDodge(DodgeDirection.any, "Cover");
        else he.startDodge(way switch
        {
            WayOut.Duck => DodgeDirection.down, WayOut.Left => DodgeDirection.left, WayOut.Right => DodgeDirection.right, _ => DodgeDirection.back,
        }, "");
        he.isControlling = false;
        float since = Time.Now;
        while (he.isDefense && !(way == WayOut.Cover && (caught >= catches || Time.Now > since + patience)) || he.currWalkDirection == DefenseWalkDirection.defense_jump_backward) yield return Wait.Frame;
        he.isDefense = he.isAttacking = false;
        caught = 0;
        if (he.isInCombat() && !he.isHurting) he.StartAttack();
    }

    private static bool IsOnHisFeet(EnemyBip he) => he is { isFallDown: false, isInAir: false }
        && MathLib.Angle(he.controller!.torso.getWorldCoordinatesVector(Vector3.UnitY), SimGlobals.upAxis) < Toppling;
}
