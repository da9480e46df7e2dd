namespace LastOrders;

/// <summary>
/// Something large that came over a patron's head and stays on him for a while. It is started with the thing, whose model says where a head is
/// in it. On him it is nobody's: nothing strikes it, and no hand takes it.
/// </summary>
public abstract class OverTheHeadReactionData : ReactionData
{
    public AudioClip[] hitSound = [];

    private readonly Dictionary<EnemyBip, (objectController Thing, bool RootMotion)> wearers = [];

    /// <summary>Afterwards hands may take it as before.</summary>
    protected virtual bool IsReusable => false;

    public override void OnReactionStart(EnemyBip _enemy, object[] args)
    {
        if (args is not [objectController thing, ..] || !thing.Exists())
        {
            Log.Error("Reaction", "Should receive the trash can as objectController!");
            return;
        }
        if (PlaceOn(_enemy) is not { } place)
        {
            Log.Info("Reaction", "TRASHCAN ROUTINE: NO HEAD FOUND!");
            _enemy.reactionSystem.Reacting = false;
            return;
        }
        wearers[_enemy] = (thing, _enemy.animator!.RootMotion);
        _enemy.animator.RootMotion = true;
        PutOn(thing, place);
        if (thing.Get<ExploderObject>() is { } exploder) exploder.onExplodeHandler += () => _enemy.reactionSystem.Reacting = false;
    }

    /// <summary>It is seen and heard to come down over the patron, and leaves the hand that held it.</summary>
    public void PutOn(objectController thing, SceneObject place)
    {
        thing.EndGrab();
        Loosen(thing, false);
        var (from, turn) = (place.ToLocal(thing.Object.Position), Quaternion.Conjugate(place.Rotation) * thing.Object.Rotation);
        Hang(thing.Object, place);
        ComeDown(thing.Object, from, turn);
        if (hitSound.Length > 0) SoundManager.instance.OrNull()?.playSound(hitSound[Whim.Range(0, Math.Max(hitSound.Length - 1, 1))], thing.Object.Position, 1);
    }

    public override void OnReactionStop(EnemyBip _enemy, bool naturalEnd)
    {
        if (!wearers.Remove(_enemy, out var worn)) return;
        _enemy.animator!.RootMotion = worn.RootMotion;
        if (worn.Thing.Exists())
        {
            ThingDeeds.SendBipedalPropPickOff(_enemy, worn.Thing);
            TakeOff(_enemy, worn.Thing);
        }
        CameOff(_enemy);
    }

    public abstract SceneObject? PlaceOn(EnemyBip wearer);
    protected abstract void Hang(SceneObject thing, SceneObject place);
    protected abstract void CameOff(EnemyBip wearer);

    public void TakeOff(EnemyBip wearer, objectController thing)
    {
        thing.Object.SetParent(null);
        var shell = thing.Object.GetAllBelow<Collider>(inactive: true).ToArray();
        Parting.LetPass(wearer, shell, true);   // or it would strike the head that it leaves
        Loosen(thing, true);
        thing.enableHit = false;                // nobody has thrown it
        thing.Run(Parting.MeetAgain(wearer, shell));
        thing.Burst();
    }

    /// <summary>From where it was, over the top.</summary>
    private static void ComeDown(SceneObject thing, Vector3 from, Quaternion turn)
    {
        const float Seconds = 0.16f, Over = 0.9f;
        var (to, end) = (thing.LocalPosition, thing.LocalRotation);
        Tween.Value(thing, 0, 1, Seconds, way =>
        {
            thing.LocalPosition = Vector3.Lerp(from, to, way) + Vector3.UnitY * (Over * MathF.Sin(way * MathF.PI));
            thing.LocalRotation = Quaternion.Slerp(turn, end, Math.Min(1, way * 1.4f));
        });
    }

    private void Loosen(objectController thing, bool isLoose)
    {
        foreach (var collider in thing.Object.GetAllBelow<Collider>(inactive: true)) collider.Enabled = isLoose;
        thing.Enabled = isLoose;
        if ((!isLoose || IsReusable) && thing.Get<GrabbableEntity>() is { } grip) grip.Enabled = isLoose;
        if (thing.Get<RigidBody>() is { } body) body.IsKinematic = !isLoose;
    }
}

/// <summary>The patron staggers about blindly until a blow, the door or his fists rid him of it. It costs him.</summary>
public sealed class TrashCanReactionData : OverTheHeadReactionData
{
    private const int LifeLost = 20;

    /// <summary>While it is on the patron nobody waits for him.</summary>
    public override void OnReactionStart(EnemyBip _enemy, object[] args)
    {
        base.OnReactionStart(_enemy, args);
        _enemy.isBucketOnHead = _enemy.reactionSystem.Reacting;
    }

    public override void OnReactionEnemyIsHurt(EnemyBip enemy, HitFeedback feedback)
    {
        if (feedback.hasHit) enemy.reactionSystem.Reacting = false;
    }

    public override void OnReactionEnemyStartToWalk(EnemyBip enemy, Vector3 destin, string animation)
    {
        if (enemy.State == EnemyState.GoingToBarExit) enemy.reactionSystem.Reacting = false;
    }

    public override SceneObject? PlaceOn(EnemyBip wearer) => PropLocation.On(wearer, PropLocation.LocationEnum.Hat);
    protected override void Hang(SceneObject thing, SceneObject place) => PropLocation.Hang(thing, place, thing.Scale, upsideDown: true);

    protected override void CameOff(EnemyBip wearer)
    {
        wearer.isBucketOnHead = false;
        wearer.startCombat(true);
        wearer.setLife(Math.Max(0, wearer.life - LifeLost), false);
        GameManager.instance.OrNull()?.Quarrel.UpdateAggressionString();
    }
}

/// <summary>Round the patron's chest, and his arms are in it: whoever takes hold of him drags him along. It costs nothing.</summary>
public sealed class LifebuoyReactionData : OverTheHeadReactionData
{
    protected override bool IsReusable => true;

    public override void OnReactionStart(EnemyBip _enemy, object[] args)
    {
        base.OnReactionStart(_enemy, args);
        _enemy.enableDrag();
    }

    public override SceneObject? PlaceOn(EnemyBip wearer) => wearer.animator?.Bone("torso");

    protected override void Hang(SceneObject thing, SceneObject place)
    {
        place.Add(thing, keepWorldPose: true);
        var middle = thing.Child("marker.wear")?.LocalPosition ?? default;
        (thing.LocalRotation, thing.LocalPosition) = (Quaternion.Identity, new Vector3(0, 0.45f, 0.08f) - middle * thing.LocalScale);
    }

    protected override void CameOff(EnemyBip wearer) => wearer.disenableDrag();
}
