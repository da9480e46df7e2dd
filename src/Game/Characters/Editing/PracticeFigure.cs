namespace LastOrders;

/// <summary>Somebody without a will of his own: stands there, takes everything, gets up again.</summary>
public sealed class PracticeFigure : Bipedal
{
    /// <summary>With his fists up.</summary>
    public bool isOnGuard;

    protected override void OnStart() => Run(WaitForStates());

    private IEnumerator<Wait> WaitForStates()
    {
        while (GameManager.instance.OrNull()?.getActionsData(1) is not { } states || states.getStateCount() == 0) yield return Wait.Frame;
        initCharacter(GameManager.instance!.getActionsData(1)!);
    }

    public override void startCharacter() => Rest();

    public override void endHurt()
    {
        base.endHurt();
        if (!isFallDown) Rest();
    }

    /// <summary>He never runs out of life.</summary>
    public override void setLife(float num, bool add) => base.setLife(maxLife, false);

    public override void setIsDragging(bool drag)
    {
        if (drag && !isDragging) startStand(true);
        else if (!drag && isDragging) startFallDown("Idle", false, BipedalActions.fall_down);
        isDragging = drag;
    }

    protected override void OnFrame()
    {
        base.OnFrame();
        if (!isFallDown || animator is not { State: "Knockdown01GetUp" or "Knockdown02GetUp", NormalizedTime: > 0.98f }) return;
        isFallDown = false;
        Rest();
    }

    private void Rest()
    {
        if (isOnGuard) startDefenseStand(true);
        else startStand(true);
    }
}
