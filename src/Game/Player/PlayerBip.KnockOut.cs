namespace LastOrders;

/// <summary>The first blow that lands throws the player off his feet.</summary>
public partial class PlayerBip
{
    private const float ShoveHead = 2, ShoveTorso = 3; // N·s, away from who struck
    private const float Thrown = 5.5f, Lifted = 5;     // units a second: off his feet, and back
    private const float Tumbles = 2.8f;                // radians a second, heels over head
    private const float Tips = 4;                      // units a second that his hips get when nobody has struck him: his feet stay
    private const float Stretches = 0.15f;             // seconds
    private const float Lands = 1.3f;                  // units between the floor and his hips

    private Collider[] yielding = []; // of them, while he stands
    private float originalIKFootDistance;

    /// <summary>Knocks the player out, wherever it came from.</summary>
    public void DealLethalDamage()
    {
        if (!GameGlobeData.PlayerCanBeDamaged()) return;
        FallDown();
        if (!isFallDown || isNetworked && Conduit.IsGuest) return; // his helmet has taken it, or he tells it himself
        var head = controller?.head.OrNull()?.Object ?? Object;
        GameManager.instance.OrNull()?.sendPlayerStartFalldown(this, punchEnemy,
            head.Position with { Y = GameGlobeData.planeLevel }, head.Rotation * Yaw.Turn(MathF.PI));
    }

    /// <summary>Seconds until the view is outside, while everything is black: from within, one's own face is no sight.</summary>
    private const float LeavesHisHead = 0.25f;

    /// <summary>The knock-out.</summary>
    public override void startFallDown(string targetAnimation, bool sendEvent, BipedalActions bipState)
    {
        if (isFallDown) return;
        OpenCellphone(false, true);
        if (CanPlayerBeHurt?.Invoke() == false) return;
        Winner = Time.Now == struckAt ? punchEnemy : null;
        WinnersName = ScoreboardController.NameOf(Winner);
        GameManager.instance.OrNull()?.KnockOut.OnPlayerKnockOut(this);
        base.startFallDown(targetAnimation, sendEvent, bipState);
        if (!isNetworked) AnalyticsManager.Instance.OrNull()?.SendLevelProgressionEvent(LevelEventType.PlayerKO);

        enableHurt = false;
        standUpTimer = 0;
        skin.OrNull()?.SetEyesShut(true);
        if (isNetworked) ShowHead(false);
        else Run(ZUPUtils.MethodAfter(() => { if (isFallDown) ShowHead(false); }, Wait.RealSeconds(LeavesHisHead)));
        OnPlayerDeath?.Invoke();
        yielding = [.. marionetteColliders.Where(static part => part.IsTrigger)];
        foreach (var part in yielding) part.IsTrigger = false;
        OpenHands();
        GoLimp();
        SetGrabbersActive(false);
        stopDrags();
        endFallDownTimer = 0;
        Run(FallFrom(punchEnemy.OrNull()));
        Run(LieInTheWay());
        if (!isNetworked) Run(SlideOff());
        seesRed?.Stop();
        Tint(1, 1);
        if (isNetworked || !punchEnemy.Exists()) return;

        SoundManager.instance.OrNull()?.PlaySound(SoundManager.SoundType.PlayerHit, GetRootPosition());
        GameManager.instance.OrNull()?.RadioPlayer.OrNull()?.ChangeVolume(0, stopPlayingMusic: true);
        Run(BlackOut());
        Run(SinkAway());
    }

    /// <summary>Waits until the player has landed; then he hears the sound of his defeat, and the room cheers.</summary>
    private IEnumerator<Wait> SinkAway()
    {
        yield return Wait.Until(() => HasLanded || !isFallDown);
        if (isFallDown) SoundManager.instance.OrNull()?.PlaySound(SoundManager.SoundType.PlayerKO, GetRootPosition(), 1, spatialBlend: 0.5f);
    }

    private const float Thud = 0.3f; // seconds: limbs that land within them are heard as one

    private float thudAt;

