namespace LastOrders.Tests;

public sealed class AISoundsTests : IDisposable
{
    private readonly World world = new(seed: 1);

    public void Dispose() => world.Dispose();

    [Fact]
    public void LinesFollowTheStageAndOnlyPainInterrupts()
    {
        Scenes.Register(new SceneEntry("room", static _ => { }));
        Scenes.Load("room");
        var source = new AudioSource();
        var voice = new AISoundsController
        {
            DialogueAudioSource = source,
            AISoundsScriptableObj = new AISoundsData
            {
                bossSoundsList = [Line(SoundType.attackDialogue, AIBattleStage.alpha, "early"), Line(SoundType.attackDialogue, AIBattleStage.beta, "late")],
                bodySoundsList = [Line(SoundType.hitSound, AIBattleStage.all, "ouch")],
            },
        };
        Scenes.Add(new SceneObject("boss", source, voice));
        world.RunFrames();

        voice.PlayDialogueSound(AIBattleStage.beta, SoundType.attackDialogue);
        Assert.Equal("late", source.Clip?.Name);
        voice.PlayDialogueSound(AIBattleStage.alpha, SoundType.attackDialogue);
        Assert.Equal("late", source.Clip?.Name);
        voice.PlayBodySound(AIBattleStage.omega, SoundType.hitSound);
        Assert.Equal("ouch", source.Clip?.Name);
        Assert.Null(voice.GetAudioClip(AIBattleStage.omega, SoundType.idleDialogue, voice.soundsDictionary));
    }

    private static AISound Line(SoundType type, AIBattleStage stage, string name) => new(type, stage, [new AudioClip(name, 1)]);
}
