namespace LastOrders;

/// <summary>What whoever was knocked out reads: he may do better next time.</summary>
public sealed partial class Lessons
{
    /// <summary>For whoever knows his keys and loses all the same: another one each night. Who was armed knows the first.</summary>
    private static readonly (string Id, string English)[] Tricks =
    [
        ("ID_TIP_WEAPON", "Better than fists: whatever you can lift."),
        ("ID_TIP_GOD", "Too rough? Phone, {0}: \"{1}\"."),
        ("ID_CELLPHONE_NOTIFICATION_32", "Hit one at a time, and keep your guard up."),
        ("ID_CELLPHONE_NOTIFICATION_6", "A moving head is hard to hit."),
        ("ID_CELLPHONE_NOTIFICATION_4", "Almost everything here can be thrown."),
        ("ID_CELLPHONE_NOTIFICATION_26", "A patron who is out cold can be dragged and thrown."),
    ];

    private const int Mercy = 1; // among the tricks: a host has it for all
    private static int nights;

    /// <summary>What would have helped whoever has just been floored.</summary>
    public static string Advice => Keys is null ? "" : wasTired ? Tired.Text : !Guard.IsKnown ? Guard.Text
        : nights <= Evening && ScoreManager.GameKOs == 0 && ScoreManager.GameHits >= SomeHits ? YOX_LanguageSystem.GetText("ID_TIP_OUT",
            "Down isn't out. Hit them again, until it says KO.")
        : Trick;

    private const int SomeHits = 4; // of which a beginner thinks that they should have counted for more

    private static string Trick
    {
        get
        {
            int at = Math.Max(0, nights - 1) % Tricks.Length;
            if (at == 0 && wasArmed || at == Mercy && Conduit.IsGuest) at = Mercy + 1;
            var (id, english) = Tricks[at];
            return YOX_LanguageSystem.Format(id, english, YOX_LanguageSystem.GetText("ID_PHONE_SETTINGS", "Settings"),
                YOX_LanguageSystem.GetText("ID_MODE_GOD", "Nothing hurts me"));
        }
    }
}
