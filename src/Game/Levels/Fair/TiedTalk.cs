namespace LastOrders;

/// <summary>What somebody has to say who is tied to a wheel and sees a player with a knife.</summary>
public sealed class TiedTalk : Component
{
    private const float Pause = 3.5f; // seconds

    public required WheelOfDeathComponent straps;

    private EnemyBip? victim;
    private bool isArmed;
    private float next;

    protected override void OnFrame()
    {
        if (straps.enemyBip.OrNull() != victim) Meet(straps.enemyBip.OrNull());
        if (victim is null) return;
        bool wasArmed = isArmed;
        isArmed = GameManager.instance.OrNull()?.players.Any(HasKnife) == true;
        if (isArmed && !wasArmed) Say(DialogType.PickupKnife);
        else if (Time.Now > next && victim.emotionSystem is { isDialogPlaying: false }) Say(DialogType.WheelOfDeath);
    }

    /// <summary>What sticks in the wheel has missed him.</summary>
    protected override void OnTriggerEnter(Collider other)
    {
        if (other.Object.GetAbove<DartGrab>() is not null) Say(DialogType.ThrownKnifeHitMiss);
    }

    private void Meet(EnemyBip? newcomer)
    {
        victim?.OnStartHurt.Remove(Hurt);
        victim = newcomer;
        victim?.OnStartHurt.Add(Hurt);
        Say(DialogType.FerrisWheelHit);
    }

    private void Hurt() => Say(DialogType.ThrownKnifeHit);

    private static bool HasKnife(PlayerBip player) => player.Exists() && player.Grabbers.Any(static hand =>
        hand.GetCurrentGrabbableEntity() is { } held && (held.Object.Has<DartGrab>() || held.Object.Has<Sword>()));

    /// <summary>Only people of the fair are used to this.</summary>
    private void Say(DialogType type)
    {
        next = Time.Now + Pause;
        if (victim.OrNull()?.emotionSystem.OrNull() is { } voice && voice.expression.Lines(type).Count > 0) voice.startDialog(type, 0, -1, true);
    }
}
