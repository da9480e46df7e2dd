namespace LastOrders;

/// <summary>What the peers share, by number.</summary>
public sealed partial class Session
{
    /// <summary>Numbers below stand in the place itself, in the order in which it is built, and are never announced.</summary>
    private const ushort FirstMade = 5000;

    private const ushort EachPeer = 15_000;
    private const ushort FirstShot = 52_000; // the last guest's numbers, of which he needs a handful in each place
    private const int OfEachGun = 32;        // before there are more, the first of them is gone
    private const int MostOfAGuest = 3; // of each kind: he has one body, one head and two hands, and others when he becomes somebody else
    private const double UntilReturned = 2, Restless = 8; // seconds: most of it breaks here, too, a moment later; some of it never lies still
    private const uint AllFields = ~BodyFollows;

    private readonly SortedDictionary<ushort, ConduitEntity> entities = [];
    private readonly List<ConduitEntity> fresh = [];
    private readonly List<ushort> gone = [];
    private readonly List<(Connection By, ConduitEntity Thing, double Since)> missed = []; // a guest has lost what the host still has
    private readonly List<(ushort Shot, double Until, Action Hear)> early = []; // news of what has yet to be shot here
    private int made;
    private uint standing; // a sum over all that stands in the place: where it is another one, numbers mean other things

    public ConduitEntity? Find(ushort number) => entities.GetValueOrDefault(number).OrNull();

    /// <summary>Every peer has built the place by itself, and speaks of the same things by the same numbers. They are the host's.</summary>
    internal void AdoptPlace(IEnumerable<SceneObject> place)
    {
        ushort number = 0;
        standing = 2166136261;
        foreach (var root in place)
            foreach (var (thing, isPart) in ThingsIn(root).ToArray())
            {
                if (++number == FirstMade) throw new InvalidOperationException($"{thing} is one too many: a place may have {FirstMade - 1} bodies.");
                foreach (char letter in thing.Name + '\n') standing = (standing ^ letter) * 16777619;
                Adopt(thing, isPart, number, owner: 0);
            }
    }

    /// <summary>
    /// All that moves by itself, or can do something. People have a way of their own, pieces wait to be set free, and a shack falls on everybody by itself.
    /// </summary>
    private static IEnumerable<(SceneObject Thing, bool IsPart)> ThingsIn(SceneObject at, bool isPart = false)
    {
        if (!at.ActiveSelf || at.Has<Bipedal>() || at.Has<ShackPart>()) yield break;
        bool moves = at.Has<RigidBody>() || at.Has<BaseItem>();
        if (moves || at.Has<ISetOff>() || at.Has<SoftMiddle>() || at.Has<Chalkboard>()) yield return (at, isPart);
        isPart |= moves;
        foreach (var child in at.Children)
            foreach (var found in ThingsIn(child, isPart)) yield return found;
    }

    private void Adopt(SceneObject thing, bool isPart, ushort number, int owner, ushort prefab = 0)
    {
        if (thing.Has<BaseItem>() && !thing.Has<ItemNetworkBehavior>()) thing.Add(new ItemNetworkBehavior());
        thing.Add(new ObjectNetwork { isPart = isPart });
        var entity = new ConduitEntity
        {
            NetworkId = number, Owner = owner, IsOwner = owner == Slot, Prefab = prefab, State = physicsObject_Meta.Instance.Create(),
            UpdateRate = ConduitEntity.TicksPerThing,
        };
        thing.Add(entity);
        Attach(entity);
    }

    internal SceneObject Make(ushort prefab, Vector3 position, Quaternion rotation)
    {
        var made = Build(prefab, null, Slot, position, rotation);
        fresh.Add(made.Get<ConduitEntity>()!);
        return made;
    }

