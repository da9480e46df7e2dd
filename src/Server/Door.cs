using System.Net;
using LastOrders.Online;
using Microsoft.AspNetCore.HttpOverrides;

namespace LastOrders.Server;

/// <summary>
/// Where games come in: straight, or through a web server with a certificate. Who stands behind that one is believed from it alone;
/// nobody else can come under another's address.
/// </summary>
/// <param name="webServer">Besides any on this machine.</param>
public sealed class Door(IPAddress webServer)
{
    private const int MostLines = 100; // from one address, whether or not it says anything
    private const string WayOut = "If that is a web server, let it add X-Forwarded-For: without it one stranger can take the place of all.";

    private readonly Share lines = new(MostLines);
    private int hasWarned;

    public void Open(WebApplicationBuilder builder, int port) =>
        builder.WebHost.ConfigureKestrel(server => server.Listen(IPAddress.Any, port, way => way.Use(next => async connection =>
    {
        var from = ((IPEndPoint)connection.RemoteEndPoint!).Address;
        if (IsWebServer(from)) await next(connection);
        else if (!lines.Take(from)) connection.Abort();
        else
        {
            try { await next(connection); }
            finally { lines.GiveBack(from); }
        }
    })));

    public void Lead(WebApplication service, Reception reception)
    {
        service.UseForwardedHeaders(new() { ForwardedHeaders = ForwardedHeaders.XForwardedFor, KnownProxies = { webServer } });
        service.UseWebSockets(new() { KeepAliveInterval = TimeSpan.FromSeconds(15) });
        service.Map("/", async context =>
        {
            if (!context.WebSockets.IsWebSocketRequest)
            {
                await context.Response.WriteAsync("Last Orders is open. Come with the game.\n");
                return;
            }
            var from = context.Connection.RemoteIpAddress;
            if (from is not null && IsWebServer(from))
            {
                if (Interlocked.Exchange(ref hasWarned, 1) == 0) service.Logger.LogWarning("{From} brings players without saying from where. {Way}", from,
                    WayOut);
                from = null;
            }
            using var socket = await context.WebSockets.AcceptWebSocketAsync();
            using var closing = service.Lifetime.ApplicationStopping.Register(socket.Abort); // whoever is still there calls again at once
            await reception.Serve(socket, from);
        });
    }

    /// <summary>What tonight's bars have besides. Games ask for it as they open one; the file may change at any time.</summary>
    /// <param name="file">{"name": "true"}. Without it, it is happy hour.</param>
    public static void Offer(WebApplication service, string file) => service.Map("/zup/list.json", async context =>
    {
        context.Response.ContentType = "application/json";
        await context.Response.WriteAsync(File.Exists(file) ? await File.ReadAllTextAsync(file) : """{"HappyHour": "true"}""");
    });

    private bool IsWebServer(IPAddress address) => IPAddress.IsLoopback(address) || address.Equals(webServer);
}
