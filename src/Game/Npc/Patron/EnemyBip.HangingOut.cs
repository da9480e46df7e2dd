namespace LastOrders;

/// <summary>On his spot, and asleep there as long as nobody needs his body.</summary>
public partial class EnemyBip
{
    private const float SpotRadius = 1.5f, BesideSeat = 2.4f;

    public string Hangingout = "Stand_Idle_01";

    /// <summary>On a bench of the room, behind a table: there is no room to stand, and no way back in.</summary>
    public bool SitsInABooth => seating is null && Hangingout.StartsWith("Sit", StringComparison.Ordinal);

    /// <summary>What he does needs no counter, no piano and no chair: he can do it beside anybody.</summary>
    public bool strolls;

    /// <summary>What he has in his hand, and whether that is a phone.</summary>
    public HeldDrink? drink;

    /// <inheritdoc cref="drink"/>
    public bool HasPhone;

    /// <summary>Of those who would rather sit.</summary>
    public Seating? seating;

    private ColliderArea targetArea;
    private float backTimer; // he stands for a second before he goes back
    private bool _characterSpotRepositionFallBack = true;

    public ColliderArea getTargetArea() => targetArea;
    public void setTargetArea(ColliderArea area) => targetArea = area;

    /// <summary>Pushed off his spot, he walks back to it.</summary>
    public void SetCharacterSpotRepositionFallBack(bool value) => _characterSpotRepositionFallBack = value;

    public bool isInSpot() => animator.Exists()
        && MathLib.Flat(animator!.Object.Position - OriginalPosition).Length() < (seating.Exists() ? BesideSeat : SpotRadius);

    public void startHangingout()
    {
        bool arrives = habits.Now is Outing || State == EnemyState.Coming;
        if (isInSpot()) stopCombat = false; // asked now: the next blow may drive him off it
        if (State == EnemyState.Coming) habits.ComeIn();
        if (agent.Exists()) (agent.Radius, agent.Priority) = (agentIdleRadius, 0);
        setLookState(HeadLookState.none, null, default);
        targetArea = ColliderArea.none;
        parking.Unsettle();
        SetState(EnemyState.Hangingout, false);
        emotionSystem.OrNull()?.resetEmotions();
        Manager.FightArea.updateEnemyZoneID();
        currWalkDirection = DefenseWalkDirection.none;
        if (!arrives) habits.LeaveOff();
        if (characterIsReady && !isNetworked && SitsInABooth && !isInSpot())
        {
            Hangingout = "BarWatch"; // beside it he would sit on nothing
            animator!.Object.Get<Extra>()?.HaveEnough();
        }
        IdleAs(seating.OrNull()?.Settle() ?? Hangingout);
        controller?.gotoState(BipedalActions.stand_normal, true);
        SetHealthToFull();
        ResetRotation();
        disenableDrag();
        if (controller?.currentState is { } standing) standing.doIPBelence = false;
        Manager.Quarrel.RemoveEnemyToAgressiveEnemyList(this); // before the next one is called: that may be himself
        if (!arrives && !isNudged) Manager.Quarrel.UpdateAggressionString(); // whoever only comes in, joins somebody or has stumbled calls nobody to a fight
        isNudged = false;
    }

    /// <summary>From here on he does this while he hangs out.</summary>
    public void IdleAs(string clip)
    {
        Hangingout = drink.OrNull()?.Without(clip) ?? clip;
        switchAnimationFixedFade(Hangingout, (int)BipedalActions.stand_normal, true, 0, Chance.Value); // neighbours don't sway in step
    }

    private void UpdateHangingout()
    {
        PassTheTime();

        if (isInSpot())
        {
            backTimer = 0;
            bool calm = IsSteady && !reactionSystem.IsReacting && targetArea != ColliderArea.nearArea;
            if (parking.HasSettled(calm)) TryDeactivateEnemy();
        }
        else if (_characterSpotRepositionFallBack) WalkBackToSpot();
    }

    /// <summary>In each frame in which he hangs out, parked or not.</summary>
    public void PassTheTime()
    {
        if (!IsFree)
        {
            company.LeaveOff();
            return;
        }
        if (!patience.IsUneasy) emotionSystem.OrNull()?.UpdateIdleEmotion();
        habits.Update();
        company.Update();
    }

    private void WalkBackToSpot()
    {
        parking.Unsettle();
        if (isNetworked || !IsSteady || isWalkToAim)
        {
            backTimer = 0;
            return;
        }
        if (backTimer <= 1) backTimer += Time.Delta;
        else StartWalkToAim(OriginalPosition, "Walk");
    }

    public void addNearEnemy(EnemyBip npc) => company.Add(npc);
    public void removeNearEnemy(EnemyBip npc) => company.Remove(npc);

    // When he sleeps, and who may wake him.

    public bool isPuppetActive => parking.IsAwake;

    public bool HasPuppetBeenSetup() => marionette is { IsSetUp: true };

    public override void WakeUp() => parking.Wake();

    /// <summary>Parking is refused while he does anything but idle: his picture may still idle when he has just been called to a fight.</summary>
    /// <param name="fromCallback">Not used: it is the same whoever asks.</param>
    public void SetMarionetteActivated(bool active, bool fromCallback)
    {
        if (active) parking.Wake();
        else if (State == EnemyState.Hangingout && !isFallDown && IsPlaying(Hangingout) && !reactionSystem.IsReacting && !leftHandLock.Exists()
            && !rightHandLock.Exists()) parking.Park();
    }

    /// <summary>Somebody or something comes close. He stays calm, but the night begins.</summary>
    public void ActivateEnemy(SceneObject activator, PlayerBip? instigatorPlayer)
    {
        parking.KeepAwake(activator);
        if (role != EnemyRole.Extra) Manager.StartCombat();
        WakeUp();
        targetArea = ColliderArea.nearArea;
        if (instigatorPlayer.Exists()) SetTargetPlayer(instigatorPlayer);
    }

    public void TryDeactivateEnemy(SceneObject activator)
    {
        if (parking.LetGo(activator)) TryDeactivateEnemy();
    }

    public void TryDeactivateEnemy()
    {
        if (!parking.IsKeptAwake) DeactivateEnemy();
    }

    private void DeactivateEnemy() => SetMarionetteActivated(false, false);

    /// <summary>A blow wakes him, however many others are awake: nobody drinks on who has been shot.</summary>
    protected override bool IsAwake()
    {
        if (!parking.IsAwake) parking.Wake();
        return true;
    }

    public void AddIgnoreEnemyStuckCheckObject(Component holder) => watchdog.AddHolder(holder);
    public void RemoveIgnoreEnemyStuckCheckObject(Component holder) => watchdog.RemoveHolder(holder);
}