    /// <summary>While he lies there, it is heard when he hits the floor.</summary>
    public override void ResponseHitLimbsFeedback(HitFeedback feedback, ContactPointInfo cp)
    {
        base.ResponseHitLimbsFeedback(feedback, cp);
        bool isFoot = feedback.feedbackARB?.IsFoot == true;
        if (!isFallDown || isFoot || cp.collider2.OrNull()?.Object.IsGround != true || feedback.force.Length() <= 5 || Time.Now < thudAt + Thud) return;
        thudAt = Time.Now;
        SoundManager.instance.OrNull()?.PlaySound(SoundManager.SoundType.BodyFalling, GetRootPosition());
    }

    private void GoLimp()
    {
        if (iKAfterPhysics.Exists()) iKAfterPhysics.Enabled = false;
        if (controlIK.Exists())
        {
            originalIKFootDistance = controlIK.FootDistance;
            controlIK.FootDistance = 5;
        }
        LetGoOfTracking();
        if (!marionette.Exists()) return;
        StepOutOfFurniture(marionette);
        marionette.MappingWeight = 1;
        marionette.PinWeight = 0;
        marionette.Mode = MarionetteMode.Active;
        marionette.AngularLimits = marionette.InternalCollisions = true;
        foreach (char side in "lr")
            if (isNetworked || IsLowered(side)) SetStrengthOfArm(marionette, side, LimpArms, Loose); // on a copy they rest already
    }

    private const float LimpArms = 0.001f, Loose = 0.05f; // or he would fly with them stretched out

    private static void SetStrengthOfArm(Marionette figure, char side, float strength, float damper)
    {
        foreach (var muscle in figure.Muscles)
            if (muscle.IsArm && muscle.Name[0] == side) (muscle.MuscleWeight, muscle.MuscleDamper) = (strength, damper);
    }

    /// <summary>For himself he holds his fists up before his eyes; whoever sees him fall has seen them rest.</summary>
    /// <returns>False at a wall or a counter: a limp arm would be stuck in it, and he would hang there.</returns>
    private bool IsLowered(char side)
    {
        const float Aside = 0.4f, Ahead = 0.3f, Length = 2.4f; // slopes; units, with room for the hand
        Vector3 down = MathLib.Direction(GetRootPosition() - getPlayerHeadPosition()), left = getBodyByName("lUpperArm")!.Object.Position,
            across = MathLib.Direction(getBodyByName("rUpperArm")!.Object.Position - left), ahead = Vector3.Cross(across, down);
        RigidBody[] arm = [.. Joints.Select(joint => getBodyByName(side + joint)!.body!)];
        var way = MathLib.Direction(down + across * (side == 'l' ? -Aside : Aside));
        if (!IsFree(arm[0].Object.Position, way * Length)) return false;
        Swing(arm, way);
        Swing(arm[1..], down + ahead * Ahead);
        return true;
    }

    private static bool IsFree(Vector3 shoulder, Vector3 arm)
    {
        const float Wide = 0.35f; // units to each side
        uint solid = Layers.Mask(Layers.Scene, Layers.PropsLayer);
        if (Physics.Line(shoulder, shoulder + arm, out _, solid)) return false;
        List<Collider> touched = [];
        foreach (float share in (ReadOnlySpan<float>)[0.3f, 0.65f, 1])
        {
            Physics.OverlapSphere(shoulder + arm * share, Wide, touched, solid);
            if (touched.Count > 0) return false;
        }
        return true;
    }

    private static readonly string[] Joints = ["UpperArm", "LowerArm", "Hand"];

    /// <summary>Round the first joint, until the second lies in that direction.</summary>
    private static void Swing(RigidBody[] limb, Vector3 towards)
    {
        var joint = limb[0].Object.Position;
        Vector3 way = Vector3.Normalize(limb[1].Object.Position - joint), axis = Vector3.Cross(way, Vector3.Normalize(towards));
        if (axis.Length() < 0.01f) return;
        var turn = Quaternion.CreateFromAxisAngle(Vector3.Normalize(axis), float.DegreesToRadians(MathLib.Angle(way, towards)));
        foreach (var part in limb)
            part.Teleport(joint + Vector3.Transform(part.Object.Position - joint, turn), Quaternion.Normalize(turn * part.Object.Rotation));
    }

