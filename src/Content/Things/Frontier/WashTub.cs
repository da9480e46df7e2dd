/*
 * Sets out a tub of water and a ring of rubber ducks, one for each angle given. At is an iterator:
 * nothing is built until the result is walked through, and walking through it twice builds
 * everything twice.
 */
namespace LastOrders.Content;

/// <summary>Saturday's bath, for everybody. Light things swim in it.</summary>
internal static class WashTub
{
    public static IEnumerable<SceneObject> At(Vector3 floor, params float[] ducks)
    {
        var tub = Model.Load("things/WashTub.glb").Build();
        foreach (var wood in tub.GetAllBelow<Collider>()) (wood.Object.Layer, wood.Surface) = (Layers.Scene, Stuff.Wood.Surface);
        tub.Add(new NavObstacle { Radius = 1.5f });
        tub.LocalPosition = floor;
        var water = tub.Child("marker.water")!.LocalPosition;
        tub.Add(new SceneObject("waves", new BoxCollider { Size = new(2.1f, 0.9f, 2.1f), IsTrigger = true },
            new SineWavePhysicsArea { amplitude = 0.06f, speed = 2.2f })
        { LocalPosition = water });
        yield return tub;
        foreach (var (i, degrees) in ducks.Index())
        {
            // Ducks stand evenly round the middle, 0.55 out: three of them at 0, 120 and 240
            // degrees. Their own angles only turn them.
            var aside = Vector3.Transform(new(0.55f, 0.25f, 0), Yaw.Turn(i * MathF.Tau / ducks.Length));
            foreach (var part in Furniture.Laid(Toys.RubberDuck, floor + water + aside, degrees)) yield return part;
        }
    }
}
