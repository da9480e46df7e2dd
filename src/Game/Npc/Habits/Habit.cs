namespace LastOrders;

/// <summary>
/// Something that a patron does of his own accord: a class like this, and a line in the list of <see cref="Habits"/>, or where the one is made who alone
/// has it. It is only asked and continued while he is free.
/// </summary>
public abstract class Habit(EnemyBip whose)
{
    private const float Glance = 0.4f; // seconds

    protected readonly EnemyBip whose = whose;

    /// <summary>When he thinks of it again: as soon as he next looks about, unless <see cref="Wants"/> says later. Negative before his evening has begun.</summary>
    protected float next = -1;

    /// <summary>Seconds of his evening until he thinks of it at all.</summary>
    protected virtual float FirstPause => 0;

    public bool IsDue()
    {
        if (next < 0) next = Time.Now + FirstPause;
        if (Time.Now < next) return false;
        next = Time.Now + Glance;
        return true;
    }

    /// <summary>He has just come in, and is at his place.</summary>
    public virtual void ComeIn() { }

    /// <summary>He would like to, and can.</summary>
    public abstract bool Wants(GameManager night);

    public abstract void Begin(GameManager night);

    /// <summary>In each frame from then on.</summary>
    /// <returns>False when it is over: by default at once.</returns>
    public virtual bool Update(GameManager night) => false;

    /// <summary>It is over, or something else has come between.</summary>
    public virtual void End() { }
}
