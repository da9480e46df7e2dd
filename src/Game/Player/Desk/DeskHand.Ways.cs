namespace LastOrders;

/// <summary>The ways that the hand takes, and how it is turned on them.</summary>
internal sealed partial class DeskHand
{
    private const float Wrist = 0.26f; // from the middle of the fist
    private const float JabSpeed = 17; // a fixed duration would floor or tickle by distance
    private const float ReturnTime = 0.16f;
    private const float Behind = 0.25f; // blows go for a point behind the middle of a head
    private const float LostPatience = 0.2f; // seconds at a thing that can't be taken after all

    private Vector3 from, bump, throwVelocity;
    private Vector3 points = Vector3.UnitZ, thumb = Vector3.UnitY;
    private CWRigidBody? target;
    private bool guards;

    /// <summary>The middle of the fist.</summary>
    public Vector3 Fist { get; private set; } = new(0, 4.4f, 1.2f);

    /// <summary>The wrist, as a tracked controller reports it.</summary>
    public Pose Pose
    {
        get
        {
            var (ahead, up) = (Vector3.Normalize(points), thumb);
            var right = Vector3.Normalize(Vector3.Cross(up, ahead));
            up = Vector3.Cross(ahead, right) * MathF.Cos(hold.Roll) - right * MathF.Sin(hold.Roll);
            right = Vector3.Cross(up, ahead);
            var turn = new Matrix4x4(right.X, right.Y, right.Z, 0, up.X, up.Y, up.Z, 0, ahead.X, ahead.Y, ahead.Z, 0, 0, 0, 0, 1);
            return new Pose(Fist - ahead * Wrist, Quaternion.Normalize(Quaternion.CreateFromRotationMatrix(turn)));
        }
    }

    /// <param name="steps">Physics steps' worth of time.</param>
    public void Advance(float steps)
    {
        float seconds = steps * World.StepSeconds;
        time += seconds;
        openFor -= seconds;
        bump *= MathF.Pow(0.8f, steps);
        hold.Advance(doing is Doing.Jab or Doing.Swing or Doing.Stay or Doing.Charge or Doing.WindUp or Doing.Throw, steps);
        switch (doing)
        {
            case Doing.Rest: Follow(RestingPlace, steps); break;
            case Doing.Jab: Jab(steps); break;
            case Doing.Swing: Swing(steps); break;
            case Doing.Stay: Stay(); break;
            case Doing.Return: Return(steps); break;
            case Doing.Charge: ChargeUp(steps); break;
            case Doing.Reach or Doing.Close: Reach(steps); break;
            case Doing.WindUp: Follow(DragsSomebody ? HandPlace.Heave : HandPlace.WindUp, steps); break;
            case Doing.Throw: Throw(seconds, steps); break;
            case Doing.Drink: Drink(steps); break;
        }
    }

    private HandPlace RestingPlace
    {
        get
        {
            var place = guards ? HandPlace.Guard : DragsSomebody ? HandPlace.Dragging : Held is not null ? HandPlace.Holding : HandPlace.Rest;
            return guards ? place : place with { At = place.At + Vector3.UnitY * desk.Sway(side) };
        }
    }

    private void Jab(float steps)
    {
        var goal = BlowGoal(HandPlace.Jab, steps);
        float duration = Math.Clamp(Vector3.Distance(goal, from) / JabSpeed, 0.06f, 0.14f);
        float way = Math.Min(1, time / duration);
        Fist = Vector3.Lerp(from, goal, MathF.Pow(way, 0.7f));
        if (way >= 1) Go(Doing.Return);
    }

    /// <summary>Comes in from the side, where it is seen.</summary>
    private void Swing(float steps)
    {
        var goal = BlowGoal(HandPlace.Swing, steps);
        float way = Math.Min(1, time / float.Lerp(0.17f, 0.12f, Charge));
        float u = MathF.Pow(way, 2.4f);
        var aside = desk.Head.Eye + Vector3.Transform(new Vector3(1.25f * side, -0.15f, 1.3f), desk.Head.Look);
        Fist = (1 - u) * (1 - u) * from + 2 * u * (1 - u) * aside + u * u * goal;
        if (way >= 1) Go(Doing.Return);
    }

