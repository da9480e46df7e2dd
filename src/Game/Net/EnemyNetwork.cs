namespace LastOrders;

/// <summary>A patron, told to the other peers. Until people play together nothing carries one.</summary>
public sealed class EnemyNetwork : Component
{
    public int npcId;
    public bool IsNetworkSetupDone => false;

    public void SetLife(int life) { }
    public void SendSwitchAnimation(string name, int actionID, EnemyState state, Vector3 lookTarget) { }
    public void SendStartPunch(string name, int ring, PunchBody body) { }
    public void CallEnemyEvent(int index) { }
}
