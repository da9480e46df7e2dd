namespace LastOrders.Engine;

/// <summary>
/// How a surface looks. Shared by all that use it; <see cref="View.OwnMaterial"/> gives one object a copy to change.
/// </summary>
public sealed class Material(string name)
{
    public string Name { get; } = name;

    /// <summary>Linear colour, multiplied with picture and vertex colours. Alpha counts on glass only.</summary>
    public Vector4 Colour { get; set; } = Vector4.One;

    /// <summary>Light of its own: lamps, neon, screens. May be above 1.</summary>
    public Vector3 Glow { get; set; }

    /// <summary>It glows in the colours of its picture: a screen.</summary>
    public bool ShinesThrough { get; set; }

    /// <summary>0 mirrors, 1 is chalk.</summary>
    public float Roughness { get; set; } = 0.8f;

    /// <summary>0 for wood, cloth and skin, 1 for metal.</summary>
    public float Metal { get; set; }

    /// <summary>Lets through what is behind it.</summary>
    public bool IsGlass { get; set; }

    public Picture? Picture { get; set; }

    public Material Copy() => (Material)MemberwiseClone();
}
