namespace LastOrders;

public enum EnemyState { Hangingout, Combat, GoingToBarExit, LeavingLevel, Coming, ChangingSpot }
public enum EnemyRole { General, Bride, Groom, Bartender }

/// <summary>What can be fought.</summary>
public interface IEnemy
{
    PlayerBip? getTargetPlayer();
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

    public EnemyState State { get; private set; }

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
