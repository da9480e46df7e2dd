namespace LastOrders;

/// <summary>
/// Between two blows he comes near, gives room, goes to his place in the ring, and strikes when it is his turn; or he is led by somebody who
/// decides that for him.
/// </summary>
public sealed class Circles(EnemyBip whose, Taunts taunts, LeapsBack leapsBack, Strikes strikes, Walks walks, Ring ring, Barriers barriers) : Doing(whose)
{
    private const float NoseToNose = 3.3f, InHisFace = 2.5f;   // units
    private const float StepBack = 0.08f, LongStepBack = 0.4f; // seconds
    private const float Forgotten = EnemyBip.Forgotten;

    /// <summary>
    /// One blow floors a player, so fighters whom he doesn't see mostly hold theirs back: the share of blows that they strike all the
    /// same, and the seconds after which they don't wait any longer.
    /// </summary>
    private const float FromBehind = 0.15f, WaitsBehind = 16;

    private float gaveRoom = -Forgotten, bumpedAt, stoodFor;

    /// <summary>When he last stepped up to the player, to strike next.</summary>
    public float SteppedUp { get; private set; } = -Forgotten;

    /// <summary>His blow is over, and so is the moment in which he could be paid back: now he keeps at arm's length.</summary>
    private bool HasStruck => Time.Now > MathF.Max(MathF.Max(strikes.Since + 3, SteppedUp + 2), gaveRoom + 1);

    /// <summary>He hasn't struck for a while, and isn't about to. In a corner he can't get away, and has to be free to fight.</summary>
    private bool OnlyWaits => Time.Now > MathF.Max(MathF.Max(strikes.Since + 5, SteppedUp + Forgotten), gaveRoom + 1.5f);

    public override bool Has(PlayerBip target) => whose.isControlling
        || !target.isFallDown && whose.State == EnemyState.Combat && Night.GameState is GameState.Starting or GameState.Fighting;

    public override bool Update(PlayerBip target)
    {
        if (!whose.isControlling)
        {
            whose.LookAt(target);
            if (whose.distanceToTargetPlayer >= 1.2f * whose.Far) ComeCloser(target);
            else KeepHisDistance(target);
        }
        whose.setDirectionWithTargetPosition(target.GetRootPosition());
        return true;
    }

    private void ComeCloser(PlayerBip target)
    {
        if (whose.distanceToTargetPlayer < 1.6f * whose.Far) whose.Go(DefenseWalkDirection.walk_forward);
        else if (whose.currWalkDirection != DefenseWalkDirection.walk_forward) whose.Go(DefenseWalkDirection.run_forward);
        walks.GoRoundWhatBlocks(target);
    }

    private void KeepHisDistance(PlayerBip target)
    {
        var face = whose.emotionSystem?.expression;
        whose.ShowFace(whose.life > 30 ? face?.angryEmotionID : face?.inPainEmotionID);
        float away = whose.distanceToTargetPlayer;
        var step = whose.currWalkDirection;
        bool stepsIn = step is DefenseWalkDirection.defense_forward or DefenseWalkDirection.walk_forward;
        if (leapsBack.IsNeeded) whose.Go(DefenseWalkDirection.defense_jump_backward);
        else if (away < whose.Middle - (OnlyWaits ? 0.1f : 0.5f) && stepsIn) whose.Go(DefenseWalkDirection.defense_stop);
        else if (away < NoseToNose && step == DefenseWalkDirection.run_forward) whose.Go(DefenseWalkDirection.defense_stop);
        else if (away < Ring.OthersKeepOff && ring.IsSomebodyElseMeant(target)) whose.Go(DefenseWalkDirection.defense_backward);
        else if (away < NoseToNose && OnlyWaits || away < InHisFace && HasStruck)
        {
            gaveRoom = Time.Now;
            whose.Go(DefenseWalkDirection.defense_backward);
        }
        else if (step == DefenseWalkDirection.defense_backward)
        {
            if (Time.Now > gaveRoom + (away < Ring.ArmsLength - 0.2f ? LongStepBack : StepBack)) whose.Go(DefenseWalkDirection.defense_stop);
        }
        else if (step != DefenseWalkDirection.walk_forward && !whose.IsDazed) FindAnOpening(target);
    }

