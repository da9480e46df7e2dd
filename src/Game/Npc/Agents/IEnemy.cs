namespace LastOrders;

/// <summary>What hands, things and the level manager ask of anybody who can be fought.</summary>
public interface IEnemy
{
    /// <summary>True for the one who is driven by data instead of by hand-written states.</summary>
    bool isNewAI { get; }

    Bipedal bipedal { get; }
    bool isNetworked { get; set; }
    EmotionSystem? emotionSystem { get; set; }

    /// <summary>Nothing holds his body to the clip.</summary>
    bool isNoPin { get; set; }
    bool isDead { get; set; }
    int level { get; set; }

    Character? getCharacter();
    IKVMCController? getController();
    PlayerBip? getTargetPlayer();
    void SetTargetPlayer(PlayerBip? target, bool sendNetworkMessage);
    void setLife(float num, bool add);
    void resetBodyVelocity();
    void startHurt(HitFeedback feedback, SceneObject? source, bool reset, bool ignoreAnimChange);
    void PlayReaction(ReactionData data, params object[] args);
    bool isInCombat();
}
