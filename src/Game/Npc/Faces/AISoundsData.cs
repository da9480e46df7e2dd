namespace LastOrders;

public enum SoundType
{
    noSound, attackDialogue, stunnedDialogue, damageDialogue, defenseLine, hitSound, defeatedLine, stateIntroductionDialogue, idleDialogue, walkInDialogue,
}

/// <summary>How far a fight with somebody big has come.</summary>
public enum AIBattleStage { all = -2, alpha, beta, omega }

public enum PunchSoundType { bodyPunchSound, facePunchSound, blockedPunchSound }

public sealed record AISound(SoundType soundType, AIBattleStage bossBattleStage, List<AudioClip> soundsList);

public sealed record PunchSound(PunchSoundType punchSoundType, List<AudioClip> soundsList);

/// <summary>All that one of the big ones can be heard with.</summary>
public sealed class AISoundsData
{
    public List<AISound> bossSoundsList = [], bodySoundsList = [];
    public List<PunchSound> punchSoundsList = [];
}
