namespace LastOrders.Tests;

/// <summary>Nothing but a floor, for trying out what the engine's own parts do. Errors in it fail the test.</summary>
public abstract class BareRoom : IDisposable
{
    private protected readonly World world = new();

    protected BareRoom()
    {
        Scenes.Register(new SceneEntry("room", static _ => { }));
        Scenes.Load("room");
        Add("floor", new(0, -0.5f, 0), new BoxCollider { Size = new(60, 1, 60) });
        world.Advance(0.1);
    }

    public void Dispose()
    {
        int errors = world.Errors;
        world.Dispose();
        Assert.Equal(0, errors);
        GC.SuppressFinalize(this);
    }

    protected static SceneObject Add(string name, Vector3 at, params Component[] parts) => Scenes.Add(new SceneObject(name, parts) { LocalPosition = at });
}
