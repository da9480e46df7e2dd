namespace LastOrders.Content;

/// <summary>The street at night. Every lit door is a bar; the boarded-up ones aren't there yet.</summary>
public sealed class MainMenu : Venue
{
    public override string Name => "SP_MainMenu";
    protected override GameScene Scene => GameScene.MainMenu;

    protected override void Furnish(Markers street)
    {
        base.Furnish(street);
        Add(street.Area("entrance.ModernBar", new BarLoader { destination = GameScene.ModernBar, loadSceneEffect = Sounds.DoorCreak }));
        Add(new SceneObject("GameFinishCheck", new GameFinishCheck()));
    }
}
