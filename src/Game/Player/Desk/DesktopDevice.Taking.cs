namespace LastOrders;

/// <summary>What hands would take or touch, and the step that takes the player there.</summary>
public sealed partial class DesktopDevice
{
    private const float StepSpeed = 8; // units a second, towards a thing; at 14 one seems thrown at it
    private const float SightRange = 60;

    private readonly Glance glance;
    private GrabbableEntity? shown;
    private bool isShownNear;
    private Vector3 shownBy; // the look that found it
    private float looksAgain;
    private (GrabbableEntity Thing, Vector3 By, float Until)? promised; // what has lit up last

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

    /// <summary>Of all grips the one that costs the least movement. The first is worth some: by its leg a chair hides the hand that holds it.</summary>
    internal SceneObject? GripOf(GrabbableEntity thing, PlayerHand hand)
    {
        const float Worth = 1.5f; // units
        var grips = thing.grabPoints.GetGrabPoints(hand);
        return grips.MinBy(grip => (WayTo(grip.Position, thing.IsSomebody)?.Effort ?? float.MaxValue) - (grip == grips[0] ? Worth : 0));
    }

    internal bool CanTake(GrabbableEntity thing, PlayerHand hand) => thing is { isEnabled: true, isGrabbable: true, IsGrabbed: false }
        and not { enemyBip: { IsFlying: true } } && GripOf(thing, hand) is { } grip && CanReach(grip.Position, thing.IsSomebody);

    /// <summary>The last half step to what can be had goes by itself.</summary>
    internal DeskReach.Way SetOutFor(Vector3 place, bool isSomebody = false)
    {
        if (WayTo(place, isSomebody) is not { } way) return default;
        if (way.Step > 0) StepTowards(Vector3.Transform(place - ToWorld(Head.Eye), Yaw.Turn(way.Aside)), way.Step);
        return way;
    }

    /// <param name="length">For somebody of the usual height.</param>
    private void StepTowards(Vector3 way, float length) => feet.Begin(way, length * Size, Math.Max(StepTime, length / StepSpeed));

    /// <summary>Struck on his way, or walking on, the player is elsewhere by now, and goes there from here.</summary>
    internal DeskReach.Way GoOnTo(Vector3 place, DeskReach.Way way)
    {
        if (feet.Seconds > 0 || DeskReach.IsEnough(way, ToArea(place), Head.Unbent.Y)
            || WayBackTo(place) is not { } left) return way;
        if (left.Step > 0) StepTowards(place - ToWorld(Head.Eye), left.Step);
        return left;
    }

    /// <summary>First what belongs to the thing in the other hand, then what is looked at.</summary>
    internal GrabbableEntity? ThingFor(PlayerHand hand)
    {
        glance.Look();
        if ((hand == PlayerHand.LeftHand ? left : right) is { IsFeeling: true } feeling) return feeling.Touched;
        var other = GrabberOf(hand == PlayerHand.LeftHand ? PlayerHand.RightHand : PlayerHand.LeftHand)?.GetCurrentGrabbableEntity();
        return other?.objectController.OrNull()?.OtherGrip.OrNull() ?? glance.Meant(hand);
    }

    /// <summary>Somebody has only just been knocked out: the hand goes there already, and has him as soon as he may be taken.</summary>
    internal GrabbableEntity? BeatenJustNow(DeskHand hand) =>
        hand.IsFeeling ? null : glance.BeatenJustNow(hand.Which);

    /// <summary>The friend who lies within reach and is looked at, if nobody stands there: what the player holds is no matter now.</summary>
    internal GrabbableEntity? FriendFor(PlayerHand hand)
    {
        const float Near = 6; // units
        if (!GameGlobeData.isNetwork || DeskAim.Somebody(ToWorld(Head.Eye), Gaze, Near) is { Victim: not PlayerBip { isFallDown: true } }) return null;
        return ThingFor(hand) is { IsFriend: true } friend ? friend : null;
    }

    /// <summary>
    /// What has lit up is what he gets, whichever hand he uses, unless he has looked elsewhere since. Somebody may have thrown him back before his
    /// finger was down.
    /// </summary>
    internal GrabbableEntity? ThingToTake(DeskHand hand)
    {
        const float Elsewhere = 4 * MathF.PI / 180; // radians
        if (isShownNear && IsMeant(shown, shownBy) && CanTake(shown!, hand.Which)) return shown;
        if (ThingFor(hand.Which) is { } near) return near;
        return promised is var (lit, by, until) && Time.RealNow < until && IsMeant(lit, by) && lit is { isEnabled: true, isGrabbable: true }
            && GripOf(lit, hand.Which) is { } grip && WayBackTo(grip.Position) is not null ? lit : null;

        bool IsMeant(GrabbableEntity? thing, Vector3 look) => !hand.IsFeeling && DeskAim.Angle(look, Gaze) < Elsewhere
            && thing.OrNull() is { IsFriend: false, IsGrabbed: false } and not { enemyBip: { IsFlying: true } };
    }

