namespace LastOrders;

/// <summary>Where blows go, and the step that takes the player there.</summary>
public sealed partial class DesktopDevice
{
    private const float StepTime = 0.1f;       // seconds
    private const float RoomForAFist = 1.3f;   // units: the player steps back from a pane that is nearer
    private const float Cramped = 0.3f;        // the same from a mark at which he swings a thing, when he is so much nearer than that needs
    private const float Presses = 0.1f;        // units by which the player goes nearer than his arm is long: else the fist would only touch
    private const float SwingsFarther = 0.3f;  // units: a charged blow is worth a longer step
    private const float Follows = 1, RunTime = 0.14f; // units farther, and seconds: after somebody who reels away
    private const float FallsShort = 3, Barely = 0.1f; // units: whoever strikes at somebody so much farther away is told why nothing happens
    private const float Strolls = 1;           // units a second: who walks on is soon somewhere else
    private const float ComesNearer = 1;       // units that somebody comes nearer until the swing that is being charged for him

    /// <summary>Finds whom the player means to strike and, when that one is too far away, sets out towards him.</summary>
    /// <param name="longer">What a held thing adds to the arm.</param>
    internal BlowAim? SetOutToStrike(bool swing, float longer)
    {
        if (PlayerBip.Local is { isFallDown: true }) return null; // out cold, the player goes nowhere, and isn't told to
        var eye = ToWorld(Head.Eye);
        float reach = ArmWith(longer), far = Fist + longer + Stride;
        var target = DeskAim.Blow(eye, Gaze, far + (swing ? SwingsFarther : 0));
        // A flick of the mouse chooses the side of a swing, and takes the crosshair off whom it is for.
        if (swing && target is null && Time.RealNow < meantUntil && meant is { Exists: true }) target = meant;
        target ??= FindReeling(eye, far);
        if (target is not { } found)
        {
            if (IsTooFarAway(eye) && (StrikesInVain(eye, far) || !Fray.IsOn && IsOutOfReach(eye, far))) AskNearer(() => IsTooFarAway(ToWorld(Head.Upright)));
            return null;

            bool IsTooFarAway(Vector3 from) => DeskAim.Blow(from, Gaze, far) is null && !DeskAim.IsAnybodyBefore(from, Gaze, far);
        }
        missed = default;
        var way = found.Center - eye;
        float gap = (way with { Y = 0 }).Length() - AheadOf(way.Y, Bipedal.HeadRadius + (reach - Presses) + (swing ? 0 : Stroke.Lean / 2));
        var (longest, takes) = (far - reach + SwingsFarther, StepTime);
        if (found.Victim is EnemyBip { isHurting: true, isFallDown: false, controller: { } reeling })
        {
            (longest, takes) = (far - reach + Follows, RunTime);
            gap += Math.Max(0, Vector3.Dot(reeling.comVelocity, MathLib.Direction(way with { Y = 0 }))) * RunTime;
        }
        if (gap > 0) feet.Begin(way, Math.Min(gap + Presses, longest), Math.Min(takes, 0.03f + 0.1f * gap));
        else if (found.Pane is not null && way.Length() < RoomForAFist) feet.Begin(-way, RoomForAFist - way.Length(), StepTime); // with the player's nose on a wall
        else if (found.Mark is { isCued: false } && longer > 0 && gap < -Cramped) feet.Begin(-way, -gap, StepTime);
        return target;
    }

    /// <summary>Whoever is driven back by a blow is followed: the next one would fall short of him.</summary>
    private BlowAim? FindReeling(Vector3 eye, float far) =>
        DeskAim.Blow(eye, Gaze, far + Follows) is { Victim: EnemyBip { isHurting: true, isFallDown: false } } aim ? aim : null;

    /// <summary>The longest step towards somebody: tall players have longer legs, and look down at him from farther away.</summary>
    private static float Stride => DeskReach.Lunge * Math.Max(1, Size);

    /// <summary>From the eyes. Small players throw their bare fists as far as others do, but not what they hold: for that they step nearer.</summary>
    private static float Fist => DeskReach.Fist * Math.Max(1, Size);

    private static float ArmWith(float longer) => (longer > 0 ? DeskReach.Fist * Size : Fist) + longer;

    /// <summary>
    /// How far away over the floor something may be, so that an arm of this length gets there. For what lies low the player bows, and steps nearer.
    /// </summary>
    private static float AheadOf(float up, float arm)
    {
        const float Beside = 0.6f; // units: nobody steps on whom he strikes
        float depth = -up / Size;
        float left = up > 0 ? up : (depth - Stroke.BowTo(depth)) * Size;
        return MathF.Sqrt(Math.Max(Beside * Beside, arm * arm - left * left));
    }

    private (Bipedal? Who, int Times) missed; // since the player last struck at somebody within reach

    /// <summary>Again and again at the same one, who is too far away: the player doesn't see that by himself.</summary>
    private bool StrikesInVain(Vector3 eye, float reach)
    {
        const int Often = 3;
        const float Roughly = 1; // units beside somebody: he moves
        if (DeskAim.Somebody(eye, Gaze, SightRange, Roughly) is not { Victim: { isDead: false } who } seen) return false;
        if (who is PlayerBip friend && (friend.isFallDown || Vector3.Distance(eye, seen.Center) < reach)) return false; // his face wasn't meant
        missed = (who, who == missed.Who ? missed.Times + 1 : 1);
        return missed.Times >= Often;
    }

