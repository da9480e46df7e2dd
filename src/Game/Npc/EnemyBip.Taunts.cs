/*
 * Plays a taunt in a fight, then brings the patron in on his target. startThreatening raises
 * ThreateningIsPlaying, which also keeps CombatWalk from setting a new goal. UpdateThreatening
 * turns him to the target until the clip is over, lowers the flag and runs StepIn, which shortens
 * his steps and then stops them.
 */
namespace LastOrders;

public partial class EnemyBip
{
    public string[] Threatening = [];

    /// <summary>A taunt is playing; he has shown one in this fight.</summary>
    private bool ThreateningIsPlaying, TreateningIsPlayed;

    public void startThreatening()
    {
        if (isNetworked || ThreateningIsPlaying || Threatening.Length == 0) return;
        ThreateningIsPlaying = TreateningIsPlayed = true;
        currWalkDirection = DefenseWalkDirection.none;
        switchAnimationFixedFade(Chance.Pick(Threatening), (int)BipedalActions.stand_defense, true, 0, 0);
        controller?.gotoState(BipedalActions.stand_defense, true);
        // A frozen patron still plays the clip, but without face or words.
        if (isFreezen || emotionSystem.OrNull() is not { } face) return;
        face.startEmotion(face.expression.enthralledID);
        face.startDialog(DialogType.Taunts, 0, -1, true);
    }

    private void UpdateThreatening()
    {
        if (targetPlayer.Exists())
        {
            setDirectionWithTargetPosition(targetPlayer.getPlayerHeadPosition());
            LookAt(targetPlayer);
        }
        if (!IsAnimationOver())
        {
            // resetEmotions sets the ID to -1, so the test for 0 or more keeps this from repeating
            // each frame.
            if (animator!.NormalizedTime > 0.4f && emotionSystem.OrNull() is { expression.currentEmotionID: >= 0 } face) face.resetEmotions();
            return;
        }
        ThreateningIsPlaying = false;
        emotionSystem.OrNull()?.resetEmotions();
        startDefenseWalk(distanceToTargetPlayer > Middle ? DefenseWalkDirection.defense_forward : DefenseWalkDirection.defense_forward_half, true, false);
        Run(StepIn());
    }

    /// <summary>After his words come his steps, until he is close enough to mean them.</summary>
    private IEnumerator<Wait> StepIn()
    {
        while (distanceToTargetPlayer > Middle && State == EnemyState.Combat) yield return Wait.Frame;
        // Something else may have changed his step during the wait; only the long forward one is
        // shortened.
        if (currWalkDirection == DefenseWalkDirection.defense_forward) startDefenseWalk(DefenseWalkDirection.defense_forward_half, true, false);
        yield return Wait.Seconds(0.5f);
        if (!isFallDown && !isAttacking) startDefenseWalk(DefenseWalkDirection.defense_stop, false, false);
    }
}
