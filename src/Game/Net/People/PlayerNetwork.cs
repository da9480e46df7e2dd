namespace LastOrders;

/// <summary>
/// A player, told to the other peers: who he is and which points belong to him. They build his body and let it reach for copies of
/// those points; where he lies, he is drawn to how he really lies.
/// </summary>
public sealed class PlayerNetwork : EntityEventListener<IPlayerObject>
{
    private const float Jump = 1;      // units in a frame: the friend was put elsewhere, so his feet don't trail behind
    private const float Room = 1.8f, GivesWay = 5; // units between two heads; units a second
    private const float Dressing = 3;  // seconds until the values of what the friend wears have arrived
    private const float Meeting = 1;   // seconds until whoever has just come has built everybody
    private const float Smallest = 0.25f, Tallest = 2.1f; // scales of a body that the height page and magic can give

    public PlayerBip? playerBip;

    /// <summary>The friend's place in the list of those whom one can be.</summary>
    public int characterId;

    private LimpPose? limp;
    private TakenHand? taken;
    private RestingArms? arms;
    private FlinchingHead? head;
    private Vector3 lastHead;

    /// <summary>For the wardrobe: somebody else wears something new.</summary>
    public event Action<CustomizationItemsType, int>? CustomizationChanged;

    /// <summary>The local player's body stands below this entity.</summary>
    public void Speak(PlayerBip body, int character)
    {
        (playerBip, characterId, body.network) = (body, character, this);
        Object.Name = PlayerCharacterSelection.instance!.characters[character].characterPrefab.Name;
        var me = state!;
        string name = GameGlobeData.playerName != "" ? GameGlobeData.playerName : PlayerCharacterSelection.instance!.characters[character].characterPrefab.Name;
        (me.nameString, me.chatID) = (name, GameGlobeData.playerID.ToString());
        (me.characterID, me.multiplayerID) = (character + 1, GameGlobeData.multiplayerID);
        (me.headController, me.leftHandController, me.rightHandController) =
            (body.playerHeadController!.entity, body.playerLeftHandController!.entity, body.playerRightHandController!.entity);
        (me.leftFootController, me.rightFootController) = (body.playerLeftFootController!.entity, body.playerRightFootController!.entity);
        body.handGesture!.Changed += TellGesture;
        MultiplayerGlobal.instance.OrNull()?.SetPlayers(GameManager.instance!.players);
        SceneLoader.Instance.SendHostEndLoadingEvent();
    }

    protected internal override void Attached()
    {
        if (!entity!.IsOwner) Run(BuildCopy());
    }

    protected internal override void Leaves() => playerBip.OrNull()?.LeaveEverything();

    protected override void OnDestroyed()
    {
        if (GameGlobeData.isGameManagerReady) GameManager.instance.OrNull()?.RemovePlayerCharacter(playerBip, characterId);
    }

    private IEnumerator<Wait> BuildCopy()
    {
        yield return Wait.Until(() => IsKnown);
        var level = GameManager.instance!;
        characterId = state!.characterID - 1;
        var tree = PlayerCharacterSelection.instance!.characters[characterId].characterPrefab.Build();
        var body = tree.GetBelow<PlayerBip>(inactive: true)!;
        (body.isNetworked, body.network) = (true, this); // before anybody in him wakes up
        ChestGrip.AddTo(body);
        if (body.skin.Exists()) body.skin.IsShown = false; // nobody sees half a friend
        Object.Add(tree);
        Object.Name = tree.Name;
        CharacterSpawnManager.instance.OrNull()?.SendHome(tree.Name);
        TakePoints(body);
        yield return Wait.Frame;
        yield return Wait.Frame;
        body.initCharacter(level.getActionsData(0)!);
        body.setLife(100, false);
        level.AddPlayerToList(body, characterId);
        body.StartPlayerTracking();
        playerBip = body;
        Object.Add(new SceneObject("name", new NameCard(body, state.nameString ?? "")));
        Object.Add(new SceneObject("phone", new FriendsPhone(body)));
        PlayerRequestHeight.Post(entity);
        yield return Wait.Seconds(0.5f); // the friend's head and hands have arrived where they are
        body.controlIK!.Enabled = true;
        body.controlIK.Reset();
        body.marionette!.Rebuild();
        body.ShowHead(true);
        if (body.skin.Exists()) body.skin.IsShown = true;
        AskWhatHeHolds(body);
        SceneLoader.Instance.SendHostEndLoadingEvent();
    }

