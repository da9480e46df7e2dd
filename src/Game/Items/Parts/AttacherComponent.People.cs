namespace LastOrders;

/// <summary>Who hangs on it, and what he can do about it.</summary>
public sealed partial class AttacherComponent
{
    private const float Reach = 3; // units, for what a friend tells of somebody who lives here

    /// <summary>Only who flies, reels or lies, and nobody who hangs somewhere already.</summary>
    public bool onlyWhoeverIsOffHisFeet, dontAttachOnAlreadyAttachedEnemies;

    /// <summary>Whoever is attached goes wherever this goes, and hands can take him; or he even hangs there like a sack.</summary>
    public bool enemyAlwaysDragging, makeEnemyRagdoll;

    /// <summary>A patron comes free when he walks off.</summary>
    public bool enemyCanBreakJointToMove = true;

    /// <summary>A patron isn't freed for getting nowhere while he hangs on it.</summary>
    public bool disableEnemyStuckCheck;

    /// <summary>A patron flies as fast as he is swung.</summary>
    public bool disableMaxVelocityOnBipedal;

    /// <summary>A patron passes through the player who holds the item.</summary>
    public bool ignoreCollisionBetweenEnemyAndPlayer;

    private EnemyBip? _lastEnemy;

    /// <summary>Who reels because of it, each until his own time is over: the next one may hang there by then.</summary>
    private readonly Dictionary<EnemyBip, Routine> dragging = [];

    /// <summary>
    /// In company a patron hangs where he lives, and where somebody holds what he hangs on. The others are told. On a hook he hangs only if he does so at the
    /// host's: another guest has merely seen him pass it.
    /// </summary>
    private bool MayHang(Bipedal whole, ItemOverlap? told)
    {
        bool isTold = told is not null;
        if (whole is not EnemyBip who) return !onlyWhoeverIsOffHisFeet || whole is { isFallDown: true, characterType: not Bipedal.CharacterType.boss };
        if (dontAttachOnAlreadyAttachedEnemies && who.IsAttached) return false;
        if (who.isNetworked && onlyWhoeverIsOffHisFeet) return told is { IsFromHost: true } && !who.IsSteady;
        if (who.isNetworked) return isTold || baseItem?.grabbableEntity?.GetCurrentEntityGrabber()?.playerBip is { isNetworked: false };
        return !(isTold && Vector3.Distance(who.GetRootPosition(), Object.Position) > Reach)
            && !(onlyWhoeverIsOffHisFeet && (who.IsSteady || GetsUp(who)));
    }

    /// <summary>Below the hook that has just let a patron go: it would have him again, each time.</summary>
    private static bool GetsUp(EnemyBip who) => who is { isFallDown: true, actingThroughPhysics: false };

    /// <summary>All of the patron, turned and moved until he hangs upright by his collar.</summary>
    private static void HangUp(EnemyBip enemy, SceneObject chest, SceneObject place)
    {
        const float Collar = 0.75f; // units from the middle of the chest
        var skeleton = enemy.animator!.Skeleton;
        enemy.character!.loadReducedStateFromFile("poses/hung.txt", enemy.GetRootPosition(), enemy.animator.Object.Rotation);
        var turn = Rotations.Facing(place.Forward) * skeleton.Rest.Rotations[skeleton[chest.Name]] * Quaternion.Conjugate(chest.Rotation);
        var (from, to) = (chest.Position + chest.Up * Collar, place.Position);
        foreach (var muscle in enemy.marionette!.Muscles)
        {
            var part = muscle.Body.Object;
            muscle.Body.Teleport(to + Vector3.Transform(part.Position - from, turn), Quaternion.Normalize(turn * part.Rotation));
            (muscle.Body.Velocity, muscle.Body.AngularVelocity) = (default, default);
        }
    }

    private void Hold(EnemyBip enemy, JointManager joint)
    {
        enemy.SetAttacherIsAttached(true);
        if (enemyAlwaysDragging) MakeDraggable(enemy, makeEnemyRagdoll);
        if (makeEnemyRagdoll) enemy.OnDragStart += joint.BreakThisJoint; // somebody takes him down
        if (disableEnemyStuckCheck) enemy.AddIgnoreEnemyStuckCheckObject(joint);
        if (disableMaxVelocityOnBipedal) enemy.SetUseCwRigidbodiesVelocityLimit(false);
        if (enemyCanBreakJointToMove) enemy.OnMoveToNextSpot += joint.BreakThisJoint;
        if (ignoreCollisionBetweenConnectedBodies) PassThrough(enemy, true);
        if (ignoreCollisionBetweenEnemyAndPlayer && baseItem!.grabbableEntity?.GetCurrentEntityGrabber()?.playerBip is { } holder)
        {
            joint.holder = holder;
            enemy.ignoreCollisionWithOtherBipedal(holder, true);
            if (!holder.isNetworked) enemy.playerHoldingID = "self"; // there he must not lag behind
        }
    }

    private void LetGo(EnemyBip enemy, JointManager joint)
    {
        enemy.SetAttacherIsAttached(false);
        enemy.OnDragStart -= joint.BreakThisJoint;
        enemy.OnMoveToNextSpot -= joint.BreakThisJoint;
        enemy.RemoveIgnoreEnemyStuckCheckObject(joint);
        if (disableMaxVelocityOnBipedal) enemy.SetUseCwRigidbodiesVelocityLimit(true);
        if (enemyAlwaysDragging) enemy.EndDrag(Object);
        if (joint.holder.OrNull() is { } holder) enemy.ignoreCollisionWithOtherBipedal(holder, false);
        if (ignoreCollisionBetweenConnectedBodies && baseItem.Exists()) PassThrough(enemy, false);
    }

    private void PassThrough(EnemyBip enemy, bool on)
    {
        foreach (var collider in baseItem!.Object.GetAllBelow<Collider>()) enemy.SetObjectIgnoreCollisionWithPuppet(collider, on);
    }

    // For whoever hung there last; content calls them when this goes on or off.

    /// <summary>The patron reels about as if somebody pulled him, and then falls.</summary>
    /// <param name="time">Seconds; 0 until somebody ends it.</param>
    public void MakeEnemyDrag(float time)
    {
        if (_lastEnemy.OrNull() is not { } enemy) return;
        MakeDraggable(enemy, falls: false);
        if (dragging.Remove(enemy, out var before)) before.Stop();
        if (time > 0) dragging[enemy] = enemy.After(time, () => enemy.EndDrag(Object));
    }

    /// <summary>Ends that. Kept for the event lists of things to come: none names it yet.</summary>
    public void DisableJointDragEnemy() => _lastEnemy.OrNull()?.EndDrag(Object);

    /// <summary>The patron falls at once, without reeling before. Kept for the event lists of things to come: none names it yet.</summary>
    public void MakeEnemyFall()
    {
        if (_lastEnemy.OrNull() is { } enemy) MakeDraggable(enemy, falls: true);
    }

    private void MakeDraggable(EnemyBip enemy, bool falls)
    {
        enemy.WakeUp();
        enemy.StartDrag(Object);
        if (falls) enemy.FallDown();
    }
}
