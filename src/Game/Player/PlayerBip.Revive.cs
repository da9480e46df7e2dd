namespace LastOrders;

/// <summary>Getting up again: only others can drag a knocked-out player to his feet, and must hold him there for a while.</summary>
public partial class PlayerBip
{
    private const float LostWithin = 2, StandsWithin = 5; // of the walkable floor
    private const float OnATable = 1.5f, WidestTable = 4;  // units that the player's hips are above the floor then; from the middle of it to where one walks

    /// <summary>Each time it takes longer.</summary>
    public int timesPickedUpAfterFall;

    /// <summary>Other players' hands that drag this body.</summary>
    public readonly List<PlayerControllerNetwork> dragControllers = [];

    private const float LongestWay = 3.5f; // seconds of pulling: whatever holds the player, then he stands
    private float endFallDownTimer, pulledFor;
    private float standUpFootAllowance = 1;

    private float HoldTime => timesPickedUpAfterFall switch { 0 => 1.5f, 1 => 2.5f, _ => 4.5f };

    public void addDragControllers(PlayerControllerNetwork hand)
    {
        if (!dragControllers.Contains(hand)) dragControllers.Add(hand);
    }

    public void removeDragControllers(PlayerControllerNetwork hand) => dragControllers.Remove(hand);
    public void endAllDrags() => dragControllers.Clear();

    /// <summary>A copy's arm mustn't catch on his own chest while he is pulled up, as it doesn't where he plays: else it never gets to that hand.</summary>
    internal void SlipFree(PlayerControllerNetwork hand, bool isPulled)
    {
        if (isPulled) addDragControllers(hand);
        else removeDragControllers(hand);
        if (marionette.Exists()) marionette.InternalCollisions = !dragControllers.Exists(static other => other.Exists());
    }

    /// <summary>Lets go of any player whom this one drags; that takes two.</summary>
    public void stopDrags()
    {
        if (isNetworked) return;
        playerLeftHandController.OrNull()?.endDrag();
        playerRightHandController.OrNull()?.endDrag();
    }

    public override void setIsDragging(bool drag)
    {
        if (!isFallDown) return;
        if (drag)
        {
            isDragging = true;
            startStand(true);
            if (marionette.Exists()) marionette.PinWeight = 0;
        }
        else if (dragControllers.Count == 0)
        {
            isDragging = false;
            base.startFallDown("Sink", true, BipedalActions.fall_down); // and stays limp: held by his clip, he would stand
        }
    }

    private void CheckRevive()
    {
        if (!isDragging)
        {
            pulledFor = 0;
            IsPlayerInNavmesh();
            return;
        }
        syncAnimator();
        standUpFootAllowance = 0.5f;
        pulledFor += Time.Delta;
        bool isUp = IsStandingUp() || pulledFor > LongestWay;
        if (!isUp || dragControllers.Count == 0 || GameManager.instance.OrNull()?.GameState == GameState.GameEnd) return;
        endFallDownTimer += Time.Delta;
        if (endFallDownTimer <= HoldTime) return;
        isDragging = false;
        EndFallDown();
        GameManager.instance.OrNull()?.sendPlayerEndFalldown(this);
    }

    /// <summary>Upright, with the head above the hips and at least one foot on the floor.</summary>
    public bool IsStandingUp()
    {
        if (controller is not { fallDownAngle: < 45 } || controller.head.OrNull()?.Object is not { } head) return false;
        if (head.Position.Y <= (heightController.OrNull()?.scale ?? 0) || GetRootPosition().Y >= head.Position.Y) return false;
        return MathF.Abs(FootHeight("lFoot")) < standUpFootAllowance || MathF.Abs(FootHeight("rFoot")) < standUpFootAllowance;
    }

    /// <summary>A body that has left the place comes back where the night began.</summary>
    public bool IsPlayerInNavmesh()
    {
        var hips = GetRootPosition();
        float within = hips.Y > GameGlobeData.planeLevel + OnATable ? WidestTable : LostWithin;
        if (NavMesh.Nearest(hips with { Y = GameGlobeData.planeLevel }, within, out _, NavMesh.Walkable)) return true;
        if (GameGlobeData.playerInitialPositions.Length > 0 && GameGlobeData.getPlayerInitialPosition(GameGlobeData.multiplayerID) is var start)
            setRootPosition(start.Position, start.Rotation);
        return false;
    }

