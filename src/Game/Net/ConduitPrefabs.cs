using System.Security.Cryptography;
using System.Text;

namespace LastOrders;

/// <summary>What peers can make for one another, by number. A number never changes: it is the same on all peers.</summary>
public static class ConduitPrefabs
{
    public const ushort Boss_Network_Loader = 1, Enemy_Network_Loader = 2, Player_Network_Loader = 3, HeadController = 5, LeftFootController = 8,
        LeftHandController = 9, RightFootController = 11, RightHandController = 12, MultiplayerGlobal = 17;

    /// <summary>Heads and things that come in another way now. Their numbers are kept for them.</summary>
    public const ushort Businesswoman_head = 4, islander_head = 6, Latina_head = 7, player_skinnyguy_modular_head = 10,
        Group_Object_Network_Controller = 13, Object_Network_Controller = 14, Projectile_Object_Network_Controller = 15, ScenarioObjectNetwork = 16;

    /// <summary>From here on the catalogue of things.</summary>
    private const ushort FirstThing = 100;

    private static readonly Dictionary<ushort, (Template Template, StateMeta State)> prefabs = [];
    private static readonly Dictionary<Template, ushort> numbers = [];

    /// <summary>Whose bodies players can have.</summary>
    public static IReadOnlyList<Template> People { get; set; } = [];

    public static void Offer(ushort number, Template template, StateMeta state) => prefabs[number] = (template, state);

    /// <summary>Another one with every change of the catalogue: to whoever has another one a number means another thing.</summary>
    internal static string Version { get; private set; } = "";

    /// <summary>The place in the list is the number on the wire.</summary>
    public static void OfferThings(IReadOnlyList<Template> catalogue)
    {
        Version = Convert.ToHexString(SHA256.HashData(Encoding.UTF8.GetBytes(string.Join('\n', catalogue.Select(static thing => thing.Name)))), 0, 8);
        for (int i = 0; i < catalogue.Count; i++)
        {
            ushort number = (ushort)(FirstThing + i);
            Offer(number, catalogue[i], physicsObject_Meta.Instance);
            numbers[catalogue[i]] = number;
        }
    }

    internal static bool IsThing(ushort number) => number >= FirstThing;

    /// <summary>A guest speaks for himself and for what he shoots; everything else is the host's.</summary>
    internal static bool IsForGuests(ushort number) => number is Player_Network_Loader or >= HeadController and <= RightHandController;

    internal static (Template Template, StateMeta State) Find(ushort number) =>
        prefabs.TryGetValue(number, out var found) ? found : throw new InvalidDataException($"Nothing is made under number {number}.");

    /// <summary>Null for what isn't in the catalogue: no peer could make it for another.</summary>
    internal static ushort? NumberOf(Template thing) => numbers.TryGetValue(thing, out ushort number) ? number : null;

    /// <summary>0 for what isn't in the catalogue.</summary>
    internal static ushort NumberOf(string thing) => numbers.FirstOrDefault(known => known.Key.Name == thing).Value;
}