    /// <summary>Told before the friend had hands here, it would float before him.</summary>
    private static void AskWhatHeHolds(PlayerBip body)
    {
        if (GameManager.instance.OrNull() is not { } level) return;
        foreach (var hand in new[] { body.playerLeftHandController, body.playerRightHandController })
            if (hand.Exists()) HandDeeds.SendPlayerControllerNetworkSync(hand, null, request: true);
    }

    private bool IsKnown => state!.characterID > 0 && PlayerCharacterSelection.instance.OrNull() is { } all && state.characterID <= all.characters.Count
        && PointOf(state.headController) is not null && PointOf(state.leftHandController) is not null && PointOf(state.rightHandController) is not null
        && GameManager.instance.OrNull() is { GameState: >= GameState.OutSide } level && level.getActionsData(0) is not null;

    /// <summary>Whoever names another's head and hands gets no body: it would take them from him.</summary>
    private PlayerControllerNetwork? PointOf(ConduitEntity? point) =>
        point.OrNull() is { } named && named.Owner == entity!.Owner ? named.Get<PlayerControllerNetwork>() : null;

    private const float MostNod = 0.8f; // radians: with its chin on the chest a head looks broken

    private void TakePoints(PlayerBip body)
    {
        (body.playerHeadController, body.playerLeftHandController, body.playerRightHandController) =
            (PointOf(state!.headController), PointOf(state.leftHandController), PointOf(state.rightHandController));
        (body.playerLeftFootController, body.playerRightFootController) = (PointOf(state.leftFootController), PointOf(state.rightFootController));
        body.playerHeadController!.SetOwnerPlayer(body);
        body.playerLeftHandController!.SetOwnerPlayer(body);
        body.playerRightHandController!.SetOwnerPlayer(body);
        head = new FlinchingHead(body, body.playerHeadController.Object);
        body.UpdateHeadTarget(head.Target);
        body.controlIK!.MostNod = MostNod;
        arms = new RestingArms(body);
        body.UpdateLeftHandTarget(arms.Left.Target);
        body.UpdateRightHandTarget(arms.Right.Target);
    }

    protected override void OnFrame()
    {
        if (entity is not { IsOwner: false } || playerBip.OrNull() is not { playerHeadController.Object: { } eyes } body) return;
        if (body.isFallDown)
        {
            lastHead = body.getPlayerHeadPosition(); // from there the friend goes on when he gets up
            return;
        }
        if (Vector3.Distance(eyes.Position, lastHead) > Jump)
        {
            body.controlIK!.Reset();
            body.marionette!.Rebuild();
        }
        lastHead = eyes.Position;
        head?.Advance();
        MakeRoom(lastHead);
        arms?.Advance();
        if (body.HoldsPhone && arms is not null) FriendsPhone.Hold(arms.Left.Target, arms.Right.Target, eyes);
    }

    /// <summary>Two don't fit into one place. Here the local player gives way, and on his friend's screen that one does.</summary>
    private static void MakeRoom(Vector3 friend)
    {
        if (CameraRigs.cameraTransform.OrNull() is not { } eye || GameManager.instance.OrNull() is not { playerBip.isFallDown: false } level) return;
        var away = (eye.Position - friend) with { Y = 0 };
        float missing = Room - away.Length();
        if (missing <= 0) return;
        var way = away.Length() > 0.01f ? Vector3.Normalize(away) : Vector3.UnitX * (GameGlobeData.multiplayerID % 2 * 2 - 1);
        if (level.PlayArea.IsWayFree(way)) level.PlayArea.CarryPlayerArea(way * Math.Min(missing, GivesWay * Time.Delta));
    }

