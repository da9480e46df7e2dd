namespace LastOrders;

/// <summary>
/// One kind of packet: what was said, then what has changed. Changed values are told again with every tick, in their newest form,
/// until they have arrived.
/// </summary>
public sealed partial class Session
{
    private const int MostMessages = 40; // in one go; a newcomer hears the rest with the next tick
    private const int BlockHeader = 9, AgesASecond = 500, TicksASecond = 10_000;

    /// <summary>In the place of a field: how a limp body lies follows the fields.</summary>
    private const uint BodyFollows = 1u << 31;

    private const int TicksPerBody = 3;

    private readonly Packet packet = new(room: 16 * 1024), block = new(room: 4096);

    private static uint Stamp(double moment) => (uint)(moment * TicksASecond);
    private static double TimeOf(uint stamp) => stamp / (double)TicksASecond;

    private void Write(Connection to, bool withStates)
    {
        var note = Begin(to);
        int said = to.Talk.Put(packet, 0, line!.Largest);
        while (said < Math.Min(to.Talk.Unheard, MostMessages))
        {
            Post();
            note = Begin(to);
            said = to.Talk.Put(packet, said, line.Largest);
        }
        if (withStates && to.IsIn)
            foreach (var entity in entities.Values)
            {
                uint owed = entity.OwedTo(to.Slot);
                var body = (tick + entity.NetworkId) % TicksPerBody == 0 && entity.Owner != to.Slot ? entity.Limp : null;
                if (body?.HasNews(Now) != true) body = null;
                if (owed == 0 && body is null || entity.State is null) continue;
                WriteBlock(entity, owed, body);
                if (packet.At + block.At > line.Largest)
                {
                    Post();
                    note = Begin(to);
                    to.Talk.Put(packet, to.Talk.Unheard, 0);
                }
                packet.Put(block.Written);
                if (owed != 0 && to.KnowsAll) note.Told.Add((entity, owed));
            }
        Post(); // an empty one acknowledges, and keeps the clocks together

        void Post()
        {
            packet.Seal();
            line!.Send(to.Peer, packet.Written);
        }
    }

    private Connection.Sent Begin(Connection to)
    {
        packet.Begin();
        var note = to.Begin(packet, tick, Now);
        packet.Put(Stamp(Now));
        packet.Put(sceneNumber);
        return note;
    }

    private void WriteBlock(ConduitEntity entity, uint fields, LimpPose? body)
    {
        block.At = 0;
        block.Put(entity.NetworkId);
        block.Put((byte)Math.Clamp((Now - entity.TrueAt) * AgesASecond, 0, byte.MaxValue));
        block.Put((ushort)0);
        block.Put(body is null ? fields : fields | BodyFollows);
        entity.State!.Write(block, fields);
        body?.Write(block);
        BitConverter.TryWriteBytes(block.From(3), (ushort)(block.At - BlockHeader));
    }

    private void Read(Connection from, Packet said)
    {
        said.CheckSeal();
        long number = from.Take(said, Now);
        double sent = TimeOf(said.Get<uint>());
        from.Clock.Note(sent, Now);
        byte where = said.Get<byte>();
        foreach (var words in from.Talk.Take(said, IsHost ? Now : null)) Try(from, () => Obey(from, words));
        if (Current != this || where != sceneNumber || !from.IsIn) return;
        while (said.Left >= BlockHeader)
        {
            ushort id = said.Get<ushort>();
            double moment = sent - said.Get<byte>() / (double)AgesASecond;
            int length = said.Get<ushort>();
            uint fields = said.Get<uint>();
            var told = said.Part(length);
            if (IsYetToCome(id)) ReadLater(from, id, told, fields, number, moment);
            else ReadBlock(from, id, told, fields, number, moment);
        }
    }

    private void ReadLater(Connection from, ushort id, Packet told, uint fields, long number, double moment) =>
        HearLater(id, () => Try(from, () => ReadBlock(from, id, told, fields, number, moment)));

    private void ReadBlock(Connection from, ushort id, Packet told, uint fields, long number, double moment)
    {
        if (Find(id) is not { IsOwner: false, State: { } state } entity || IsHost && entity.Owner != from.Slot) return;
        state.Read(told, fields & ~BodyFollows, number, moment);
        if ((fields & BodyFollows) != 0) entity.Limp?.Read(told, moment);
        entity.TrueAt = from.Clock.ToOwn(moment);
    }
}