    /// <summary>Somebody stands there, or something that is there to be struck, plainly too far away.</summary>
    private bool IsOutOfReach(Vector3 eye, float reach) => DeskAim.Blow(eye, Gaze, reach + Barely) is null
        && DeskAim.Blow(eye, Gaze, reach + FallsShort) is { } meant
        && (meant.Mark is { isCued: false } || meant.Victim is { isHurting: false } other
            && ((other.controller?.comVelocity ?? default) with { Y = 0 }).Length() < Strolls);

    /// <summary>The ball for a cue: the player looks at it or at the table near it, even if he can't reach it. Nobody swings his cue at that.</summary>
    internal StrikeTarget? FindBall()
    {
        var eye = ToWorld(Head.Eye);
        if (DeskAim.Blow(eye, Gaze, AcrossTheTable) is { Pane: null } aim) return aim.Mark is { isCued: true } ball ? ball : null;
        if (!Physics.Ray(eye, Gaze, AcrossTheTable, out var felt, Layers.Mask(Layers.Default, Layers.Scene, Layers.PropsLayer))) return null;
        StrikeTarget? nearest = null;
        float best = float.MaxValue;
        foreach (var mark in StrikeTarget.Known)
        {
            if (!mark.isCued || MathF.Abs(mark.Center.Y - felt.Point.Y) > BallAbove || Vector3.Distance(mark.Center, felt.Point) > BesideTheBall) continue;
            var way = mark.Center - eye;
            float off = 1 - Vector3.Dot(Vector3.Normalize(way), Gaze) + ((way with { Y = 0 }).Length() > Push.Farthest ? 1 : 0); // first what the player can reach
            if (off < best) (nearest, best) = (mark, off);
        }
        return nearest;
    }

    private const float AcrossTheTable = 11, BesideTheBall = 4, BallAbove = 0.4f; // units: from the eyes, along the felt, and over it

    private BlowAim? meant;
    private double meantUntil;
    private Vector2 flick; // pixels of the last moments

    /// <summary>Whom a charged swing is for, and from where it will come.</summary>
    private void WatchTheSwing()
    {
        const float Remembered = 0.3f, Fades = 0.08f; // seconds
        var stick = new Vector2(Input.Axis(PadAxis.RightX), -Input.Axis(PadAxis.RightY)) * (StickPixels * Time.RealDelta);
        flick = flick * MathF.Exp(-Time.RealDelta / Fades) + Input.MouseMove + stick;
        if (left.Charge == 0 && right.Charge == 0) return;
        if (DeskAim.Blow(ToWorld(Head.Eye), Gaze, Fist + Math.Max(left.Longer, right.Longer) + Stride + ComesNearer) is { } target)
            (meant, meantUntil) = (target, Time.RealNow + Remembered);
    }

    /// <summary>To the right and up, as a wrist does it. Who only aims turns it by nothing that one sees.</summary>
    internal Vector2 Flick => new Vector2(flick.X, -flick.Y) / PixelsToTurn;

    private const float PixelsToTurn = 15; // for a radian a second

    /// <summary>Where a swing comes from, to the right and up: it goes along with the mouse, and without it comes from the hand's own side.</summary>
    internal Vector2 SwingSide(float side)
    {
        const float Least = 40; // pixels
        if (flick.Length() < Least) return new(side, 0);
        return MathF.Abs(flick.X) > MathF.Abs(flick.Y) ? new(-MathF.Sign(flick.X), 0) : new(0, MathF.Sign(flick.Y));
    }

    /// <summary>Towards whom or what the player looks, or simply where he looks.</summary>
    internal Quaternion LashAim(Swung weapon)
    {
        const float Nowhere = 12; // units ahead, when nobody is there
        var eye = ToWorld(Head.Eye);
        var target = DeskAim.Blow(eye, Gaze, weapon.reach)?.Center ?? DeskAim.Loose(eye, Gaze, from: 2, weapon.reach);
        weapon.Goal = target ?? eye + Gaze * Nowhere;
        if (target is null) return Head.Look;
        float ahead = ((weapon.Goal - eye) with { Y = 0 }).Length();
        if (weapon.stepsTo > 0 && ahead > weapon.stepsTo)
            feet.Begin(weapon.Goal - eye, Math.Min(ahead - weapon.stepsTo, DeskReach.Lunge + SwingsFarther), StepTime);
        else if (ahead < weapon.keepsOff) feet.Begin(eye - weapon.Goal, Math.Min(weapon.keepsOff - ahead, DeskReach.Lunge), StepTime);
        var way = ToArea(weapon.Goal) - Head.Eye;
        return Quaternion.CreateFromYawPitchRoll(MathF.Atan2(way.X, way.Z), -MathF.Atan2(way.Y, new Vector2(way.X, way.Z).Length()) * DeskHead.HandsTilt, 0);
    }
}
