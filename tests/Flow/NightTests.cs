namespace LastOrders.Tests;

public sealed class NightTests
{
    [Fact]
    public void TheProgramLeadsToTheStreetAndADoorIntoTheBar()
    {
        using var night = Night.FromTheStart();
        Assert.Equal(GameScene.MainMenu, GameGlobeData.currentScene);

        List<GameState> states = [];
        Scenes.SceneLoaded += _ => { if (GameManager.instance.Exists()) GameManager.instance.onGameChangeState += states.Add; };
        SceneLoader.LoadScene(GameScene.ModernBar, 0);
        night.RunUntil(() => states.Contains(GameState.Starting), within: 10);

        Assert.Equal([GameState.Loading, GameState.Loading, GameState.OutSide, GameState.Starting], states);
    }

    /// <summary>Everything else falls silent when one leaves.</summary>
    [Fact]
    public void ADoorCreaksToItsEnd()
    {
        using var night = Night.In(GameScene.MainMenu);
        night.Run(1);
        var door = Scenes.FindAll<BarLoader>().First(static door => door.destination == GameScene.ModernBar);
        door.LoadBar(night.Manager.playerBip);
        double heard = 0;
        for (int i = 0; i < 30; i++)
        {
            night.Run(0.1);
            if (Scenes.FindAll<AudioSource>().Any(voice => voice.IsPlaying && voice.Clip == door.loadSceneEffect)) heard += 0.1;
        }
        Assert.Equal(door.loadSceneEffect!.Seconds, heard, 0.2);
    }

    [Fact]
    public void WhoeverHasEnoughWalksBackOntoTheStreet()
    {
        using var night = Night.In(GameScene.ModernBar);
        night.RunUntil(() => night.State == GameState.Starting, within: 5);
        night.LookAt(Scenes.Find("exit")!.Position);
        night.Hold(3.5, Key.W);
        night.RunUntil(() => GameGlobeData.currentScene == GameScene.MainMenu && GameManager.instance.Exists() && !GameGlobeData.isLoading, within: 10);
    }

    /// <summary>In by the door, another go, out by the exit: whatever stays behind each time would be thirty of it in the end.</summary>
    [Fact]
    public void ThirtyVisitsLeaveNothingBehind()
    {
        using var night = Night.FromTheStart();
        Visit(night);
        Visit(night); // after the first there is something to read
        var before = Count();
        long memory = GC.GetTotalMemory(true);
        for (int visit = 0; visit < 30; visit++) Visit(night);
        Assert.Equal(before, Count());
        Assert.InRange(GC.GetTotalMemory(true), 0, memory + 3_000_000);
        Assert.Equal(0, night.World.Errors);
    }

    [Fact]
    public void AVenueThatIsNotThereLeadsBackToTheStreet()
    {
        using var night = Night.FromTheStart();
        SceneLoader.LoadScene((GameScene)77, 0);
        night.Run(6);
        Assert.Equal((GameScene.MainMenu, false), (GameGlobeData.currentScene, GameGlobeData.isLoading));
    }

    [Fact]
    public void APlaceThatCannotBeMadeLeadsBackToTheStreetToo()
    {
        using var night = Night.FromTheStart();
        night.ExpectsErrors = true;
        Scenes.Register(new SceneEntry("broken", static _ => throw new InvalidDataException("on purpose")));
        using var silence = new Silence();
        SceneLoader.LoadSinglePlayerScene("broken", 0, false);
        night.Run(10);
        Assert.Equal((GameScene.MainMenu, false), (GameGlobeData.currentScene, GameGlobeData.isLoading));
        Assert.Contains(silence.Errors, static line => line.Contains("on purpose"));
    }

    private static void Visit(Night night)
    {
        SceneLoader.LoadScene(GameScene.ModernBar, 0);
        night.RunUntil(() => GameManager.instance.OrNull()?.GameState == GameState.Starting, within: 10);
        night.Manager.RestartBar();
        night.Run(1);
        night.RunUntil(() => GameManager.instance.OrNull()?.GameState == GameState.Starting, within: 10);
        night.Manager.ReturnToMainMenu();
        night.Run(1);
        night.RunUntil(() => GameGlobeData.currentScene == GameScene.MainMenu && GameManager.instance.Exists() && !GameGlobeData.isLoading, within: 10);
        night.Run(1);
    }

    private static (int Managers, int Bosses, int Minigames, int Listeners, int Objects) Count() =>
    (
        Scenes.FindAll<GameManager>(true).Count, Scenes.FindAll<BossManager>(true).Count, Scenes.FindAll<MinigameManager>(true).Count,
        GameEventPublisher.Listeners + SceneLoader.Instance.OnLoadEvent.Count, Scenes.FindAll<Component>(true).Count
    );
}