    private DeskReach.Way? WayBackTo(Vector3 place) =>
        DeskReach.To(ToArea(place), Head.Unbent.Y, place, RoomForAStep, DeskReach.LongestAfterAll);

    internal bool CanReach(Vector3 place, bool isSomebody = false) => WayTo(place, isSomebody) is not null;

    private DeskReach.Way? WayTo(Vector3 place, bool isSomebody) =>
        DeskReach.To(ToArea(place), Head.Unbent.Y, place, RoomForAStep, isSomebody ? DeskReach.RunToSomebody : DeskReach.LongestStep)
        ?? (isSomebody ? WayRound(place) : null);

    /// <summary>Somebody lies in a corner, or with his chest behind one, and his feet before him: a step past it, and he can be had.</summary>
    private DeskReach.Way? WayRound(Vector3 chest)
    {
        const float Finer = 0.5f; // units
        var head = CameraRigs.cameraTransform!.Position;
        if (Vector3.Distance(head, chest) > DeskReach.RunToSomebody + DeskReach.Arm) return null;
        var ahead = Vector3.Normalize((chest - head) with { Y = 0 });
        foreach (float aside in (ReadOnlySpan<float>)[0.35f, -0.35f, 0.7f, -0.7f, 1.1f, -1.1f, 1.5f, -1.5f])
        {
            var way = Vector3.Transform(ahead, Yaw.Turn(aside));
            float free = RoomTowards(head + way);
            for (float step = Finer; step <= free; step += Finer)
                if (DeskReach.To(ToArea(chest - way * step), Head.Unbent.Y, chest, static _ => 0) is { Step: 0 } there
                    && !DeskAim.IsHidden(head + way * step, chest)) return there with { Step = step / Size, Aside = aside };
        }
        return null;
    }

    /// <summary>How long a step may be in the direction of a place.</summary>
    private static float RoomForAStep(Vector3 place) => RoomTowards(place) / Size;

    /// <summary>How far the floor is free in the direction of a place, as walking sees it.</summary>
    private static float RoomTowards(Vector3 place)
    {
        const float Most = DeskReach.RunToSomebody, Before = 0.55f; // units: the second, from the player's nose to the wall
        var head = CameraRigs.cameraTransform!.Position;
        var way = Vector3.Normalize((place - head) with { Y = 0 });
        float free = Physics.Ray(head, way, Most + Before, out var wall, Layers.Walls) ? Vector3.Distance(head, wall.Point) - Before : Most;
        var floor = head with { Y = GameGlobeData.planeLevel };
        if (NavMesh.Ray(floor, floor + way * Most, out var edge, HeadRoom)) free = Math.Min(free, edge.Distance);
        return Math.Max(0, free);
    }

    /// <summary>What a free hand would take now lights up; where there is nothing, a thin line shows what it could take from nearer.</summary>
    private void ShowWhatCanBeTaken()
    {
        const float Every = 0.08f, Remembered = 0.4f; // seconds: eyes and fingers aren't quicker
        if (Time.RealNow < looksAgain && shown is null or { IsDestroyed: false, IsGrabbed: false }) return;
        (looksAgain, shownBy) = (Time.RealNow + Every, Gaze);
        bool canTake = !GameGlobeData.isGamePaused && PlayerBip.Local is not { isFallDown: true }; // out cold, the player takes nothing
        PlayerHand? free = !canTake ? null
            : IsFree(PlayerHand.RightHand) ? PlayerHand.RightHand : IsFree(PlayerHand.LeftHand) ? PlayerHand.LeftHand : null;
        var thing = free is { } hand ? ThingFor(hand) : canTake ? FriendFor(PlayerHand.RightHand) : null;
        bool mayUseEither = free == PlayerHand.RightHand && IsFree(PlayerHand.LeftHand);
        bool isNear = thing is not null && (!mayUseEither || thing.IsFriend || CanTake(thing, PlayerHand.LeftHand));
        if (isNear) promised = (thing!, Gaze, Time.RealNow + Remembered);
        ShowWhatCanBeTouched(isNear ? null : free);
        if (free is not null) thing ??= glance.Farther();
        if (thing == shown && isNear == isShownNear) return;
        shown.OrNull()?.RemoveHighlight();
        (shown, isShownNear) = (thing, isNear);
        if (!IsBlinded && thing is not { enemyBip.isDrag: true }) thing?.Highlight(canBeHad: isNear); // the other hand has that patron already
    }

