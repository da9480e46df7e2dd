namespace LastOrders;

/// <summary>Where blows, grabs and throws go, and the step that takes the player there.</summary>
public sealed partial class DesktopDevice
{
    private const float LongestStep = 1.4f, StepTime = 0.1f; // towards the target of a blow
    private const float RoomForAFist = 1.3f;
    private const float FallsShort = 3, Barely = 0.1f; // units: whoever strikes at somebody so much farther away is told why nothing happens
    private const float Strolls = 1; // units a second: who walks on is soon somewhere else
    private const float StepSpeed = 8; // towards a thing; at 14 one seems thrown at it
    private const float ThrowSpeed = 22, HandShare = 2 / 3f; // the throw itself makes up for the rest
    private const float FarLift = 0.25f; // slope: farther would be into the ceiling
    private const float SightRange = 60;

    private Func<GrabbableEntity, Vector3, bool>? canGet; // asked in every frame
    private GrabbableEntity? shown;
    private bool isShownNear;
    private float looksAgain;
    private Vector3 step; // still to go, in the world
    private float stepLeft, stepTime = StepTime;

    /// <summary>Under the crosshair, past what the hands hold; far away where there is nothing.</summary>
    internal Vector3 LookPoint
    {
        get
        {
            var eye = ToWorld(Head.Eye);
            var from = eye;
            while (Physics.Ray(from, Gaze, SightRange, out var hit, Layers.Mask(Layers.Default, Layers.Scene, Layers.PropsLayer, Layers.EnemyRole)))
            {
                if (hit.Object.GetAbove<GrabbableEntity>() is not { IsGrabbed: true }) return hit.Point;
                from = hit.Point + Gaze * 0.03f; // farther, and it would begin below the table that is touched
            }
            return eye + Gaze * SightRange;
        }
    }

    /// <summary>Finds who is meant and, when he is too far away, sets out towards him.</summary>
    /// <param name="longer">What a held thing adds to the arm.</param>
    internal BlowAim? SetOutToStrike(bool swing, float longer)
    {
        var eye = ToWorld(Head.Eye);
        float reach = Reach + longer, far = reach + Stride;
        var target = DeskAim.Blow(eye, Gaze, far + (swing ? 0.3f : 0));
        // A flick of the mouse chooses the side of a swing, and takes the crosshair off him.
        if (swing && target is null && Time.RealNow < meantUntil && meant is { Exists: true }) target = meant;
        if (target is not { } found)
        {
            if (!Fray.IsOn && IsOutOfReach(eye, far)) AskNearer(() => !Fray.IsOn && DeskAim.Blow(ToWorld(Head.Upright), Gaze, far) is null);
            return null;
        }
        var way = found.Center - eye;
        float gap = (way with { Y = 0 }).Length() - AheadOf(way.Y, 0.36f + (reach - 0.1f) + (swing ? 0 : Stroke.Lean / 2));
        if (gap > 0) Step(way, Math.Min(gap + 0.1f, Stride + 0.3f), Math.Min(StepTime, 0.03f + 0.1f * gap));
        else if (found.Pane is not null && way.Length() < RoomForAFist) Step(-way, RoomForAFist - way.Length(), StepTime); // with his nose on a wall
        return target;
    }

    /// <summary>The longest step towards somebody: tall players have longer legs, and look down at him from farther away.</summary>
    private static float Stride => LongestStep * Math.Max(1, Size);

    /// <summary>How far away over the floor something may be, so that an arm of this length gets there. For what lies low he bows, and steps nearer.</summary>
    private static float AheadOf(float up, float arm)
    {
        const float Beside = 0.6f; // units: nobody steps on whom he strikes
        float depth = -up / Size;
        float left = up > 0 ? up : (depth - Stroke.BowTo(depth)) * Size;
        return MathF.Sqrt(Math.Max(Beside * Beside, arm * arm - left * left));
    }

