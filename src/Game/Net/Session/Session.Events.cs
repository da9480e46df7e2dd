namespace LastOrders;

/// <summary>Events: each peer replays what another has done, in the order in which it was done.</summary>
public sealed partial class Session
{
    private static readonly Dictionary<int, EventMeta> events = ConduitNetworkInternal_User.All.OfType<EventMeta>().ToDictionary(static e => e.TypeId);

    private readonly Queue<NetworkEvent> own = new();

    /// <summary>Writes and reads an empty message of each kind.</summary>
    internal static void SayEverythingOnce()
    {
        var words = new Packet(room: 4096);
        foreach (var meta in events.Values)
        {
            var empty = meta.Take();
            words.At = 0;
            for (int i = 0; i < empty.Values.Length; i++) words.Put(empty.Values[i], meta.Fields[i]);
            var back = new Packet(words.Written.ToArray());
            for (int i = 0; i < empty.Values.Length; i++) empty.Values[i] = back.Get(meta.Fields[i]);
            meta.Return(empty);
        }
    }

    internal void Send(NetworkEvent sent)
    {
        sent.Sender = Slot;
        if (fresh.Count > 0) Introduce(); // it may be about something that nobody knows yet
        byte[]? words = null;
        foreach (var connection in connections)
            if (connection.IsIn && (sent.TargetConnection is { } one ? one == connection : !IsHost || IsMeant(sent, connection.Slot)))
                connection.Talk.Say(words ??= Words(sent));
        if (sent.TargetConnection is null && IsMeant(sent, Slot)) own.Enqueue(sent);
        else sent.Meta.Return(sent);
    }

    private byte[] Words(NetworkEvent sent)
    {
        var words = Say(Message.Event);
        words.Put((byte)sent.Meta.TypeId);
        words.Put((byte)sent.Sender);
        words.Put(sent.Targets);
        words.Put(sent.TargetEntity?.NetworkId ?? 0);
        for (int i = 0; i < sent.Values.Length; i++) words.Put(sent.Values[i], sent.Meta.Fields[i]);
        return words.Written.ToArray();
    }

    /// <summary>The own copy comes back like everybody else's, one frame later.</summary>
    private void TakeOwnEvents()
    {
        for (int count = own.Count; count > 0; count--)
        {
            var back = own.Dequeue();
            back.IsFromSelf = true;
            Dispatch(back);
        }
    }

    private void TakeEvent(Connection from, Packet said)
    {
        var meta = events.GetValueOrDefault(said.Get<byte>()) ?? throw new InvalidDataException("An unknown event.");
        var came = meta.Take();
        try
        {
            (came.Sender, came.Targets) = (said.Get<byte>(), said.Get<byte>());
            if (came.Sender >= Most) throw new InvalidDataException("Nobody has that number.");
            ushort about = said.Get<ushort>();
            came.TargetEntity = about == 0 ? null : Find(about);
            for (int i = 0; i < came.Values.Length; i++) came.Values[i] = said.Get(meta.Fields[i]);
            if (!isThere || !from.IsIn) return; // meant for a place that is gone
            if (about != 0 && came.TargetEntity is null)
            {
                if (!IsYetToCome(about)) return; // it is gone here
                DispatchLater(came, about);
                came = null;
                return;
            }
            if (IsHost)
            {
                came.Sender = from.Slot;
                if (!MayRaise(came)) throw new InvalidDataException($"{meta.Name} isn't his to raise.");
                byte[]? words = null;
                foreach (var other in connections)
                    if (other != from && other.IsIn && IsMeant(came, other.Slot)) other.Talk.Say(words ??= Words(came));
            }
            if (!IsMeant(came, Slot)) return;
            Dispatch(came);
            came = null;
        }
        finally
        {
            if (came is not null) meta.Return(came);
        }
    }

    private void DispatchLater(NetworkEvent came, ushort about) => HearLater(about, () =>
    {
        came.TargetEntity = Find(about);
        if (IsMeant(came, Slot)) Dispatch(came);
    });

    private bool MayRaise(NetworkEvent came)
    {
        bool hasRight = came.TargetEntity is not { } entity ? came.Meta.GlobalRight is GlobalRight.Anybody or GlobalRight.Guest
            : came.Meta.EntityRight == EntityRight.Anybody || came.Meta.EntityRight == EntityRight.Owner && entity.Owner == came.Sender;
        for (int i = 0; hasRight && i < came.Values.Length; i++)
            if (came.Meta.Fields[i].IsOwn && Find((ushort)came.Values[i].Whole) is { } his) hasRight = his.Owner == came.Sender;
        return hasRight;
    }

    private static void Dispatch(NetworkEvent came)
    {
        try
        {
            if (came.TargetEntity is null)
                Conduit.Tell(listener =>
                {
                    if (!came.IsFromSelf || listener.HearsItself) came.Meta.Dispatch(came, listener);
                });
            else if (came.TargetEntity.Exists())
                foreach (var listener in came.TargetEntity.Object.Components.OfType<EntityEventListener>().ToArray()) came.Meta.Dispatch(came, listener);
        }
        catch (Exception error) { Log.Error("Session", $"{came}: {error}"); }
        finally { came.Meta.Return(came); }
    }

    private static bool IsMeant(NetworkEvent sent, int slot)
    {
        if (sent.TargetEntity is not { } entity)
            return (GlobalTargets)sent.Targets switch
            {
                GlobalTargets.Everyone => true,
                GlobalTargets.Others => slot != sent.Sender,
                GlobalTargets.OnlyServer => slot == 0,
                GlobalTargets.AllClients => slot != 0,
                _ => slot == sent.Sender,
            };
        return (EntityTargets)sent.Targets switch
        {
            EntityTargets.Everyone => true,
            EntityTargets.OnlySelf => slot == sent.Sender,
            EntityTargets.OnlyOwner or EntityTargets.OnlyController or EntityTargets.OnlyControllerAndOwner => slot == entity.Owner,
            _ => slot != entity.Owner,
        };
    }
}
