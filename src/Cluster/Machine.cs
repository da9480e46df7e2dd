using System.Net;
using Microsoft.Extensions.Hosting;
using Orleans.Configuration;
using StackExchange.Redis;

namespace LastOrders.Cluster;

/// <summary>Makes a process one of many that answer for the same players.</summary>
public static class Machine
{
    /// <summary>Alone, for tests: nothing outlives it.</summary>
    public static IHostBuilder JoinNobody(this IHostBuilder host, int port, int gateway) => host.UseOrleans(silo =>
        silo.UseLocalhostClustering(port, gateway).AddMemoryGrainStorage(PlayerGrain.Storage));

    /// <param name="redis">Where the machines find one another, and where friendships are kept.</param>
    /// <param name="own">This machine's address, as the others reach it; keep it the same after a crash, or they look for the dead for a minute.</param>
    public static IHostBuilder Join(this IHostBuilder host, string redis, IPAddress own, int port, int gateway) => host.UseOrleans(silo =>
    {
        var options = ConfigurationOptions.Parse(redis);
        silo.Configure<ClusterOptions>(static cluster => (cluster.ClusterId, cluster.ServiceId) = ("last-orders", "last-orders"))
            .Configure<ClusterMembershipOptions>(static members =>
            {
                members.ProbeTimeout = TimeSpan.FromSeconds(1); // a dead machine's players are back within seconds
                members.NumMissedProbesLimit = 2;
                members.NumVotesForDeathDeclaration = 1;
                members.TableRefreshTimeout = TimeSpan.FromSeconds(5);
            })
            .UseRedisClustering(members => members.ConfigurationOptions = options)
            .AddRedisGrainStorage(PlayerGrain.Storage, kept => kept.ConfigurationOptions = options)
            .ConfigureEndpoints(own, port, gateway);
    });
}
