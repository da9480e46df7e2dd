namespace LastOrders;

public partial class EnemyBip
{
    /// <summary>Whom he fights, and who hit him last.</summary>
    public PlayerBip? targetPlayer, punchPlayer;

    public PlayerBip? getTargetPlayer() => targetPlayer;
    public void setTargetNull() => targetPlayer = null;

    /// <summary>Only somebody with a body that can be fought, and not before he is there himself.</summary>
    public void SetTargetPlayer(PlayerBip? target)
    {
        if (characterIsReady && target.Exists() && target.controller is not null) targetPlayer = punchPlayer = target;
    }

    /// <summary>Whoever strikes or replaces somebody knows whom he means.</summary>
    public void SetTargetPlayer(PlayerBip? target, bool sendNetworkMessage) => targetPlayer = target;

    public void TargetClosestPlayer()
    {
        if (GameManager.instance.OrNull() is not { } manager) return;
        var here = GetRootPosition();
        SetTargetPlayer(manager.players.Where(static p => p.Exists()).MinBy(p => Vector3.Distance(p.GetRootPosition(), here)) ?? manager.playerBip);
    }

    private float DistanceTo(PlayerBip target) => Flat(target.getPlayerHeadPosition() - GetRootPosition()).Length();

    private void LookAt(PlayerBip target) => setLookState(HeadLookState.lookTarget, target.controller?.head?.Object, default);

    private void StopLooking() => setLookState(HeadLookState.none, null, default);

    private void ShowFace(int? emotion)
    {
        if (emotion is { } shape && emotionSystem!.expression.currentEmotionID != shape) emotionSystem.startEmotion(shape);
    }

    /// <summary>The next line of a kind, if he has any; none comes twice before all were said.</summary>
    private void Say(DialogType type, List<int> said, float delay = 0)
    {
        if (emotionSystem.OrNull() is { } voice && voice.expression.Lines(type) is { Count: > 0 } lines)
            voice.startDialog(lines[getDialogIndex(said, lines.Count)], delay, true);
    }
}
