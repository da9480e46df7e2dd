namespace LastOrders;

public enum EnemyState { Hangingout, Combat, GoingToBarExit, LeavingLevel, Coming, ChangingSpot }
public enum EnemyRole { General, Bride, Groom, Bartender }

/// <summary>What can be fought.</summary>
public interface IEnemy
{
    Character? getCharacter();
    IKVMCController? getController();
    PlayerBip? getTargetPlayer();
    void SetTargetPlayer(PlayerBip player, bool fromHit);
    bool isInCombat();
    /// <summary>Nothing holds the body to its clips.</summary>
    bool isNoPin();
    void resetBodyVelocity();
    void setLife(float delta, bool add);
    void startHurt(HitFeedback feedback, bool reset, SceneObject? source, bool ignoreAnimChange);
}

/// <summary>A patron of the bar.</summary>
public class EnemyBip : Bipedal, IEnemy
{
    public int id;
    public EnemyRole role;
    public bool isFemale, isPuppetActive, isBucketOnHead, femaleRunningAway, firstEnabled;
    public bool _canBeAggressiveWithoutInteraction = true, _canBeSelectedToCasualDialogue = true;
    public int zoneID = -1;
    public Vector2 farHitDistance;
    public CharacterSpot? spot;
    public PlayerBip? targetPlayer, punchPlayer;
    public List<int> CasualDialogIndex = [];

    // Held by hands
    public bool isDrag;
    public int handsHolding;
    public string playerHoldingID = "";
    public GrabbableBodyController? grabbableBodyController;

    public EnemyState State { get; private set; }

    public Character? getCharacter() => character;
    public IKVMCController? getController() => controller;
    public bool isInCombat() => State == EnemyState.Combat;
    public bool isNoPin() => false;
    public void SetTargetPlayer(PlayerBip player, bool fromHit) => (targetPlayer, punchPlayer) = (player, player);
    public int level;
    public bool isInSpot() => true;
    public void TryDeactivateEnemy(SceneObject activator) { }
    public void addDragControllers(SceneObject hand) { }
    public void removeDragControllers(SceneObject hand) { }

    public PlayerBip? getTargetPlayer() => targetPlayer;
    public void SetState(EnemyState newState, bool fromEvent) => State = newState;
    public void startCombat(bool startWalk) { }
    public void ReturnToSpot() { }
    public void SetHealthToFull() { }
    public void TargetClosestPlayer() { }
    public bool checkIsInFightingArea() => true;
    public void SetMarionetteActivated(bool active, bool fromCallback) { }
    public void EndWalkToAim() { }
    public void startStandUp(int standUpId) { }
}
