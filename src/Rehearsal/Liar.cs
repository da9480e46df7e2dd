namespace LastOrders.Rehearsals;

/// <summary>A patron who is connected as he should be, and then says whatever comes into his head.</summary>
public static class Liar
{
    private static readonly Random chance = new(3);

    /// <summary>Called at his seat: messages as they should be, but for what they say.</summary>
    public static void Speak(int count)
    {
        var talk = Session.Current!.Connections[0].Talk;
        for (; count > 0; count--)
        {
            byte[] message = new byte[chance.Next(1, 120)];
            chance.NextBytes(message);
            message[0] = (byte)chance.Next(6); // one more than there are kinds
            if (message.Length > 6 && chance.Next(4) > 0) Claim(message);
            talk.Say(chance.Next(50) == 0 ? Double() : message);
        }
    }

    /// <summary>Somebody else who is he, too. His name is so long that nobody could tell the others of him.</summary>
    private static byte[] Double()
    {
        var (said, slot) = (new Packet(room: 600), Session.Current!.Slot);
        said.Put((byte)2); // is made
        said.Put((ushort)(5000 + 15000 * slot + chance.Next(15000)));
        said.Put(ConduitPrefabs.Player_Network_Loader);
        said.Put((byte)slot);
        said.PutPose(default, Quaternion.Identity);
        said.Put(0); // when
        said.Put((byte)250);
        return [.. said.Written, .. new byte[400]];
    }

    /// <summary>An event that exists, told to peers that exist, about things that may exist.</summary>
    private static void Claim(byte[] message)
    {
        (message[0], message[1], message[2], message[3]) = (4, (byte)chance.Next(1, 100), (byte)chance.Next(4), (byte)chance.Next(8));
        BitConverter.TryWriteBytes(message.AsSpan(4), (ushort)(chance.Next(2) == 0 ? 0 : Somebody()));
        for (int at = 6; at < message.Length - 4; at += chance.Next(2) * 2 + 2)
        {
            if (chance.Next(2) == 0) BitConverter.TryWriteBytes(message.AsSpan(at), Figure());
            else BitConverter.TryWriteBytes(message.AsSpan(at), Somebody());
        }
    }

    private static ushort Somebody() => (ushort)(chance.Next(2) == 0 ? chance.Next(1, 200) : 5000 + 15000 * chance.Next(4) + chance.Next(30));

    /// <summary>Copies of a packet in which something is wrong; half of them claim to be whole.</summary>
    public static IEnumerable<byte[]> Damage(byte[] packet, int copies)
    {
        for (; copies > 0; copies--)
        {
            byte[] copy = packet[..chance.Next(1, packet.Length + 1)];
            for (int i = chance.Next(6); i > 0; i--) copy[chance.Next(copy.Length)] = (byte)chance.Next(256);
            if (copy.Length > 4 && chance.Next(2) == 0) new Packet(copy) { At = copy.Length }.Seal();
            yield return copy;
        }
    }

    private static float Figure() => chance.Next(6) switch
    {
        0 => float.NaN,
        1 => float.PositiveInfinity,
        2 => -1e30f,
        3 => 0,
        4 => 1e-30f,
        _ => chance.NextSingle() * 200 - 100,
    };
}