    /// <summary>Below the eyes nothing was solid until now: whoever stood half in the counter would be thrown onto it.</summary>
    private void StepOutOfFurniture(Marionette figure)
    {
        var eyes = playerHeadController.OrNull()?.Object.Position ?? GetRootPosition();
        if (!NavMesh.Nearest(eyes with { Y = GameGlobeData.planeLevel }, LostWithin, out var free, NavMesh.Walkable)) return;
        var way = (free - GetRootPosition()) with { Y = 0 };
        foreach (var muscle in figure.Muscles) muscle.Body.Teleport(muscle.Body.Object.Position + way, muscle.Body.Object.Rotation);
    }

    /// <summary>How far the player is still going to fly, over the floor.</summary>
    public Vector3 Flight => (lands - GetRootPosition()) with { Y = 0 };

    private const float Far = Thrown * 2 * Lifted / Physics.Gravity + 2, Near = 2.5f; // units; the second, when he only tips over

    private Vector3 lands;

    /// <summary>Away from who struck, but rather along a wall or a shelf than into it, and never out of the door: nobody would see him lie there.</summary>
    private Vector3 FreeWay(Vector3 away)
    {
        const float Chest = 2.8f, Shoulder = 0.7f, Turned = 100, Blocked = 1.6f, Outside = 2; // units, units, degrees; what the rest costs against them
        if (away == default) return away;
        var best = away;
        float least = float.MaxValue;
        var hips = GetRootPosition() with { Y = GameGlobeData.planeLevel + Chest };
        for (int i = 0; i < 12; i++)
        {
            float turn = (i % 2 == 0 ? i / 2 : -(i + 1) / 2) * 30;
            var way = Vector3.Transform(away, Yaw.Turn(float.DegreesToRadians(turn)));
            var aside = new Vector3(way.Z, 0, -way.X) * Shoulder;
            float room = MathF.Min(Room(hips + aside, way), Room(hips - aside, way));
            float cost = MathF.Abs(turn) / Turned + (1 - room / Far) * Blocked
                + (GameManager.instance.OrNull()?.FightArea.IsInFightArea(hips + way * Far) == false ? Outside : 0) + (LeavesTheFloor(way) ? Outside : 0);
            if (cost < least) (least, best) = (cost, way);
        }
        return best;

        bool LeavesTheFloor(Vector3 way)
        {
            for (float far = Chest; far < Far + Chest; far += Chest)
                if (NavMesh.IsForOthers((hips + way * far) with { Y = GameGlobeData.planeLevel }, LostWithin)) return true;
            return false;
        }

        static float Room(Vector3 from, Vector3 way) => Physics.Ray(from, way, Far, out var wall, Layers.Walls) ? wall.Distance : Far;
    }

    public bool HasLanded => GetRootPosition().Y < GameGlobeData.planeLevel + Lands && getPlayerHeadPosition().Y < GameGlobeData.planeLevel + 2 * Lands;

    /// <summary>Head first, away from who struck him. If nobody has, he tips over backwards, and doesn't sink to his knees and sit there.</summary>
    private IEnumerator<Wait> FallFrom(Bipedal? striker)
    {
        if (controller is not { head: { } head, torso: { } torso }) yield break;
        var away = FreeWay(striker is null ? -MathLib.Direction(head.Object.Forward with { Y = 0 }) : AwayFrom(striker));
        lands = GetRootPosition() + away * (striker is null ? Near : Far);
        resetBodyVelocity();
        if (striker is not null)
        {
            ignoreCollisionWithOtherBipedal(striker, true); // the arm that struck swings on, and would fetch him back
            After(1.5f, () => ignoreCollisionWithOtherBipedal(striker, false));
        }
        yield return Wait.Step;
        if (!isFallDown || away == default) yield break;
        animator!.CrossFadeFixed("LieOnBack", Stretches); // with bent knees he would sit in the air
        float hips = GetRootPosition().Y;
        foreach (var segment in character!.arbs)
            segment.body!.Velocity += away * ((striker is null ? Tips : Thrown) + Tumbles * (segment.Object.Position.Y - hips))
                + Vector3.UnitY * (striker is null ? 0 : Lifted);
        if (striker is null) yield break;
        head.body.OrNull()?.AddImpulse(away * ShoveHead);
        torso.body.OrNull()?.AddImpulse(away * ShoveTorso);
    }

