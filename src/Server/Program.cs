using System.Net;
using System.Security.Cryptography;
using LastOrders.Cluster;
using LastOrders.Online;
using LastOrders.Server;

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
if (!int.TryParse(Option("--port", "7770"), out int port) || !int.TryParse(Option("--relay", "7771"), out int relayPort)
    || !IPAddress.TryParse(Option("--address", "127.0.0.1"), out var address) || !IPAddress.TryParse(Option("--web-server", "127.0.0.1"), out var webServer)
    || !int.TryParse(Option("--silo", "11111"), out int silo))
{
    Console.Error.WriteLine(Help);
    return 2;
}

byte[] key = RandomNumberGenerator.GetBytes(32);
if (Option("--relay-key", "") is { Length: > 0 } keyFile)
{
    if (!File.Exists(keyFile) || (key = File.ReadAllBytes(keyFile)).Length != 32)
    {
        Console.Error.WriteLine($"--relay-key {keyFile}: a file of 32 bytes is needed, the same on all machines.");
        return 2;
    }
}
using var relay = relayPort > 0 ? new Relay(key, relayPort) : null;
var desk = relay is null ? null : new RelayDesk(new(address, relayPort), key);
string redis = Option("--redis", "");
var friends = redis == "" ? new FriendBook(Option("--friends", "friends.json")) : null;
var memory = friends is null ? null : new MemoryStore(friends);

var builder = WebApplication.CreateSlimBuilder();
builder.Logging.SetMinimumLevel(LogLevel.Warning);
var door = new Door(webServer);
door.Open(builder, port);
if (redis != "") builder.Host.Join(redis, address, silo, silo + 1);
var service = builder.Build();
door.Lead(service, new Reception(memory ?? (IOnlineStore)new ClusterStore(service.Services.GetRequiredService<IGrainFactory>()), desk));
Door.Offer(service, Option("--tonight", "tonight.json"));
string? trouble = null;
using var tidying = new Timer(_ => TidyUp(), null, 5000, 5000);
Console.WriteLine($"Open at port {port}{(relay is null ? "" : $", relay at {address}:{relayPort}")}.");
service.Run();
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

string Option(string name, string fallback) => Array.IndexOf(args, name) is >= 0 and var at && at + 1 < args.Length ? args[at + 1] : fallback;
