namespace LastOrders;

public partial class EnemyBip
{
    public AIDodge[] Defense = [];

    /// <summary>He has just dodged and won't again for some seconds.</summary>
    private bool isDodgeWaiting;

    public void startDodge(DodgeDirection direction, string animation)
    {
        bool hasOwn = animation != "";
        if (reactionSystem.IsReacting || isNetworked || isDefense || isAttacking || isDodgeWaiting || !hasOwn && Defense.Length == 0) return;
        currWalkDirection = DefenseWalkDirection.none;
        isDefense = true;
        controller?.gotoState(BipedalActions.punch1, true);
        if (direction != DodgeDirection.any)
        {
            var fitting = Array.FindAll(Defense, d => d.direction == direction);
            if (fitting.Length == 0) fitting = Array.FindAll(Defense, static d => d.direction is DodgeDirection.back or DodgeDirection.down);
            if (fitting.Length > 0) Dodge(fitting[^1].name);
        }
        else Dodge(hasOwn ? animation : Chance.Pick(Defense).name);
        if (!isControlling) Run(RestFromDodging());
    }

    private void Dodge(string clip) => switchAnimation(clip, (int)BipedalActions.punch1, true, 0, 0);

    private IEnumerator<Wait> RestFromDodging()
    {
        isDodgeWaiting = true;
        yield return Wait.Seconds(Chance.Range(5, 10));
        isDodgeWaiting = false;
    }
}
