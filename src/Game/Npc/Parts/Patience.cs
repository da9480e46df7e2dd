namespace LastOrders;

/// <summary>
/// What somebody makes of fists that fly about beside him and mean nobody: he looks round, has a word about it, gives way, and in the end
/// they mean him after all. While somebody beside him is beaten he has no jokes to tell.
/// </summary>
public sealed class Patience(EnemyBip whose)
{
    private const float Beside = 4.5f, BesideAClub = 6, Seen = 9; // units from the fist: whom it bothers, and who looks
    private const float AtStall = 14; // units from its board
    private const float Forgets = 6, Uneasy = 7;  // seconds
    private const int Looks = 2, Speaks = 4, GivesWay = 7, Fights = 11; // blows into the air
    private const float AfterWords = 3;           // seconds: time to hear them
    private const float TurnSeconds = 0.35f;

    /// <summary>Backwards, with his eyes on whoever it is.</summary>
    private static readonly SimpleReactionData StepBack = new()
    {
        name = "StepBack", AnimationName = "WalkB", AnimationDuration = 0.8f, startCombat = false, combatOnEnd = false, emotionType = EmotionType.Disapproving,
    };

    /// <summary>Arms before his face, and a word about it.</summary>
    private static readonly SimpleReactionData Ducks = new()
    {
        name = "Ducks", AnimationName = "Cover", AnimationDuration = 1.1f, startCombat = false, combatOnEnd = false, dialogType = DialogType.BeingHit,
        emotionType = EmotionType.Disapproving,
    };

    private readonly int patience = Chance.Range(0, 4); // blows more than others
    private int blows;
    private float lastBlow, uneasyUntil, spoke, minds = float.NegativeInfinity;
    private bool hasSpoken, gaveWay;

    /// <summary>Nothing to smile at, and no time for small talk.</summary>
    public bool IsUneasy => Time.Now < uneasyUntil;

    /// <summary>A fist, or what it holds, has met nobody.</summary>
    /// <param name="isArmed">That reaches farther, and nobody takes it for a joke for long.</param>
    public static void Try(PlayerBip boxer, Vector3 fist, bool isArmed)
    {
        if (GameManager.instance.OrNull() is not { GameState: GameState.Starting or GameState.Fighting } night || IsAtPlay(fist)) return;
        foreach (var patron in night.currentSceneEnemies.ToArray())
            if (patron.Exists() && patron.headTransform is { } head && Vector3.Distance(head.Position, fist) < Seen)
                for (int i = 0; i < (isArmed ? 2 : 1); i++)
                    patron.patience.Notice(boxer, Vector3.Distance(head.Position, fist) < (isArmed ? BesideAClub : Beside), night);
    }

    /// <summary>Whoever hammers or throws at a stall of the fair means nobody, and everybody sees it.</summary>
    private static bool IsAtPlay(Vector3 fist) => MinigameManager.instance.OrNull()?.minigames.Values.Any(game =>
        game.Exists() && game.IsPlaying && Vector3.Distance(game.Object.Position, fist) < AtStall) == true;

    /// <summary>A shot goes past all who stand along its way.</summary>
    public static void Shoot(PlayerBip shooter, Vector3 from, Vector3 to)
    {
        const float past = 1.8f; // units from his head; the shooter looks past it more closely than the barrel, which is beside his eye
        if (GameManager.instance.OrNull() is not { GameState: not GameState.GameEnd } night || IsAtPlay(from)) return;
        var way = to - from;
        foreach (var patron in Bipedal.Known.OfType<EnemyBip>().ToArray()) // also those who never fight
        {
            if (!patron.Exists() || patron.headTransform is not { } head) continue;
            float share = Math.Clamp(Vector3.Dot(head.Position - from, way) / Math.Max(0.01f, way.LengthSquared()), 0, 1);
            if (Vector3.Distance(from + way * share, head.Position) < past) patron.patience.Mind(shooter, night);
        }
    }

    /// <summary>Something is sprayed at him, and he gets it in his face.</summary>
    public static void Spray(PlayerBip painter, Bipedal? victim, Vector3 at)
    {
        const float face = 0.9f; // units from the middle of his head
        if (victim is EnemyBip { headTransform: { } head } patron && Vector3.Distance(head.Position, at) < face
            && GameManager.instance.OrNull() is { GameState: not GameState.GameEnd } night && !IsAtPlay(at)) patron.patience.Mind(painter, night);
    }

    /// <summary>Something big has come down: heads turn all over the room, and whoever is beside it jumps up. Who isn't here to fight goes home.</summary>
    public static void Crash(SceneObject wreck)
    {
        const float heard = 30, close = 10; // units
        foreach (var patron in Bipedal.Known.OfType<EnemyBip>().ToArray())
        {
            if (!patron.Exists() || patron is not { IsUndisturbed: true, headTransform: { } head }) continue;
            float far = Vector3.Distance(head.Position, wreck.Position);
            if (far > heard) continue;
            patron.company.Stare(wreck, patron.emotionSystem?.expression.disapprovingLookID);
            patron.patience.Startle();
            if (far > close || patron.isNetworked) continue;
            if (patron.isWalkToAim) patron.EndWalkToAim();
            patron.PlayReaction(Ducks);
            patron.animator!.Object.Get<Extra>()?.HaveEnough();
        }
    }

