namespace LastOrders.Content;

/// <summary>Ways to stand about, taunt and strike. The first number of a blow is its band: 1 from 1.9 to 4, 2 from 4 to 6.</summary>
public static class Styles
{
    private static readonly AIAnimation Hook = new("1a_off_punch_l_hook", 1, PunchBody.leftHand), Cross = new("PunchCrossR", 1, PunchBody.rightHand),
        RightHook = new("PunchHookR", 1, PunchBody.rightHand),
        Shove = new("Shove", 1, PunchBody.rightHand), Smash = new("DoubleSmash", 1, PunchBody.doubleHand),
        HeadButt = new("HeadButt", 1, PunchBody.head), Kick = new("KickFrontR", 1, PunchBody.rightFoot),
        Haymaker = new("Haymaker", 2, PunchBody.rightHand), Flying = new("FlyingPunchR", 2, PunchBody.rightHand);

    private static readonly AIDodge[] Dodges =
        [new("Duck", DodgeDirection.down), new("DodgeLeft", DodgeDirection.left), new("DodgeRight", DodgeDirection.right), new("DodgeBack", DodgeDirection.back)];

    /// <summary>Has done this before.</summary>
    public static EnemyAnimationData Boxer(string idle) => Make(idle, ["TauntComeOn", "1a_taunt_theFinger"], Hook, Cross, RightHook, Haymaker);

    /// <summary>Swings wide and means it.</summary>
    public static EnemyAnimationData Brawler(string idle) => Make(idle, ["1a_taunt_theFinger", "TauntChest"], Hook, RightHook, Smash, HeadButt, Haymaker);

    /// <summary>Has seen it in films.</summary>
    public static EnemyAnimationData Show(string idle) => Make(idle, ["TauntArmsWide", "TauntPointLaugh"], Shove, Kick, Hook, Flying);

    private static EnemyAnimationData Make(string idle, string[] taunts, params AIAnimation[] blows) =>
        new() { HangingOut = idle, Threatening = taunts, Offense = blows, Defense = Dodges };
}
