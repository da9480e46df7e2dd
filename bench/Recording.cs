using LastOrders.Content;

namespace LastOrders.Bench;

/// <summary>Records what a player would hear in a brawl, for people who measure or listen.</summary>
internal static class Recording
{
    public static void Run(int seconds, string file)
    {
        Log.Lowest = LogLevel.Error;
        Preferences.Open(null);
        using var world = new World(7);
        SceneTable.Register();
        var mixer = AudioMixer.Master;
        mixer.IsHeard = true;
        StartUp.Open("SP_ModernBar");
        Scenes.KeepAcrossScenes(new SceneObject("rehearsal", new Rehearsal()));

        const int perStep = AudioClip.Rate / 60;
        var samples = new float[seconds * AudioClip.Rate * 2];
        for (int i = 0; i < seconds * 60; i++)
        {
            world.Advance(1 / 60.0);
            Thread.Sleep(8);    // sounds are made beside the game: give them half of the time they have in play
            mixer.Fill(samples.AsSpan(i * perStep * 2, perStep * 2));
        }
        WavFile.Write(file, samples);
        Console.WriteLine($"{file}: peak {samples.Max(Math.Abs):0.00}");
    }
}
