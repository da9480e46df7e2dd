namespace LastOrders;

/// <summary>Goes off instead of falling to pieces: fire, smoke, light, and a mark on the floor.</summary>
public class Explosive : objectController
{
    private const float ToTheGround = 2, Scorched = 3;

    public Template? bang;

    protected override void Init()
    {
        base.Init();
        if (!Object.Has<ExploderObject>()) Object.Add(new ExploderObject());
        Get<ExploderObject>()!.onExplodeHandler += ShowBang;
    }

    private void ShowBang()
    {
        bang?.Make(Object.Position, Quaternion.Identity);
        if (Physics.Ray(Object.Position + Vector3.UnitY * 0.1f, -Vector3.UnitY, ToTheGround, out var ground, Layers.Mask(Layers.Scene)))
            Decals.Add(DecalShape.Scorch, ground.Point, ground.Normal, Scorched, new(0.03f, 0.025f, 0.02f, 0.85f), 90);
    }
}
