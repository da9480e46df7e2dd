using System.Buffers.Binary;
using System.Runtime.InteropServices;
using System.Text;

namespace LastOrders;

/// <summary>
/// Bytes being written or read. Whatever comes from outside is doubted here: reading past the end, text that is too long and figures
/// that lie nowhere throw, and the packet is dropped as a whole.
/// </summary>
internal sealed class Packet(byte[] bytes, int from, int end)
{
    private const int LongestText = 200;
    private const float MostForce = 1e5f; // of any figure that is no place

    public Packet(byte[] bytes) : this(bytes, 0, bytes.Length) { }

    /// <summary>Empty, with room for this many bytes.</summary>
    public Packet(int room) : this(new byte[room]) { }

    public int At { get; set; } = from;
    public int Left => end - At;
    public ReadOnlySpan<byte> Written => bytes.AsSpan(0, At);
    public Span<byte> From(int at) => bytes.AsSpan(at, end - at);

    public void Put<T>(T value) where T : unmanaged
    {
        MemoryMarshal.Write(bytes.AsSpan(At), in value);
        At += Marshal.SizeOf<T>();
    }

    public void Put(ReadOnlySpan<byte> raw)
    {
        raw.CopyTo(bytes.AsSpan(At));
        At += raw.Length;
    }

    public T Get<T>() where T : unmanaged
    {
        var value = MemoryMarshal.Read<T>(bytes.AsSpan(At, end - At));
        At += Marshal.SizeOf<T>();
        return value;
    }

    public ReadOnlySpan<byte> Get(int count)
    {
        var raw = bytes.AsSpan(At, end - At)[..count];
        At += count;
        return raw;
    }

    /// <summary>The next bytes for themselves: whoever reads them can't get into what follows.</summary>
    public Packet Part(int count)
    {
        if (count > Left) throw new InvalidDataException("It ends too early.");
        At += count;
        return new Packet(bytes, At - count, At);
    }

    public void Put(string text)
    {
        int count = Encoding.UTF8.GetBytes(text, bytes.AsSpan(At + 1, LongestText));
        bytes[At] = (byte)count;
        At += 1 + count;
    }

    /// <summary>
    /// Can be written again: a host passes it on to everybody. Broken letters grow on their way. It stays one line: names stand in lists.
    /// </summary>
    public string GetText()
    {
        string text = Encoding.UTF8.GetString(Get(Get<byte>()));
        return Encoding.UTF8.GetByteCount(text) <= LongestText && !text.Any(char.IsControl) ? text : throw new InvalidDataException("Not a line of text.");
    }

    public void PutPose(Vector3 position, Quaternion rotation)
    {
        Put(position);
        Put(rotation);
    }

    public (Vector3 Position, Quaternion Rotation) GetPose() => (GetPlace(), GetTurn());

    public Vector3 GetPlace() => Within(Get<Vector3>(), Physics.Farthest);

    public Quaternion GetTurn()
    {
        var turn = Get<Quaternion>();
        float length = turn.LengthSquared();
        return length is > 0.8f and < 1.2f ? Quaternion.Normalize(turn) : throw new InvalidDataException("Not a rotation.");
    }

    public void Put(in NetworkValue value, SchemaField field)
    {
        switch (field.Kind)
        {
            case FieldKind.Int: Put(value.Whole); break;
            case FieldKind.Bool: Put((byte)value.Whole); break;
            case FieldKind.Float: Put(value.Parts.X); break;
            case FieldKind.Vector: Put(value.Parts.AsVector3()); break;
            case FieldKind.Quaternion: Put(value.Parts); break;
            case FieldKind.Entity: Put((value.Thing as ConduitEntity)?.NetworkId ?? (ushort)value.Whole); break;
            case FieldKind.String: Put(value.Thing as string ?? ""); break;
        }
    }

    /// <summary>An entity stays a number until somebody asks for it: it may come later than who speaks of it.</summary>
    public NetworkValue Get(SchemaField field) => field.Kind switch
    {
        FieldKind.Int => new() { Whole = Get<int>() },
        FieldKind.Bool => new() { Whole = Get<byte>() },
        FieldKind.Float => new() { Parts = new(Within(new Vector3(Get<float>()), MostForce).X, 0, 0, 0) },
        FieldKind.Vector => new() { Parts = Within(Get<Vector3>(), field.IsPlace ? Physics.Farthest : MostForce).AsVector4() },
        FieldKind.Quaternion => new() { Parts = Turn(Get<Vector4>()) },
        FieldKind.Entity => new() { Whole = Get<ushort>() },
        FieldKind.String => new() { Thing = GetText() },
        _ => default,
    };

    /// <summary>Senders may leave a rotation out, so four zeros are allowed, too.</summary>
    private static Vector4 Turn(Vector4 turn) =>
        turn == default || turn.LengthSquared() is > 0.8f and < 1.2f ? turn : throw new InvalidDataException("Not a rotation.");

    private static Vector3 Within(Vector3 figure, float most) =>
        figure.LengthSquared() <= 3 * most * most ? figure : throw new InvalidDataException($"Out of this world: {figure}."); // also when it isn't a number

    // The first four bytes tell whether the rest arrived as it was sent, by somebody who speaks the same.

    private const uint Protocol = 2;

    /// <summary>Leaves room for the seal.</summary>
    public void Begin() => At = sizeof(uint);

    public void Seal() => BinaryPrimitives.WriteUInt32LittleEndian(bytes, Sum(bytes.AsSpan(sizeof(uint), At - sizeof(uint))));

    public void CheckSeal()
    {
        if (Get<uint>() != Sum(bytes.AsSpan(sizeof(uint), end - sizeof(uint)))) throw new InvalidDataException("Damaged, or not ours.");
    }

    private static uint Sum(ReadOnlySpan<byte> of)
    {
        uint sum = ~Protocol;
        for (; of.Length >= sizeof(ulong); of = of[sizeof(ulong)..]) sum = BitOperations.Crc32C(sum, BinaryPrimitives.ReadUInt64LittleEndian(of));
        foreach (byte rest in of) sum = BitOperations.Crc32C(sum, rest);
        return sum;
    }
}
