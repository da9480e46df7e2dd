namespace LastOrders;

/// <summary>One of the people that a player can be, with the points that follow his devices.</summary>
public sealed record PlayerCharacter(int id, Template characterPrefab, Template headPrefab, Template lHandPrefab, Template rHandPrefab,
    Template lFootPrefab, Template rFootPrefab);

/// <summary>Makes the local player's body when a place starts, and another one when he wants to be somebody else.</summary>
public sealed class PlayerCharacterSelection : Component
{
    public static PlayerCharacterSelection? instance;

    /// <summary>By number.</summary>
    public IReadOnlyList<PlayerCharacter> characters = [];

    public PlayerBip? playerBip;

    static PlayerCharacterSelection() => World.Renews(typeof(PlayerCharacterSelection));

    protected override void OnCreated() => instance = this;

    public void InitCharacters()
    {
        if (GameManager.instance.OrNull() is not { } level) return;
        if (characters.Count > 0 && level.characterController.OrNull() is { } rig)
        {
            var start = GameGlobeData.getPlayerInitialPosition(0);
            Possess(level, rig, AddPuppetPlayer(characters[GameGlobeData.currentPlayerCharacterID], start.Position, start.Rotation));
            rig.ResetLimberTimer();
        }
        level.LoadAllActionData();
    }

    /// <summary>Makes a body and the five points that it follows.</summary>
    public PlayerBip AddPuppetPlayer(PlayerCharacter character, Vector3 position, Quaternion rotation)
    {
        var level = GameManager.instance!;
        var rig = level.characterController!;
        var body = character.characterPrefab.Make(position, rotation).GetBelow<PlayerBip>(inactive: true)!;
        body.setLife(100, false);
        level.AddPlayerToList(body, -1);
        foreach (var enemy in level.currentAliveEnemies)
            if (enemy.Exists() && enemy.State == EnemyState.Combat) enemy.SetTargetPlayer(body, false);

        PlayerControllerNetwork Point(Template template)
        {
            var point = template.Make(position, rotation).Get<PlayerControllerNetwork>()!;
            point.OwnerPlayer = body;
            return point;
        }
        rig.headPoint = body.playerHeadController = Point(character.headPrefab);
        rig.handLeftPoint = body.playerLeftHandController = Point(character.lHandPrefab);
        rig.handRightPoint = body.playerRightHandController = Point(character.rHandPrefab);
        rig.footLeftPoint = body.playerLeftFootController = Point(character.lFootPrefab);
        rig.footRightPoint = body.playerRightFootController = Point(character.rFootPrefab);
        body.mouth = body.playerHeadController.mouthPoint;
        return body;
    }

    public void switchPlayerCharacter(int id) => Run(Switch(id));

    private IEnumerator<Wait> Switch(int id)
    {
        if (GameManager.instance.OrNull() is not { characterController: { } rig } level || id < 0 || id >= characters.Count) yield break;
        level.SetGamePause(Object, true);
        CameraRigs.instance.OrNull()?.fadeOverlayTo(new Vector4(0, 0, 0, 1), 1, true, 2);
        yield return Wait.Seconds(1);
        if (id != GameGlobeData.currentPlayerCharacterID)
        {
            GameGlobeData.currentPlayerCharacterID = id;
            level.RemovePlayerCharacter(level.playerBip, -1);
            var area = CameraRigs.trackingBase!;
            Possess(level, rig, AddPuppetPlayer(characters[id], area.Position with { Y = GameGlobeData.planeLevel }, area.Rotation));
            yield return Wait.Seconds(0.2f);
            playerBip!.initCharacter(level.getActionsData(0)!);
            rig.ResetLimberTimer();
            yield return Wait.Seconds(2);
        }
        level.SetGamePause(Object, false);
    }

    private void Possess(GameManager level, VRCharacterController rig, PlayerBip body)
    {
        playerBip = level.playerBip = body;
        rig.PossessCharacter(body);
    }
}
