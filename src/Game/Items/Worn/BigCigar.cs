namespace LastOrders;

/// <summary>Smokes while somebody has it in his mouth. Its wearable's events say when; perhaps it does something else in the end.</summary>
public sealed class BigCigar : Component
{
    /// <summary>A puff, and what an exploding one makes of itself.</summary>
    public Template? _particleSystem, _explosionParticles;
    public int _remainingPuffs = 10;
    public BaseWearable? _weareableComponent;

    /// <summary>Real seconds, whole ones.</summary>
    public float _secondsBetweenPuffs = 6, _secondsToPuff;
    public int _timeUntilExplode;
    public AudioClip? _inhaleSound, _puffSound;

    private Routine? puffing;

    public bool isPlaying { get; private set; }

    protected override void OnDisabled() => isPlaying = false;

    /// <param name="playPuff">Goes on after the first puff.</param>
    public void PuffSmoke(bool playPuff = true)
    {
        if (_particleSystem is null) return;
        isPlaying = playPuff;
        puffing?.Stop();
        puffing = Run(PuffTask());
    }

    /// <summary>The smoker puffs once more as it is taken from his lips.</summary>
    public void RemoveCigar()
    {
        isPlaying = false;
        PlayPuffParticles();
    }

    public void ExplodeOnMouth() => Run(Explode());

    private IEnumerator<Wait> PuffTask()
    {
        yield return Wait.RealSeconds((int)_secondsToPuff);
        PlayPuffParticles();
        while (isPlaying && _remainingPuffs > 0)
        {
            Play(_inhaleSound);
            yield return Wait.RealSeconds((int)_secondsBetweenPuffs);
            if (isPlaying) PlayPuffParticles();
        }
    }

    private void PlayPuffParticles()
    {
        if (_remainingPuffs <= 0 || _particleSystem is null) return;
        _remainingPuffs--;
        Play(_puffSound);
        var mouth = _weareableComponent.OrNull()?.PlacePosition.OrNull() ?? Object;
        _particleSystem.Make(mouth.Position, mouth.Rotation).GetBelow<ParticleSystem>()?.Play();
    }

    private IEnumerator<Wait> Explode()
    {
        yield return Wait.RealSeconds(_timeUntilExplode);
        _explosionParticles?.Make(Object.Position, Object.Rotation);
        _weareableComponent.OrNull()?.TakeItOff();
        Object.SetActive(false);
        Object.Destroy();
    }

    private void Play(AudioClip? clip) => SoundManager.instance.OrNull()?.playSound(clip, Object.Position, 0.5f);
}

/// <summary>On a smoke: tells whom it reaches.</summary>
public sealed class CigarSmoke : Component
{
    public EventList<object?> _event = new();

    protected override void OnParticleHit(SceneObject other) => _event.Invoke(new[] { other });
}