    /// <summary>Follows a dodging head; without one, the blow goes where the player looks.</summary>
    private Vector3 BlowGoal(HandPlace turned, float steps)
    {
        Turn(Held is null ? turned : HandPlace.StrikeWith, steps);
        var eye = desk.Head.Eye;
        if (!target.Exists()) return eye + Vector3.Transform(new Vector3(0, -0.12f, DesktopDevice.Reach), desk.Head.Look);
        var middle = desk.ToArea(DeskAim.CenterOf(target));
        return middle + Vector3.Normalize(middle - eye) * Behind;
    }

    private void Stay()
    {
        float stay = wasSwing ? 0.1f : 0.06f;
        Fist = from + Vector3.Transform(Vector3.UnitZ, desk.Head.Look) * (0.06f * Smooth(time / stay));
        if (time >= stay) Go(Doing.Return);
    }

    private void Return(float steps)
    {
        var place = RestingPlace;
        Turn(place, steps);
        float way = time / (wasSwing ? ReturnTime * 1.6f : ReturnTime);
        Fist = Vector3.Lerp(from, Place(place), Smooth(way));
        if (way >= 1 && !desk.IsFistHeld(which)) Go(Doing.Rest);
    }

    private void ChargeUp(float steps)
    {
        Charge = Math.Min(1, time / ChargeFull);
        float tremble = Charge >= 1 ? 0.012f * MathF.Sin(Time.RealNow * 70) : 0;
        Follow(HandPlace.Charge with { At = HandPlace.Charge.At + new Vector3(tremble + 0.06f * Charge, 0, -0.42f * Charge) }, steps);
    }

    private void Reach(float steps)
    {
        Turn(HandPlace.Reach, steps);
        if (Wanted.OrNull()?.GetClosestGrabPoint(Grabber!.Object, which) is not { } point)
        {
            Go(Doing.Return);
            return;
        }
        var there = desk.ToArea(point.Position);
        float duration = 0.16f + 0.05f * Math.Max(0, Vector3.Distance(there, desk.Head.Eye) - 3);
        Fist = Vector3.Lerp(from, there, Smooth(time / duration));
        if (doing == Doing.Close ? Held is not null || time > LostPatience : time >= duration) Arrive();
    }

    /// <summary>The hand closes where the thing is, and comes back with it or without.</summary>
    private void Arrive()
    {
        if (doing == Doing.Close) Go(Doing.Return);
        else if (Wanted!.CanBeGrabbed(Grabber!.Object.Position) || time > 2 * LostPatience)
        {
            (doing, time, from) = (Doing.Close, 0, Fist);
        }
    }

    /// <summary>In a straight line at an even speed: what leaves the hand takes the speed of its last moments.</summary>
    private void Throw(float seconds, float steps)
    {
        const float Duration = 0.12f;
        Turn(HandPlace.Throw, steps);
        Fist += throwVelocity * seconds;
        if (time >= Duration * ReleaseAt && openFor <= 0) openFor = FistAgain;
        if (time >= Duration) Go(Doing.Return);
    }

    /// <summary>Up to the lips, and only there over: on the way it would all be spilt.</summary>
    private void Drink(float steps)
    {
        float tilt = Smooth((time - 0.3f) * 2);
        Follow(HandPlace.Mouth with { Thumb = Vector3.Lerp(HandPlace.Mouth.Thumb, new Vector3(-0.1f, -0.75f, -1), tilt) }, steps);
    }

    private void Follow(HandPlace place, float steps)
    {
        Turn(place, steps);
        Fist = Vector3.Lerp(Fist, Place(place), DeskHead.Share(place.Follow, steps));
    }

    private Vector3 Place(HandPlace place) =>
        desk.Head.Upright + Vector3.Transform(Sided(place.At) + bump, TiltOf(place));

    private void Turn(HandPlace place, float steps)
    {
        float share = DeskHead.Share(Math.Min(place.Follow, 0.6f), steps);
        points = Vector3.Normalize(Vector3.Lerp(points, Vector3.Transform(Sided(place.Points), TiltOf(place)), share));
        thumb = Vector3.Normalize(Vector3.Lerp(thumb, Vector3.Transform(Sided(place.Thumb), TiltOf(place)), share));
    }

    private Quaternion TiltOf(HandPlace place) => place == HandPlace.Guard ? desk.Head.ForGuard : desk.Head.ForHands;

    private Vector3 Sided(Vector3 v) => v with { X = v.X * side };

    private static float Smooth(float way)
    {
        float t = Math.Clamp(way, 0, 1);
        return t * t * (3 - 2 * t);
    }
}
