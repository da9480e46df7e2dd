/*
 * Lets a reaction take over a patron's body, and answers IEnemy by passing its members on to what
 * the class already has.
 */
namespace LastOrders;

public partial class EnemyBip
{
    public void PlayReaction(ReactionData data, params object[] args)
    {
        // Down or dead, he plays only reactions marked for it; any other is dropped here, before
        // it can start a fight.
        if ((isDead || isFallDown) && !data.canStartReactionWhileDead) return;
        if (data.startCombat)
        {
            // Only the server role starts the fight; the walk is ended and the timer zeroed under
            // any role.
            if (GameGlobeData.multiPlayerRole == MultiPlayerRole.server) Manager.StartCombat();
            if (isWalkToAim) base.walkToAimEnd();
            deadTimerCount = 0;
        }
        reactionSystem.PlayReaction(data, switchAnimation, args);
    }

    public void StopReaction() => reactionSystem.StopReacting(false);

    // What is asked of anybody who can be fought
    bool IEnemy.isNewAI => false;
    Bipedal IEnemy.bipedal => this;
    bool IEnemy.isNetworked { get => isNetworked; set => isNetworked = value; }
    EmotionSystem? IEnemy.emotionSystem { get => emotionSystem; set => emotionSystem = value; }
    bool IEnemy.isNoPin { get => actingThroughPhysics; set => actingThroughPhysics = value; }
    int IEnemy.level { get => level; set => level = value; }
    Character? IEnemy.getCharacter() => character;
    IKVMCController? IEnemy.getController() => controller;
    void IEnemy.startHurt(HitFeedback feedback, SceneObject? source, bool reset, bool ignoreAnimChange) =>
        startHurt(feedback, reset, source, false);
}
