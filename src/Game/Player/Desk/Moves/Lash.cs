namespace LastOrders;

/// <summary>Plays the stroke of a thing that has to be swung in its own way: a whip, a mace, a nunchaku.</summary>
internal sealed class Lash(DeskHand hand, Swung weapon, bool again) : HandMove(hand)
{
    private Swung.Key[] stroke = weapon.keys;
    private Quaternion aim;

    public override bool IsFree => Elapsed > stroke[^2].Time;

    protected override void Begin()
    {
        if (again && weapon.second is { } second && weapon.Last != second) stroke = second;
        weapon.Last = stroke;
        weapon.Started = Time.Now;
        aim = Hand.LashAim(weapon);
    }

    protected override void Move(float seconds, float steps)
    {
        var (at, points, thumb) = Swung.At(stroke, Elapsed);
        Hand.Put(at, points, thumb, aim);
    }

    public override HandMove Decide(DeskHand.Wish wish) => Elapsed >= stroke[^1].Time || Hand.Held is null ? new Return(Hand) : this;
}
