namespace LastOrders;

public enum DodgeDirection { down, left, right, back, any }

/// <summary>A blow: the clip, how far it reaches (1: from 1.9 to 4, 2: from 4 to 6) and what strikes.</summary>
public sealed record AIAnimation(string name, int range, PunchBody body);

public sealed record AIDodge(string name, DodgeDirection direction);

/// <summary>How somebody stands about, taunts, strikes and evades. Shared by all who move alike.</summary>
public sealed class EnemyAnimationData
{
    public string HangingOut = "Stand_Idle_01";
    public string[] Threatening = ["1a_taunt_theFinger"];
    public AIAnimation[] Offense = [new("1a_off_punch_l_hook", 1, PunchBody.leftHand)];
    public AIDodge[] Defense = [];
    public FightingStyle Style = new();
}

/// <summary>What a patron is up to. Being hurt, down, dragged or dead overlays it.</summary>
public enum EnemyState
{
    /// <summary>Calm on his spot.</summary>
    Hangingout,
    Combat,

    /// <summary>Fleeing or crawling to the door.</summary>
    GoingToBarExit,

    /// <summary>From the door out of sight; arriving there removes him as beaten.</summary>
    LeavingLevel,

    /// <summary>Walking in to his spot.</summary>
    Coming,

    /// <summary>Back to his spot or on to the next; he loses no life meanwhile.</summary>
    ChangingSpot,
}

/// <summary>Women and barkeepers never count toward the end of the night, nor does an <see cref="LastOrders.Extra"/>.</summary>
public enum EnemyRole { General, Bride, Groom, Bartender, Extra }

/// <summary>Where the player is, as seen from a patron.</summary>
public enum ColliderArea { none, outArea, nearArea, farArea }
