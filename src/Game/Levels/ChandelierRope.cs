namespace LastOrders;

/// <summary>Lets the chandelier go when a thing or a body strikes it.</summary>
public sealed class ChandelierRope : Component
{
    public SceneObject? chandelierPrefab;

    /// <summary>What one sees of it; gone with the first strike.</summary>
    public LineView? rope;

    protected override void OnContactBegin(Contact contact)
    {
        if (GameGlobeData.IsGuest || !chandelierPrefab.Exists() || chandelierPrefab.Get<RigidBody>() is not { IsKinematic: true } body) return;
        var other = contact.OtherObject;
        bool isStrike = other.Layer == Layers.PropsLayer || other.Layer == Layers.EnemyRole || other.Layer == Layers.PlayerRole;
        if (!isStrike || other.Root == chandelierPrefab) return;
        body.IsKinematic = false;
        chandelierPrefab.Get<ChandelierController>()!.enableHit = true; // on its way down there are heads
        rope.OrNull()?.Points.Clear();
    }
}
