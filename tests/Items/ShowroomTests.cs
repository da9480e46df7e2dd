using LastOrders.Content;

namespace LastOrders.Tests;

public sealed class ShowroomTests
{
    [Fact]
    public void WhateverTheCatalogueHasCanBeTakenUsedDroppedAndBroken()
    {
        using var night = Night.InShowroom([.. Catalogue.All.Select(static thing => thing.Name), "Gus", "Mia", "Kai"]);
        using var silence = new Silence();
        var stand = Scenes.Find<Stand>()!;
        foreach (string name in stand.Names)
        {
            stand.Show(name);
            night.Run(0.3);
            foreach (var trick in stand.Tricks)
            {
                stand.Do(trick);
                night.Run(0.6);
                if (silence.Errors.Count > 0) Assert.Fail($"{name} {trick.Name}: {silence.Errors[0]}");
            }
            night.Run(0.5);
            if (silence.Errors.Count > 0) Assert.Fail($"{name}, afterwards: {silence.Errors[0]}");
        }
    }
}
