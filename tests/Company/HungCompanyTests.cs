namespace LastOrders.Tests;

/// <summary>Who hangs somewhere hangs there for everybody.</summary>
public sealed class HungCompanyTests
{
    [Fact]
    public void WhoeverHangsOnTheCoatHookHangsAtTheSamePlaceOnBothScreens()
    {
        using var table = Table.Of(2, Wire.Bad());
        table.Run(2);
        int who = table[0].Ask(Throw);
        table.RunUntil(() => table[0].Ask(() => Of(who).IsAttached) && table[1].Ask(() => Of(who).IsAttached), within: 2);
        table.Run(1.5);
        for (int i = 0; i < 4; i++)
        {
            table.Run(0.5);
            var (here, there) = (table[0].Ask(() => Chest(who)), table[1].Ask(() => Chest(who)));
            Assert.InRange(Vector3.Distance(here, there), 0, 0.2f);
        }
        table.RunUntil(() => table[0].Ask(() => IsDown(who)) && table[1].Ask(() => IsDown(who)), within: 9);
    }

    /// <summary>A guest may see him fly past the hook when he has long fallen before it at the host's.</summary>
    [Fact]
    public void OnAGuestsWordNobodyHangsThereForTheOthers()
    {
        using var table = Table.Of(3);
        table.Run(2);
        int who = table[0].Ask(static () =>
        {
            var far = GameManager.instance!.currentAliveEnemies.MaxBy(static one => Vector3.Distance(one.GetRootPosition(), Hook.Position))!;
            Sparring.Beat(far);
            return far.id;
        });
        table.Run(1);
        table[1].Do(() => Hook.Get<ItemNetworkBehavior>()!.SendItemTriggerOverlap(new(
            Hook.Get<BaseItem>()!.componentsList.OfType<NewTriggerDetectionComponent>().First().localID,
            Of(who).getBodyByName("torso")!.Object, Enter: true, default, Quaternion.Identity, default, Quaternion.Identity)));
        table.Run(0.5);
        Assert.All(table.Seats, seat => Assert.False(seat.Ask(() => Of(who).IsAttached)));
    }

    private static SceneObject Hook => Scenes.Find("CoatHook")!;

    /// <summary>By the host, against the hook on the wall.</summary>
    private static int Throw()
    {
        var hook = Hook.Child("marker.hook")!;
        var guest = Sparring.Stand(GameManager.instance!.currentAliveEnemies[0], hook.Position with { Y = 0 } + hook.Forward * 1.4f);
        Sparring.Beat(guest);
        foreach (var muscle in guest.marionette!.Muscles) muscle.Body.Velocity = hook.Forward * -5 + Vector3.UnitY * 7;
        return guest.id;
    }

    private static EnemyBip Of(int who) => GameManager.instance!.getEnemyWithID(who)!;
    private static bool IsDown(int who) => !Of(who).IsAttached && Chest(who).Y < 3;
    private static Vector3 Chest(int who) => Of(who).getBodyByName("torso")!.Object.Position;
}