    public void EndFallDown()
    {
        if (!isFallDown) return;
        isFallDown = false;
        var helper = dragControllers.Find(static hand => hand.Exists() && hand.OwnerPlayer.Exists())?.OwnerPlayer;
        endAllDrags();
        OnPlayerRevive?.Invoke();
        if (!isNetworked) AnalyticsManager.Instance.OrNull()?.SendLevelProgressionEvent(LevelEventType.PlayerRevive);
        timesPickedUpAfterFall++;
        skin.OrNull()?.SetEyesShut(false);
        standUpFootAllowance = 1;
        if (isNetworked) ShowHead(true);
        else HideHead(false);
        StandAgain();
        SetGrabbersActive(true);
        resetBloodEffect(true);
        After(2, () => enableHurt = true);

        if (GameManager.instance.OrNull() is not { } level) return;
        level.RadioPlayer.OrNull()?.PlayOn();
        level.KnockOut.ResumeFighting();
        level.KnockOut.resetKOCountdown();
        DiscoveryManager.DiscoveryFound(DiscoveryID.Toughz, sendNetwork: !isNetworked, whose: this);
        if (isNetworked) return;
        if (level.GameState != GameState.GameEnd) NotificationsManager.instance.OrNull()?.CallNotification(NotificationTitle.PICKUP); // then nobody helped him
        if (!CameraRigs.trackingBase.Exists()) return;
        if (helper is not null && PlaceBefore(helper) is { } place)
            level.transferPlayerPosition(place, Yaw.Turn(Yaw.Of(helper.getPlayerHeadPosition() - place)), false);
        else if (NavMesh.Nearest(GetRootPosition(), StandsWithin, out var floor, NavMesh.Walkable))
            level.transferPlayerPosition(floor, CameraRigs.trackingBase.Rotation, false);
    }

    /// <summary>A good step from whoever has pulled him up, where he was pulled to, or as little beside it as the room allows.</summary>
    internal Vector3? PlaceBefore(PlayerBip helper)
    {
        const float Step = 3.4f, Beside = 0.4f; // units
        var feet = helper.getPlayerHeadPosition() with { Y = GameGlobeData.planeLevel };
        var ahead = MathLib.Direction((helper.playerHeadController.OrNull()?.Object.Forward ?? GetRootPosition() - feet) with { Y = 0 });
        if (ahead == default) return null;
        foreach (float turn in (ReadOnlySpan<float>)[0, 20, -20, 40, -40, 60, -60, 90, -90])
        {
            var place = feet + Vector3.Transform(ahead, Yaw.Turn(float.DegreesToRadians(turn))) * Step;
            if (NavMesh.Nearest(place, Beside, out var free, NavMesh.Walkable) && !NavMesh.Ray(feet, free, out _, radius: 0.1f)) return free;
        }
        return null;
    }

    private void StandAgain()
    {
        startStand(true);
        Yield();
        if (marionette.Exists())
        {
            marionette.AngularLimits = marionette.InternalCollisions = false;
            marionette.PinWeight = marionette.MappingWeight = marionette.MuscleWeight = 1;
            foreach (char side in "lr") SetStrengthOfArm(marionette, side, 1, 1);
            marionette.Mode = MarionetteMode.Active; // on copies, too: a kinematic fist would push with infinite weight
            if (!isNetworked) marionette.Rebuild(); // at once: on the way there his own shirt would be before his eyes
        }
        if (iKAfterPhysics.Exists()) iKAfterPhysics.Enabled = true;
        if (!controlIK.Exists()) return;
        controlIK.FootDistance = originalIKFootDistance;
        controlIK.Enabled = true;
        controlIK.PositionWeight = 1;
        controlIK.Reset(); // the feet are no longer where he was struck
    }

    /// <summary>While he stands: or he would kick about whoever lies before him.</summary>
    internal void Yield()
    {
        foreach (var part in yielding) part.IsTrigger = true;
    }

    private float FootHeight(string segment) => (getBodyByName(segment)?.Object.Position.Y ?? float.MaxValue) - GameGlobeData.planeLevel;
}
