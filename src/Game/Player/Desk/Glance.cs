namespace LastOrders;

/// <summary>
/// What a player means who looks roughly at it and puts out a hand. Each look makes one list of all that is near the crosshair; what lies right
/// under it decides how much of that list may be meant.
/// </summary>
internal sealed class Glance(DesktopDevice desk)
{
    /// <summary>Radians from the crosshair to the edge of what may be meant. In a fight the player only glances at it.</summary>
    private const float Cone = 9 * MathF.PI / 180, HastyCone = 15 * MathF.PI / 180;

    /// <summary>The same beside somebody or something he looks at: he hardly means its neighbour.</summary>
    private const float NarrowCone = 3 * MathF.PI / 180, ScantCone = MathF.PI / 180;

    private const float Range = 7;           // units from the eye; DeskReach decides
    private const float FartherRange = 12;   // what lies on the floor over there could be a weapon, too
    private const float FriendRange = 30;    // across a bar: a friend waits for help

    private static readonly uint Takable = Layers.Mask(Layers.Default, Layers.PropsLayer, Layers.EnemyRole, Layers.PlayerRole, Layers.Darts);

    /// <summary>A side of something near the crosshair.</summary>
    /// <param name="What">A thing, or the chest of somebody who lies there.</param>
    /// <param name="Off">Radians from the crosshair.</param>
    /// <param name="Away">Units from the eye.</param>
    private readonly record struct Sighting(GrabbableEntity What, float Off, float Away, Vector3 Place)
    {
        public float Doubt => Off + Away * 0.003f;
    }

    private readonly List<Sighting> sightings = []; // the plainest first
    private Sighting? under;   // the crosshair, if a hand could ever take it
    private float somebodyAway; // units to whoever stands under the crosshair: what is farther away isn't meant
    private Vector3 eye, look;

    /// <summary>Looks again. All answers are those of the last look.</summary>
    public void Look()
    {
        (eye, look) = (desk.ToWorld(desk.Head.Eye), desk.Gaze);
        sightings.Clear();
        foreach (var thing in GrabbableEntity.Known)
        {
            if (thing.IsSomebody || !thing.Object.IsActive || Vector3.DistanceSquared(thing.Object.Position, eye) > FartherRange * FartherRange) continue;
            foreach (var side in thing.colliders)
                if (side.Exists() && side.Enabled && (thing.onlyGrabTriggers || !side.IsTrigger && (Takable >> side.Object.Layer & 1) != 0)) Note(thing, side);
            if (thing.Get<Sword>() is { } sword) Note(thing, sword);
        }
        foreach (var body in Bipedal.Known)
        {
            if (!Lies(body) || !body.Object.IsActive || ChestOf(body) is not { } chest) continue;
            if (Vector3.Distance(chest.Object.Position, eye) > (chest.IsFriend ? FriendRange : FartherRange)) continue;
            foreach (var limb in body.cwRigidBodies)
                if (limb.Get<Collider>() is { } flesh) Note(chest, flesh);
        }
        sightings.Sort(static (one, other) => one.Doubt.CompareTo(other.Doubt));
        LookRightAhead();
    }

    private void Note(GrabbableEntity what, Collider side)
    {
        var box = side.Bounds;
        var middle = box.Center - eye;
        float ahead = Vector3.Dot(middle, look);
        float beside = MathF.Sqrt(MathF.Max(0, middle.LengthSquared() - ahead * ahead));
        if (ahead <= 0 || beside * MathF.Cos(HastyCone) - ahead * MathF.Sin(HastyCone) > box.Size.Length() / 2) return; // a ball round it misses the cone
        var place = side.ClosestPoint(eye + look * ahead);
        float off = DeskAim.Angle(place - eye, look);
        if (off <= HastyCone) sightings.Add(new(what, off, Vector3.Distance(place, eye), place));
    }

    /// <summary>No ray meets the last part of a blade: whoever looks at that means it, too, and not what is behind it.</summary>
    private void Note(GrabbableEntity what, Sword sword)
    {
        const float Broad = 0.15f; // units from its middle
        var (root, point) = sword.Edge;
        var (edge, normal) = (point - root, Vector3.Cross(point - root, look));
        float share = Vector3.Dot(Vector3.Cross(eye - root, look), normal) / MathF.Max(normal.LengthSquared(), 1e-6f); // where the look passes it
        var place = root + edge * Math.Clamp(share, 0, 1);
        float ahead = Vector3.Dot(place - eye, look);
        if (ahead > 0 && Vector3.Distance(place, eye + look * ahead) < Broad) sightings.Add(new(what, 0, ahead, place));
    }

    /// <summary>Past the player's own arms, his glasses, and what he holds.</summary>
    private bool Sees(out RayHit hit)
    {
        const float Past = 0.05f; // units
        for (var from = eye; Physics.Ray(from, look, FartherRange - Vector3.Distance(eye, from), out hit, Takable | Layers.Mask(Layers.Scene));
            from = hit.Point + look * Past)
            if (!IsHisOwn(hit.Object)) return true;
        return false;
    }

