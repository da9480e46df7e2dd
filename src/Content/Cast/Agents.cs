namespace LastOrders.Content;

/// <summary>What somebody with an agent says, and when.</summary>
public sealed record Saying(SoundType When, params string[] Words);

/// <summary>Puts somebody together whose behaviour is a list: a patron's body, a voice, and his will. See art/cast/README.md.</summary>
public static class Agents
{
    /// <summary>One a line.</summary>
    public static readonly Template[] All =
    [
        Constable.Template,
        Cyril.Template,
    ];

    /// <param name="person">A model below assets/cast, and a voice of the same name.</param>
    /// <param name="life">Blows that he stands.</param>
    public static SceneObject Build(string person, int life, AIAgent will, params Saying[] says)
    {
        var body = Figure.Build<AIBip>(person);
        (body.life, body.maxLife) = (life, life);
        OwnHats.PutOn(body, person);
        var walker = body.animator!.Object;
        var (voice, lip) = (new AudioSource { Group = AudioGroup.Voice, SpatialBlend = 1, MinDistance = 4, MaxDistance = 80 }, new LipSync());
        body.animator.Bone("head").Add(new SceneObject("Voice", voice, lip));
        body.emotionSystem = walker.Add(new EmotionSystem { expression = new Expression { lip = lip, dialogs = Lines.Of(person, wasSent: false) } });
        BodySounds.AddSteps(body.animator, 1);
        walker.Add(new SceneObject("NearArea", new AIActivatorArea { owner = body },
            new SphereCollider { Radius = 8, IsTrigger = true, LooksEvery = 3, Center = new(0, 2.5f, 0) }, new RigidBody { IsKinematic = true })
        { Layer = Layers.NearArea });
        body.disabledCharacterColliderObject =
            walker.Add(new SceneObject("Placeholder", new CapsuleCollider { Radius = 0.6f, Height = 5.1f, Center = new(0, 2.55f, 0) },
                new RigidBody { IsKinematic = true })
            { Layer = Layers.Character });
        body.disabledCharacterColliderObject.SetActive(false);

        var top = body.Object.Root;
        top.Add(new AISoundsController
        {
            DialogueAudioSource = voice, BodyAudioSource = voice, spoken = Lines.All(person),
            AISoundsScriptableObj = new()
            {
                bossSoundsList =
                [
                    .. InEveryStage(SoundType.attackDialogue, Clips(Lines.Strikes(person))),
                    .. says.SelectMany(saying => InEveryStage(saying.When, [.. saying.Words.Select(words => Lines.Recorded(person, words))])),
                ],
                bodySoundsList = [.. InEveryStage(SoundType.hitSound, Clips(Lines.Cries(person)))],
            },
        });
        top.Add(will);
        top.Add(new AIActionController());
        return top;
    }

    private static List<AudioClip> Clips(SpokenLine[] lines) => [.. lines.Select(static line => line.Clip)];

    /// <summary>The same words from the first blow to the last.</summary>
    public static IEnumerable<AISound> InEveryStage(SoundType type, params List<AudioClip> clips) =>
        Enum.GetValues<AIBattleStage>().Select(stage => new AISound(type, stage, clips));
}