    /// <summary>Whoever walks by goes round him, and doesn't push him across the room.</summary>
    private IEnumerator<Wait> LieInTheWay()
    {
        var bed = Object.Add(new SceneObject("bed", new NavAgent { Fixed = true, Radius = 1.5f }));
        for (; isFallDown; bed.Position = GetRootPosition() with { Y = GameGlobeData.planeLevel }) yield return Wait.Frame;
        bed.Destroy();
    }

    /// <summary>Out cold he doesn't kneel before a table with his chin on its edge, nor stand at a banister: he slides off to where there is room.</summary>
    private IEnumerator<Wait> SlideOff()
    {
        const float Falls = 1.2f, Upright = 0.6f, Low = 1.3f; // seconds; units from his hips up to his head, and from the floor
        const float Slips = 4, Gathers = 0.5f, Still = 1;     // units a second that his head gets, and how much of that in a step; slower, he is stuck
        const float Looks = 0.7f;                             // seconds until it tries another way
        var (way, since) = (Vector3.Zero, 0f);
        yield return Wait.Seconds(Falls);
        while (isFallDown)
        {
            yield return Wait.Step;
            var (hips, head) = (GetRootPosition(), getPlayerHeadPosition());
            float high = head.Y - hips.Y;
            if (isDragging || high < Upright || head.Y < GameGlobeData.planeLevel + Low) continue;
            if (Time.Now > since + Looks)
            {
                if (controller!.head.body!.Velocity.Length() > Still) continue;
                (way, since) = (WayDown(hips, (head - hips) with { Y = 0 }), Time.Now);
            }
            foreach (var segment in character!.arbs)
                if ((segment.Object.Position.Y - hips.Y) / high is > 0 and var share)
                    segment.body!.Velocity += way * Math.Clamp(share * Slips - Vector3.Dot(segment.body.Velocity, way), 0, Gathers);
        }
    }

    /// <summary>Where the player finds room at full length, aside from what he leans on.</summary>
    private static Vector3 WayDown(Vector3 hips, Vector3 leans)
    {
        const float Length = 3.2f, Above = 0.8f, Shoulders = 0.5f; // units; above the floor
        var (best, most) = (Vector3.UnitX, 0f);
        foreach (float turn in (ReadOnlySpan<float>)[90, -90, 120, -120, 60, -60, 150, -150, 180])
        {
            var way = Vector3.Transform(MathLib.Direction(leans), Yaw.Turn(float.DegreesToRadians(turn)));
            float room = Physics.SphereCast(hips with { Y = GameGlobeData.planeLevel + Above }, Shoulders, way, Length, out var thing,
                Layers.Mask(Layers.Scene, Layers.PropsLayer)) ? thing.Distance : Length;
            if (room > most) (most, best) = (room, way);
        }
        return best;
    }

    private Vector3 AwayFrom(Bipedal? attacker) => attacker is null ? default
        : MathLib.Direction((getPlayerHeadPosition() - (attacker.controller?.head.OrNull()?.Object.Position ?? attacker.GetRootPosition())) with { Y = 0 });

    /// <summary>Red, black, and there again; in real time, for the world stands still meanwhile.</summary>
    private IEnumerator<Wait> BlackOut()
    {
        const float seconds = 0.3f;
        for (float end = Time.RealNow + seconds; Time.RealNow < end;)
        {
            float left = (end - Time.RealNow) / seconds;
            Tint(left, Math.Min(left, 0.3f));
            yield return Wait.Frame;
        }
        Tint(0, 0);
        yield return Wait.RealSeconds(0.02f);
        resetBloodEffect(true);
    }

    private void SetGrabbersActive(bool active)
    {
        foreach (var grabber in Grabbers) grabber.Object.SetActive(active);
    }
}
