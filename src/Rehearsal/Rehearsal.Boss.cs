namespace LastOrders.Rehearsals;

/// <summary>The end of a night with somebody big: puts a helmet on, walks up to his door, and has an answer to each of his blows.</summary>
public sealed partial class Rehearsal
{
    /// <summary>Share of his own blows that are charged swings.</summary>
    public float swings = 0.25f;

    /// <summary>Looks for a helmet first.</summary>
    public bool isCautious = true;

    private AgentState? seen;
    private float seenAt, swingsUntil, tookAt, searchesSince;
    private bool answers;
    private DeskAction? charged;

    private void MeetBoss(GameManager night, SceneObject eye)
    {
        if (BossManager.Boss is { aiEnabled: true, IsDying: false } boss) Duel(boss, eye);
        else if (BossManager.instance.OrNull()?.bossObject is { IsActive: true }) LetGo();
        else if (!isCautious || !Protect(night, eye)) WalkTo(eye, Scenes.Find("bossTrigger")?.Position);
    }

    /// <returns>He is still busy with it.</returns>
    private bool Protect(GameManager night, SceneObject eye)
    {
        const float patience = 15; // seconds
        if (searchesSince == 0) searchesSince = Time.Now;
        if (Time.Now > searchesSince + patience || Scenes.Find<HelmetProp>() is not { isBeingWorn: false, canWear: true } helmet) return false;
        var place = helmet.Object.Position;
        if (night.playerBip!.rightEntityGrabber!.GetCurrentGrabbableEntity()?.Object == helmet.Object)
        {
            Halt();
            if (Time.Now > tookAt + 0.6f) Hold(DeskAction.Consume, Time.Now % 2 < 1.2f);
            return true;
        }
        Hold(DeskAction.Consume, false);
        if (Away(place, eye.Position) > 2.6f)
        {
            WalkTo(eye, place);
            return true;
        }
        Halt();
        if (LookAt(place) > 0.05f || Time.Now < tookAt + 1) return true;
        tookAt = Time.Now;
        controls.Tap(DeskAction.RightGrab);
        return true;
    }

    private void Duel(AIAgent boss, SceneObject eye)
    {
        Hold(DeskAction.Consume, false);
        if (boss.currentState is WalkInState)
        {
            Halt(); // who would run into his cell?
            LookAt(boss.bipedal.getBodyByName("torso")!.Object.Position);
            return;
        }
        var parts = BossManager.Machine!.Parts;
        var goal = parts.Where(static part => !part.isBroken).MinBy(part => Vector3.Distance(part.Where, eye.Position))?.Where
            ?? boss.bipedal.getBodyByName("torso")!.Object.Position;
        goal.Y = MathF.Max(goal.Y, eye.Position.Y - ArmsLength / 2); // no fist reaches his boots, but it shakes them off all the same
        var body = boss.bipedal.animator!.Object.Position;
        float distance = Away(body, eye.Position), off = LookAt(goal);

        bool threatens = boss.currentState is BossAttackState { substate: not BossAttackState.Substate.windDown };
        if (threatens && boss.currentState != seen) (seen, seenAt, answers) = (boss.currentState, Time.Now, Chance.Of(alertness));
        bool reacts = threatens && answers && Time.Now > seenAt + MathF.Max(reaction, 0.3f);
        string blow = reacts ? boss.bipedal.currentAnimation : "";
        bool Comes(string name) => blow.StartsWith("Boss" + name, StringComparison.Ordinal);
        Hold(DeskAction.Guard, Comes("Stop"));
        Hold(DeskAction.Duck, Comes("Sweep"));
        Hold(DeskAction.Right, Comes("Hook") || Comes("Ram") || Comes("Lunge"));
        Hold(DeskAction.Back, Comes("Slam") || Comes("Lunge") || !reacts && distance < TooNear);
        Hold(DeskAction.Left, false);
        if (reacts || distance <= ArmsLength && boss.bipedal.Sees(PlayerBip.Local!)) Hold(DeskAction.Forward, false);
        else WalkTo(eye, body, look: false);

        if (charged is { } fist)
        {
            if (Time.Now < swingsUntil && !reacts) return;
            Hold(fist, false);
            charged = null;
        }
        else if (!reacts && off < 0.2f && distance < ArmsLength + 0.4f && Time.Now > nextBlow) Strike();
    }

    private void Strike()
    {
        const float windsUp = 1.05f;
        var fist = leftNext ? DeskAction.LeftFist : DeskAction.RightFist;
        leftNext = !leftNext;
        nextBlow = Time.Now + Chance.Range(0.4f, 0.65f);
        if (!Chance.Of(swings)) controls.Tap(fist);
        else
        {
            (charged, swingsUntil) = (fist, Time.Now + windsUp);
            nextBlow += windsUp;
            Hold(fist, true);
        }
    }
}
