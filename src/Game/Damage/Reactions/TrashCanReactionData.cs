/*
 * Hangs a thing upside down on a patron's head and gives it back to the world when the reaction
 * ends. OnReactionStart notes the wearer, loosens the thing from hand and physics, and lets it
 * come down in an arc. A blow, the walk to the exit or the thing's explosion only clears Reacting;
 * the undoing and the cost are left to OnReactionStop, which ReactionSystem calls.
 */
namespace LastOrders;

/// <summary>
/// Something large over the head: he staggers about until a blow, the door or his fists rid him of it. It is started with the thing
/// that came over him, whose model says where a head is in it.
/// </summary>
public sealed class TrashCanReactionData : ReactionData
{
    private const int LifeLost = 20;

    public AudioClip[] hitSound = [];

    /// <summary>
    /// By patron, because one data object serves all who react this way; RootMotion is what his
    /// animator had before.
    /// </summary>
    private readonly Dictionary<EnemyBip, (objectController Can, bool RootMotion)> wearers = [];

    public override void OnReactionStart(EnemyBip _enemy, object[] args)
    {
        if (args is not [objectController can, ..] || !can.Exists())
        {
            Log.Error("Reaction", "Should receive the trash can as objectController!");
            return;
        }
        if (PropLocation.On(_enemy, PropLocation.LocationEnum.Hat) is not { } crown)
        {
            Log.Info("Reaction", "TRASHCAN ROUTINE: NO HEAD FOUND!");
            // No wearer is noted yet, so OnReactionStop will return at once and cost him nothing.
            _enemy.reactionSystem.Reacting = false;
            return;
        }
        wearers[_enemy] = (can, _enemy.animator!.RootMotion);
        _enemy.animator.RootMotion = true;
        can.EndGrab();
        Loosen(can, false);
        // Taken before Hang changes the pose: where the thing is now, as seen from the crown, for
        // ComeDown to start from.
        var (from, turn) = (crown.ToLocal(can.Object.Position), Quaternion.Conjugate(crown.Rotation) * can.Object.Rotation);
        PropLocation.Hang(can.Object, crown, can.Object.Scale, upsideDown: true);
        ComeDown(can.Object, from, turn);
        if (can.Get<ExploderObject>() is { } exploder) exploder.onExplodeHandler += () => _enemy.reactionSystem.Reacting = false;
        if (hitSound.Length > 0) SoundManager.instance.OrNull()?.playSound(hitSound[Whim.Range(0, Math.Max(hitSound.Length - 1, 1))], can.Object.Position, 1);
    }

    public override void OnReactionEnemyIsHurt(EnemyBip enemy, HitFeedback feedback)
    {
        if (feedback.hasHit) enemy.reactionSystem.Reacting = false;
    }

    public override void OnReactionEnemyStartToWalk(EnemyBip enemy, Vector3 destin, string animation)
    {
        if (enemy.State == EnemyState.GoingToBarExit) enemy.reactionSystem.Reacting = false;
    }

    public override void OnReactionStop(EnemyBip _enemy, bool naturalEnd)
    {
        // Taking the entry out lets the rest happen once, and only for a patron who really got the
        // thing on.
        if (!wearers.Remove(_enemy, out var worn)) return;
        _enemy.animator!.RootMotion = worn.RootMotion;
        // It may be gone by now, but he still pays below.
        if (worn.Can.Exists())
        {
            worn.Can.Object.SetParent(null);
            Loosen(worn.Can, true);
            worn.Can.Get<ExploderObject>()?.Explode();
        }
        _enemy.startCombat(true);
        // A life of 50 becomes 30; one of 15 would be -5 and becomes 0.
        _enemy.setLife(Math.Max(0, _enemy.life - LifeLost), false);
        GameManager.instance.OrNull()?.UpdateAggressionString();
    }

    /// <summary>From where it was, over the top.</summary>
    private static void ComeDown(SceneObject can, Vector3 from, Quaternion turn)
    {
        const float Seconds = 0.16f, Over = 0.9f;
        var (to, end) = (can.LocalPosition, can.LocalRotation);
        Tween.Value(can, 0, 1, Seconds, way =>
        {
            // The sine is 0 at both ends and 1 halfway, so at way 0.5 it is 0.9 above the middle
            // of the straight line.
            can.LocalPosition = Vector3.Lerp(from, to, way) + Vector3.UnitY * (Over * MathF.Sin(way * MathF.PI));
            // The turn is done at way 1 / 1.4, about 0.71, before the thing has settled.
            can.LocalRotation = Quaternion.Slerp(turn, end, Math.Min(1, way * 1.4f));
        });
    }

    /// <summary>On a head it is nobody's: nothing strikes it, and no hand takes it ever again.</summary>
    private static void Loosen(objectController can, bool isLoose)
    {
        foreach (var collider in can.Object.GetAllBelow<Collider>()) collider.Enabled = isLoose;
        can.Enabled = isLoose;
        if (!isLoose && can.Get<GrabbableEntity>() is { } grip) grip.Enabled = false;
        // Kinematic while worn, so that physics doesn't pull it away from the head it hangs on.
        if (can.Get<RigidBody>() is { } body) body.IsKinematic = !isLoose;
    }
}