    /// <summary>A thing's parts have the numbers after its own.</summary>
    /// <param name="number">As its owner has numbered it; null takes free ones.</param>
    private SceneObject Build(ushort prefab, ushort? number, int owner, Vector3 position, Quaternion rotation, Action<NetworkState>? read = null)
    {
        var (template, state) = ConduitPrefabs.Find(prefab);
        var built = template.Build();
        built.SetPose(position, rotation);
        if (!ConduitPrefabs.IsThing(prefab))
        {
            var entity = new ConduitEntity
            {
                NetworkId = number ?? FreeNumber(1), Owner = owner, IsOwner = owner == Slot, Prefab = prefab, State = state.Create(),
            };
            built.Add(entity);
            read?.Invoke(entity.State);
            Scenes.Add(built);
            Attach(entity);
            return built;
        }
        var things = ThingsIn(built).ToArray();
        ushort next = number ?? FreeNumber(things.Length);
        foreach (var (thing, isPart) in things) Adopt(thing, isPart, next++, owner, thing == built ? prefab : (ushort)0);
        read?.Invoke(built.Get<ConduitEntity>()!.State!);
        Scenes.Add(built);
        return built;
    }

    /// <summary>The host speaks for it.</summary>
    internal void Share(SceneObject shot, ushort prefab, ConduitEntity gun, int count)
    {
        int number = gun.NetworkId * OfEachGun + count % OfEachGun;
        Adopt(shot, isPart: false, (ushort)(FirstShot + number % (ushort.MaxValue - FirstShot)), owner: 0, prefab);
    }

    /// <summary>A friend's gun fires here a moment after he has told: what the host has said of that shot by then waits for it.</summary>
    private bool IsYetToCome(ushort number) => !IsHost && number >= FirstShot && Find(number) is null;

    private void HearLater(ushort shot, Action hear)
    {
        const double Patience = 1; // second
        early.Add((shot, Now + Patience, hear));
    }

    private void HearOfShots()
    {
        if (early.Count == 0) return;
        foreach (var (shot, _, hear) in early.ToArray())
            if (Find(shot) is not null) hear();
        early.RemoveAll(news => Now > news.Until || Find(news.Shot) is not null);
    }

    private ushort FreeNumber(int together)
    {
        for (int tries = 0; tries < EachPeer; tries++)
        {
            int first = made % (EachPeer - together);
            made = first + together;
            ushort number = (ushort)(FirstMade + Slot * EachPeer + first);
            if (Enumerable.Range(number, together).All(n => !entities.ContainsKey((ushort)n))) return number;
        }
        throw new InvalidOperationException("Too much has been made.");
    }

    internal void Forget(ConduitEntity entity)
    {
        if (!entity.IsAttached || entities.GetValueOrDefault(entity.NetworkId) != entity) return;
        entities.Remove(entity.NetworkId);
        entity.IsAttached = false;
        if (!isThere) return;
        if (!entity.IsOwner && !IsHost)
        {
            if (entity.Object.Get<ObjectNetwork>() is { isPart: false }) connections.ForEach(host => TellEnd(host, entity.NetworkId));
            return;
        }
        if (entity.Prefab == 0) gone.Add(entity.NetworkId);
        foreach (var connection in connections)
            if (connection.IsIn && connection.Slot != entity.Owner) TellEnd(connection, entity.NetworkId);
    }

    private void Attach(ConduitEntity entity)
    {
        entities[entity.NetworkId] = entity;
        gone.Remove(entity.NetworkId);
        entity.IsAttached = true;
        foreach (var listener in entity.Object.Components.OfType<EntityEventListener>().ToArray())
        {
            listener.TakeState(entity.State!);
            listener.Attached();
        }
        if (entity.Prefab > 0) Conduit.Tell(listener => listener.EntityAttached(entity));
    }

