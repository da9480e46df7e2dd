namespace LastOrders.Rehearsals;

/// <summary>How somebody who plays saves himself from a blow.</summary>
public enum Answer { Guard, Duck, Sidestep, StepBack }

/// <summary>
/// Plays the game as a stranger would, with nothing but keys and mouse, or with a gamepad: walks through the open door, picks a fight, guards when
/// somebody swings, and hits until the bar is quiet or the light goes out. For checks, long runs and demonstrations.
/// </summary>
public sealed partial class Rehearsal : Component
{
    private const float ArmsLength = 3.7f, TooNear = 2.5f;

    /// <summary>How often he notices a swing in time: 1 never fails, 0 never saves himself.</summary>
    public float alertness = 1;

    /// <summary>How often he strikes when he could: after the first blow, 0 only looks on.</summary>
    public float boldness = 1;

    /// <summary>Seconds from a swing to his answer.</summary>
    public float reaction;
    public Answer answer;

    /// <summary>Strikes when he sees an opening, two or three times, and then waits for the next one.</summary>
    public bool reads;

    /// <summary>Takes what lies about and throws it.</summary>
    public bool throws;

    /// <summary>Whose door he takes.</summary>
    public GameScene venue = GameScene.ModernBar;

    private readonly Controls controls;
    private readonly Legs legs;
    private EnemyBip? opponent;
    private bool leftNext, sawSwing, notices, sawEnd;
    private float nextBlow, swingSince, nextTake, windsUpUntil, waitsSince;
    private int blowsInARow;

    /// <param name="isPad">Plays with a gamepad.</param>
    public Rehearsal(bool isPad = false) => legs = new Legs(controls = new Controls(isPad));

    /// <summary>Five strangers, by what one would call them.</summary>
    public static Rehearsal As(string manner, bool isPad = false) => manner switch
    {
        "hammering" => new(isPad) { alertness = 0 },
        "careful" => new(isPad) { alertness = 0.97f, reaction = 0.25f, reads = true },
        "thrower" => new(isPad) { alertness = 0.9f, reaction = 0.3f, throws = true },
        "dodger" => new(isPad) { alertness = 0.95f, reaction = 0.25f, reads = true, answer = Answer.Sidestep },
        "dawdler" => new(isPad) { alertness = 0.5f, reaction = 0.4f, boldness = 0.35f },
        _ => throw new ArgumentException($"Nobody plays '{manner}': hammering, careful, thrower, dodger and dawdler are known."),
    };

    protected override void OnFrame()
    {
        if (GameManager.instance.OrNull() is not { } night || CameraRigs.cameraTransform.OrNull() is not { } eye || GameGlobeData.isLoading)
        {
            LetGo();
            return;
        }
        bool isOnHisFeet = night.playerBip.OrNull() is { isFallDown: false }, isOver = night.GameState == GameState.GameEnd;
        if (isOver && !sawEnd) Log.Info("Rehearsal", $"{GameGlobeData.currentScene} {(isOnHisFeet ? "won" : "lost")}");
        sawEnd = isOver;
        if (isOver || !isOnHisFeet)
        {
            LetGo();
            return;
        }
        if (GameGlobeData.currentScene == GameScene.MainMenu) Enter(eye);
        else if (night.GameState is GameState.OutSide or GameState.Starting or GameState.Loading)
            WalkTo(eye, Scenes.Find("engagement") is { } door ? door.Position + door.Forward * 4 : null);
        else if (night.GameState == GameState.BossAnticipation) MeetBoss(night, eye);
        else Fight(night, eye);
    }

    protected override void OnDisabled() => LetGo();

