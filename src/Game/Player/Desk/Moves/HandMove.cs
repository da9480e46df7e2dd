namespace LastOrders;

/// <summary>
/// One thing that a hand does at a desk, from its first moment to the next move. It says where the fist goes, whether the hand is
/// open, and what comes after it. A new kind of thing to hold needs no new move: its <see cref="ItemUse"/> names one of these.
/// </summary>
internal abstract class HandMove(DeskHand hand)
{
    protected DeskHand Hand { get; } = hand;

    /// <summary>Seconds since it began.</summary>
    protected float Elapsed { get; private set; }

    /// <summary>Where the fist was when it began.</summary>
    protected Vector3 From { get; private set; }

    /// <summary>A reaching or throwing hand is open.</summary>
    public virtual bool IsOpen => false;

    /// <summary>On its way to somebody.</summary>
    public virtual bool Strikes => false;

    /// <summary>What is held stands up from the fist instead of hanging from it.</summary>
    public virtual bool Raises => Strikes;

    /// <summary>The hand's keys may begin something else now.</summary>
    public virtual bool IsFree => false;

    /// <summary>Pulls the trigger of what is held.</summary>
    public virtual bool PullsTrigger => false;

    /// <summary>0 to 1, while the hand gathers strength.</summary>
    public virtual float Charge => 0;

    /// <summary>What the body does for it: how far the eyes come ahead, and how much lower they go.</summary>
    public virtual (float Lean, float Bow) Body => default;

    public void Start()
    {
        (Elapsed, From) = (0, Hand.Fist);
        Begin();
    }

    /// <param name="steps">Physics steps' worth of time.</param>
    public void Advance(float seconds, float steps)
    {
        Elapsed += seconds;
        Move(seconds, steps);
    }

    /// <summary>Once in every frame: the next move, or this one.</summary>
    public virtual HandMove Decide(DeskHand.Wish wish) => this;

    /// <summary>The fist, or what it holds, has met somebody.</summary>
    public virtual void Land(Vector3 where) { }

    /// <summary>Another one begins.</summary>
    public virtual void End() { }

    protected virtual void Begin() { }
    protected abstract void Move(float seconds, float steps);
}
