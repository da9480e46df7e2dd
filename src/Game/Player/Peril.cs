namespace LastOrders;

/// <summary>
/// How near the player is to being knocked out, as he sees and hears it. What took the blows for him has cracked: colours fade, and he hears his heart.
/// It is gone, and the next blow fells him: the edges close in with each beat, until he has got used to it. Others never had anything on their heads.
/// </summary>
public sealed class Peril : Component
{
    private const float Slow = 60, Fast = 20;       // of his life, from when on friends' fists have brought him there
    private const float Near = 0.4f, Nearest = 0.9f, Steady = 0.6f; // how faint he is; the last when he has got used to it, and has to see who comes
    private const float Shaken = 3, Calms = 8;      // seconds after a blow in which it is worse, and until his heart is slower
    private const float Settles = 20;               // seconds until he sees and hears as ever
    private const float Beats = 0.14f, Rate = 1.1f; // share, seconds
    private const float News = 8, Word = 4.5f; // seconds that he is told, and for the first word about it

    public required PlayerBip player;

    private int? left;
    private float struckAt = float.MinValue, sparedAt = float.MinValue, coveredAt = float.MinValue, shown;
    private AudioClip? heart;

    /// <summary>The player has something on his head that will take blows for him, and has had a moment to see where he is.</summary>
    public bool IsNewlyCovered => left is null && Time.Now - coveredAt < News && !player.isFallDown;

    /// <summary>Something has taken a blow for the player, the first one, and will take more.</summary>
    public bool HasJustFoundCover => left > 0 && Time.Now - sparedAt < Word && !player.isFallDown;

    /// <summary>What took the blows for the player is gone, a moment ago. One word at a time.</summary>
    public bool HasJustLostCover => left == 0 && Time.Now - struckAt < News && Time.Now - sparedAt > Word && !player.isFallDown;

    /// <summary>Something has taken a blow for the player.</summary>
    /// <param name="more">So many it can still take.</param>
    public void Notice(int more)
    {
        if (left is null && more > 0) sparedAt = Time.Now;
        (left, struckAt) = (more, Time.Now);
    }

    /// <summary>The player has put something new on.</summary>
    public void TakeHeart() => (left, coveredAt) = (null, Time.Now);

    protected override void OnFrame()
    {
        if (player.isNetworked) return;
        if (GameGlobeData.isLoading && coveredAt > 0) coveredAt = Time.Now; // the player doesn't see himself yet
        bool canFall = !player.isFallDown && !GameGlobeData.GetGodModeOn() && GameManager.instance.OrNull() is { GameState: not GameState.GameEnd };
        float since = Time.Now - struckAt;
        int? cover = since < Settles ? left : null;
        bool isLast = canFall && (cover == 0 || player.life < Fast), isNext = canFall && (cover == 1 || player.life < Slow);
        Listen(isLast && (cover != 0 || since <= Calms) ? player.heartBeat2
            : isLast || isNext && (cover != 1 || since < Calms) ? player.heartBeat1 : null);

        float goal = isLast && since > Calms ? Steady : isLast ? Nearest : isNext ? Near : 0;
        if (canFall) goal = MathF.Min(1, goal + 0.4f * Math.Clamp(1 - since / Shaken, 0, 1));
        shown += (goal - shown) * MathF.Min(1, (goal > shown ? 12 : 2) * Time.Delta);
        if (CameraRigs.ActiveCamera.OrNull() is { } eyes)
            eyes.faintness = shown * (1 - (isLast ? Beats * (1 + MathF.Sin(Time.Now * MathF.Tau / Rate)) : 0));
    }

    protected override void OnDestroyed()
    {
        if (!player.isNetworked && CameraRigs.ActiveCamera.OrNull() is { } eyes) eyes.faintness = 0;
    }

    private void Listen(AudioClip? beats)
    {
        if (beats == heart || player.controller?.head.OrNull()?.Object is not { } head || SoundManager.instance.OrNull() is not { } sounds) return;
        sounds.stopSound(head, "heartBeat");
        sounds.PlaySound(heart = beats, head, "heartBeat", isLoop: true);
    }
}
