namespace LastOrders;

/// <summary>
/// One hand that keys and buttons move, in the short movements of a brawler: it jabs on the press, charges a swing while the
/// button is held, reaches for things and throws them. Places are within the play area, in world units.
/// </summary>
internal sealed partial class DeskHand(DesktopDevice desk, PlayerHand which)
{
    private enum Doing { Rest, Jab, Swing, Stay, Return, Charge, Reach, Close, WindUp, Throw, Drink }

    private const float ChargeFull = 0.7f, LeastCharge = 0.25f; // seconds; share
    private const float Tap = 0.18f; // seconds: shorter, and a held thing is dropped instead of thrown
    private const float ReleaseAt = 0.8f; // share of the throw
    private const float FistAgain = 0.3f; // seconds from an opened hand to a fist

    private readonly float side = which == PlayerHand.LeftHand ? -1 : 1;
    private readonly Hold hold = new();
    private Doing doing;
    private float time, openFor, grabHeldFor;
    private bool wasSwing, didLand, held;

    public float Charge { get; private set; }

    /// <summary>What it reaches for.</summary>
    public GrabbableEntity? Wanted { get; private set; }

    /// <summary>How deep below the eyes its blow must arrive.</summary>
    public float Depth => IsStriking && target.Exists() ? desk.Head.Unbent.Y - desk.ToArea(DeskAim.CenterOf(target)).Y : 0;

    public bool IsStriking => doing is Doing.Jab or Doing.Swing && !didLand;
    public bool IsCharging => doing == Doing.Charge;

    /// <summary>A fist holds its grip; a hand that reaches, drops or throws opens.</summary>
    public float Grip => doing == Doing.Reach || openFor > 0 ? 0 : 1;

    private EntityGrabber? Grabber => desk.GrabberOf(which);
    private GrabbableEntity? Held => Grabber?.GetCurrentGrabbableEntity();
    private bool DragsSomebody => Held is { GrabType: GrabbableEntity.GrabbableType.Body };

    /// <summary>What the player asks of this hand now.</summary>
    public readonly record struct Wish(bool Fist, bool FistPressed, bool Grab, bool GrabPressed, bool Guard, bool Drink);

    /// <summary>Once in every frame, before the hand moves on.</summary>
    public void Decide(Wish wish)
    {
        if (held && Held is null && openFor <= 0) openFor = FistAgain; // it broke or was torn away
        if (held != Held is not null) hold.Take(Held?.rigidbody?.Object, Held?.GetClosestGrabPoint(Grabber!.Object, which));
        held = Held is not null;
        bool free = doing is Doing.Rest or Doing.Return or Doing.Drink;
        if (free && wish.FistPressed) Strike(swing: false);
        else if (doing == Doing.Return && wish.Fist && time > ReturnTime) Go(Doing.Charge);
        else if (doing == Doing.Charge && !wish.Fist)
        {
            if (Charge >= LeastCharge) Strike(swing: true);
            else Go(Doing.Rest);
        }
        else if (free && wish.GrabPressed && Held is null) ReachFor(desk.ThingFor(which));
        else if (Held is not null) DecideWhatIsHeld(wish, free);
        else if (doing is Doing.WindUp or Doing.Drink) Go(Doing.Rest);
        guards = wish.Guard;
    }

    /// <summary>A tap drops, holding winds up, letting go throws.</summary>
    private void DecideWhatIsHeld(Wish wish, bool free)
    {
        if (wish.Grab) grabHeldFor = wish.GrabPressed ? 1e-3f : grabHeldFor > 0 ? grabHeldFor + Time.RealDelta : 0;
        else if (grabHeldFor > 0)
        {
            if (doing == Doing.WindUp) Throw();
            else openFor = FistAgain;
            grabHeldFor = 0;
        }
        if (free && grabHeldFor > Tap) Go(Doing.WindUp);
        else if (doing == Doing.Rest && wish.Drink) Go(Doing.Drink);
        else if (doing == Doing.Drink && !wish.Drink) Go(Doing.Rest);
    }

    private void Strike(bool swing)
    {
        wasSwing = swing;
        didLand = false;
        target = desk.Strike(which, swing);
        desk.PassArms(which, target.OrNull()?.ownerBipedal);
        Go(swing ? Doing.Swing : Doing.Jab);
    }

    /// <summary>The fist has met somebody: it stays for a moment, so that one sees what it does.</summary>
    public void Land(Vector3 where)
    {
        if (!IsStriking) return;
        didLand = true;
        Fist = where;
        Go(Doing.Stay);
    }

    /// <summary>A blow was caught on this arm.</summary>
    public void GiveWay() => bump -= new Vector3(0, 0.08f, 0.35f);

    private void ReachFor(GrabbableEntity? thing)
    {
        if (thing is null) return;
        Wanted = thing;
        grabHeldFor = 0;
        Go(Doing.Reach);
    }

    private void Throw()
    {
        throwVelocity = desk.ThrowVelocity(Held!, Fist);
        Go(Doing.Throw);
    }

    private void Go(Doing next)
    {
        (doing, time, from) = (next, 0, Fist);
        if (next == Doing.Charge) Charge = 0;
        if (next is Doing.Rest or Doing.Return) Wanted = null;
        if (next is Doing.Rest or Doing.Charge or Doing.Reach) desk.PassArms(which, null);
    }
}
