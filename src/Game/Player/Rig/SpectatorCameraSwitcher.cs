namespace LastOrders;

/// <summary>While the player is in this area, he is seen from a place that suits it.</summary>
public sealed class SpectatorCameraSwitcher : Component
{
    public SceneObject? cameraPosition;

    protected override void OnTriggerEnter(Collider other)
    {
        if (!other.Object.Tag.Contains("playerTrunk") || other.Object.GetAbove<PlayerBip>() is not { isNetworked: false } || !cameraPosition.Exists()) return;
        CameraRigs.RpgCamera?.Stand(cameraPosition.Position, cameraPosition.Rotation);
    }
}
