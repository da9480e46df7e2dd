namespace LastOrders.Content;

/// <summary>What a saloon is furnished with, and beaten up with.</summary>
public static class Frontier
{
    public static readonly Template CardTable = new Thing("CardTable", 14, Stuff.Wood) { BreaksAt = 7, Knocks = 3, Punch = 3, Hurt = 25, Grip = 10 };
    public static readonly Template SaloonChair = new Thing("SaloonChair", 4, Stuff.Wood) { BreaksAt = 5, Knocks = 2, Punch = 4, Hurt = 20, Grip = 20 };
    public static readonly Template Spittoon = new Thing("Spittoon", 1.5f, Stuff.Metal) { Punch = 6, Hurt = 12 };

    /// <summary>Burns, also where it is thrown, until its glass breaks.</summary>
    public static readonly Template Lantern = new Thing("Lantern", 0.8f, Stuff.Glass) { BreaksAt = 6, Punch = 8, Hurt = 12 };

    /// <summary>Hangs by its ring, and hurts whoever it falls on. The place hangs it up.</summary>
    public static readonly Template Chandelier = new Thing("Chandelier", 40, Stuff.Wood)
    {
        BreaksAt = 6, Knocks = 2, Punch = 3, Hurt = 45, Logic = static () => new ChandelierController(),
    };

    /// <summary>A stretch of banister. Whoever is thrown against it goes down with it.</summary>
    public static readonly Template Railing = new("Railing", static () =>
    {
        var railing = Model.Load("things/Railing.glb").Build();
        railing.Name = "Railing";
        var pieces = new Pieces(railing, mass: 9, Stuff.Wood);
        foreach (var part in railing.Children) if (part.Has<Collider>()) part.Layer = Layers.Scene;
        railing.Add(new RigidBody { IsKinematic = true });
        railing.Add(new ExploderObject { eforce = pieces.Push / 3 });    // it gives way, it doesn't burst
        railing.Add(new StaticDestructibleObject { explodeAudio = Stuff.Wood.Breaks[0], StartShatteringVelocity = 4 });
        return railing;
    });
}
