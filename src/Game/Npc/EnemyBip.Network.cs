namespace LastOrders;

/// <summary>Playing together: the host decides, guests mirror.</summary>
public partial class EnemyBip
{
    /// <summary>Null while nobody else plays.</summary>
    public EnemyNetwork? network;

    /// <summary>A guest's copy only looks about and strikes: its blow is what knocks out the guest's own player.</summary>
    private void UpdateMirror()
    {
        if (targetPlayer is { isFallDown: false })
        {
            if (lookState == HeadLookState.none) LookAt(targetPlayer);
        }
        else if (lookState != HeadLookState.none) StopLooking();
        if (isAttacking) checkFighting();
    }

    public override void switchAnimation(string state, int actionID, bool isCross, int layer, float normal)
    {
        base.switchAnimation(state, actionID, isCross, layer, normal);
        SendSwitch(state, actionID);
    }

    public override void switchAnimationFixedFade(string state, int actionID, bool isCross, int layer, float normal)
    {
        base.switchAnimationFixedFade(state, actionID, isCross, layer, normal);
        SendSwitch(state, actionID);
    }

    private void SendSwitch(string state, int actionID)
    {
        if (GameGlobeData.isNetwork && !isNetworked) network.OrNull()?.SendSwitchAnimation(state, actionID, State, LookTarget());
    }

    private Vector3 LookTarget() => lookState != HeadLookState.lookTarget ? default : lookObject.OrNull()?.Position ?? lookLocalPos;

    public void SendEnemyBarf(int vomitId)
    {
        Manager.SendEnemyBarf(this, vomitId);
        StartBarf(vomitId);
    }

    public void StartBarf(int vomitId)
    {
        if (vomitReaction is null) return;
        vomitReaction.SetVomitPrefab(vomitId);
        PlayReaction(vomitReaction);
    }

    /// <summary>The beaten lose what made them solid, and are cleared away while nobody looks.</summary>
    public void SendDeadState(float delay)
    {
        if (GameGlobeData.isNetwork) Manager.SendEnemyDeadState(this, delay);
        else grabbableBodyController.OrNull()?.RemoveComponents(delay, Manager.deadStateOutOfSight);
    }

    public void CallEnemyEvent(int index) => CallEnemyEvent(index, false);

    public void CallEnemyEvent(int index, bool fromNetwork)
    {
        if (index < 0) return;
        Log.Info("Patron", $"Calling enemy event {index} from network {fromNetwork}");
        if (index < EnemyEvents.Length) EnemyEvents[index].Invoke();
        if (GameGlobeData.isNetwork && !fromNetwork) network.OrNull()?.CallEnemyEvent(index);
    }
}
