using System.Net;
using System.Net.Sockets;
using System.Security.Cryptography;
using LastOrders.Cluster;
using LastOrders.Online;
using LastOrders.Server;
using StackExchange.Redis;

const string Help = """
    Last Orders, the service: players in all the world find their friends here, and one another.

      --port PORT        for the games' web sockets; 7770 if nothing is said. Put a web server with a certificate before it, which
                         says whom it speaks for (X-Forwarded-For)
      --web-server IP    its address, if it runs on another machine
      --relay PORT       UDP, for players whose routers let nobody in; 7771. 0: no relay
      --address ADDRESS  how players reach the relay: this machine's public IP address
      --friends FILE     where friendships are kept; friends.json
      --tonight FILE     what is on in all bars; tonight.json. {"HappyHour": "false"} ends happy hour

    On several machines at once:

      --redis ADDRESS    which all of them share; friendships are kept there
      --silo PORT        for the other machines; 11111, and the next one
      --relay-key FILE   32 bytes that are the same on all of them
    """;

if (args.Contains("--help"))
{
    Console.WriteLine(Help);
    return 0;
}
int port, relayPort, silo;
IPAddress address, webServer;
byte[] key = RandomNumberGenerator.GetBytes(32);
try
{
    string[] known = [.. Help.Split(' ').Where(static word => word.StartsWith("--", StringComparison.Ordinal))];
    for (int i = 0; i < args.Length; i += 2)
        if (!known.Contains(args[i])) throw new FormatException($"'{args[i]}' means nothing here.");
        else if (i + 1 == args.Length) throw new FormatException($"{args[i]} needs something after it.");
    (port, relayPort, silo) = (Port("--port", 7770), Port("--relay", 7771, least: 0), Port("--silo", 11111));
    (address, webServer) = (Address("--address"), Address("--web-server"));
    if (Option("--relay-key", "") is { Length: > 0 } file && (!File.Exists(file) || (key = File.ReadAllBytes(file)).Length != 32))
        throw new FormatException($"--relay-key {file}: a file of 32 bytes is needed, the same on all machines.");
}
catch (FormatException wrong)
{
    Console.Error.WriteLine($"{wrong.Message} --help tells what can be said.");
    return 2;
}

Relay? relay = null;
var desk = relayPort == 0 ? null : new RelayDesk(new(address, relayPort), key);
string redis = Option("--redis", "");
var friends = redis == "" ? new FriendBook(Option("--friends", "friends.json")) : null;
var memory = friends is null ? null : new MemoryStore(friends);

var builder = WebApplication.CreateSlimBuilder();
bool isOpen = false;
builder.Logging.AddFilter(level => isOpen && level >= LogLevel.Warning); // why it can't open is said below
var door = new Door(webServer);
door.Open(builder, port);
if (redis != "") builder.Host.Join(redis, address, silo, silo + 1);
using var service = builder.Build();
door.Lead(service, new Reception(memory ?? (IOnlineStore)new ClusterStore(service.Services.GetRequiredService<IGrainFactory>()), desk));
Door.Offer(service, Option("--tonight", "tonight.json"));
string? trouble = null;
try
{
    if (desk is not null) relay = new Relay(key, relayPort);
    service.Start();
    isOpen = true;
}
catch (Exception taken)
{
    Console.Error.WriteLine(taken switch
    {
        SocketException => $"--relay {relayPort}: {taken.Message}",
        RedisException => $"--redis {redis}: no way in.",
        _ => taken.Message,
    });
    return 1;
}
using var tidying = new Timer(_ => TidyUp(), null, 5000, 5000);
Console.WriteLine($"Open at port {port}{(relay is null ? "" : $", relay at {address}:{relayPort}")}.");
service.WaitForShutdown();
TidyUp();
return 0;

void TidyUp()
{
    memory?.TidyUp();
    relay?.TidyUp();
    if (friends is null || friends.Trouble == trouble) return;
    trouble = friends.Trouble;
    if (trouble is null) service.Logger.LogWarning("New friendships are kept again.");
    else service.Logger.LogError("New friendships can't be kept, only remembered: {Trouble} It is tried again every few seconds.", trouble);
}

int Port(string name, int usual, int least = 1) => int.TryParse(Option(name, $"{usual}"), out int number) && number >= least && number < ushort.MaxValue
    ? number : throw new FormatException($"{name} {Option(name, "")}: a number from {least} to {ushort.MaxValue - 1} is needed.");

IPAddress Address(string name) => IPAddress.TryParse(Option(name, "127.0.0.1"), out var found)
    ? found : throw new FormatException($"{name} {Option(name, "")}: an IP address is needed.");

string Option(string name, string fallback) => Array.IndexOf(args, name) is >= 0 and var at && at + 1 < args.Length ? args[at + 1] : fallback;
