using System.Buffers.Binary;
using System.Security.Cryptography;
using System.Text;

namespace LastOrders.Online;

/// <summary>
/// A player as others know him: a number that nobody else can take, for it follows from a key that never leaves his computer. Names
/// prove nothing.
/// </summary>
public sealed class Identity : IDisposable
{
    public const int KeyLength = 91, SignatureLength = 64;

    private readonly ECDsa key;

    private Identity(ECDsa key)
    {
        this.key = key;
        PublicKey = key.ExportSubjectPublicKeyInfo();
        Id = IdOf(PublicKey);
    }

    public ulong Id { get; }
    public byte[] PublicKey { get; }

    public static Identity New() => new(ECDsa.Create(ECCurve.NamedCurves.nistP256));

    /// <summary>
    /// The one in a file that only its owner may read; made at the first start, and again if the file is broken. While the file is there
    /// but can't be read, he is somebody else, and it stays as it is: his friends know him by it.
    /// </summary>
    public static Identity In(string file)
    {
        try
        {
            var key = ECDsa.Create();
            key.ImportPkcs8PrivateKey(Convert.FromBase64String(File.ReadAllText(file)), out _);
            if (key.KeySize == 256) return new Identity(key);
        }
        catch (Exception missing) when (missing is FileNotFoundException or DirectoryNotFoundException or FormatException or CryptographicException) { }
        catch (Exception closed) when (closed is IOException or UnauthorizedAccessException) { return New(); }
        var made = New();
        made.Keep(file);
        return made;
    }

    public byte[] Sign(params ReadOnlySpan<byte[]> parts) => key.SignData(Joined(parts), HashAlgorithmName.SHA256);

    /// <summary>Whose signature it is; nobody's if it is wrong.</summary>
    public static ulong? Signer(byte[] publicKey, ReadOnlySpan<byte> signature, params ReadOnlySpan<byte[]> parts)
    {
        if (publicKey.Length != KeyLength || signature.Length != SignatureLength) return null;
        try
        {
            using var his = ECDsa.Create();
            his.ImportSubjectPublicKeyInfo(publicKey, out _);
            return his.KeySize == 256 && his.VerifyData(Joined(parts), signature, HashAlgorithmName.SHA256) ? IdOf(publicKey) : null;
        }
        catch (Exception nonsense) when (nonsense is CryptographicException or PlatformNotSupportedException) // no key, or one on a curve that nobody knows
        {
            return null;
        }
    }

    public void Dispose() => key.Dispose();

    private static ulong IdOf(byte[] publicKey) => Math.Max(1, BinaryPrimitives.ReadUInt64LittleEndian(SHA256.HashData(publicKey)));

    private static byte[] Joined(ReadOnlySpan<byte[]> parts)
    {
        var all = new MemoryStream();
        foreach (var part in parts) all.Write(part);
        return all.ToArray();
    }

    /// <summary>Who can't keep it is somebody else next time, but plays.</summary>
    private void Keep(string file)
    {
        try
        {
            Directory.CreateDirectory(Path.GetDirectoryName(file)!);
            var onlyHis = new FileStreamOptions { Mode = FileMode.Create, Access = FileAccess.Write };
            if (!OperatingSystem.IsWindows()) onlyHis.UnixCreateMode = UnixFileMode.UserRead | UnixFileMode.UserWrite;
            using var written = new FileStream(file, onlyHis);
            written.Write(Encoding.ASCII.GetBytes(Convert.ToBase64String(key.ExportPkcs8PrivateKey())));
        }
        catch (Exception full) when (full is IOException or UnauthorizedAccessException) { }
    }
}
