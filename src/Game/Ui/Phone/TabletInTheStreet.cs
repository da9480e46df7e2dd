namespace LastOrders;

/// <summary>Whoever takes it has its pages before him at once; when he is done it lies where he found it.</summary>
public sealed class TabletInTheStreet : Component
{
    /// <summary>What the left hand holds then.</summary>
    public required Func<SceneObject> inHand;

    /// <summary>Where it lies among those whom it changes, they wear their new faces as soon as it is put back.</summary>
    public bool isAmongThem;

    private int facesBefore;
    private Pose place;
    private PlayerBip? reader;

    protected override void OnStart()
    {
        place = new Pose(Object.Position, Object.Rotation);
        var grip = Get<GrabbableEntity>()!;
        grip.OnApplyGrab += () => Run(Open(grip.GetCurrentEntityGrabber()));
    }

    protected override void OnFrame()
    {
        if (reader is null || reader.OrNull() is { isPhoneVisible: true }) return;
        reader = null;
        Show(true);
        if (isAmongThem) foreach (string name in Faces.ChangedSince(facesBefore)) CharacterSpawnManager.instance.OrNull()?.ResetCharacter(name);
    }

    private IEnumerator<Wait> Open(EntityGrabber? hand)
    {
        yield return Wait.Frame;
        hand.OrNull()?.EndGrab();
        yield return Wait.Seconds(0.25f); // that hand opens, and is free to point
        if (hand.OrNull()?.playerBip is not { isNetworked: false } player) yield break;
        player.OpenCellphone(true, true);
        if (!player.isPhoneVisible) yield break;
        player.phoneMenu!.ShowTablet(inHand());
        (reader, facesBefore) = (player, Faces.Version);
        Show(false);
    }

    /// <summary>Hides the tablet on the street while the player has it in his hand, and puts it back afterwards.</summary>
    private void Show(bool isThere)
    {
        foreach (var view in Object.GetAllBelow<View>(inactive: true)) view.Enabled = isThere;
        foreach (var collider in Object.GetAllBelow<Collider>(inactive: true)) collider.Enabled = isThere;
        if (Get<RigidBody>() is not { } body) return;
        body.IsKinematic = !isThere;
        Object.SetPose(place.Position, place.Rotation);
    }
}
