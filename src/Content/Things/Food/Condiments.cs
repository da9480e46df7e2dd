/*
 * Makes two squeeze bottles from one recipe; they differ in name, liquid and stain. Squeezer sets
 * up a stream and a glob template once for each kind, and the bottle's Logic and Parts capture
 * them, so bottles of a kind share both. The controller gets the stream to fire, and
 * SquirtableCondimentLogic gets the glob, which carries the stain colour.
 */
namespace LastOrders.Content;

/// <summary>A good squeeze reaches the other side of the room. So does the answer.</summary>
public static class Condiments
{
    public static readonly Template Ketchup = Squeezer("Ketchup", Liquid.Ketchup, new(0.42f, 0.012f, 0.008f, 1));
    public static readonly Template Mustard = Squeezer("Mustard", Liquid.Mustard, new(0.75f, 0.4f, 0.01f, 1));

    private static Thing Squeezer(string name, Liquid sauce, Vector4 stain)
    {
        var stream = new Template("Stream", () => new SceneObject("", new AutoDeleteParticleEmitter(), new ParticleSystem
        {
            loop = false, duration = 0.3f, rate = 160, life = (1.2f, 1.4f), speed = (11.5f, 12), size = (0.07f, 0.1f), spread = 1, stretch = 0.04f, gravity = 1,
            collides = true, diesOnHit = true,
            collidesWith = Layers.Mask(Layers.Scene, Layers.PropsLayer, Layers.EnemyRole, Layers.Character),
            liesOn = Layers.Mask(Layers.Scene, Layers.PropsLayer), lies = 12,
        }, new ParticleRenderer { liquid = sauce }));
        // Lazy, so the model is loaded with the first glob and not with this class, and later
        // globs share the mesh. A failed load is remembered too, and thrown again at each later
        // use.
        var drop = new Lazy<Mesh>(() =>
        {
            var ball = Model.Load("things/Paintball.glb").Nodes.First(static node => node.Mesh is not null).Mesh!;
            return new Mesh(name, ball.Vertices, ball.Indices, ball.Parts, [new Material(name) { Colour = stain, Roughness = 0.15f }]);
        });
        var glob = new Template("Glob", () =>
        {
            // Only mustard is hot; a further sauce would be mild unless this comparison is
            // widened.
            var made = new SceneObject("Glob", new SphereCollider { Radius = 0.06f, Surface = Stuff.Soft.Surface },
                new RigidBody { Mass = 0.1f, IsContinuous = true },
                new SquirtableCondimentGlobLogic { colour = stain, isHot = sauce == Liquid.Mustard })
            { Layer = Layers.PropsLayer };
            made.Add(new SceneObject("model", new MeshView(drop.Value)) { LocalScale = new(0.6f) });
            return made;
        });
        return new(name, 0.5f, Stuff.Plastic)
        {
            Use = ItemUse.Aim, Hurt = 4,
            Logic = () =>
                new SquirtableCondimentController { bulletCount = 14, kick = 0.05f, fireSound = Bangs.Squirt, emptySound = Bangs.Click, firePrefab = stream },
            Parts = _ => [new SquirtableCondimentLogic { condimentGlobToSquirt = glob }],
        };
    }
}
