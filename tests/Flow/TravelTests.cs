using System.Runtime.CompilerServices;

namespace LastOrders.Tests;

public sealed class TravelTests
{
    private const int Rest = 4 << 20; // bytes that a collection may leave behind

    [Fact]
    public void TwentyVisitsEndWhereTheyBegan()
    {
        using var night = Night.In(GameScene.MainMenu);
        long first = 0;
        for (int i = 0; i < 10; i++)
        {
            Visit(night, GameScene.ModernBar);
            Visit(night, GameScene.MainMenu);
            if (i == 1) first = GC.GetTotalMemory(forceFullCollection: true);
        }
        Assert.InRange(GC.GetTotalMemory(forceFullCollection: true), 0, first + Rest);
    }

    [Fact]
    public void AnotherBarTakesThePlaceOfTheLastOne()
    {
        using var night = Night.In(GameScene.MainMenu);
        Visit(night, GameScene.RooftopBar); // two places on, the files of whatever was played before are forgotten
        Visit(night, GameScene.MainMenu);
        Visit(night, GameScene.ModernBar);
        var (bar, patron) = (Watch("places/SP_ModernBar.glb"), Watch("cast/Otis.glb"));
        Visit(night, GameScene.MainMenu);
        Assert.True(bar.IsAlive);

        Visit(night, GameScene.RooftopBar);
        GC.Collect();
        Assert.Equal((false, false), (bar.IsAlive, patron.IsAlive));
    }

    private static void Visit(Night night, GameScene place)
    {
        string scene = SceneLoader.GetLevelName(place);
        Scenes.Load("Loading");
        Scenes.Preload(scene);
        Scenes.Load(scene);
        night.World.RunFrames(10);
    }

    [MethodImpl(MethodImplOptions.NoInlining)]
    private static WeakReference Watch(string file) => new(Model.Load(file));
}
