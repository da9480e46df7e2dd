namespace LastOrders;

/// <summary>
/// Keeps one patron where a thing has him: on a seat, in the stocks, on an animal. There he is busy, and nobody draws him into the fight.
/// When it is switched off he falls out of it, and is his own man again. So it is, too, when something stronger gets hold of him, or when
/// nobody else is left who could join the fight.
/// </summary>
public sealed class NPCControllerComponent : BaseNPCItemComponent
{
    /// <summary>Where the patron's feet would be.</summary>
    public required SceneObject snapPoint;

    /// <summary>What the patron does meanwhile: one of these.</summary>
    public ReactionData[] reactionDatum = [];

    /// <summary>Seconds of a fight beside the patron that he bears.</summary>
    public float bears = float.PositiveInfinity;

    /// <summary>Whoever comes so near (units) wants to get past: he goes home, and means no harm.</summary>
    public float makesWayFor;

    /// <summary>The patron is put onto <see cref="snapPoint"/>; else he stays where he stands.</summary>
    public bool snapNpc = true;

    /// <summary>The patron's clips don't carry him.</summary>
    public bool disableApplyRootMotionOnActivated;

    /// <summary>Let go, the patron falls; or he walks away as if nothing had been, and joins in.</summary>
    public bool fallDownOnDeactivated = true, recoverOnDeactivated;

    /// <summary>What the patron was about ends with it.</summary>
    public bool stopReactionOnDeactivated = true;

    /// <summary>Whether others may tell the patron jokes meanwhile, and afterwards; unset, as before.</summary>
    public bool? canBeSelectedToDialogueOnActivated, canBeSelectedToDialogueOnDeactivated;

    public LayerWeight[] layerWeightOnActivated = [], layerWeightOnDeactivated = [];

    private (Vector3 Position, Quaternion Rotation, PositionOnGround Ground)? home;
    private ReactionData? pastime;
    private bool joinsIn, makesWay;
    private float alone, borne;

    private const float Patience = 14; // seconds

    protected override void OnActivateEnemyReady()
    {
        var who = EnemyBip!;
        home = (who.OriginalPosition, who.OriginalRotation, who.groundPositioning);
        if (snapNpc) who.SetOriginalTransform(snapPoint.Position, snapPoint.Rotation, PositionOnGround.Ignore); // a copy stands as high
        foreach (var layer in layerWeightOnActivated) layer.Apply(who);
        if (who.isNetworked) return;
        Hold(who, true);
        if (snapNpc) who.setRootPosition(snapPoint.Position, snapPoint.Rotation);
        if (disableApplyRootMotionOnActivated) who.animator!.RootMotion = false;
        who._canBeSelectedToCasualDialogue = canBeSelectedToDialogueOnActivated ?? who._canBeSelectedToCasualDialogue;
        if (reactionDatum.Length > 0) who.PlayReaction(pastime = Chance.Pick(reactionDatum));
    }

    protected override void OnFrame()
    {
        if (home is null || pastime is null || EnemyBip.OrNull() is not { isNetworked: false, reactionSystem: var busy } who) return;
        bool isAtIt = busy.IsReacting && busy.compareWithCurrentReaction(pastime);
        if (GameManager.instance.OrNull() is { GameState: GameState.Fighting } night)
        {
            if (night.Quarrel.agressiveEnemies.Count > 0) borne += Time.Delta; // somebody who only walks in has done nothing to him
            alone = IsLast(who, night) ? alone + Time.Delta : 0;
        }
        makesWay = isAtIt && IsInTheWay(who);
        if (!isAtIt || makesWay || alone > Patience || borne > bears) Raise(deactivationEventList[0]); // the whole thing shall know
    }

    private bool IsInTheWay(EnemyBip who)
    {
        foreach (var player in GameManager.instance!.players)
            if (player.Exists() && !player.isFallDown && who.DistanceTo(player) < makesWayFor) return true;
        return false;
    }

    /// <summary>Whoever could be called to the fight has been beaten, or is in it.</summary>
    private static bool IsLast(EnemyBip who, GameManager night)
    {
        foreach (var other in night.currentAliveEnemies)
            if (other != who && other.Exists() && other is { isDead: false, State: not EnemyState.Combat } && night.EnemyCountsScore(other)) return false;
        return true;
    }

    public override void DeactivateComponent(bool fromNetwork)
    {
        base.DeactivateComponent(fromNetwork);
        if (home is not { } place) return;
        home = null;
        if (EnemyBip.OrNull() is not { } who) return;
        (who.OriginalPosition, who.OriginalRotation, who.groundPositioning) = place;
        foreach (var layer in layerWeightOnDeactivated) layer.Apply(who);
        if (who.isNetworked) return;
        Hold(who, false);
        if (disableApplyRootMotionOnActivated) who.animator!.RootMotion = true;
        who._canBeSelectedToCasualDialogue = canBeSelectedToDialogueOnDeactivated ?? who._canBeSelectedToCasualDialogue;
        if (stopReactionOnDeactivated) who.StopReaction();
        GameManager.instance.OrNull()?.StartCombat();
        who.WakeUp();
        if (fallDownOnDeactivated)
        {
            who.SetCombatStraightForward(true);
            who.enableDrag();
            who.FallDown(); // limp, and he gets up by himself
        }
        else if (recoverOnDeactivated && makesWay) GoHome(who);
        else if (recoverOnDeactivated) Recover(who);
    }

    private static void GoHome(EnemyBip who)
    {
        if (who.agent.Exists()) who.agent.Enabled = true;
        who.StartWalkToAim(who.OriginalPosition, "Walk");
    }

    /// <summary>The patron stands on his own feet, and is cross.</summary>
    private static void Recover(EnemyBip who)
    {
        if (who.agent.Exists()) who.agent.Enabled = true;
        if (!who.isHurting && GameManager.instance.OrNull() is { } night) who.patience.Quarrel(night);
    }

    private void Hold(EnemyBip who, bool on)
    {
        foreach (var flesh in who.cwRigidBodies.Select(static limb => limb.Get<Collider>()).OfType<Collider>())
            foreach (var part in Object.GetAllBelow<Collider>()) Physics.Ignore(part, flesh, on); // it shall not push him off
        if (on) joinsIn = who._canBeAggressiveWithoutInteraction;
        (who.canFallDown, who._canBeAggressiveWithoutInteraction) = (!on, !on && joinsIn);
        who.SetCharacterSpotRepositionFallBack(!on);
        if (on) who.AddIgnoreEnemyStuckCheckObject(this);
        else who.RemoveIgnoreEnemyStuckCheckObject(this);
        if (on && who.agent.Exists()) who.agent.Enabled = false;
    }
}

/// <summary>How much of what a part of somebody's body plays by itself is seen; see <see cref="EnemyBip.SetAnimatorLayerWeight"/>.</summary>
/// <param name="duration">Seconds of the change.</param>
public sealed record LayerWeight(string layerName, float weight, float duration = 0)
{
    /// <summary>The clip that the layer plays from now on; unset, it goes on with its own.</summary>
    public string? shape { get; init; }

    public void Apply(EnemyBip who)
    {
        if (shape is not null) who.animator!.PlayOn(layerName, shape);
        if (duration <= 0) who.SetAnimatorLayerWeight(layerName, weight);
        else Tween.Value(who.animator!.Object, who.GetAnimatorLayerWeight(layerName), weight, duration, now => who.SetAnimatorLayerWeight(layerName, now));
    }
}
