namespace LastOrders.Content;

public static partial class Toys
{
    /// <summary>Nothing knocks it over, and it shines, until somebody dares to take it.</summary>
    public static readonly Template Trophy = new Thing("Trophy", 2.5f, Stuff.Metal)
    {
        Punch = 5, Hurt = 20,
        Parts = static it =>
        {
            var shine = new ParticleSystem
            {
                shape = ParticleShape.Star, rate = 5, life = (0.5f, 1), speed = (0.05f, 0.2f), size = (0.05f, 0.12f), spread = 180, radius = 0.28f,
                glows = true,
                startColour = new(1, 0.85f, 0.4f, 1), endColour = new(1, 0.7f, 0.2f, 0),
            };
            it.Add(new SceneObject("shine", shine) { LocalPosition = new(0, 0.4f, 0) });
            it.Get<RigidBody>()!.IsKinematic = true;
            return [new ChangeRigidBodyOnGrab(), new DestroyComponentOnGrab { components = [shine] }];
        },
    };
}
