namespace LastOrders;

/// <summary>
/// The player's own arms in pictures from outside: there he stands as his friends see him, while before his eyes, and for all that he hits, his hands
/// are where he has them.
/// </summary>
public sealed class ArmsFromOutside : Component
{
    public required PlayerBip player;

    private RestingArms? arms;

    protected override void OnLateFrame()
    {
        if (player.isNetworked || !player.characterIsReady || player.isFallDown
            || !player.playerLeftHandController.Exists() || !player.playerRightHandController.Exists()) return;
        (arms ??= new RestingArms(player)).Advance();
    }

    /// <summary>Right before such a picture.</summary>
    public void Show()
    {
        if (arms is null || player.isFallDown || player.controlIK.OrNull() is not { Enabled: true } body) return;
        body.DrawArms(arms.Left.Target, arms.Left.Change, arms.Right.Target, arms.Right.Change);
    }

    /// <summary>Right after it.</summary>
    public void Hide() => player.controlIK.OrNull()?.DrawOwnArms();
}
