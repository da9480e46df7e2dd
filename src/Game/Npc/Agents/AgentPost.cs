namespace LastOrders;

/// <summary>Where somebody with an agent stands all evening. Played together, the host makes him for everybody.</summary>
public sealed class AgentPost : Component
{
    private static readonly List<AgentPost> all = [];

    static AgentPost() => World.OnFresh(all.Clear);

    public required Template who;

    /// <summary>What he looks after there.</summary>
    public List<SceneObject> guards = [];

    /// <summary>Told when he is there.</summary>
    public Action<AIAgent> Came = static _ => { };

    protected override void OnCreated() => all.Add(this);
    protected override void OnDestroyed() => all.Remove(this);

    /// <summary>By its number, which is the same for all peers.</summary>
    public static AgentPost? Find(int number) => number >= 0 && number < all.Count ? all[number] : null;

    protected override void OnStart()
    {
        if (!Conduit.IsRunning) Settle(who.Make(Object.Position, Object.Rotation));
        else if (Conduit.IsHost) AINetworkController.Make(Object.Position, Object.Rotation, all.IndexOf(this));
    }

    /// <summary>He belongs here now.</summary>
    public void Settle(SceneObject made)
    {
        var agent = made.GetBelow<AIAgent>(inactive: true)!;
        (agent.hangOutTransform, agent.guards) = (Object, guards);
        agent.EnableAI();
        Came(agent);
    }
}
