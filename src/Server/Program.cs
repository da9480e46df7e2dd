using System.Net;
using System.Security.Cryptography;
using LastOrders.Cluster;
using LastOrders.Online;

const string Help = """
    Last Orders, the service: players in all the world find their friends here, and one another.

      --port PORT        for the games' web sockets; 7770 if nothing is said. Put a web server with a certificate before it
      --relay PORT       UDP, for players whose routers let nobody in; 7771. 0: no relay
      --address ADDRESS  how players reach the relay: this machine's public IP address
      --friends FILE     where friendships are kept; friends.json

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
    || !IPAddress.TryParse(Option("--address", "127.0.0.1"), out var address))
{
    Console.Error.WriteLine(Help);
    return 2;
}

byte[] key = Option("--relay-key", "") is { Length: > 0 } keyFile ? File.ReadAllBytes(keyFile) : RandomNumberGenerator.GetBytes(32);
using var relay = relayPort > 0 ? new Relay(key, relayPort) : null;
string redis = Option("--redis", "");
var memory = redis == "" ? new MemoryStore(Option("--friends", "friends.json")) : null;

var builder = WebApplication.CreateSlimBuilder();
builder.Logging.SetMinimumLevel(LogLevel.Warning);
builder.WebHost.ConfigureKestrel(server => server.Listen(IPAddress.Any, port));
if (redis != "" && int.TryParse(Option("--silo", "11111"), out int silo)) builder.Host.Join(redis, address, silo, silo + 1);
var service = builder.Build();
var reception = new Reception(memory ?? (IOnlineStore)new ClusterStore(service.Services.GetRequiredService<IGrainFactory>()),
    relay is null ? null : new RelayDesk(new(address, relayPort), key));
service.UseWebSockets(new() { KeepAliveInterval = TimeSpan.FromSeconds(15) });
service.Map("/", async context =>
{
    if (!context.WebSockets.IsWebSocketRequest)
    {
        await context.Response.WriteAsync("Last Orders is open. Come with the game.\n");
        return;
    }
    using var socket = await context.WebSockets.AcceptWebSocketAsync();
    await reception.Serve(socket, context.Connection.RemoteIpAddress!);
});
using var tidying = new Timer(_ =>
{
    memory?.TidyUp();
    relay?.TidyUp();
}, null, 5000, 5000);
Console.WriteLine($"Open at port {port}{(relay is null ? "" : $", relay at {address}:{relayPort}")}.");
service.Run();
memory?.TidyUp();
return 0;

string Option(string name, string fallback) => Array.IndexOf(args, name) is >= 0 and var at && at + 1 < args.Length ? args[at + 1] : fallback;
