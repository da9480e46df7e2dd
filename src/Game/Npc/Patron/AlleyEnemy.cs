namespace LastOrders;

/// <summary>
/// For places that one walks through: whoever has been passed comes along to his next spot, and nobody is followed farther than his own
/// stretch of the way. The next spot is the first child of a spot; the way leads towards smaller x.
/// </summary>
public sealed class AlleyEnemy : Component
{
    public EnemyBip? enemy;
    public float maxDistanceFromPlayerInFeet = 30;

    private const float feetToMeter = 0.3048f, OffTheDirectWay = 1.732f; // a fighter may go that much farther than an idler waits
    private const int EveryFrames = 10;
    private const float Patience = 10; // seconds on a way on which somebody keeps striking him; nothing can beat him there

    private const float Breath = 2; // seconds

    private const float InReach = 4; // units

    private float underWay;
    private bool wasStruck;
    private bool isAtBay; // somebody wouldn't let him go home

    private float Limit => maxDistanceFromPlayerInFeet * feetToMeter;

    protected override void OnFrame()
    {
        if (enemy is { State: EnemyState.Hangingout, isDead: false, IsInControl: false }) wasStruck = true;
        underWay = enemy?.State == EnemyState.ChangingSpot ? underWay + Time.Delta : 0;
        if (underWay > Patience && enemy is { isFallDown: true, isNetworked: false } && Vector3.Distance(enemy.GetRootPosition(), Head()) < Limit)
        {
            isAtBay = true;
            enemy.SetState(EnemyState.Combat, false); // struck again and again before he is up: from here on it counts
            GameManager.instance!.Quarrel.AddEnemyToAgressiveEnemyList(enemy);
        }
        if (Time.Frame % EveryFrames == 0) ThinkAgain();
    }

    private void ThinkAgain()
    {
        if (enemy is not { characterIsReady: true, isNetworked: false, isDead: false, IsInControl: true, spot: not null }) return;
        if (!enemy.isPuppetActive && GameManager.instance?.playerBip.OrNull() is { } near
            && Vector3.Distance(enemy.animator!.Object.Position, Head() with { Y = 0 }) < InReach)
            enemy.ActivateEnemy(near.Object.Root, near); // he may have come to stand beside the player, who would strike a sleeper
        if (enemy.State == EnemyState.Hangingout && wasStruck && !enemy.isFemale && Vector3.Distance(enemy.GetRootPosition(), Head()) < Limit * OffTheDirectWay)
            enemy.startCombat(true);
        else if (enemy.State == EnemyState.Hangingout) CheckDistanceAndGoToNextSpot();
        else if (enemy.State == EnemyState.Combat) CheckDistanceBetweenEnemyAndPlayer();
        else if (enemy is { State: EnemyState.ChangingSpot, isWalkToAim: false } && underWay > Breath) enemy.RunToNextPosition(); // something stood in his way
        else if (underWay > Patience && Vector3.Distance(enemy.GetRootPosition(), Head()) < Limit)
        {
            isAtBay = true;
            enemy.EndWalkToAim();
            enemy.startCombat(true);
        }
        wasStruck = false;
    }

    public float DistanceToPlayer() => Vector3.Distance(enemy!.spot!.Object.Position, Head()) / OffTheDirectWay;

    public void CheckDistanceAndGoToNextSpot()
    {
        if (GameManager.instance is { GameState: GameState.Fighting } && enemy!.spot!.Object.Position.X - Head().X >= Limit) MoveToNextSpot();
    }

    public void CheckDistanceBetweenEnemyAndPlayer()
    {
        if (enemy!.isAttacking) return; // a blow is finished first
        // or he would turn back and be fresh again, for ever
        if ((isAtBay ? Vector3.Distance(enemy.GetRootPosition(), Head()) : DistanceToPlayer()) < Limit) return;
        isAtBay = false;
        enemy.ReturnToSpot();
    }

    /// <summary>He goes to the next place on his way, and is calm again when he gets there.</summary>
    public void MoveToNextSpot()
    {
        if (NextSpot is not { } next || TeleportToNextSpot()) return;
        enemy!.WakeUp();
        TakeOver(next);
        enemy.ReturnToSpot();
    }

    /// <summary>Where nobody sees him go nor come, he needn't run past anybody.</summary>
    public bool TeleportToNextSpot()
    {
        if (NextSpot is not { } next || GameGlobeData.isNetwork || !enemy!.IsUndisturbed
            || Sight.IsInView(enemy.animator!.Bone("torso").Position) || Sight.IsInView(next.Object.Position + Vector3.UnitY * Chest)) return false;
        TakeOver(next);
        enemy.WakeUp();
        enemy.setRootPosition(next.Object.Position, next.Object.Rotation);
        enemy.startHangingout();
        return true;
    }

    private const float Chest = 3.7f; // units above the floor

    private CharacterSpot? NextSpot => enemy!.spot!.Object.Children.FirstOrDefault()?.Get<CharacterSpot>();

    private void TakeOver(CharacterSpot next)
    {
        next.owner = enemy;
        enemy!.spot = next;
        enemy.SetOriginalTransform(next.Object.Position, next.Object.Rotation, PositionOnGround.snapTo);
    }

    private Vector3 Head()
    {
        var player = enemy!.targetPlayer.OrNull() ?? PlayerBip.Local;
        return player?.getPlayerHeadPosition() ?? enemy.spot!.Object.Position;
    }
}
