namespace LastOrders;

/// <summary>
/// Cards and chips on a table. As long as it stands they are one picture, its `part.laid`; torn up, jerked or broken it loses them piece by
/// piece, from its `loose`.
/// </summary>
public sealed class LooseGame : Component, ISetOff
{
    private const float Steep = 0.9f, Jerk = 5; // how upright it stays, 1 being level; units a second
    private const float Each = 0.05f, Thick = 0.06f; // kg; units: a real card would fall through the floor
    private const float Scatters = 1.5f, Fastest = 12; // units a second: light as they are, a swung table would shoot them through walls and floor

    private SceneObject? laid, loose;

    public event Action? WasSetOff;

    public bool IsSetOff => !loose.Exists();

    public void SetOff()
    {
        if (GameGlobeData.isLoading) Clear(); // they were swept up before he came
        else FlyOff();
    }

    protected override void OnCreated()
    {
        (laid, loose) = (Object.Child("part.laid"), Object.Child("loose"));
        loose?.SetActive(false);
    }

    protected override void OnStart()
    {
        if (Get<ExploderObject>() is { } table) table.onExplodeHandler += FlyOff;
    }

    protected override void OnStep()
    {
        bool isShaken = Object.Up.Y < Steep || Get<RigidBody>()?.Velocity.Length() > Jerk;
        if (IsSetOff || !isShaken || Get<ObjectNetwork>() is { IsSteered: true }) return; // steered, it only hurries after a friend's, where they may still lie
        FlyOff();
        WasSetOff?.Invoke();
    }

    private void FlyOff()
    {
        if (!loose.Exists()) return;
        var speed = Get<RigidBody>()?.Velocity ?? default;
        foreach (var piece in loose.Children.ToArray())
        {
            piece.SetParent(null);
            piece.Layer = Layers.Debris;
            var box = piece.Get<MeshView>()!.Mesh!.Bounds;
            piece.Add(new BoxCollider { Size = Vector3.Max(box.Size, new(Thick)), Center = box.Center });
            piece.Add(new RigidBody { Mass = Each, MaxSpeed = Fastest, AngularDamping = 0.8f, SleepsAfter = 0.3f });
            piece.Add(new Fragment());
            piece.Get<RigidBody>()!.Velocity = speed + new Vector3(Chance.Range(-Scatters, Scatters), Scatters, Chance.Range(-Scatters, Scatters));
        }
        Clear();
    }

    private void Clear()
    {
        laid.OrNull()?.Destroy();
        loose.OrNull()?.Destroy();
    }
}
