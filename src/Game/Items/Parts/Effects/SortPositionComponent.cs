namespace LastOrders;

/// <summary>Changes places with one of a list: under which cup is it?</summary>
public sealed class SortPositionComponent : ItemComponent
{
    public SceneObject[] objPositions = [];
    public SceneObject? target;
    public bool OnlyHostAuthority = true;

    public override void ActivateComponent(bool fromNetwork)
    {
        base.ActivateComponent(fromNetwork);
        if (!(OnlyHostAuthority && IsGuest)) SortPosition();
    }

    public void SortPosition()
    {
        if (objPositions.Length == 0 || !target.Exists()) return;
        var other = Chance.Pick(objPositions);
        (other.Position, target.Position) = (target.Position, other.Position);
    }
}
