namespace LastOrders.Tests;

/// <summary>An item that is switched on again while it still sounds.</summary>
public sealed class ItemSoundTests
{
    /// <param name="again">Seconds after the first time.</param>
    [Theory]
    [InlineData(false, 0, 0.6f, false)]
    [InlineData(false, 0, 1.1f, true)]
    [InlineData(true, 0, 0.6f, true)]
    [InlineData(true, 2, 0.6f, false)]
    [InlineData(true, 2, 2.1f, true)]
    public void OnlyWhatMaySoundsOverItself(bool canSpam, float nextActivationDelay, float again, bool isHeardAgain)
    {
        using var world = new World();
        Scenes.Register(new SceneEntry("room", static _ => { }));
        Scenes.Load("room");
        var voice = new AudioSource();
        var sound = new SoundEffectComponent
        {
            audioSource = voice, clips = [new("a second", 1)], canSpam = canSpam, nextActivationDelay = nextActivationDelay,
        };
        Scenes.Add(new SceneObject("toy", new BaseItem(), voice, sound));
        world.RunFrames();

        sound.ActivateComponent(fromNetwork: false);
        world.Advance(again);
        sound.ActivateComponent(fromNetwork: false);
        world.Advance(MathF.Max(1.2f - again, 0.2f));
        Assert.Equal(isHeardAgain, voice.IsHeard);
    }
}
