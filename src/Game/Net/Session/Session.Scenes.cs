namespace LastOrders;

/// <summary>
/// Where everybody is. The host leads; each peer builds the place by itself and says when it stands, and only then do two peers hear
/// of what is in it. What was meant for an earlier place is dropped.
/// </summary>
public sealed partial class Session
{
    private const double Patience = 60; // seconds: ten times what a busy computer needs

    private string scene = "";
    private byte sceneNumber; // 0 is nowhere
    private SceneLoad? loading;
    private bool isThere;

    /// <summary>The place that is being read; null when it stands.</summary>
    public SceneLoad? Loading => loading;

    internal void Lead(string name)
    {
        if (!IsHost) return;
        sceneNumber = (byte)(sceneNumber % byte.MaxValue + 1);
        scene = name;
        foreach (var guest in connections) Invite(guest);
        SetOut();
    }

    private void SetOut()
    {
        isThere = false;
        foreach (var other in connections) other.IsIn = false;
        gone.Clear();
        missed.Clear();
        early.Clear();
        Conduit.Tell(listener => listener.SceneLoadLocalBegin(scene));
        try { loading = Scenes.LoadSlowly(scene); }
        catch (ArgumentException unknown)
        {
            Log.Error("Session", unknown.Message);
            Conduit.Tell(listener => listener.SceneLoadLocalFailed(scene));
        }
    }

    private void Invite(Connection guest)
    {
        var welcome = Say(Message.Welcome);
        welcome.Put((byte)guest.Slot);
        welcome.Put(sceneNumber);
        welcome.Put(scene);
        welcome.Put(MultiplayerGlobal.Taken);
        guest.Talk.Say(welcome.Written.ToArray());
        guest.InvitedAt = Now;
    }

    /// <summary>Three who only sit there and say nothing would keep everybody else out.</summary>
    private void DropWhoNeverComes()
    {
        foreach (var guest in connections)
            if (guest.BuiltScene != sceneNumber && Now - guest.InvitedAt > Patience) line!.Drop(guest.Peer);
    }

    private void TakeWelcome(Connection host, Packet said)
    {
        bool isFirst = Slot < 0;
        int slot = said.Get<byte>();
        if (slot is 0 or >= Most) throw new InvalidDataException("No number for a guest.");
        (Slot, sceneNumber, scene) = (slot, said.Get<byte>(), said.GetText());
        MultiplayerGlobal.Taken = said.GetText();
        if (isFirst) Conduit.Tell(listener => listener.Connected(host));
        if (sceneNumber > 0) SetOut();
    }

    /// <summary>Called in each frame.</summary>
    private void FollowTheHost()
    {
        if (loading is { IsDone: true } read)
        {
            loading = null;
            if (read.Scene is null) Conduit.Tell(listener => listener.SceneLoadLocalFailed(scene));
            else Conduit.Tell(listener => listener.SceneLoadLocalDone(scene));
        }
        bool stands = GameManager.instance.OrNull() is { GameState: >= GameState.OutSide } && Scenes.Active.Name == scene;
        if (isThere || loading is not null || !stands) return;
        isThere = true;
        foreach (var other in connections.ToArray())
        {
            TellThatWeAreThere(other);
            if (other.BuiltScene == sceneNumber) Meet(other);
        }
    }

    private void TellThatWeAreThere(Connection to)
    {
        var there = Say(Message.There);
        there.Put(sceneNumber);
        there.Put(standing);
        to.Talk.Say(there.Written.ToArray());
        to.Introduced();
    }

    private void TakeThere(Connection from, byte number, uint stands)
    {
        (from.BuiltScene, from.Standing) = (number, stands);
        if (isThere && number == sceneNumber) Meet(from);
    }

    /// <summary>Both are in the same place now. Whoever has built another one, with an older game or a newer one, has to go.</summary>
    private void Meet(Connection other)
    {
        if (other.IsIn) return;
        if (other.Standing != standing)
        {
            Log.Warn("Session", $"{other.Slot} has other things in {scene}: his game is older or newer.");
            other.BuiltScene = 0; // a guest leaves by himself, or is dropped after a while
            if (!IsHost) Conduit.Tell(static listener => listener.ConnectMisunderstood());
            return;
        }
        Introduce(); // to the others; the newcomer is told of everything at once
        other.IsIn = true;
        IntroduceAll(other);
    }
}
