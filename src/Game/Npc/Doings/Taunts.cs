/*
 * Plays one threatening clip, then walks the fighter in. Has is true only once Begin has set clip,
 * so the list in Doings can't start this by itself: Begin has to be called for it, as Doings.Begin
 * does. When the clip ends, Update hands over to StepIn, which runs on beside whatever he does
 * next.
 */
namespace LastOrders;

/// <summary>Once in a fight he shows what he thinks of the player, and comes close.</summary>
public sealed class Taunts(EnemyBip whose) : Doing(whose)
{
    private string? clip;

    public bool IsOn => clip is not null && whose.IsPlaying(clip);

    /// <summary>A new fight: he hasn't shown it yet.</summary>
    public bool IsOwed { get; set; } = true;

    public override bool Has(PlayerBip target) => IsOn;

    public override void Begin(PlayerBip target)
    {
        IsOwed = false;
        // Pick needs something to choose from; Circles asks for a threat only when Threatening
        // isn't empty.
        clip = whose.drink is { Mark: not null } ? HeldDrink.Throwing : Chance.Pick(whose.Threatening);
        whose.currWalkDirection = DefenseWalkDirection.none;
        whose.switchAnimationFixedFade(clip, (int)BipedalActions.stand_defense, true, 0, 0);
        whose.controller?.gotoState(BipedalActions.stand_defense, true);
        if (whose.isFreezen || whose.emotionSystem.OrNull() is not { } face) return;
        face.startEmotion(face.expression.enthralledID);
        if (Night.Chatter.HasTimeForWords) whose.words.SayAny(DialogType.Taunts);
    }

    public override bool Update(PlayerBip target)
    {
        whose.setDirectionWithTargetPosition(target.getPlayerHeadPosition());
        whose.LookAt(target);
        var face = whose.emotionSystem.OrNull();
        if (!whose.IsAnimationOver())
        {
            if (whose.animator!.NormalizedTime > 0.4f && face is { expression.currentEmotionID: >= 0 }) face.resetEmotions();
            return true;
        }
        // Clearing clip makes IsOn false before the walk begins. Doings calls End again later,
        // which does no harm.
        End();
        face?.resetEmotions();
        whose.startDefenseWalk(IsFar ? DefenseWalkDirection.defense_forward : DefenseWalkDirection.defense_forward_half, true, false);
        whose.Run(StepIn());
        return false;
    }

    public override void End() => clip = null;

    private bool IsFar => whose.distanceToTargetPlayer > whose.Middle;

    /// <summary>After his words come his steps, until he is close enough to mean them.</summary>
    private IEnumerator<Wait> StepIn()
    {
        while (IsFar && whose.isInCombat()) yield return Wait.Frame;
        // Any other step means that something else has moved him since, and that is left alone.
        if (whose.currWalkDirection == DefenseWalkDirection.defense_forward)
            whose.startDefenseWalk(DefenseWalkDirection.defense_forward_half, true, false);
        yield return Wait.Seconds(0.5f);
        // Half a second is long enough for a fall or a blow, which this stop mustn't cut short.
        if (whose is { isFallDown: false, isAttacking: false }) whose.Go(DefenseWalkDirection.defense_stop);
    }
}
