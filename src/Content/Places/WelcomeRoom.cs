namespace LastOrders.Content;

/// <summary>A small room in which a new player reads a few words before he is let loose.</summary>
public sealed class WelcomeRoom : Place
{
    public override string Name => "Setup";

    protected override void Furnish(Markers room)
    {
        SceneObject[] pages =
        [
            StartUp.Page(YOX_LanguageSystem.GetText("ID_SETUP_WELCOME", "Take your place in front of the screen.")),
            StartUp.Page(YOX_LanguageSystem.GetText("ID_SETUP_SAFETY", "It's only a game. Outside, be kind.")),
        ];
        var wall = room.One("page");
        foreach (var page in pages) Add(page).SetPose(wall.Position, wall.Rotation);
        var before = Add(new SceneObject("player") { LocalPosition = wall.Position with { Y = 0, Z = room["player"][0].Position.Z } });
        Add(new SceneObject("SetupManager", new SetupManager { pages = pages, playerPosition = before }));
    }
}