    /// <summary>Through its door, and first through the sign that may hang across it.</summary>
    private void Enter(SceneObject eye)
    {
        const float Near = 3;
        var sign = Scenes.FindAll<CloseSignLogic>().Find(sign => sign.destination == venue && sign.barLoader is { isLocked: true });
        if (sign is null || Away(sign.Object.Position, eye.Position) > Near)
        {
            WalkTo(eye, Scenes.Find("entrance." + venue)?.Position);
            return;
        }
        Halt();
        if (LookAt(sign.Object.GetBelow<Collider>()!.Bounds.Center) > 0.1f || Time.Now < nextBlow) return;
        controls.Tap(DeskAction.RightFist);
        nextBlow = Time.Now + 0.6f;
    }

    private void Fight(GameManager night, SceneObject eye)
    {
        opponent = Choose(night, eye.Position);
        if (opponent is null)
        {
            LetGo();
            return;
        }
        var body = opponent.headTransform.OrNull()?.Position ?? opponent.Object.Position;
        float distance = Away(eye.Position, body);
        bool saves = Save(night, eye.Position);
        var hand = night.playerBip!.rightEntityGrabber!;
        bool isArmed = throws && hand.GetCurrentGrabbableEntity() is not null;
        if (throws && !isArmed && !saves && distance > ArmsLength && TakeSomething(eye.Position)) return;

        float off = LookAt(body - Vector3.UnitY * 0.5f);
        if (isArmed && !saves)
        {
            Throw(distance, off);
            return;
        }
        if (distance > ArmsLength && !saves && !IsOnHisWayIn(night, body, eye.Position)) WalkTo(eye, body, look: false);
        else
        {
            if (!saves || answer != Answer.Sidestep) Halt();
            Hold(DeskAction.Back, saves ? answer == Answer.StepBack : distance < TooNear);
        }
        if (saves || opponent.isFemale || off > 0.15f || distance > ArmsLength + 0.3f || Time.Now < nextBlow) return;
        controls.Tap(leftNext ? DeskAction.LeftFist : DeskAction.RightFist);
        leftNext = !leftNext;
        nextBlow = boldness > 0 ? Time.Now + Chance.Range(0.35f, 0.6f) / boldness : float.PositiveInfinity;
        if (reads && ++blowsInARow % 3 == 0) nextBlow += 0.6f;
    }

    /// <summary>Whoever is still out on the street comes by himself: no need to leave the light. But nobody waits for ever.</summary>
    private bool IsOnHisWayIn(GameManager night, Vector3 opponent, Vector3 here)
    {
        const float Longest = 6; // seconds
        if (night.nearTheDoorPos.OrNull() is not { } door || IsOutside(here) || !IsOutside(opponent)) waitsSince = Time.Now;
        return Time.Now > waitsSince && Time.Now < waitsSince + Longest;

        bool IsOutside(Vector3 place) => Vector3.Dot(place - door.Position, door.Forward) < -1;
    }

    /// <summary>Looks at the nearest thing that lies within reach, and takes it.</summary>
    private bool TakeSomething(Vector3 here)
    {
        const float Near = 3.5f;
        Hold(DeskAction.RightGrab, false);
        if (Time.Now < nextTake || GrabbableEntity.Known.Where(IsLight).MinBy(thing => Away(thing.Object.Position, here)) is not { } thing
            || Away(thing.Object.Position, here) > Near) return false;
        Halt();
        if (LookAt(thing.colliders[0].Bounds.Center) > 0.04f) return true;
        controls.Tap(DeskAction.RightGrab);
        nextTake = Time.Now + 1;
        return true;
    }

    /// <summary>Held, the key winds up; let go, it throws.</summary>
    private void Throw(float distance, float off)
    {
        const float Far = 12, WindUp = 0.5f;
        Halt();
        if (Time.Now > windsUpUntil + WindUp && distance < Far && off < 0.1f) windsUpUntil = Time.Now + WindUp;
        Hold(DeskAction.RightGrab, Time.Now < windsUpUntil);
    }

