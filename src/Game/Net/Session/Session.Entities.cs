namespace LastOrders;

/// <summary>What the peers share, by number.</summary>
public sealed partial class Session
{
    /// <summary>Numbers below stand in the place itself, in the order in which it is built, and are never announced.</summary>
    private const ushort FirstMade = 5000;

    private const ushort EachPeer = 15_000;
    private const int MostOfAGuest = 100; // nobody needs more hands, feet and flying bullets
    private const int TicksPerThing = 3;
    private const uint AllFields = ~BodyFollows;

    private readonly SortedDictionary<ushort, ConduitEntity> entities = [];
    private readonly List<ConduitEntity> fresh = [];
    private readonly List<ushort> gone = [];
    private int made;

    public ConduitEntity? Find(ushort number) => entities.GetValueOrDefault(number).OrNull();

    /// <summary>A thing that every peer has built by itself. The host speaks for it.</summary>
    internal void Adopt(SceneObject thing, ushort number, StateMeta state)
    {
        if (number is 0 or >= FirstMade) throw new InvalidOperationException($"{thing} is one too many: a place may have {FirstMade - 1} bodies.");
        var entity = new ConduitEntity { NetworkId = number, Owner = 0, IsOwner = IsHost, State = state.Create(), UpdateRate = TicksPerThing };
        thing.Add(entity);
        Attach(entity);
    }

    internal SceneObject Make(ushort prefab, Vector3 position, Quaternion rotation)
    {
        var entity = Build(prefab, FreeNumber(), Slot);
        entity.Object.SetPose(position, rotation);
        Scenes.Add(entity.Object);
        fresh.Add(entity);
        Attach(entity);
        return entity.Object;
    }

    private ushort FreeNumber()
    {
        for (int tries = 0; tries < EachPeer; tries++)
        {
            ushort number = (ushort)(FirstMade + Slot * EachPeer + made++ % EachPeer);
            if (!entities.ContainsKey(number)) return number;
        }
        throw new InvalidOperationException("Too much has been made.");
    }

    internal void Forget(ConduitEntity entity)
    {
        if (!entity.IsAttached || !entities.Remove(entity.NetworkId)) return;
        entity.IsAttached = false;
        if (!isThere || !entity.IsOwner && !IsHost) return;
        if (entity.NetworkId < FirstMade) gone.Add(entity.NetworkId);
        foreach (var connection in connections)
            if (connection.IsIn && connection.Slot != entity.Owner) TellEnd(connection, entity.NetworkId);
    }

    private static ConduitEntity Build(ushort prefab, ushort number, int owner)
    {
        var (template, state) = ConduitPrefabs.Find(prefab);
        var entity = new ConduitEntity
        {
            NetworkId = number, Owner = owner, IsOwner = owner == Current!.Slot, Prefab = prefab, State = state.Create(),
        };
        var built = template.Build();
        built.Add(entity);
        if (!ConduitPrefabs.IsThing(prefab)) return entity;
        entity.UpdateRate = TicksPerThing;
        built.Add(new ObjectNetwork());
        return entity;
    }

    private void Attach(ConduitEntity entity)
    {
        entities[entity.NetworkId] = entity;
        entity.IsAttached = true;
        foreach (var listener in entity.Object.Components.OfType<EntityEventListener>().ToArray())
        {
            listener.TakeState(entity.State!);
            listener.Attached();
        }
        if (entity.Prefab > 0) Conduit.Tell(listener => listener.EntityAttached(entity));
    }

    /// <summary>What was made since the last time; whoever made it has set it up by now.</summary>
    private void Introduce()
    {
        foreach (var entity in fresh)
            if (entity.IsAttached)
                foreach (var connection in connections)
                    if (connection.IsIn && connection.Slot != entity.Owner) TellMade(connection, entity);
        fresh.Clear();
    }

    private void IntroduceAll(Connection to)
    {
        Introduce();
        foreach (ushort number in gone) TellEnd(to, number);
        foreach (var entity in entities.Values)
        {
            if (entity.Owner == to.Slot || !IsHost && !entity.IsOwner) continue;
            if (entity.NetworkId >= FirstMade) TellMade(to, entity);
            else entity.OweEverything(to.Slot);
        }
    }

    private void TellMade(Connection to, ConduitEntity entity)
    {
        if (entity.IsOwner) entity.State!.ReadPoses();
        var making = Say(Message.Make);
        making.Put(entity.NetworkId);
        making.Put(entity.Prefab);
        making.Put((byte)entity.Owner);
        making.PutPose(entity.Object.Position, entity.Object.Rotation);
        making.Put(Stamp(Now));
        entity.State!.Write(making, AllFields);
        to.Talk.Say(making.Written.ToArray());
        entity.OweNothing(to.Slot);
    }

    private void TakeMade(Connection from, Packet said)
    {
        ushort number = said.Get<ushort>(), prefab = said.Get<ushort>();
        int owner = said.Get<byte>();
        if (IsHost && !MayMake(from, number, prefab, owner)) throw new InvalidDataException("Not his to make.");
        if (owner == Slot || number < FirstMade || entities.ContainsKey(number)) throw new InvalidDataException("There is one already.");
        var (position, rotation) = said.GetPose();
        double moment = TimeOf(said.Get<uint>());
        var entity = Build(prefab, number, owner);
        entity.State!.Read(said, AllFields, 0, moment);
        entity.State.Changed = 0;
        entity.Object.SetPose(position, rotation);
        Scenes.Add(entity.Object);
        if (IsHost) fresh.Add(entity);
        Attach(entity);
    }

    private bool MayMake(Connection guest, ushort number, ushort prefab, int owner) =>
        guest.IsIn && owner == guest.Slot && (number - FirstMade) / EachPeer == owner && ConduitPrefabs.IsForGuests(prefab)
        && entities.Values.Count(e => e.Owner == owner) < MostOfAGuest;

    private void TellEnd(Connection to, ushort number)
    {
        var end = Say(Message.End);
        end.Put(number);
        to.Talk.Say(end.Written.ToArray());
    }

    private void TakeEnd(Connection from, ushort number)
    {
        if (Find(number) is { } entity && (!IsHost || entity.Owner == from.Slot)) entity.Object.Destroy();
    }
}