    private (string Id, string English)? offered; // by what is under the crosshair, near enough

    private void ShowWhatCanBeTouched(PlayerHand? free)
    {
        var before = offered;
        offered = free is not null && !Fray.IsOn ? Touched?.Offer : null;
        if (offered is { } offer && offered != before) Tell(offer, free!.Value);
    }

    private void Tell((string Id, string English) offer, PlayerHand hand) =>
        UseHint.Current?.TellWhatATouchDoes(offer.Id, offer.English, GrabKey(hand), () => offered == offer);

    /// <summary>What a hand that goes out now touches.</summary>
    internal ITouchable? Touched
    {
        get
        {
            const float Near = 4, Calmly = 5.5f, Roughly = 0.8f, Over = 0.6f; // units: who looks over a saddle means it, too
            var eye = ToWorld(Head.Eye);
            uint solid = Layers.Mask(Layers.Default, Layers.Scene, Layers.PropsLayer);
            if (Physics.Ray(eye, Gaze, Fray.IsOn ? Near : Calmly, out var hit, solid) && Offering(hit) is { } meant) return meant;
            return !Fray.IsOn && Physics.SphereCast(eye - Vector3.UnitY * Over, Roughly, Gaze, Calmly, out hit, solid) && IsBefore(hit) ? Offering(hit) : null;

            // Who stands close beside it touches it with his shoulder, wherever he looks.
            bool IsBefore(RayHit seen) => DeskAim.Angle((seen.Point - eye) with { Y = 0 }, Gaze with { Y = 0 }) < MathF.PI / 6;
            static ITouchable? Offering(RayHit seen) => seen.Object.GetAbove<ITouchable>() is { Offer: not null } found ? found : null;
        }
    }

    /// <summary>Something hollow has come down over the player's head, and he sees only its inside.</summary>
    internal bool IsBlinded
    {
        get
        {
            const float Below = 0.3f, Above = 1.5f; // units from the eyes: its rim and its bottom
            var eye = ToWorld(Head.Eye);
            return isShownNear && shown.OrNull() is { GrabType: GrabbableEntity.GrabbableType.Object, IsGrabbed: false } thing
                && Physics.Ray(eye, Vector3.UnitY, Above, out var bottom, Layers.Mask(Layers.Default, Layers.PropsLayer))
                && bottom.Object.GetAbove<GrabbableEntity>() == thing && thing.GetPhysicalColliders().Min(static part => part.Bounds.Min.Y) < eye.Y - Below;
        }
    }

    /// <summary>The player looks at a friend who lies there, and is near enough to pull him up.</summary>
    internal bool CanHelpAFriend => isShownNear && shown.OrNull() is { IsFriend: true };

    /// <summary>A hand goes out and there is nothing for it. A player who meant what has a faint line, somebody, or what a friend has, is told why.</summary>
    internal void Miss(DeskHand hand)
    {
        const float Near = 6, Lying = 9; // units, from the eyes to the floor, too: from farther away nobody tries it
        bool isSatOn = shown.OrNull()?.Get<Perch>()?.Sitter.OrNull() is { } sitter && Vector3.Distance(sitter.GetRootPosition(), ToWorld(Head.Eye)) < Near;
        if (GameGlobeData.isNetwork && glance.HeldByAFriend() is { } held) Wishes.AskFor(held, hand); // what lies behind that friend isn't meant
        else if (shown.Exists() && !isShownNear && !isSatOn) AskNearer(() => !isShownNear, () => keys.IsHeld(GrabOf(hand.Which)));
        else if (isSatOn || Meant(Near) is not null || Meant(Lying) is { isFallDown: true }) UseHint.Current?.AskToBeatHim();

        Bipedal? Meant(float reach) => DeskAim.Somebody(ToWorld(Head.Eye), Gaze, reach) is { Victim: not PlayerBip and { isDead: false } him } ? him : null;
    }

    private void TellItIsEmpty(DeskHand hand) => UseHint.Current?.TellItIsEmpty(GrabKey(hand.Which), () => hand.Held is not null);

    internal string GrabKey(PlayerHand hand) => keys.Name(GrabOf(hand));

    private static DeskAction GrabOf(PlayerHand hand) => hand == PlayerHand.LeftHand ? DeskAction.LeftGrab : DeskAction.RightGrab;
    private static void AskNearer(Func<bool> isTrue, Func<bool>? stays = null) => UseHint.Current?.AskNearer(isTrue, stays);

    private bool IsFree(PlayerHand hand) => GrabberOf(hand) is { } grabber && grabber.GetCurrentGrabbableEntity() is null;
}
