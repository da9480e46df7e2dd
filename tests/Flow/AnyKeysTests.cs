namespace LastOrders.Tests;

public sealed class AnyKeysTests
{
    private static readonly Key[] keys =
    [
        Key.Escape, Key.Tab, Key.Enter, Key.Q, Key.E, Key.C, Key.Space, Key.LeftControl, Key.W, Key.A, Key.S, Key.D, Key.MouseLeft, Key.MouseRight,
    ];

    /// <summary>Somebody plays, and a child hits the keys beside him: in doors, while loading, on the floor, with the menu open.</summary>
    [Theory]
    [InlineData(2)]
    [InlineData(7)]
    public void WhateverIsPressedAndWheneverTheProgramGoesOn(int seed)
    {
        using var night = Night.FromTheStart(seed);
        Scenes.KeepAcrossScenes(new SceneObject("rehearsal", new Rehearsal()));
        var child = new Random(seed);
        while (Time.RealNow < 200)
        {
            night.Run(child.NextDouble());
            night.Hold(child.NextDouble() * 0.5, keys[child.Next(keys.Length)]);
            if (Scenes.FindAll<PauseMenu>(true).Any(static menu => menu.IsOpen)) night.Tap(Key.Escape, then: 0.1);
            if (child.Next(30) > 0) continue;
            night.World.Focus(false);
            night.Run(0.3);
            night.World.Focus(true);
        }
        Assert.Equal(0, night.World.Errors);
        night.RunUntil(static () => GameManager.instance.Exists() && !GameGlobeData.isLoading, within: 10);
    }
}
