namespace LastOrders;

/// <summary>Everybody stands still, or moves as if under water; not so the player, nor what flies.</summary>
public abstract class SlowMagic : MagicBase
{
    public override Sense Turns => Sense.Time;

    /// <summary>Of everybody's own pace.</summary>
    protected abstract float Pace { get; }

    public override void ConsumeMagic()
    {
        if (Level is not { } level) return;
        level.Pause.SlowEnemies(Pace);
        level.RadioPlayer.OrNull()?.ChangeVolume(0, stopPlayingMusic: true);
        Tint();
        PlaySoundAtHead(SoundManager.SoundType.MagicOn);
    }

    public override void ClearMagic()
    {
        if (Level is not { } level) return;
        level.Pause.SlowEnemies(1);
        level.RadioPlayer.OrNull()?.PlayOn();
        PlaySoundAtHead(SoundManager.SoundType.MagicOff);
    }
}

public sealed class FreezeMagic : SlowMagic
{
    public int SlowDownSpeed;

    public override (string, string)? News => ("ID_MAGIC_FREEZE", "Everybody stands still, except you.");

    protected override float Pace => SlowDownSpeed;
}

public sealed class BulletTimeMagic : SlowMagic
{
    public float enemySpeed = 0.3f;

    public override (string, string)? News => ("ID_MAGIC_SLOW", "Everybody is slow now, except you.");

    protected override float Pace => enemySpeed;
}

/// <summary>The player's blows throw people about.</summary>
public sealed class StrongMagic : MagicBase
{
    private const int Strongest = 3;

    public int strenghtIncrease = 1;

    /// <summary>Whom it has made stronger; nobody who was as strong as one gets.</summary>
    private PlayerBip? raised;

    public override Sense Turns => Sense.Strength;

    public override (string, string)? News => raised is null ? null : ("ID_MAGIC_STRONG", "You're strong now: your fists send people flying.");

    public override void ConsumeMagic()
    {
        raised = null;
        if (Player is not { } player || player.playerStrengthLevel >= Strongest) return;
        (raised = player).playerStrengthLevel += strenghtIncrease;
        Tint();
        PlaySoundAtHead(SoundManager.SoundType.MagicOn);
    }

    public override void ClearMagic()
    {
        if (raised.OrNull() is { } player) player.playerStrengthLevel -= strenghtIncrease;
        raised = null;
        PlaySoundAtHead(SoundManager.SoundType.MagicOff);
    }
}

/// <summary>The world is another size: people are ants, or towers.</summary>
public abstract class SizeMagic : MagicBase
{
    public override Sense Turns => Sense.Size;

    protected abstract void Grow(HeightAdjust height);

    public override void ConsumeMagic()
    {
        if (Player?.heightController.OrNull() is not { } height) return;
        Grow(height);
        Tint();
        PlaySoundAtHead(SoundManager.SoundType.MagicOn);
    }

    public override void ClearMagic()
    {
        Player?.heightController.OrNull()?.SetWorldScaleNormal();
        PlaySoundAtHead(SoundManager.SoundType.MagicOff);
    }
}

public sealed class MinimizeMagic : SizeMagic
{
    public override (string, string)? News => ("ID_MAGIC_MINI", "You're small now.");

    protected override void Grow(HeightAdjust height) => height.SetWorldScaleMini();
}

public sealed class GiantMagic : SizeMagic
{
    private const float OneBlow = 0.3f; // seconds: body and blow both report it

    private PlayerBip? tall;
    private bool isShaken;

    public override (string, string)? News => ("ID_MAGIC_GIANT", "You're a giant now.");

    public override void ConsumeMagic()
    {
        base.ConsumeMagic();
        if (tall.Exists() || Player is not { } player) return;
        (tall, isShaken) = (player, false);
        player.CanPlayerBeHurt += CanBeHurt;
    }

    public override void ClearMagic()
    {
        StandAsAnybody();
        base.ClearMagic();
    }

    /// <summary>The first blow comes from so far below that it only shakes the giant.</summary>
    private bool CanBeHurt()
    {
        if (!isShaken)
        {
            isShaken = true;
            tall!.ComeOffLightly();
            tall.After(OneBlow, StandAsAnybody); // and is asked no more: a helmet may have another answer
        }
        return false;
    }

    private void StandAsAnybody()
    {
        if (tall.OrNull() is { } player) player.CanPlayerBeHurt -= CanBeHurt;
        tall = null;
    }

    protected override void Grow(HeightAdjust height) => height.SetWorldScaleGiant();
}