    /// <summary>Tells the others of entities made since the last tick. Not at once: only by now has whoever made them set them up.</summary>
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
        foreach (var entity in entities.Values)
        {
            if (entity.Owner == to.Slot || !IsHost && !entity.IsOwner) continue;
            if (entity.Prefab > 0) TellMade(to, entity);
            else entity.OweEverything(to.Slot);
        }
        foreach (ushort number in gone) TellEnd(to, number);
        foreach (var entity in entities.Values.Where(static e => e.IsOwner).ToArray()) TellHowItIs(entity, to);
        if (IsHost) Conduit.Tell(listener => listener.Met(to));
    }

    /// <summary>Built anew, it would be whole and full.</summary>
    private static void TellHowItIs(ConduitEntity entity, Connection to)
    {
        foreach (var listener in entity.Object.Components.OfType<EntityEventListener>()) listener.Met(to);
    }

    private void TellMade(Connection to, ConduitEntity entity)
    {
        if (entity.IsOwner) entity.State!.ReadPoses();
        var making = Say(Message.Make);
        making.Put(entity.NetworkId);
        making.Put(entity.Prefab > 0 ? entity.Prefab : ConduitPrefabs.NumberOf(entity.Object.Name));
        making.Put((byte)entity.Owner);
        making.PutPose(entity.Object.Position, entity.Object.Rotation);
        making.Put(Stamp(Now));
        entity.State!.Write(making, AllFields);
        to.Talk.Say(making.Written.ToArray());
        to.Introduced();
        entity.OweNothing(to.Slot);
    }

    private void TakeMade(Connection from, Packet said)
    {
        ushort number = said.Get<ushort>(), prefab = said.Get<ushort>();
        int owner = said.Get<byte>();
        if (IsHost && !MayMake(from, number, prefab, owner)) throw new InvalidDataException("Not his to make.");
        if (owner == Slot || entities.ContainsKey(number)) throw new InvalidDataException("There is one already.");
        var (position, rotation) = said.GetPose();
        double moment = TimeOf(said.Get<uint>());
        var made = Build(prefab, number, owner, position, rotation, state =>
        {
            state.Read(said, AllFields, 0, moment);
            state.Changed = 0;
        });
        if (IsHost) fresh.Add(made.Get<ConduitEntity>()!);
    }

    private bool MayMake(Connection guest, ushort number, ushort prefab, int owner) =>
        guest.IsIn && owner == guest.Slot && (number - FirstMade) / EachPeer == owner && ConduitPrefabs.IsForGuests(prefab)
        && entities.Values.Count(e => e.Owner == owner && e.Prefab == prefab) < MostOfAGuest;

    private void TellEnd(Connection to, ushort number)
    {
        var end = Say(Message.End);
        end.Put(number);
        to.Talk.Say(end.Written.ToArray());
    }

    private void TakeEnd(Connection from, ushort number)
    {
        if (Find(number) is not { } entity) return;
        if (!IsHost || entity.Owner == from.Slot || HasEaten(from, entity)) TakeAway(entity);
        else if (!missed.Exists(one => one.By == from && one.Thing == entity)) missed.Add((from, entity, Now));
    }

    /// <summary>Only the guest's own mouth knows: his hand had it last, or a friend's holds it out to him.</summary>
    private static bool HasEaten(Connection guest, ConduitEntity thing)
    {
        const float Bite = 3.5f; // units from the guest's head
        return thing.Object.Has<IEatable>() && thing.Object.Get<GrabbableEntity>() is { } food && PeerListener.PlayerOf(guest.Slot) is { } eater
            && (food.GetLastEntityGrabber().OrNull()?.playerBip == eater
                || food.IsGrabbed && Vector3.Distance(eater.getPlayerHeadPosition(), thing.Object.Position) < Bite);
    }

    private static void TakeAway(ConduitEntity entity)
    {
        foreach (var listener in entity.Object.Components.OfType<EntityEventListener>().ToArray()) listener.Leaves();
        entity.Object.Destroy();
    }

    /// <summary>A guest may have seen a thing break that still lies here untouched: he gets it back after a while.</summary>
    private void ReturnMissed()
    {
        for (int i = missed.Count - 1; i >= 0; i--)
        {
            var (guest, thing, since) = missed[i];
            if (Now - since < UntilReturned) continue;
            bool isLost = !thing.IsAttached || !guest.IsIn || !connections.Contains(guest) || thing.Prefab == 0
                && ConduitPrefabs.NumberOf(thing.Object.Name) == 0;
            if (!isLost && thing.Object.Get<ObjectNetwork>()?.IsLeft(mayMove: Now - since > Restless) != true) continue;
            missed.RemoveAt(i);
            if (isLost) continue;
            TellMade(guest, thing);
            foreach (var part in thing.Object.GetAllBelow<ConduitEntity>()) TellHowItIs(part, guest);
        }
    }
}