    private void LookRightAhead()
    {
        (under, somebodyAway) = (null, float.MaxValue);
        float away = FartherRange;
        if (Sees(out var hit))
        {
            away = Vector3.Distance(eye, hit.Point);
            var body = hit.Object.Get<CWRigidBody>()?.ownerBipedal;
            if (body is not null) somebodyAway = away;
            if ((body is null ? hit.Object.GetAbove<GrabbableEntity>() : Lies(body) ? ChestOf(body) : null) is { } what) under = new(what, 0, away, hit.Point);
        }
        foreach (var one in sightings)
            if (one is { Off: 0 } && one.Away < away && one.What.Get<Sword>() is not null) (under, away) = (one, one.Away);
        if (DeskAim.Somebody(eye, look, away, beside: 0) is { Victim.isFallDown: false } calm) // no ray meets somebody calm
            (under, somebodyAway) = (null, Vector3.Distance(eye, calm.Center));
    }

    /// <summary>What a hand gets that goes out now.</summary>
    public GrabbableEntity? Meant(PlayerHand hand)
    {
        const float Plainly = 0.8f; // units: so much nearer than what the crosshair lies on is what the player has narrowly missed
        var friend = Friend;
        if (friend is { What: var him } && IsWithin(him, hand)) return him;
        if (under is { } it && PartOf(it, hand, IsFree) is { } seen) return LyingOn(seen, it.Away, hand) ?? seen;
        var (cone, farthest) = under switch
        {
            _ when somebodyAway < Range => (NarrowCone, somebodyAway),
            _ when friend is { Off: < ScantCone } => (ScantCone, Range), // across the room
            not { Away: < Range } => (Fray.IsOn ? HastyCone : Cone, Range),
            { } thing when IsFree(thing.What) => (ScantCone, thing.Away - Plainly), // too far away
            _ => (NarrowCone, Range), // somebody else has it
        };
        foreach (var one in sightings)
            if (one.Off <= cone && one.Away <= farthest && IsSeen(one, cone, hand) && PartOf(one, hand, IsFree) is { } part) return part;
        return null;
    }

    /// <summary>What could be had from nearer.</summary>
    public GrabbableEntity? Farther()
    {
        if (Friend is { } friend) return friend.What;
        if (under is { } it && IsFree(it.What)) return it.What;
        foreach (var one in sightings)
            if (one.Off < (one.What.IsSomebody ? Cone : one.Away < Range ? NarrowCone : ScantCone) && one.Away < somebodyAway
                && IsFree(one.What) && !DeskAim.IsHidden(eye, one.Place)) return one.What;
        return null;
    }

    /// <summary>Whom the player has just knocked out, if he can be reached: nobody may take him yet.</summary>
    public GrabbableEntity? BeatenJustNow(PlayerHand hand)
    {
        foreach (var one in sightings)
            if (one is { Off: < Cone, What: { IsSomebody: true, IsFriend: false } } && !DeskAim.IsHidden(eye, one.Place)
                && PartOf(one, hand, IsFreeSoon) is { } part) return part;
        return null;
    }

    /// <summary>What a friend has in his hand, if the player looks there: at that, or at him.</summary>
    public GrabbableEntity? HeldByAFriend()
    {
        foreach (var one in sightings)
            if (one is { Off: < Cone, Away: < Range } && IsHeldByAFriend(one.What) && !DeskAim.IsHidden(eye, one.Place)) return one.What;
        return DeskAim.Somebody(eye, look, Range) is { Victim: PlayerBip { isFallDown: false } friend }
            ? friend.Grabbers.Select(static hand => hand.GetCurrentGrabbableEntity()).FirstOrDefault(static thing => thing is { IsSomebody: false }) : null;
    }

    /// <summary>A friend who lies there comes before all that lies on him or near him, unless the player looks right at a thing beside him.</summary>
    private Sighting? Friend
    {
        get
        {
            foreach (var one in sightings)
                if (one.What.IsFriend && one.Off < Cone && IsFree(one.What) && !DeskAim.IsHidden(eye, one.Place))
                    return under is { What: { IsSomebody: false } thing } && IsFree(thing) && !LiesOnHim(thing, one.What) ? null : one;
            return null;
        }
    }

    /// <summary>The thing itself; of somebody, whatever a hand can hold that is nearest to the limb that is looked at.</summary>
    private GrabbableEntity? PartOf(Sighting one, PlayerHand hand, Predicate<GrabbableEntity> isFree)
    {
        if (one.What.enemyBip.OrNull() is not { } who) return isFree(one.What) && IsWithin(one.What, hand) ? one.What : null;
        var (found, least) = ((GrabbableEntity?)null, float.MaxValue);
        foreach (var part in who.grabbableBodyController.OrNull()?.grabbableEntities ?? [])
        {
            float distance = Vector3.Distance(part.Object.Position, one.Place);
            if (distance < least && isFree(part) && IsWithin(part, hand)) (found, least) = (part, distance);
        }
        return found;
    }

    private bool IsWithin(GrabbableEntity thing, PlayerHand hand)
    {
        foreach (var grip in thing.grabPoints.GetGrabPoints(hand))
            if (desk.CanReach(grip.Position, thing.IsSomebody)) return true;
        return false;
    }

