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

    /// <summary>Whom the local player is.</summary>
    public Template Chosen => characters[GameGlobeData.currentPlayerCharacterID].characterPrefab;

    static PlayerCharacterSelection() => World.Renews(typeof(PlayerCharacterSelection));

    protected override void OnCreated() => instance = this;

    public void InitCharacters()
    {
        if (GameManager.instance.OrNull() is not { } level) return;
        if (characters.Count > 0 && level.characterController.OrNull() is { } rig)
        {
            var start = GameGlobeData.getPlayerInitialPosition(GameGlobeData.multiplayerID);
            Possess(level, rig, AddPuppetPlayer(characters[GameGlobeData.currentPlayerCharacterID], start.Position, start.Rotation));
            rig.ResetLimberTimer();
            if (GameGlobeData.isNetwork) AnalyticsManager.Instance.OrNull()?.SendMeetingEvent();
        }
        level.LoadAllActionData();
    }

    /// <summary>Makes a body and the five points that it follows. Played together, every peer gets a copy of them.</summary>
    public PlayerBip AddPuppetPlayer(PlayerCharacter character, Vector3 position, Quaternion rotation)
    {
        var level = GameManager.instance!;
        var rig = level.characterController!;
        var shared = Conduit.IsRunning ? Conduit.Instantiate(ConduitPrefabs.Player_Network_Loader, position, rotation) : null;
        var body = character.characterPrefab.Make(position, rotation, shared).GetBelow<PlayerBip>(inactive: true)!;
        body.setLife(100, false);
        level.AddPlayerToList(body, -1);
        foreach (var enemy in level.currentAliveEnemies)
            if (enemy.Exists() && enemy.State == EnemyState.Combat) enemy.SetTargetPlayer(body, false);

        PlayerControllerNetwork Point(Template template, ushort number)
        {
            var made = shared is null ? template.Make(position, rotation) : Conduit.Instantiate(number, position, rotation);
            var point = made.Get<PlayerControllerNetwork>()!;
            point.SetOwnerPlayer(body);
            return point;
        }
        rig.headPoint = body.playerHeadController = Point(character.headPrefab, ConduitPrefabs.HeadController);
        rig.handLeftPoint = body.playerLeftHandController = Point(character.lHandPrefab, ConduitPrefabs.LeftHandController);
        rig.handRightPoint = body.playerRightHandController = Point(character.rHandPrefab, ConduitPrefabs.RightHandController);
        rig.footLeftPoint = body.playerLeftFootController = Point(character.lFootPrefab, ConduitPrefabs.LeftFootController);
        rig.footRightPoint = body.playerRightFootController = Point(character.rFootPrefab, ConduitPrefabs.RightFootController);
        shared?.Get<PlayerNetwork>()!.Speak(body, character.id);
        return body;
    }

    /// <param name="fromPhone">Whoever has chosen there goes on there.</param>
    public void switchPlayerCharacter(int id, bool fromPhone = false) => Run(Switch(id, fromPhone));

    private IEnumerator<Wait> Switch(int id, bool fromPhone)
    {
        if (GameManager.instance.OrNull() is not { characterController: { } rig } level || id < 0 || id >= characters.Count) yield break;
        level.Pause.SetGamePause(Object, true);
        CameraRigs.instance.OrNull()?.fadeOverlayTo(new Vector4(0, 0, 0, 1), 1, true, 2);
        Interlude.Say(characters[id].characterPrefab.Name);
        yield return Wait.Seconds(1);
        bool isFloored = level.playerBip is { isFallDown: true }; // among friends the fight goes on meanwhile, and a new body would stand
        if (id != GameGlobeData.currentPlayerCharacterID && !isFloored)
        {
            GameGlobeData.currentPlayerCharacterID = id;
            CharacterSpawnManager.instance.OrNull()?.SendHome(characters[id].characterPrefab.Name); // or he would meet himself
            BaseWearable[] worn = level.playerBip.OrNull() is { } before ? [.. BaseWearable.Of(before)] : [];
            level.playerBip.OrNull()?.LeaveEverything();
            level.RemovePlayerCharacter(level.playerBip, -1);
            var area = CameraRigs.trackingBase!;
            Possess(level, rig, AddPuppetPlayer(characters[id], area.Position with { Y = GameGlobeData.planeLevel }, area.Rotation));
            yield return Wait.Seconds(0.2f);
            playerBip!.initCharacter(level.getActionsData(0)!);
            foreach (var thing in worn) if (thing.Exists()) thing.PutOn(playerBip); // above all the helmet that saves a newcomer
            rig.ResetLimberTimer();
            yield return Wait.Seconds(2);
        }
        level.Pause.SetGamePause(Object, false);
        if (!fromPhone) yield break;
        playerBip.OrNull()?.OpenCellphone(true, true);
        if (playerBip is { isPhoneVisible: true, phoneMenu: { } phone }) phone.SwitchMenu(PhoneMenuType.Avatar);
    }

    private void Possess(GameManager level, VRCharacterController rig, PlayerBip body)
    {
        playerBip = level.playerBip = body;
        rig.PossessCharacter(body);
    }
}