    private static bool IsLight(GrabbableEntity thing) =>
        thing is { GrabType: GrabbableEntity.GrabbableType.Object, IsGrabbed: false, Object.IsActive: true, rigidbody.Mass: < 3 }
        && !thing.Object.Has<TabletInTheStreet>(); // it opens its pages, and the night waits for ever

    private static float Away(Vector3 one, Vector3 other) => Vector3.Distance(one with { Y = 0 }, other with { Y = 0 });

    /// <summary>
    /// Whoever swings, else who fights, else the nearest man who would count. Who sleeps is left for the end. Nobody runs down a whole alley
    /// while somebody gets up beside him: left alone, he would calm down and be as fresh as before.
    /// </summary>
    private static EnemyBip? Choose(GameManager night, Vector3 from)
    {
        const float Near = 12, Far = 30; // units
        var next = night.currentAliveEnemies
            .Where(e => e.Exists() && !e.isDead && !e.isFallDown && (e.IsStriking || (night.EnemyCountsScore(e) && e.State != EnemyState.Coming)))
            .OrderBy(e => (e.IsStriking ? 0 : e.State == EnemyState.Combat ? 50 : e.reactionSystem.IsReacting ? 200 : 100) + HowFar(e))
            .FirstOrDefault();
        bool waits = next is { State: not EnemyState.Combat } && HowFar(next) > Far
            && night.currentAliveEnemies.Exists(e => e.Exists() && e is { isDead: false, isFallDown: true, State: EnemyState.Combat } && HowFar(e) < Near);
        return waits ? null : next;

        float HowFar(EnemyBip e) => Vector3.Distance(e.agent?.Object.Position ?? e.Object.Position, from);
    }

    /// <summary>Does what he does when somebody swings at him, as long as it lasts.</summary>
    private bool Save(GameManager night, Vector3 from)
    {
        var attacker = night.currentAliveEnemies.Find(e =>
            e.Exists() && e.IsStriking && !e.isFallDown && Vector3.Distance(e.agent?.Object.Position ?? e.Object.Position, from) < 9);
        bool swing = attacker is not null;
        if (swing && !sawSwing) (notices, swingSince) = (Chance.Of(alertness), Time.Now);
        sawSwing = swing;
        bool saves = swing && notices && Time.Now >= swingSince + reaction;
        Hold(DeskAction.Guard, saves && answer == Answer.Guard);
        Hold(DeskAction.Duck, saves && answer == Answer.Duck);
        if (saves && answer == Answer.Sidestep) StepAwayFrom(attacker!);
        return saves;
    }

    /// <summary>To the side from which his arm doesn't come.</summary>
    private void StepAwayFrom(EnemyBip attacker)
    {
        bool isLeftArm = Movements.All.Find(attacker.animator!.State)?.Tip.StartsWith('l') == true;
        Hold(DeskAction.Left, isLeftArm);
        Hold(DeskAction.Right, !isLeftArm);
        Hold(DeskAction.Forward, false);
    }

    private void WalkTo(SceneObject eye, Vector3? place, bool look = true)
    {
        if (place is not { } goal) return;
        var corner = legs.NextCorner(eye.Position, goal);
        if (look) LookAt(corner with { Y = eye.Position.Y });
        legs.Step(eye, corner, !leftNext);
    }

    /// <summary>Turns toward a place as fast as a wrist does; tells how far off the view still is, in radians.</summary>
    private float LookAt(Vector3 place)
    {
        const float Fastest = 0.12f;
        var (aside, up) = Gaze.To(place);
        controls.Turn(Math.Clamp(aside * 0.4f, -Fastest, Fastest), Math.Clamp(up * 0.4f, -Fastest, Fastest));
        return MathF.Sqrt(aside * aside + up * up);
    }

    private void Halt()
    {
        Hold(DeskAction.Forward, false);
        Hold(DeskAction.Left, false);
        Hold(DeskAction.Right, false);
    }

    private void Hold(DeskAction action, bool hold) => controls.Hold(action, hold);
    private void LetGo() => controls.LetGo();
}
