namespace LastOrders;

/// <summary>
/// Keeps one patron where a thing has him: on a seat, in the stocks, on an animal. There he is busy, and nobody draws him into the fight.
/// When it is switched off he falls out of it, and is his own man again. So it is, too, when something stronger gets hold of him, or when
/// everybody else has been beaten.
/// </summary>
public sealed class NPCControllerComponent : BaseNPCItemComponent
{
    /// <summary>Where his feet would be.</summary>
    public required SceneObject snapPoint;

    /// <summary>What he does meanwhile: one of these.</summary>
    public ReactionData[] reactionDatum = [];

    /// <summary>Seconds of a fight beside him that he bears.</summary>
    public float bears = float.PositiveInfinity;

    private (Vector3 Position, Quaternion Rotation, PositionOnGround Ground)? home;
    private ReactionData? pastime;
    private bool joinsIn;
    private float alone, borne;

    private const float Patience = 20; // seconds

    protected override void OnActivateEnemyReady()
    {
        var who = EnemyBip!;
        home = (who.OriginalPosition, who.OriginalRotation, who.groundPositioning);
        who.SetOriginalTransform(snapPoint.Position, snapPoint.Rotation, PositionOnGround.Ignore); // a copy stands as high
        if (who.isNetworked) return;
        Hold(who, true);
        who.setRootPosition(snapPoint.Position, snapPoint.Rotation);
        if (reactionDatum.Length > 0) who.PlayReaction(pastime = Chance.Pick(reactionDatum));
    }

    protected override void OnFrame()
    {
        if (home is null || pastime is null || EnemyBip.OrNull() is not { isNetworked: false, reactionSystem: var busy } who) return;
        bool isAtIt = busy.IsReacting && busy.compareWithCurrentReaction(pastime);
        if (GameManager.instance.OrNull() is { GameState: GameState.Fighting } night)
        {
            borne += Time.Delta;
            alone = IsLast(who, night) ? alone + Time.Delta : 0;
        }
        if (!isAtIt || alone > Patience || borne > bears) Raise(deactivationEventList[0]); // the whole thing shall know
    }

    private static bool IsLast(EnemyBip who, GameManager night) =>
        night.currentAliveEnemies.TrueForAll(other => other == who || !other.Exists() || other.isDead || !night.EnemyCountsScore(other));

    public override void DeactivateComponent(bool fromNetwork)
    {
        base.DeactivateComponent(fromNetwork);
        if (home is not { } place) return;
        home = null;
        if (EnemyBip.OrNull() is not { } who) return;
        (who.OriginalPosition, who.OriginalRotation, who.groundPositioning) = place;
        if (who.isNetworked) return;
        Hold(who, false);
        who.StopReaction();
        GameManager.instance.OrNull()?.StartCombat();
        who.SetMarionetteActivated(true, false);
        who.startFallDown("Idle", true, BipedalActions.fall_down); // limp, and he gets up by himself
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
