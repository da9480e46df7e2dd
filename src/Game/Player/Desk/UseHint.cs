namespace LastOrders;

/// <summary>Says once what a hand's button does with a kind of thing that the player has never held: in chalk, below the crosshair.</summary>
public sealed class UseHint : Component
{
    private const float Seconds = 6;
    private static readonly Vector4 Chalk = new(0.9f, 0.88f, 0.8f, 1);

    private TextView? text;
    private Tween? fading;
    private Func<bool>? isHeld;

    protected override void OnCreated()
    {
        Object.LocalPosition = new Vector3(0, -0.1f, 0.5f); // metres of the player's space
        text = Object.Add(new TextView { size = new(0.6f, 0.08f), height = 0.032f, colour = Chalk, onTop = true });
    }

    /// <param name="use">A bow is aimed, but the other hand shoots.</param>
    /// <param name="button">Of the hand that holds it, as the player knows it.</param>
    /// <param name="other">Of the other hand.</param>
    /// <param name="steady">The key for careful aiming.</param>
    /// <param name="bring">The key that brings things to where they belong.</param>
    /// <param name="isHeld">What is said goes with the thing, and as soon as it is brought to the mouth.</param>
    internal void Explain(ItemGrabData thing, ItemUse use, string button, string other, string steady, string bring, Func<bool> isHeld)
    {
        string? line = use switch
        {
            ItemUse.Aim => Once("ID_HINT_AIM", "{0}: shoot<br>{1}: aim", button, steady),
            ItemUse.Run => Once("ID_HINT_RUN", "Hold {0}: use it", button),
            ItemUse.Draw => Once("ID_HINT_DRAW", "With something to shoot in the other hand:<br>hold {0}, let go", other),
            ItemUse.Throw => Once("ID_HINT_THROW", "Hold {0}, let go: throw", button),
            ItemUse.Touch => Once("ID_HINT_TOUCH", "Hold {0}: touch with it", button),
            ItemUse.Carry => Once("ID_HINT_CARRY", "{0}: shove", button),
            _ => null,
        };
        string? place = thing.belongs switch
        {
            ItemPlace.Nowhere => null,
            ItemPlace.Drunk or ItemPlace.Mouth or ItemPlace.BeforeTheLips => Once("ID_HINT_MOUTH", "{0}: to the mouth", bring),
            _ => Once("ID_HINT_HEAD", "{0}: put it on", bring),
        };
        if (line is null && place is null) return;
        Show(line is null || place is null ? line ?? place! : $"{line}<br>{place}");
        this.isHeld = isHeld;
    }

    protected override void OnFrame()
    {
        if (text.Exists()) text.Enabled = GameManager.instance.OrNull()?.playerBip.OrNull() is not { isPhoneVisible: true }; // nobody writes over his phone
        if (isHeld?.Invoke() != false) return;
        isHeld = null;
        fading?.Stop();
        if (text.Exists()) text.Text = "";
    }

    private static string? Once(string id, string english, params object[] keys)
    {
        if (Preferences.GetInt(id) != 0) return null;
        Preferences.Set(id, 1);
        return YOX_LanguageSystem.Format(id, english, keys);
    }

    private void Show(string line)
    {
        if (!text.Exists()) return;
        fading?.Stop();
        (text.Text, text.colour) = (line, Chalk);
        fading = Tween.Value(Object, 1, 0, 0.6f, way => text.colour = Chalk with { W = way }, delay: Seconds);
        fading.Ended = () => text.Text = "";
    }
}
