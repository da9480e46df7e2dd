namespace LastOrders;

/// <summary>One of the sounds of a wind-up.</summary>
/// <param name="time">When, of the whole: 0 to 1.</param>
public readonly record struct WindUpSound(float time, AudioClip sound);

/// <summary>A row of sounds, stretched to the length of a wind-up: with eyes shut one hears when the blow flies.</summary>
public sealed class AttackWindUpSounds : Component
{
    private const float LastBefore = 0.25f; // seconds before the blow: then it is time

    public WindUpSound[] windUpSounds = [];
    public required AudioSource audioSource;

    private Routine? row;

    public void CallAttackSounds(float duration)
    {
        row?.Stop();
        row = Run(Play(duration - LastBefore));
    }

    public void Silence() => row?.Stop();

    private IEnumerator<Wait> Play(float seconds)
    {
        float now = 0;
        foreach (var (time, sound) in windUpSounds)
        {
            yield return Wait.Seconds(time * seconds - now);
            now = time * seconds;
            audioSource.PlayOneShot(sound);
        }
    }
}
