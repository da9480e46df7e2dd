using LastOrders.Content;

namespace LastOrders.Tests;

/// <summary>What is poured and spilt in the first bar.</summary>
public sealed class LiquidTests : IDisposable
{
    private readonly Night night = Night.In(GameScene.ModernBar);

    public LiquidTests() => night.Run(2.5);

    public void Dispose() => night.Dispose();

    [Fact]
    public void APintMakesOnePuddleThatRunsOverTheEdge()
    {
        var pint = Barware.Pint.Make(new(1.4f, 4.3f, 7.8f), Quaternion.CreateFromAxisAngle(Vector3.UnitZ, 1.95f));
        pint.Get<RigidBody>()!.IsKinematic = true;
        pint.Get<objectController>()!.shouldFullUpdate = true;
        night.Run(3.5);
        var drops = pint.GetBelow<ParticleSystem>()!.Particles.ToArray();
        Assert.True(drops.Length < 250, $"{drops.Length} drops: they should have flowed together");
        Assert.True(drops.Count(static d => d.Ground.Y > 0.9f && MathF.Abs(d.Position.Y - 3.2f) < 0.1f) > 10, "nothing lies on the counter");
        Assert.Contains(drops, static d => d.Ground != default && d.Ground.Y < 0.1f);
    }

    [Fact]
    public void WhereNoLiquidIsInSightThereIsNothingToDraw()
    {
        Break(new(0, 4, 0));
        var fluids = World.Current.Views.Fluids;
        Assert.Contains(fluids, World.Current.Views.AfterSolid);
        foreach (var (yaw, isSeen) in (ReadOnlySpan<(float, bool)>)[(0, true), (MathF.PI, false)])
        {
            fluids.Collect(0, Projection.Look(new(0, 4, -5), Yaw.Turn(yaw)) * Projection.Perspective(68, 1.8f, 0.1f, 100));
            Assert.Equal((isSeen, isSeen), (fluids.Shown.Count > 0, fluids.Shown.Exists(static surface => surface.Strips.Count > 0)));
        }
    }

    [Fact]
    public void WhatBurstsAtAWallRunsDownIt()
    {
        var splash = Break(new(2, 5, -12.7f));
        night.Run(0.5);
        var drops = splash.Get<ParticleSystem>()!.Particles.ToArray();
        Assert.True(drops.Count(static d => d.Ground.Z > 0.9f) > 20, string.Join('\n', drops.Select(static d => $"{d.Position} {d.Ground}")));
    }

    /// <summary>Each has its own surface, and beer its froth.</summary>
    [Fact]
    public void KetchupInBeerStaysKetchup()
    {
        Break(new(0, 3, 0));
        Scenes.Add(new SceneObject("ketchup", new ParticleSystem { burst = 40, rate = 0, loop = false, lies = 9, collides = true, diesOnHit = true },
            new ParticleRenderer { liquid = Liquid.Ketchup })
        { LocalPosition = new(0, 1, 0) });
        night.Run(0.7);
        var fluids = World.Current.Views.Fluids;
        fluids.Collect(0, Projection.Look(new(0, 4, -5), Quaternion.CreateFromAxisAngle(Vector3.UnitX, 0.6f)) * Projection.Perspective(68, 1.8f, 0.1f, 100));
        Assert.Equal(3, fluids.Shown.Count);
        Assert.All(fluids.Shown, static surface => Assert.Single(surface.Blobs.Select(static blob => blob.Colour.AsVector3()).Distinct()));
    }

    /// <returns>What flies out of a full pint.</returns>
    private SceneObject Break(Vector3 at)
    {
        var pint = Barware.Pint.Make(at, Quaternion.Identity);
        night.Run(0.02);
        pint.Get<objectController>()!.ExplodeActivate(null);
        night.Run(0.1);
        return Scenes.Active.Roots.First(static root => root.Name == "Splash");
    }
}
