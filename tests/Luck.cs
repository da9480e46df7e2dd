using System.Runtime.CompilerServices;

namespace LastOrders.Tests;

/// <summary><c>LUCK=7 ./test</c> plays every trial with another seed than usual: what still passes doesn't hang on chance.</summary>
internal static class Luck
{
    [ModuleInitializer]
    internal static void Add() => World.OtherLuck = int.Parse(Environment.GetEnvironmentVariable("LUCK") ?? "0");
}
