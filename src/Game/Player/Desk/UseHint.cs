namespace LastOrders;

/// <summary>Says once what a hand's button does with a kind of thing that the player has never held, below the crosshair.</summary>
public sealed class UseHint : Component
{
    private const float Seconds = 6, Glance = 2;
    private const float Letters = 0.072f, Widest = 1.8f, Height = -0.52f; // below the chin of whoever stands before him
    private static readonly Vector4 Chalk = new(0.95f, 0.92f, 0.84f, 1);

    private GlassNote? note;
    private float until;
    private Func<bool>? isHeld, stays;

    /// <summary>Before the player's own eyes.</summary>
    public static UseHint? Current => CameraRigs.cameraTransform.OrNull()?.GetBelow<UseHint>();

    /// <summary>What the player reads now.</summary>
    public GlassNote? Card => note;

    /// <param name="use">A bow is aimed, but the other hand shoots.</param>
    /// <param name="button">Of the hand that holds it, as the player knows it.</param>
    /// <param name="other">Of the other hand.</param>
    /// <param name="steady">The key for careful aiming.</param>
    /// <param name="bring">The key that brings things to where they belong.</param>
    /// <param name="isSealed">It can't be drunk yet.</param>
    /// <param name="isHeld">What is said goes with the thing, and as soon as it is brought to the mouth.</param>
    internal void Explain(ItemGrabData thing, ItemUse use, string button, string other, string steady, string bring, bool isSealed, Func<bool> isHeld)
    {
        string? line = (thing.secretTonight?.Invoke() ?? thing.secret) is var (id, english) ? Once(id, english, button, bring) : use switch
        {
            ItemUse.Aim => Once("ID_HINT_AIM", "{0}: shoot<br>{1}: aim", button, steady),
            ItemUse.Run => Once("ID_HINT_RUN", "Hold {0}: use it", button),
            ItemUse.Draw => Once("ID_HINT_DRAW", "With something to shoot in the other hand:<br>hold {0}, let go", other),
            ItemUse.Throw => Once("ID_HINT_THROW", "Hold {0}, let go: throw", button),
            ItemUse.Touch => Once("ID_HINT_TOUCH", "{0}: touch with it", button),
            ItemUse.Carry => Once("ID_HINT_CARRY", "{0}: shove", button),
            ItemUse.Strike => Once("ID_HINT_STRIKE", "{0}: strike with it", button),
            ItemUse.Turn => Once("ID_HINT_TURN", "Look aside: turn it"),
            _ => null,
        };
        string? place = thing.belongs switch
        {
            ItemPlace.Nowhere => null,
            ItemPlace.Drunk when isSealed => Once("ID_HINT_CORK", "Hold {0}: shake it open, then drink", bring),
            ItemPlace.Drunk or ItemPlace.Mouth or ItemPlace.BeforeTheLips => Once("ID_HINT_MOUTH", "{0}: to the mouth", bring),
            _ => Once("ID_HINT_HEAD", "{0}: put it on", bring),
        };
        if (line is null && place is null) return;
        Show(line is null || place is null ? line ?? place! : $"{line}<br>{place}", Seconds);
        this.isHeld = isHeld;
    }

    /// <summary>The player has got hold of somebody who is out cold.</summary>
    internal void TellHowToHurl(string grab, Func<bool> isHeld)
    {
        if (Once("ID_HINT_HURL", "Hold {0}, let go: throw", grab) is not { } line) return;
        Show(line, Seconds);
        this.isHeld = isHeld;
    }

    /// <summary>The hand went out for something with a faint line round it, or for somebody who stands too far away.</summary>
    /// <param name="isTrue">It goes as soon as this no longer holds.</param>
    /// <param name="stays">Longer than a glance: the player keeps the key down, and waits for something to happen.</param>
    internal void AskNearer(Func<bool> isTrue, Func<bool>? stays = null)
    {
        Show(YOX_LanguageSystem.Format("ID_HINT_NEARER", "Go nearer"), Glance);
        (isHeld, this.stays) = (isTrue, stays);
    }

    /// <summary>Nobody takes a thing out of a friend's hand: the friend reads that it is wanted, and may hand it over.</summary>
    internal void TellWhoWasAsked(string name) => Show(YOX_LanguageSystem.Format("ID_HINT_ASKED", "You've asked {0} for that", name), Glance);

    /// <summary>A friend has reached for what this player holds.</summary>
    internal void TellWhoWantsIt(string name, string letGo, Func<bool> isHeld)
    {
        Show(YOX_LanguageSystem.Format("ID_HINT_WANTED", "{0} would like that. {1}: hand it over", name, letGo), HandOver.Offers);
        this.isHeld = isHeld;
    }

    internal void TellItIsEmpty(string grab, Func<bool> isHeld)
    {
        Show(YOX_LanguageSystem.Format("ID_HINT_EMPTY", "Empty. Hold {0}, let go: throw", grab), Glance);
        this.isHeld = isHeld;
    }

    internal void TellItWantsItsCase(Func<bool> isHeld)
    {
        Show(YOX_LanguageSystem.GetText("ID_HINT_CHARGE", "Empty. Hold it near its case to charge it"), Glance);
        this.isHeld = isHeld;
    }

    /// <param name="isTrue">The player still looks at it, and it would still do that.</param>
    internal void TellWhatATouchDoes(string id, string english, string grab, Func<bool> isTrue)
    {
        Show(YOX_LanguageSystem.Format(id, english, grab), Seconds);
        isHeld = isTrue;
    }

    /// <summary>The hand went out for somebody who can't be dragged about while he is on his feet.</summary>
    internal void AskToBeatHim() => Show(YOX_LanguageSystem.Format("ID_HINT_BEAT_FIRST", "Knock them out first"), Glance);

    /// <summary>What has just come over the player.</summary>
    internal void Tell(string text, float seconds) => Show(text, seconds);

    /// <summary>A player who reads something else now will be told another time.</summary>
    internal void TellOnce(string id, string english, float seconds)
    {
        if (note is null && Once(id, english) is { } line) Show(line, seconds);
    }

    private void Show(string text, float seconds)
    {
        PutAway();
        if (Scenes.Find<Glass>() is not { } glass) return;
        note = new GlassNote(glass, Letters, Widest, Chalk, 0.72f, "use") { At = new(0, Height), Text = text };
        until = Time.RealNow + seconds;
    }

    protected override void OnLateFrame()
    {
        if (note is null) return;
        if (note.Panel.IsDestroyed || isHeld?.Invoke() == false || Time.RealNow > until && stays?.Invoke() != true) PutAway();
        else
        {
            note.Panel.SetActive(PlayerBip.Local is not { isPhoneVisible: true }); // nobody writes over his phone
            note.HangAt(new Vector2(0, Height));
        }
    }

    protected override void OnDestroyed() => PutAway();

    private void PutAway()
    {
        note?.Panel.OrNull()?.Destroy();
        (note, isHeld, stays) = (null, null, null);
    }

    private static string? Once(string id, string english, params object[] keys)
    {
        if (Preferences.GetInt(id) != 0) return null;
        Preferences.Set(id, 1);
        return YOX_LanguageSystem.Format(id, english, keys);
    }
}
