namespace LastOrders;

/// <summary>Where he is, where he began, and how he is put elsewhere.</summary>
public partial class Bipedal
{
    private const float HeldAfterTeleport = 0.2f; // seconds
    private const float LongestFall = 100;
    private const float StuckDistance = 2, OutOfSyncDistance = 2.5f, OutOfSyncHeight = 3;

    public PositionOnGround groundPositioning;
    public Vector3 OriginalPosition;
    public Quaternion OriginalRotation = Quaternion.Identity;

    private RayHit floorRaycast;

    /// <summary>Height of the floor below him.</summary>
    public virtual float GetFloorHeight()
    {
        if (!SettingsManager.instance.UseRaycastToFloorOnEnemies) return OriginalPosition.Y;
        var from = rootTansform.OrNull()?.Position ?? Object.Position;
        return Physics.Ray(from, -SimGlobals.upAxis, LongestFall, out floorRaycast, Layers.Mask(Layers.Scene)) ? floorRaycast.Point.Y : 0;
    }

    public void SetOriginalPosition(Vector3 position, PositionOnGround ground)
    {
        groundPositioning = ground;
        OriginalPosition = ground == PositionOnGround.snapTo ? position with { Y = GetFloorHeight() } : position;
    }

    public void SetOriginalTransform(Vector3 position, Quaternion rotation, PositionOnGround ground)
    {
        SetOriginalPosition(position, ground);
        OriginalRotation = rotation;
    }

    public void ResetRotation() => animator!.Object.Rotation = OriginalRotation;

    /// <summary>The animator goes where the hips are, on the floor.</summary>
    public void syncAnimator()
    {
        if (!snapToGround || controller is null) return;
        animator!.Object.Position = controller.root.Object.Position with { Y = GetFloorHeight() };
    }

    /// <summary>Of the hips.</summary>
    public Vector3 GetRootPosition() => character?.rootCRB?.Object.Position ?? Object.Root.Position;
    public SceneObject? getRootTransform() => character?.rootCRB?.Object;

    /// <summary>Puts him elsewhere, upright and at rest.</summary>
    public void setRootPosition(Vector3 position, Quaternion rotation)
    {
        Object.Root.SetPose(position, rotation);
        if (animator.Exists())
        {
            (animator.Object.LocalPosition, animator.Object.LocalRotation) = (default, Quaternion.Identity);
            if (agent is { IsRunning: true }) agent.Warp(animator.Object.Position);
        }
        if (character is null) return;
        foreach (var segment in character.arbs)
        {
            segment.body!.Velocity = segment.body.AngularVelocity = default;
            segment.body.IsKinematic = true;
            (segment.Object.LocalPosition, segment.Object.LocalRotation) = (segment.initialLocalPos, segment.initialLocalRot);
        }
        marionette!.Rebuild();
        After(HeldAfterTeleport, LetBodiesGo);
        if (!characterIsReady) return;
        setRBStateFromEngine();
        controller!.updateDAndV();
        controller.desiredHeading = character.getHeading();
    }

    private void LetBodiesGo() => setKinematic(marionette is not { Mode: MarionetteMode.Active });

    // The walking picture and the physical body belong together; caught on furniture, they part.

    private Vector3 FromAgentToHips => marionette!.Muscles[0].Body.Object.Position - (agent.OrNull()?.Object ?? animator!.Object).Position;

    public float HorizontalPuppetToColliderDistance() => (FromAgentToHips with { Y = 0 }).Length();
    public float VerticalPuppetToColliderDistance() => MathF.Abs(FromAgentToHips.Y);
    public float PuppetToColliderDistance() => FromAgentToHips.Length();
    public bool isCharacterUnderground() => character?.rootCRB is { } hips && hips.Object.Position.Y < 0;
    public bool IsPuppetStuck() => character?.rootCRB is not null && HorizontalPuppetToColliderDistance() > StuckDistance;

    public bool IsMarionetteOutOfSync() => character?.rootCRB is not null && (isCharacterUnderground()
        || HorizontalPuppetToColliderDistance() > OutOfSyncDistance || VerticalPuppetToColliderDistance() > OutOfSyncHeight);
}
