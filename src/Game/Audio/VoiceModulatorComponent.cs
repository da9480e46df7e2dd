namespace LastOrders;

/// <summary>
/// Changes the voice of the player on whose body it hangs, for all who hear him. He himself notices it by what his character utters.
/// Bodies of others are left alone: their voices come changed already.
/// </summary>
public sealed class VoiceModulatorComponent : ItemComponent
{
    /// <summary>The pitch of his voice while this is on, and afterwards; 1 is his own.</summary>
    public float pitchVariation = 3, originalPitchVariation = 1;

    /// <summary>Unset, it is heard among the voices as before.</summary>
    public AudioGroup? audioMixerGroup;

    private AudioGroup originalAudioMixerGroup = AudioGroup.Voice;

    private Routine? starting; // waits for the player's body

    /// <summary>Whose voice it has changed.</summary>
    public PlayerBip? playerBip { get; private set; }

    /// <summary>Something that he has in his lungs, or before his mouth. His voice is his own again when it goes.</summary>
    public static SceneObject Hang(PlayerBip player, string name, float pitch)
    {
        var voice = new VoiceModulatorComponent { pitchVariation = pitch };
        player.Object.Root.Child(name)?.DestroyNow();
        player.Object.Root.Add(new SceneObject(name, voice));
        voice.ActivateComponent();
        return voice.Object;
    }

    public override void ActivateComponent()
    {
        base.ActivateComponent();
        starting = Run(StartModulation());
    }

    public override void DeactivateComponent()
    {
        base.DeactivateComponent();
        StopModulation();
    }

    protected override void OnDestroyed() => StopModulation();

    public IEnumerator<Wait> StartModulation()
    {
        var root = Object.Root;
        if (root.Has<PlayerControllerNetwork>()) yield break; // a tracked point
        while ((playerBip = root.GetBelow<PlayerBip>() ?? root.Get<PlayerNetwork>()?.playerBip) is null) yield return Wait.Frame;
        if (playerBip is { isNetworked: true } || playerBip.Voice is not { } voice) yield break;
        (originalAudioMixerGroup, voice.Group) = (voice.Group, audioMixerGroup ?? voice.Group);
        voice.Pitch = pitchVariation;
    }

    public void StopModulation()
    {
        starting?.Stop();
        if (playerBip.OrNull() is { isNetworked: false, Voice: { } voice }) (voice.Group, voice.Pitch) = (originalAudioMixerGroup, originalPitchVariation);
        playerBip = null;
    }
}
