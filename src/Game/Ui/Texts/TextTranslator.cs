namespace LastOrders;

/// <summary>
/// Keeps a text of the table on its object's label: in the language of the moment, with the keys as they are bound. Where a gamepad needs
/// other words, they stand in the table under the same id with "_PAD".
/// </summary>
public class TextTranslator(string id, string placeHolder = "") : Component
{
    private (LanguageSetting, bool)? shown;

    protected TextView? Label => Get<TextView>();

    /// <summary>Looks it up again.</summary>
    public virtual void TranslateText()
    {
        shown = (YOX_LanguageSystem.languageSetting, Input.IsPadInUse);
        if (Label is { } label) label.Text = DeskKeys.WithKeys(YOX_LanguageSystem.GetText(Input.IsPadInUse ? id + "_PAD" : id,
            YOX_LanguageSystem.GetText(id, placeHolder)));
    }

    protected override void OnEnabled() => TranslateText();

    protected override void OnFrame()
    {
        if (shown != (YOX_LanguageSystem.languageSetting, Input.IsPadInUse)) TranslateText();
    }
}

/// <summary>A text with a number in it: <c>{0} cm</c>.</summary>
public sealed class ValueTextTranslator(string id, string placeHolder = "{0}") : TextTranslator(id, placeHolder)
{
    public int Value
    {
        get;
        set
        {
            field = value;
            TranslateText();
        }
    }

    public override void TranslateText()
    {
        base.TranslateText();
        if (Label is { } label) label.Text = string.Format(label.Text, Value);
    }
}