    private void FindAnOpening(PlayerBip target)
    {
        if (taunts.IsOwed && whose.Threatening.Length > 0) whose.startThreatening();
        else if (barriers.IsOnAnotherFloor(target) || barriers.CutHimOff(target)) walks.GoRoundWhatBlocks(target);
        else if (!barriers.HemHimIn && !ring.BeginsTheNight(target) && !ring.IsInHisPlace(target, out var mine, out var wished))
        {
            SayAngryWords();
            whose.Go(Vector3.Cross(mine, wished).Y < 0 ? DefenseWalkDirection.defense_right : DefenseWalkDirection.defense_left);
            barriers.SeeWhetherHeGetsOn();
        }
        else if ((whose.isStanding || whose.isMoveing) && target.turns.IsNext(whose)) TakeHisTurn(target);
        else
        {
            SayAngryWords();
            ShuffleAbout(target);
        }
    }

    /// <summary>Before he strikes he steps up to the player, who can see it coming, or calls out if the player looks elsewhere.</summary>
    private void TakeHisTurn(PlayerBip target)
    {
        const float Warned = 0.6f, Step = 0.4f; // seconds
        if (!target.turns.IsOpen)
        {
            if (whose.currWalkDirection == DefenseWalkDirection.defense_forward_half && Time.Now > SteppedUp + Step)
                whose.Go(DefenseWalkDirection.defense_stop);
            if (Time.Now < SteppedUp + Forgotten) return;
            SteppedUp = Time.Now;
            whose.Go(whose.distanceToTargetPlayer > Ring.OthersKeepOff ? DefenseWalkDirection.defense_forward : DefenseWalkDirection.defense_forward_half);
        }
        else if (Chance.Range(0, 1000) >= Eagerness(target)) ShuffleAbout(target);
        else if (barriers.StopABlow(target, Ring.ArmsLength)) walks.GoRoundWhatBlocks(target);
        else if (whose.IsSeenBy(target) || whose.HasCalled && Time.Now > whose.words.CalledOut + Warned) whose.StartAttack();
        else if (!whose.HasCalled) whose.words.CallOut();
    }

    /// <summary>Out of 1000, in this frame.</summary>
    private float Eagerness(PlayerBip target) =>
        whose.IsSeenBy(target) || Time.Now > strikes.Since + WaitsBehind ? whose.difficulty : whose.difficulty * FromBehind;

    /// <summary>Nobody stands still for long.</summary>
    private void ShuffleAbout(PlayerBip target)
    {
        const float Still = 0.6f; // seconds
        stoodFor += Time.Delta * whose.restless;
        if (stoodFor <= Still || !Chance.Of(0.05f)) return;
        stoodFor = 0;
        if (whose.distanceToTargetPlayer >= (ring.IsSomebodyElseMeant(target) ? whose.Far : whose.Middle))
        {
            whose.Go(DefenseWalkDirection.defense_forward);
            walks.GoRoundWhatBlocks(target);
            return;
        }
        whose.Go(Chance.Range(0, 100) switch
        {
            >= 61 => DefenseWalkDirection.defense_stop,
            int other => StepAside(target, other >= 31),
        });
    }

    /// <summary>Whoever the player looks at goes to and fro before his eyes, and not out of his sight.</summary>
    private DefenseWalkDirection StepAside(PlayerBip target, bool left)
    {
        const float Straight = 15; // degrees to either side
        Vector3 mine = (whose.animator!.Object.Position - target.getPlayerHeadPosition()) with { Y = 0 }, ahead = target.animator!.Object.Forward with { Y = 0 };
        if (whose.IsSeenBy(target) && MathLib.Angle(mine, ahead) > Straight) left = Vector3.Cross(mine, ahead).Y >= 0;
        return left ? DefenseWalkDirection.defense_left : DefenseWalkDirection.defense_right;
    }

    /// <summary>Something solid is in his way: he goes the other way.</summary>
    public void Bump()
    {
        const float GetsOverIt = 0.4f; // seconds
        if (whose is not { isMoveing: true, isWalkToAim: false } || Time.Now < bumpedAt + GetsOverIt) return;
        bumpedAt = Time.Now;
        whose.Go(whose.currWalkDirection switch
        {
            DefenseWalkDirection.defense_left => DefenseWalkDirection.defense_right,
            DefenseWalkDirection.defense_right => DefenseWalkDirection.defense_left,
            DefenseWalkDirection.defense_jump_backward => DefenseWalkDirection.defense_forward,
            var same => same,
        });
    }

    private void SayAngryWords()
    {
        if (Chance.Of(0.01f) && whose is { actingThroughPhysics: false, animator.Speed: > 0 } && !Night.Chatter.checkIsSomeoneSpeaking())
            whose.words.Say(DialogType.Aggressive);
    }
}