    /// <summary>Somebody stands there, plainly too far away.</summary>
    private bool IsOutOfReach(Vector3 eye, float reach) => DeskAim.Blow(eye, Gaze, reach + Barely) is null
        && DeskAim.Blow(eye, Gaze, reach + FallsShort) is { Victim: { isHurting: false } other }
        && ((other.controller?.comVelocity ?? default) with { Y = 0 }).Length() < Strolls;

    /// <summary>The ball for a cue: he looks at it or at the table near it, even if he can't reach it. Nobody swings his cue at that.</summary>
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
            float off = 1 - Vector3.Dot(Vector3.Normalize(way), Gaze) + ((way with { Y = 0 }).Length() > Push.Farthest ? 1 : 0); // first what he can reach
            if (off < best) (nearest, best) = (mark, off);
        }
        return nearest;
    }

    private const float AcrossTheTable = 11, BesideTheBall = 4, BallAbove = 0.4f;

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
        if (DeskAim.Blow(ToWorld(Head.Eye), Gaze, Reach + Stride + 1) is { } target) (meant, meantUntil) = (target, Time.RealNow + Remembered);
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
        var eye = ToWorld(Head.Eye);
        var target = DeskAim.Blow(eye, Gaze, weapon.reach)?.Center ?? DeskAim.Loose(eye, Gaze, from: 2, weapon.reach);
        weapon.Goal = target ?? eye + Gaze * 12;
        if (target is null) return Head.Look;
        float ahead = ((weapon.Goal - eye) with { Y = 0 }).Length();
        if (weapon.stepsTo > 0 && ahead > weapon.stepsTo) Step(weapon.Goal - eye, Math.Min(ahead - weapon.stepsTo, LongestStep + 0.3f), StepTime);
        else if (ahead < weapon.keepsOff) Step(eye - weapon.Goal, Math.Min(weapon.keepsOff - ahead, LongestStep), StepTime);
        var way = ToArea(weapon.Goal) - Head.Eye;
        return Quaternion.CreateFromYawPitchRoll(MathF.Atan2(way.X, way.Z), -MathF.Atan2(way.Y, new Vector2(way.X, way.Z).Length()) * 0.75f, 0);
    }

    /// <summary>Of all grips the one that costs the least movement.</summary>
    internal SceneObject? GripOf(GrabbableEntity thing, PlayerHand hand) =>
        thing.grabPoints.GetGrabPoints(hand).MinBy(grip => WayTo(grip.Position, thing.IsFriend)?.Effort ?? float.MaxValue);

    internal bool CanTake(GrabbableEntity thing, PlayerHand hand) => thing is { isEnabled: true, isGrabbable: true, IsGrabbed: false }
        && GripOf(thing, hand) is { } grip && WayTo(grip.Position, thing.IsFriend) is not null;

    /// <summary>The last half step to what can be had goes by itself.</summary>
    internal DeskReach.Way SetOutFor(Vector3 place, bool isFriend = false)
    {
        if (WayTo(place, isFriend) is not { } way) return default;
        if (way.Step > 0) Step(Vector3.Transform(place - ToWorld(Head.Eye), Yaw.Turn(way.Aside)), way.Step, Math.Max(StepTime, way.Step / StepSpeed));
        return way;
    }

    /// <summary>First what belongs to the thing in the other hand, then what is looked at.</summary>
    internal GrabbableEntity? ThingFor(PlayerHand hand)
    {
        if ((hand == PlayerHand.LeftHand ? left : right) is { IsFeeling: true } feeling) return feeling.Touched;
        var other = GrabberOf(hand == PlayerHand.LeftHand ? PlayerHand.RightHand : PlayerHand.LeftHand)?.GetCurrentGrabbableEntity();
        canGet ??= (thing, place) => WayTo(place, thing.IsFriend) is not null;
        return other?.objectController.OrNull()?.OtherGrip.OrNull() ?? new Glance(ToWorld(Head.Eye), Gaze, hand, canGet).Meant();
    }

    private DeskReach.Way? WayTo(Vector3 place, bool isFriend) =>
        DeskReach.To(ToArea(place), Head.Unbent.Y, place, RoomTowards, isFriend ? DeskReach.RunToAFriend : DeskReach.LongestStep)
        ?? (isFriend ? WayRound(place) : null);

    /// <summary>A friend lies in a corner, or with his chest behind one, and his feet before him: a step past it, and he can be helped.</summary>
    private DeskReach.Way? WayRound(Vector3 chest)
    {
        const float Finer = 0.5f; // units
        var head = CameraRigs.cameraTransform!.Position;
        if (Vector3.Distance(head, chest) > DeskReach.RunToAFriend + DeskReach.Arm) return null;
        var ahead = Vector3.Normalize((chest - head) with { Y = 0 });
        foreach (float aside in (ReadOnlySpan<float>)[0.35f, -0.35f, 0.7f, -0.7f, 1.1f, -1.1f, 1.5f, -1.5f])
        {
            var way = Vector3.Transform(ahead, Yaw.Turn(aside));
            float free = RoomTowards(head + way);
            for (float step = Finer; step <= free; step += Finer)
                if (DeskReach.To(ToArea(chest - way * step), Head.Unbent.Y, chest, static _ => 0) is { Step: 0 } there
                    && !DeskAim.IsHidden(head + way * step, chest)) return there with { Step = step, Aside = aside };
        }
        return null;
    }

    /// <summary>How far the floor is free in the direction of a place, as walking sees it.</summary>
    private static float RoomTowards(Vector3 place)
    {
        const float Most = DeskReach.RunToAFriend, Before = 0.55f; // units: the second, from his nose to the wall
        var head = CameraRigs.cameraTransform!.Position;
        var way = Vector3.Normalize((place - head) with { Y = 0 });
        float free = Physics.Ray(head, way, Most + Before, out var wall, Layers.Walls) ? Vector3.Distance(head, wall.Point) - Before : Most;
        var floor = head with { Y = GameGlobeData.planeLevel };
        if (NavMesh.Ray(floor, floor + way * Most, out var edge, HeadRoom)) free = Math.Min(free, edge.Distance);
        return Math.Max(0, free);
    }

    private void Step(Vector3 way, float length, float time)
    {
        way.Y = 0;
        if (way != default) (step, stepLeft, stepTime) = (Vector3.Normalize(way) * length, time, time);
    }

    /// <summary>A blow throws him back, by so many units.</summary>
    private void Stagger(Vector3 way, float far)
    {
        const float Takes = 0.12f; // seconds
        if (PlayerBip.Local is { isFallDown: false }) Step(way, far, Takes);
    }

    /// <summary>How far he still goes towards what he strikes or takes, within the play area.</summary>
    internal Vector3 StepLeft => stepLeft <= 0 ? default : Vector3.Transform(step * (stepLeft / stepTime), Quaternion.Conjugate(Area!.Rotation)) / Size;

    /// <summary>Seconds until then.</summary>
    internal float StepTakes => Math.Max(0, stepLeft);

    /// <summary>The play area moves, so walls and tables stop the step as they stop walking.</summary>
    private void TakeStep()
    {
        if (stepLeft <= 0) return;
        float share = Math.Min(1, stepLeft / World.StepSeconds); // the last one is shorter
        stepLeft -= World.StepSeconds;
        GameManager.instance.OrNull()?.CallMovePlayerArea(Vector3.Normalize(step), share * step.Length() / stepTime);
    }

    /// <summary>How the hand must move so that the thing lands where the player looks.</summary>
    internal Vector3 ThrowVelocity(GrabbableEntity thing, Vector3 fist)
    {
        if (RingFor(thing) is { } ring) ring.See(thing, ring.Goal(ToWorld(Head.Eye), Gaze));
        var flight = FlightOf(thing, fist, out bool isInReach);
        if (isInReach) flight *= HandShare; // else with all his strength
        var ahead = MathLib.Direction(flight);
        flight -= walks - ahead * Math.Max(0, Vector3.Dot(walks, ahead)); // who walks on aside or back makes up for it
        return Vector3.Transform(flight, Quaternion.Conjugate(Area!.Rotation)) / Size;
    }

    private Vector3 walks, stood; // units a second, and where the play area was in the last step

    private void MeasureWalk() => (walks, stood) = ((Area!.Position - stood) / World.StepSeconds, Area.Position);

    /// <summary>How it flies, in the world.</summary>
    private Vector3 FlightOf(GrabbableEntity thing, Vector3 fist, out bool isInReach)
    {
        bool isPerson = thing.GrabType == GrabbableEntity.GrabbableType.Body; // he hangs before the eyes, and his weight counts later
        float speed = ThrowSpeed / MathF.Pow(isPerson ? 1 : Math.Max(1, thing.rigidbody.OrNull()?.Mass ?? 1), 0.28f);
        var goal = PlayerLookTargeting.lookObject.Exists() && !isPerson ? PlayerLookTargeting.lookPoint : ToWorld(Head.Eye) + Gaze * 30;
        var from = ToWorld(fist);
        isInReach = true;
        return RingFor(thing) is { } ring ? ring.Flight(from, ring.Goal(ToWorld(Head.Eye), Gaze)) : Flight(from, goal, speed, out isInReach);
    }

    private static Vector3 Flight(Vector3 from, Vector3 goal, float speed, out bool isInReach)
    {
        isInReach = Ballistics.LaunchVelocities(from, goal, speed, out var velocity, out _);
        return isInReach ? velocity : Vector3.Normalize(Vector3.Normalize(goal - from) + Vector3.UnitY * FarLift) * speed;
    }

    /// <summary>Which way something must leave a string to come down where the player looks.</summary>
    /// <param name="shaft">Units from its middle to either end: its end is here, its point there.</param>
    internal Vector3 ShotWay(Vector3 from, float speed, float shaft)
    {
        var along = MathLib.Direction(LookPoint - ToWorld(from)) * shaft;
        return Vector3.Transform(Vector3.Normalize(Flight(ToWorld(from) + along, LookPoint - along, speed, out _)), Quaternion.Conjugate(Area!.Rotation));
    }

    private ThrowTarget? RingFor(GrabbableEntity thing) =>
        thing.GrabType == GrabbableEntity.GrabbableType.Body ? null : ThrowTarget.Meant(ToWorld(Head.Eye), Gaze);

    private readonly ThrowPath path = new();

    private void ShowThrow()
    {
        var hand = left.IsWindingUp ? left : right;
        if (hand.IsWindingUp && hand is { Use: ItemUse.Throw, Held: { } thing }) path.Show(ToWorld(hand.Fist), FlightOf(thing, hand.Fist, out _));
        else path.Hide();
    }

    /// <summary>What a free hand would take now lights up; where there is nothing, a thin line shows what it could take from nearer.</summary>
    private void ShowWhatCanBeTaken()
    {
        const float Every = 0.08f; // seconds: eyes and fingers aren't quicker
        if (Time.RealNow < looksAgain && shown is null or { IsDestroyed: false, IsGrabbed: false }) return;
        looksAgain = Time.RealNow + Every;
        PlayerHand? free = GameGlobeData.isGamePaused || PlayerBip.Local is { isFallDown: true } ? null // out cold, he takes nothing
            : IsFree(PlayerHand.RightHand) ? PlayerHand.RightHand : IsFree(PlayerHand.LeftHand) ? PlayerHand.LeftHand : null;
        var thing = free is { } hand ? ThingFor(hand) : null;
        bool isNear = thing is not null;
        ShowWhatCanBeTouched(isNear ? null : free);
        if (free is not null) thing ??= Glance.Farther(ToWorld(Head.Eye), Gaze);
        if (thing == shown && isNear == isShownNear) return;
        shown.OrNull()?.RemoveHighlight();
        (shown, isShownNear) = (thing, isNear);
        thing?.Highlight(canBeHad: isNear);
    }

    private (string Id, string English)? offered; // by what is under the crosshair, near enough

    private void ShowWhatCanBeTouched(PlayerHand? free)
    {
        var before = offered;
        offered = free is not null && !Fray.IsOn ? Touched?.Offer : null;
        if (offered is { } offer && offered != before) Hint?.TellWhatATouchDoes(offer.Id, offer.English, GrabKey(free!.Value), () => offered == offer);
    }

    /// <summary>What a hand that goes out now touches. Who rides means what he sits on, wherever he looks.</summary>
    internal ITouchable? Touched
    {
        get
        {
            const float Near = 4; // units
            if (Ride is { } ride) return ride;
            return Physics.Ray(ToWorld(Head.Eye), Gaze, Near, out var hit, Layers.Mask(Layers.Default, Layers.Scene, Layers.PropsLayer))
                && hit.Object.GetAbove<ITouchable>() is { Offer: not null } found ? found : null;
        }
    }

    /// <summary>A hand goes out and there is nothing for it: if he meant what has a faint line, somebody, or what a friend has, he is told why.</summary>
    internal void Miss(DeskHand hand)
    {
        const float Near = 5; // units: from farther away nobody tries it
        bool isSatOn = shown.OrNull()?.Get<Perch>()?.Sitter.OrNull() is { } sitter && Vector3.Distance(sitter.GetRootPosition(), ToWorld(Head.Eye)) < Near;
        if (shown.Exists() && !isShownNear && !isSatOn) AskNearer(() => !isShownNear);
        else if (Glance.HeldByAFriend(ToWorld(Head.Eye), Gaze) is { } held)
        {
            (wanted, wantedBy, wantedUntil) = (held, hand, Time.RealNow + Offers);
            if (GrabberOf(hand.Which)?.GetPlayerControllerNetworkPoint() is { } reaching)
                HandDeeds.SendThingWanted(reaching, held);
            if (NameOf(held.GetCurrentEntityGrabber()!) is { } friend) Hint?.TellWhoWasAsked(friend);
        }
        else if (isSatOn || DeskAim.Thrown(ToWorld(Head.Eye), Gaze, Near) is { Victim: not PlayerBip and { isDead: false, isFallDown: false } })
            Hint?.AskToBeatHim();
    }

    /// <summary>Seconds in which a friend can hand over what somebody has reached for.</summary>
    internal const float Offers = 5;

    private GrabbableEntity? wanted;
    private DeskHand? wantedBy;
    private float wantedUntil;

    /// <summary>The friend has let go of what this hand went out for.</summary>
    internal GrabbableEntity? HandedTo(DeskHand hand)
    {
        if (wantedBy != hand || wanted is { IsDestroyed: false, IsGrabbed: true } && Time.RealNow < wantedUntil) return null;
        var given = Time.RealNow < wantedUntil && wanted.OrNull() is { } thing && WayTo(thing.Object.Position, false) is not null ? thing : null;
        (wanted, wantedBy) = (null, null);
        return given;
    }

    /// <summary>A friend's hand went out for what this player may hold.</summary>
    internal void NoticeWish(EntityGrabber friend, ConduitEntity wish)
    {
        foreach (var hand in (ReadOnlySpan<PlayerHand>)[PlayerHand.RightHand, PlayerHand.LeftHand])
        {
            if (GrabberOf(hand)?.GetCurrentGrabbableEntity() is not { } thing || thing.Object.GetAbove<ConduitEntity>() != wish) continue;
            if (NameOf(friend) is not { } name) return;
            Hint?.TellWhoWantsIt(name, GrabKey(hand), () => thing.IsGrabbed);
            return;
        }
    }

    private void TellItIsEmpty(DeskHand hand) => Hint?.TellItIsEmpty(GrabKey(hand.Which), () => hand.Held is not null);

    private string GrabKey(PlayerHand hand) => keys.Name(hand == PlayerHand.LeftHand ? DeskAction.LeftGrab : DeskAction.RightGrab);

    private static string? NameOf(EntityGrabber friend) => friend.playerBip?.network.OrNull()?.state?.nameString is { Length: > 0 } name ? name : null;

    private static void AskNearer(Func<bool> isTrue) => Hint?.AskNearer(isTrue);
    private static UseHint? Hint => CameraRigs.cameraTransform.OrNull()?.GetBelow<UseHint>();

    private bool IsFree(PlayerHand hand) => GrabberOf(hand) is { } grabber && grabber.GetCurrentGrabbableEntity() is null;
}
