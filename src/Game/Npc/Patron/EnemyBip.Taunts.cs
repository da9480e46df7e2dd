namespace LastOrders;

/// <summary>Once in a fight he shows what he thinks of the player, and comes close.</summary>
public partial class EnemyBip
{
    public string[] Threatening = [];

    private enum Taunt { Owed, Playing, Played }

    private Taunt taunt;

    public bool ThreateningIsPlaying => taunt == Taunt.Playing;
    private bool TreateningIsPlayed => taunt != Taunt.Owed;

    private void StopTaunting()
    {
        if (ThreateningIsPlaying) taunt = Taunt.Played;
    }

    public void startThreatening()
    {
        if (isNetworked || ThreateningIsPlaying || Threatening.Length == 0) return;
        taunt = Taunt.Playing;
        currWalkDirection = DefenseWalkDirection.none;
        switchAnimationFixedFade(drink is { Mark: not null } ? HeldDrink.Throwing : Chance.Pick(Threatening), (int)BipedalActions.stand_defense, true, 0, 0);
        controller?.gotoState(BipedalActions.stand_defense, true);
        if (isFreezen || emotionSystem.OrNull() is not { } face) return;
        face.startEmotion(face.expression.enthralledID);
        if (Manager.Chatter.HasTimeForWords) words.SayAny(DialogType.Taunts);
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
            if (animator!.NormalizedTime > 0.4f && emotionSystem.OrNull() is { expression.currentEmotionID: >= 0 } face) face.resetEmotions();
            return;
        }
        StopTaunting();
        emotionSystem.OrNull()?.resetEmotions();
        startDefenseWalk(distanceToTargetPlayer > Middle ? DefenseWalkDirection.defense_forward : DefenseWalkDirection.defense_forward_half, true, false);
        Run(StepIn());
    }

    /// <summary>After his words come his steps, until he is close enough to mean them.</summary>
    private IEnumerator<Wait> StepIn()
    {
        while (distanceToTargetPlayer > Middle && State == EnemyState.Combat) yield return Wait.Frame;
        if (currWalkDirection == DefenseWalkDirection.defense_forward) startDefenseWalk(DefenseWalkDirection.defense_forward_half, true, false);
        yield return Wait.Seconds(0.5f);
        if (!isFallDown && !isAttacking) Go(DefenseWalkDirection.defense_stop);
    }
}