    /// <summary>A drawer reaches far into its desk: whoever looks at the top of that doesn't mean it, unless he looks at its handle, too.</summary>
    private bool IsSeen(Sighting one, float cone, PlayerHand hand)
    {
        if (!DeskAim.IsHidden(eye, one.Place)) return true;
        foreach (var grip in one.What.grabPoints.GetGrabPoints(hand))
            if (DeskAim.Angle(grip.Position - eye, look) < cone && !DeskAim.IsHidden(eye, grip.Position)) return true;
        return false;
    }

    /// <summary>What lies on a tray is meant, not the tray, unless one looks at its bare middle, or rather at where the tray itself is held.</summary>
    private GrabbableEntity? LyingOn(GrabbableEntity tray, float away, PlayerHand hand)
    {
        const float Beyond = 0.12f; // units that it may be behind the point that is looked at
        float cone = NarrowCone;
        foreach (var grip in tray.grabPoints.GetGrabPoints(hand)) cone = MathF.Min(cone, DeskAim.Angle(grip.Position - eye, look));
        foreach (var one in sightings)
            if (one.Off < cone && one.Away < away + Beyond && IsFree(one.What) && LiesOn(one.What, tray) && IsWithin(one.What, hand)) return one.What;
        return null;
    }

    /// <summary>And not beside it: in a drawer all lies close together.</summary>
    private static bool LiesOn(GrabbableEntity thing, GrabbableEntity tray)
    {
        const float Gap = 0.15f, Beside = 0.02f, Smaller = 1.6f; // units; times: so much longer is what carries it
        if (thing == tray || LengthOf(thing) * Smaller > LengthOf(tray)) return false;
        foreach (var solid in thing.colliders)
        {
            if (!solid.Exists() || solid.IsTrigger) continue;
            var foot = solid.Bounds.Center with { Y = solid.Bounds.Min.Y };
            foreach (var top in tray.colliders)
            {
                if (!top.Exists() || top.IsTrigger) continue;
                var below = top.ClosestPoint(foot) - foot;
                if (MathF.Abs(below.Y) < Gap && (below with { Y = 0 }).Length() < Beside) return true;
            }
        }
        return false;
    }

    private static float LengthOf(GrabbableEntity thing)
    {
        float longest = 0;
        foreach (var solid in thing.colliders)
            if (!solid.IsTrigger) longest = MathF.Max(longest, solid.Bounds.Size.Length()); // a button has a wide zone in which fingers point
        return longest;
    }

    /// <summary>Or close before the friend. What is only under his hand is beside him.</summary>
    private static bool LiesOnHim(GrabbableEntity thing, GrabbableEntity friend)
    {
        const float Gap = 0.7f; // units: what stands so close to him is only in the way
        foreach (var limb in friend.Get<CWRigidBody>()!.ownerBipedal!.cwRigidBodies)
        {
            if (limb.IsArm || limb.IsHand || limb.IsFoot || limb.Get<Collider>() is not { } flesh) continue;
            foreach (var solid in thing.colliders)
            {
                if (!solid.Exists() || solid.IsTrigger) continue;
                var near = solid.ClosestPoint(flesh.Bounds.Center);
                if (Vector3.Distance(near, flesh.ClosestPoint(near)) < Gap) return true;
            }
        }
        return false;
    }

    /// <summary>Beaten, or a friend who is out cold; or he has fallen off something, and may be taken until he stands.</summary>
    private static bool Lies(Bipedal body) => body.Exists() && (body is EnemyBip { isDead: true } or PlayerBip { isNetworked: true, isFallDown: true }
        || body.isFallDown && ChestOf(body) is { isGrabbable: true });

    /// <summary>Whatever limb of his one looks at, it is he who is meant.</summary>
    private static GrabbableEntity? ChestOf(Bipedal body) => body.getBodyByName("torso")?.Object.Get<GrabbableEntity>();

    private static bool IsFree(GrabbableEntity thing) => thing is { isEnabled: true, isGrabbable: true, IsGrabbed: false }
        and not { enemyBip: { IsFlying: true } } && !IsOnOwnHead(thing.Get<BaseWearable>());

    private static bool IsFreeSoon(GrabbableEntity part) => part is { IsGrabbed: false, enemyBip: { isDead: true, isFallDown: true, IsFlying: false } };

    private static bool IsHeldByAFriend(GrabbableEntity thing) => thing.GetCurrentEntityGrabber().OrNull()?.playerBip is { isNetworked: true };

    private static bool IsHisOwn(SceneObject seen) => seen.Get<CWRigidBody>()?.ownerBipedal is PlayerBip { isNetworked: false }
        || IsOnOwnHead(seen.GetAbove<BaseWearable>()) || seen.GetAbove<GrabbableEntity>()?.GetCurrentEntityGrabber()?.playerBip is { isNetworked: false };

    /// <summary>The player looks through his glasses and past his nose, not at them.</summary>
    private static bool IsOnOwnHead(BaseWearable? thing) => thing is { isBeingWorn: true, currentCharacter: PlayerBip { isNetworked: false } };
}
