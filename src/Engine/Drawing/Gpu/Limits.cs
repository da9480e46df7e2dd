namespace LastOrders.Engine;

/// <summary>How much the shaders have room for. They get these figures by name (MOST_LAMPS…), so they stand here alone.</summary>
internal static class Limits
{
    /// <summary>Lamps that give highlights.</summary>
    public const int Lamps = 8;

    /// <summary>Lamps in whose light people throw shadows.</summary>
    public const int Shadows = 3;

    /// <summary>Groups of baked lamps that can be switched: one for each channel of a picture.</summary>
    public const int Groups = 4;

    /// <summary>Lights that move.</summary>
    public const int Cones = 4;

    /// <summary>Of one mesh.</summary>
    public const int Materials = 24, Bones = 64;

    public static readonly string Defines = $"""
        #define MOST_LAMPS {Lamps}
        #define MOST_SHADOWS {Shadows}
        #define MOST_GROUPS {Groups}
        #define MOST_CONES {Cones}
        #define MOST_MATERIALS {Materials}
        #define MOST_BONES {Bones}

        """;
}