    /// <summary>Who lies is a heap on every peer, but it shall lie in the same place; also while somebody pulls him up.</summary>
    protected override void OnStep()
    {
        if (entity is not { IsAttached: true } || playerBip.OrNull() is not { characterIsReady: true } body) return;
        entity.Limp = limp ??= new LimpPose(body);
        limp.IsLimp = body.isFallDown;
        if (entity.IsOwner) return;
        limp.Steer(Session.Current!.Shown(entity));
        (taken ??= new TakenHand(body, limp)).Advance();
        if (limp.HasMissedHisFall) body.FallDown();
    }

    // How tall the friend is, what he wears and what his hands show.

    public void SendPlayerHeightEvent(float scale)
    {
        if (entity is { IsOwner: true, IsAttached: true }) SendPlayerHeight.Post(entity, scale);
    }

    /// <summary>Somebody has just built his copy. The rest he hears when he has built everybody.</summary>
    public override void OnEvent(PlayerRequestHeight received)
    {
        if (!playerBip.Exists() || entity is not { IsOwner: true } || !entity.MayAsk(received.Sender)) return;
        SendPlayerHeightEvent(playerBip.Object.LocalScale.X);
        After(Meeting, () =>
        {
            if (!playerBip.Exists()) return;
            BaseWearable.TellAll();
            UpdateItemInfo();
            TellGesture(GestureHand.Left, playerBip.GetHandGesture(PlayerHand.LeftHand));
            TellGesture(GestureHand.Right, playerBip.GetHandGesture(PlayerHand.RightHand));
        });
    }

    public override void OnEvent(SendPlayerHeight received)
    {
        if (received.IsFromSelf || !playerBip.Exists() || received.scale is not (> Smallest and < Tallest)) return;
        playerBip.setPlayerScale(new Vector3(received.scale));
        playerBip.marionette!.Rebuild();
    }

    private void TellGesture(GestureHand hand, HandGestures gesture)
    {
        if (entity is not { IsOwner: true, IsAttached: true }) return;
        if (hand.HasFlag(GestureHand.Left)) HandGestureChanged.Post(entity, (int)PlayerHand.LeftHand, (int)gesture);
        if (hand.HasFlag(GestureHand.Right)) HandGestureChanged.Post(entity, (int)PlayerHand.RightHand, (int)gesture);
    }

    public override void OnEvent(HandGestureChanged received)
    {
        if (entity!.IsOwner || received.Sender != entity.Owner || !playerBip.Exists() || !Enum.IsDefined((HandGestures)received.gesture)) return;
        playerBip.SetHandGesture(received.hand == (int)PlayerHand.LeftHand ? PlayerHand.LeftHand : PlayerHand.RightHand, (HandGestures)received.gesture, false);
    }

    private void UpdateItemInfo()
    {
        foreach (var type in Enum.GetValues<CustomizationItemsType>()) ChangePlayerCustomizationItems(type, GameGlobeData.GetCurrentSelectItemID(type));
    }

    /// <summary>The value travels in the state; the event only says that it is worth a look.</summary>
    public void ChangePlayerCustomizationItems(CustomizationItemsType type, int index)
    {
        if (entity is not { IsOwner: true, IsAttached: true }) return;
        switch (type)
        {
            case CustomizationItemsType.bracelet: state!.current_bracelet = index; break;
            case CustomizationItemsType.ring: state!.current_ring = index; break;
            case CustomizationItemsType.watch: state!.current_watch = index; break;
            case CustomizationItemsType.bandage: state!.current_bandage = index; break;
            case CustomizationItemsType.tatto: state!.current_tatto = index; break;
        }
        PlayerCustomizationItemsChanged.Post(entity, (int)type, index);
    }

    public override void OnEvent(PlayerCustomizationItemsChanged received)
    {
        var type = (CustomizationItemsType)received.type;
        if (entity!.IsOwner || !playerBip.Exists() || !Enum.IsDefined(type)) return;
        After(Dressing, () => CustomizationChanged?.Invoke(type, type switch
        {
            CustomizationItemsType.bracelet => state!.current_bracelet,
            CustomizationItemsType.ring => state!.current_ring,
            CustomizationItemsType.watch => state!.current_watch,
            CustomizationItemsType.bandage => state!.current_bandage,
            CustomizationItemsType.tatto => state!.current_tatto,
            _ => -1,
        }));
    }
}
