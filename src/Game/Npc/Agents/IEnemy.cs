namespace LastOrders;

/// <summary>
/// Anybody who can be fought, whoever decides for him. Hands, things and the level manager ask no more than this of him; what
/// his body knows, it answers for him.
/// </summary>
public interface IEnemy
{
    /// <summary>True for the one who is driven by data instead of by hand-written states.</summary>
    bool isNewAI { get; }

    Bipedal bipedal { get; }
    int level { get; set; }

    /// <summary>The one door for every blow, be it of a fist, a bottle or a firework: see <see cref="Bipedal.Take"/>.</summary>
    bool Take(Blow blow);

    PlayerBip? getTargetPlayer();
    void SetTargetPlayer(PlayerBip? target, bool sendNetworkMessage);

    /// <summary>Without life, sound or push: whoever strikes fills in a <see cref="Blow"/> instead.</summary>
    void startHurt(HitFeedback feedback, SceneObject? source, bool reset, bool ignoreAnimChange);

    void PlayReaction(ReactionData data, params object[] args);
    bool isInCombat();

    bool isNetworked { get => bipedal.isNetworked; set => bipedal.isNetworked = value; }
    bool isDead { get => bipedal.isDead; set => bipedal.isDead = value; }
    EmotionSystem? emotionSystem { get => bipedal.emotionSystem; set => bipedal.emotionSystem = value; }
    Marionette? marionette { get => bipedal.marionette; set => bipedal.marionette = value; }

    /// <summary>Nothing holds his body to the clip.</summary>
    bool isNoPin { get => bipedal.actingThroughPhysics; set => bipedal.actingThroughPhysics = value; }

    Character? getCharacter() => bipedal.character;
    IKVMCController? getController() => bipedal.getController();
    void setLife(float num, bool add) => bipedal.setLife(num, add);
    void resetBodyVelocity() => bipedal.resetBodyVelocity();
}
