namespace LastOrders;

/// <summary>
/// With the development switch a second pad leads the patron one looks at, so that ways to fight can be tried: the stick walks,
/// X and Y strike, B dodges, A taunts. Left alone for a while he has his own will again.
/// </summary>
public sealed class PatronOnPad : Component
{
    private const int Pad = 1;
    private const float WideView = 25; // degrees beside the middle
    private const float Patience = 5;  // seconds

    private EnemyBip? led;
    private float lastAsked;

    protected override void OnFrame()
    {
        if (!GameGlobeData.debugMode || GameGlobeData.isLoading) return;
        if (InputManager.isPlayerTryingToControlNPC(Pad))
        {
            if (!InputManager.isControllingNPC[Pad] || Time.Now > lastAsked + 1) Choose(); // he may look at somebody else by now
            lastAsked = Time.Now;
        }
        if (!InputManager.isControllingNPC[Pad]) return;
        if (led is { isDead: false } he && he.Exists() && Time.Now < lastAsked + Patience) Lead(he);
        else LetGo();
    }

    protected override void OnDestroyed() => LetGo();

    private void Choose()
    {
        if (CameraRigs.cameraTransform.OrNull() is not { } eye || !GameManager.instance.Exists()) return;
        float Beside(EnemyBip patron) => MathLib.Angle(patron.GetRootPosition() - eye.Position, eye.Forward);
        if (led.Exists() && Beside(led) < WideView) return;
        var seen = GameManager.instance.currentAliveEnemies.Where(static patron => patron is { characterIsReady: true, isDead: false, isNetworked: false })
            .MinBy(Beside);
        if (seen is null || Beside(seen) > WideView) return;
        LetGo();
        led = seen;
        InputManager.isControllingNPC[Pad] = true;
        if (!seen.isInCombat()) seen.startCombat(true);
    }

    private void LetGo()
    {
        if (led.Exists()) led.isControlling = false;
        led = null;
        InputManager.isControllingNPC[Pad] = false;
    }

    private static void Lead(EnemyBip he)
    {
        he.isControlling = true;
        he.StopCombatWalk();
        if (he.isWalkToAim) he.EndWalkToAim();
        if (!he.IsInControl || he.isDragging) return;
        if (InputManager.GetLightAttack(Pad)) he.StartAttack(static blow => blow.body is PunchBody.leftHand or PunchBody.rightHand);
        else if (InputManager.GetStrongAttack(Pad)) he.StartAttack(static blow => blow.body is not (PunchBody.leftHand or PunchBody.rightHand));
        else if (InputManager.GetDodge(Pad)) he.actions.startDodge(DodgeDirection.any);
        else if (InputManager.GetTaunt(Pad)) he.startThreatening();
        else if (he is { isAttacking: false, isDefense: false, ThreateningIsPlaying: false }) he.startDefenseWalk(Way(he), false, true);
    }

    /// <summary>The stick means the picture: up is away from whoever looks. His steps go by where he faces.</summary>
    private static DefenseWalkDirection Way(EnemyBip he)
    {
        float aside = (InputManager.GetMoveRight(Pad) ? 1 : 0) - (InputManager.GetMoveLeft(Pad) ? 1 : 0);
        float away = (InputManager.GetMoveUp(Pad) ? 1 : 0) - (InputManager.GetMoveDown(Pad) ? 1 : 0);
        if (aside == 0 && away == 0 || CameraRigs.cameraTransform.OrNull() is not { } eye) return DefenseWalkDirection.defense_stop;
        var ahead = Vector3.Normalize(eye.Forward with { Y = 0 });
        var way = aside * eye.Right + away * ahead;
        float forward = Vector3.Dot(way, he.animator!.Object.Forward), right = Vector3.Dot(way, he.animator.Object.Right);
        if (MathF.Abs(forward) >= MathF.Abs(right)) return forward > 0 ? DefenseWalkDirection.walk_forward : DefenseWalkDirection.walk_back;
        return right > 0 ? DefenseWalkDirection.defense_right : DefenseWalkDirection.defense_left;
    }
}
