namespace LastOrders;

/// <summary>What a fighter does while he is on his feet, one thing at a time: the first in the list that has him keeps him from all that follow.</summary>
public sealed class Doings(params Doing[] all)
{
    public Doing? Now { get; private set; }

    /// <returns>False when there is nothing for him to do.</returns>
    public bool Update(PlayerBip target)
    {
        foreach (var doing in all)
        {
            if (!doing.Has(target)) continue;
            if (doing != Now) Begin(doing, target);
            if (doing.Update(target)) return true;
        }
        LeaveOff();
        return false;
    }

    /// <summary>Now, whatever he is at.</summary>
    public void Begin(Doing doing, PlayerBip target)
    {
        LeaveOff();
        Now = doing;
        doing.Begin(target);
    }

    /// <summary>He has been struck, or is led away.</summary>
    public void LeaveOff()
    {
        var over = Now;
        Now = null;
        over?.End();
    }
}
