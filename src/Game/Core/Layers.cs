namespace LastOrders;

/// <summary>The one table of collision layers.</summary>
public static class Layers
{
    public const int Default = 0;
    public const int Scene = 8;
    public const int PlayerRole = 9;
    /// <summary>Settled debris: meets scenery, not characters.</summary>
    public const int Debris = 10;
    public const int WornHats = 11;
    public const int PropsLayer = 13;
    /// <summary>The hands' grab volumes.</summary>
    public const int Hands = 14;
    public const int Ropes = 15;
    /// <summary>The light collider that stands for a parked patron.</summary>
    public const int Character = 16;
    public const int EnemyRole = 17;
    public const int SceneBound = 18;
    public const int Phone = 19;
    public const int Darts = 20;
    public const int PropsCollisionOnly = 21;
    public const int TouchPoint = 22;
    /// <summary>Round people, to notice who and what comes near: scenery and patrons' limbs are no news.</summary>
    public const int NearArea = 23;
    /// <summary>Stops the player's eyes and nothing else: doors of glass that arms push open.</summary>
    public const int Pane = 24;
    /// <summary>Where the ground ends and nobody sees a wall: people stop there. Their arms, things, shots and marks know nothing of it.</summary>
    public const int Bound = 25;
    public const int Fire = 28;

    /// <summary>What keeps people in, and the eyes that follow them.</summary>
    public static readonly uint Walls = Mask(Scene, Bound);

    /// <summary>Who never meets whom; told to every new world.</summary>
    public static void Separate()
    {
        foreach (int body in (ReadOnlySpan<int>)[PlayerRole, EnemyRole, Character, WornHats, Phone, Debris]) Physics.LayersCollide(Debris, body, false);
        foreach (int body in (ReadOnlySpan<int>)[Scene, EnemyRole, Character, Debris]) Physics.LayersCollide(NearArea, body, false);
        foreach (int body in (ReadOnlySpan<int>)[PlayerRole, EnemyRole, Character, PropsLayer, Darts]) Physics.LayersCollide(Darts, body, false);
        Physics.LayersCollide(SceneBound, PropsLayer, false);
        Physics.LayersCollide(SceneBound, Debris, false);
        for (int other = 0; other < 32; other++)
        {
            Physics.LayersCollide(Pane, other, false);
            Physics.LayersCollide(Bound, other, other is PlayerRole or EnemyRole or Character);
        }
    }

    /// <summary>A thing and all its shapes.</summary>
    public static void Put(SceneObject thing, int layer)
    {
        foreach (var collider in thing.GetAllBelow<Collider>()) collider.Object.Layer = layer;
        thing.Layer = layer;
    }

    public static uint Mask(params ReadOnlySpan<int> layers)
    {
        uint mask = 0;
        foreach (int layer in layers) mask |= 1u << layer;
        return mask;
    }
}