    /// <summary>Nobody takes that for a joke: he ducks, and if it goes on, he comes over or gets out of the way.</summary>
    private void Mind(PlayerBip who, GameManager night)
    {
        if (!whose.IsUndisturbed || Time.Now < minds) return;
        bool isAgain = Time.Now < minds + Forgets;
        minds = Time.Now + Ducks.AnimationDuration;
        whose.company.Stare(who.headPoint.OrNull()?.Object, whose.emotionSystem?.expression.disapprovingLookID);
        Startle();
        if (isAgain && IsHisTurn(night)) Quarrel(night);
        else if (isAgain) GiveWay(who);
        else
        {
            if (whose.isWalkToAim) whose.EndWalkToAim();
            whose.PlayReaction(Ducks);
        }
    }

    /// <summary>Somebody beside him is beaten.</summary>
    public void Startle()
    {
        if (!IsUneasy) whose.emotionSystem.OrNull()?.stopDialog(false);
        uneasyUntil = Time.Now + Uneasy;
    }

    /// <summary>A ball that was meant for a stall has met him: he looks who it was, and has a word about it.</summary>
    public void Forgive(PlayerBip thrower)
    {
        if (IsUneasy) return;
        whose.company.Stare(thrower.headPoint.OrNull()?.Object, whose.emotionSystem?.expression.disapprovingLookID);
        Startle();
        Complain(DialogType.Miss);
    }

    /// <summary>A rude sign that is meant for him counts like several blows. However patient he is, he has a word about the first one.</summary>
    public void TakeOffence(PlayerBip player, GameManager night, int blows)
    {
        Notice(player, night, blows);
        if (!hasSpoken && whose.IsFree && night.Chatter.HasTimeForWords) Complain(DialogType.Miss);
    }

    /// <summary>The player is in his way, which counts like several blows.</summary>
    public void Notice(PlayerBip boxer, GameManager night, int blows)
    {
        for (int i = 0; i < blows; i++) Notice(boxer, isBeside: true, night);
    }

    private void Notice(PlayerBip boxer, bool isBeside, GameManager night)
    {
        if (!whose.IsFree) return;
        if (Time.Now > lastBlow + Forgets) (blows, hasSpoken, gaveWay) = (0, false, false);
        lastBlow = Time.Now;
        if (++blows < Looks) return;
        if (!IsUneasy || !whose.company.IsLooking) whose.company.Stare(boxer.headPoint.OrNull()?.Object, whose.emotionSystem?.expression.disapprovingLookID);
        Startle();
        if (!isBeside) return;

        int felt = blows - patience;
        bool isWarned = hasSpoken && Time.Now > spoke + AfterWords;
        if (felt >= Fights && isWarned && IsMeant(boxer) && IsHisTurn(night)) Quarrel(night);
        else if (felt >= GivesWay && !gaveWay)
        {
            gaveWay = true;
            GiveWay(boxer);
        }
        else if (felt >= Speaks && !hasSpoken && night.Chatter.HasTimeForWords) Complain(DialogType.Miss);
    }

    /// <summary>Whoever boxes with his back to him means somebody else, or nobody.</summary>
    private bool IsMeant(PlayerBip boxer) => boxer.playerHeadController.OrNull()?.Object is { } eyes
        && whose.headTransform!.Position - eyes.Position is var way
        && Vector3.Dot(MathLib.Direction(eyes.Forward with { Y = 0 }), MathLib.Direction(way with { Y = 0 })) > 0.5f;

    private void Complain(DialogType kind)
    {
        (hasSpoken, spoke) = (true, Time.Now);
        if (whose.emotionSystem.OrNull() is { } face && face.expression.Lines(kind).Length > 0) face.startDialog(kind, 0.2f, -1, true);
    }

    /// <summary>A step back, if he stands. Out of a booth there is none.</summary>
    public void GiveWay(PlayerBip boxer)
    {
        bool sits = whose.SitsInABooth || whose.seating is { IsSitting: true };
        if (!sits && whose is { isNetworked: false, Object.IsActive: true }) whose.Run(StepBackFrom(boxer));
    }

    private IEnumerator<Wait> StepBackFrom(PlayerBip boxer)
    {
        whose.PlayReaction(StepBack);
        if (!StepsBack) yield break;
        whose.startWalkBack(true);
        var walker = whose.animator!.Object;
        var (from, to) = (walker.Rotation, MathLib.Look((boxer.getPlayerHeadPosition() - walker.Position) with { Y = 0 }, SimGlobals.upAxis));
        for (float began = Time.Now; StepsBack;)
        {
            walker.Rotation = Quaternion.Slerp(from, to, Eases.InOutSine(MathF.Min(1, (Time.Now - began) / TurnSeconds)));
            yield return Wait.Frame;
        }
        if (whose.Exists() && whose.getCurrentStateID() == (int)BipedalActions.back_walk) whose.startStand(false);
    }

    private bool StepsBack => whose.Exists() && whose.reactionSystem.IsReacting && whose.reactionSystem.compareWithCurrentReaction(StepBack);

    /// <summary>Whether he may begin a fight of his own accord: only while there is room for one more fighter.</summary>
    private bool IsHisTurn(GameManager night) =>
        whose is { isNetworked: false, _canBeAggressiveWithoutInteraction: true }
        && night.Quarrel.getFightingEnemyCount() < night.Quarrel.currentAggressiveEnemyLimit;

    /// <summary>His patience is over: he fights.</summary>
    public void Quarrel(GameManager night)
    {
        blows = 0;
        night.StartCombat();
        whose.SetCombatStraightForward(true);
        night.Quarrel.MakeEnemyAggressive(whose);
        Complain(DialogType.Aggressive);
    }
}
