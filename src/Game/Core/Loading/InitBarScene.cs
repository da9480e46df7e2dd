namespace LastOrders;

/// <summary>Tells the game which place this is and where things are in it. One in every scene that is played.</summary>
[Order(100)] // everybody else must be ready to hear that the place is
public sealed class InitBarScene : Component
{
    public GameScene currentScene;

    /// <summary>One for each player; alone, the first.</summary>
    public SceneObject[] playerInitialPositions = [];
    public SceneObject? outSidePosition;
    public SceneObject? carPosition;

    public SceneObject? thirdPersonCameraPosition;

    protected override void OnCreated() => GameGlobeData.currentScene = currentScene;

    protected override void OnStart()
    {
        Init();
        GameEventPublisher.PublishLevelInitialised();
    }

    public void Init()
    {
        if (GameGlobeData.deviceType != DeviceType.pc) FaceTheOtherWay();
        GameGlobeData.setPlayerInitialPositions(playerInitialPositions);
        // Friends begin beside one another, not in one another's face.
        if (playerInitialPositions.Length > 0) CameraRigs.SetCameraTfm(GameGlobeData.getPlayerInitialPosition(GameGlobeData.multiplayerID));
        if (carPosition.Exists()) GameGlobeData.posiceCarPosition = carPosition.Position;
        if (thirdPersonCameraPosition.Exists()) CameraRigs.RpgCamera?.Stand(thirdPersonCameraPosition.Position, thirdPersonCameraPosition.Rotation);
    }

    /// <summary>Headsets count forward from the back of the play area.</summary>
    private void FaceTheOtherWay()
    {
        foreach (var point in playerInitialPositions.Append(outSidePosition))
            if (point.Exists()) point.Rotation *= Yaw.Turn(MathF.PI);
    }
}
