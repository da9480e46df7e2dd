namespace LastOrders;

/// <summary>What guns, fireworks and other dangerous things do, told to the other peers.</summary>
public sealed partial class GameManager
{
    public void sendGunShootStart(ConduitEntity? gun)
    {
        if (!Alone) GunShootStart.Post(gun);
    }

    public void sendPlayerReleasedTrigger(ConduitEntity? gun)
    {
        if (!Alone) PlayerReleaseTrigger.Post(gun);
    }

    public void sendTaserShootStart(ConduitEntity? taser, ConduitEntity? target)
    {
        if (!Alone) TaserShootStart.Post(taser, target);
    }

    public void sendStartFireworkBurn(ConduitEntity? firework)
    {
        if (!Alone) startFireworkBurn.Post(firework);
    }

    public void sendStartFireworkShoot(ConduitEntity? firework)
    {
        if (!Alone) startFireworkShoot.Post(GlobalTargets.AllClients, firework);
    }

    public void sendStartCandleShoot(ConduitEntity? firework)
    {
        if (!Alone) startCandleShoot.Post(GlobalTargets.AllClients, firework);
    }

    public void SendPinDetached(Component grenade)
    {
        if (!Alone) PinDetached.Post(EntityOf(grenade));
    }

    public void SendDartHitEnemy(Component dart, Bipedal bip, string bodyName, Vector3 position, Quaternion rotation)
    {
        if (!Alone) DartHitEnemy.Post(EntityOf(dart), EntityOf(bip), bodyName, position, rotation);
    }

    public void SendHandCuffLock(ConduitEntity? enemy, string bodyName, ConduitEntity? handCuff)
    {
        if (!Alone) HandCuffLock.Post(enemy, handCuff, bodyName);
    }

    public void SendMegaphoneState(EnemyBip enemy, Component megaphone)
    {
        if (!Alone) MegaphoneState.Post(EntityOf(enemy), EntityOf(megaphone));
    }

    public void SendChandelierFall(Component chandelier)
    {
        if (!Alone) ChandelierFall.Post(EntityOf(chandelier));
    }

    public void SendFireSuppressionStart()
    {
        if (Alone) return;
        OnScreenLog.Add("FireSupressionStart Host Send");
        FireSupressionStart.Post(false);
    }
}
