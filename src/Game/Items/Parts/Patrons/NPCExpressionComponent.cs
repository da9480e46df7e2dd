namespace LastOrders;

/// <summary>Whoever the event is about says something, or pulls a face.</summary>
public sealed class NPCExpressionComponent : ItemComponent
{
    public bool callDialogue;
    public DialogType dialogType;

    /// <summary>One of his lines of that kind; -1 is any.</summary>
    public int dialogID = -1;

    public float dialogDelay;
    public bool stopPreviousDialogs, dialogueCanBeInterrupted = true;

    /// <summary>Leaves a patron <see cref="delayToSameCharacter"/> seconds before he has to speak again.</summary>
    public bool useDelayToSameCharacter;

    public float delayToSameCharacter = 0.25f;

    public bool overrideEmotional;
    public EmotionType emotionType;

    private readonly List<ZUPUtils.CharacterDelay> _characterDelays = [];
    private EnemyBip? lastEnemyBip;

    public override void ActivateComponent(object? target)
    {
        lastEnemyBip = GetEnemyBipFromActivationTarget(target);
        if (lastEnemyBip?.emotionSystem.OrNull() is { } face)
        {
            if (callDialogue) CallDialogue(lastEnemyBip);
            if (overrideEmotional) face.startEmotion(emotionType);
        }
        base.ActivateComponent(target);
    }

    /// <summary>The last one says it again.</summary>
    public void CallDialog()
    {
        if (lastEnemyBip.Exists()) CallDialogue(lastEnemyBip);
    }

    private void CallDialogue(EnemyBip enemy)
    {
        if (enemy.emotionSystem.OrNull() is not { } voice) return;
        if (useDelayToSameCharacter)
        {
            if (ZUPUtils.HasEnemyBipInCharacterDelays(enemy, _characterDelays)) return;
            _characterDelays.Add(new(enemy, delayToSameCharacter, _characterDelays, disableMaxVelocity: false));
        }
        if (stopPreviousDialogs) voice.stopDialog(true);
        voice.startDialog(dialogType, dialogDelay, dialogID, dialogueCanBeInterrupted);
    }
}
