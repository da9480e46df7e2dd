namespace LastOrders;

/// <summary>A bar that sets one volume of the mixer: its left end is silence, its right end 20 dB.</summary>
public sealed class MenuVolumeControlLogic : Component
{
    public enum VolumeType { MAIN, VOICE, SFX, ENVIRONMENTAL, MUSIC, VOLUME_BUTTON }

    public VolumeType volumeType;
    public float minimumVolumeDb = -40, maximumVolumeDb = 20;

    /// <summary>The bar on the same object, 0 to 100.</summary>
    public Slider? eb;

    public static float GetVolumeLevel(VolumeType type) => AudioMixer.Master.TryGetLevel(ParameterOf(type), out float level) ? level : 0;

    /// <param name="newValue">0 to 1 along the bar.</param>
    public void SetVolumeLevel(VolumeType type, float newValue)
    {
        float level = float.Lerp(minimumVolumeDb, maximumVolumeDb, Math.Clamp(newValue, 0, 1));
        level = level < minimumVolumeDb + 1 ? Silent : level;
        AudioMixer.Master.SetLevel(ParameterOf(type), level);
        Preferences.Set(StoredKey + type, level);
    }

    private const string StoredKey = "ZUP_Volume_";
    private const float Silent = -80, Loudest = 20; // dB

    /// <summary>As loud as the player left it, and as before when he has forgotten everything.</summary>
    public static void Restore()
    {
        foreach (var type in Enum.GetValues<VolumeType>())
            AudioMixer.Master.SetLevel(ParameterOf(type), Preferences.GetFloat(StoredKey + type, 0, Silent, Loudest));
    }

    protected override void OnCreated()
    {
        eb = Get<Slider>();
        if (eb is null) return;
        (eb.low, eb.high) = (0, 100);
        eb.Changed.Add(value => SetVolumeLevel(volumeType, value * 0.01f));
    }

    protected override void OnEnabled()
    {
        if (eb is null) return;
        float share = (GetVolumeLevel(volumeType) - minimumVolumeDb) / (maximumVolumeDb - minimumVolumeDb);
        eb.Value = (int)(100 * Math.Clamp(share, 0, 1));
    }

    private static string ParameterOf(VolumeType type) => type switch
    {
        VolumeType.MAIN => "MasterVolume",
        VolumeType.VOICE => "VoiceVolume",
        VolumeType.SFX => "SFXVolume",
        VolumeType.ENVIRONMENTAL => "EnvironmentalVolume",
        VolumeType.MUSIC => "MusicVolume",
        _ => "",
    };
}
