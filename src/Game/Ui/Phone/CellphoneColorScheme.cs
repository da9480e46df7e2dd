using System.Globalization;

namespace LastOrders;

public enum CellphoneColorSchemeType { primary, secondary, aux1, aux2, aux3, selected }

/// <summary>The six colours that a theme is made of: the screen, its cards, text, quiet text, what is off or empty, and what is alive.</summary>
public sealed record CellphoneColorScheme(string name, Vector4 primary, Vector4 secondary, Vector4 aux1, Vector4 aux2, Vector4 aux3, Vector4 selected)
{
    public Vector4 this[CellphoneColorSchemeType type] => type switch
    {
        CellphoneColorSchemeType.primary => primary,
        CellphoneColorSchemeType.secondary => secondary,
        CellphoneColorSchemeType.aux1 => aux1,
        CellphoneColorSchemeType.aux2 => aux2,
        CellphoneColorSchemeType.aux3 => aux3,
        _ => selected,
    };

    /// <summary>A colour as painters write it, made linear.</summary>
    public static Vector4 Paint(string hex)
    {
        int c = int.Parse(hex, NumberStyles.HexNumber, CultureInfo.InvariantCulture);
        float r = (c >> 16) / 255f, g = (c >> 8 & 255) / 255f, b = (c & 255) / 255f;
        return new Vector4(r * r, g * g, b * b, 1);
    }

    /// <param name="hex">In the order of the record.</param>
    public static CellphoneColorScheme Of(string name, params string[] hex) =>
        new(name, Paint(hex[0]), Paint(hex[1]), Paint(hex[2]), Paint(hex[3]), Paint(hex[4]), Paint(hex[5]));
}

/// <summary>Gives the first part of its object the theme's colour, now and whenever the theme changes.</summary>
public sealed class CellphoneColorSchemeApplyer(CellphoneColorSchemeType type, float strength = 1) : Component
{
    public CellphoneColorSchemeType cellphoneColorSchemeType = type;

    public void ApplyColorScheme(CellphoneColorScheme scheme)
    {
        if (Get<PanelPart>() is { } part) part.colour = scheme[cellphoneColorSchemeType] with { W = strength };
    }

    protected override void OnEnabled()
    {
        if (CellphoneController.instance.OrNull() is not { } phone) return;
        phone.onColorSchemeChange += ApplyColorScheme;
        ApplyColorScheme(phone.currentTheme);
    }

    protected override void OnDisabled()
    {
        if (CellphoneController.instance.OrNull() is { } phone) phone.onColorSchemeChange -= ApplyColorScheme;
    }
}
