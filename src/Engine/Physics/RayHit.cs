namespace LastOrders.Engine;

public readonly record struct RayHit(Collider Collider, Vector3 Point, Vector3 Normal, float Distance)
{
    public RigidBody? Body => Collider.Body;
    public SceneObject Object => Body?.Object ?? Collider.Object;
}
