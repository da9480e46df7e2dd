namespace LastOrders;

/// <summary>A patron's face and voice: fades one emotion in while the others go, and says lines without talking over himself.</summary>
public sealed class EmotionSystem : Component
{
    // Mouth shapes of the cast's faces
    private const int Open = 9, Wide = 10, Round = 11;

    public Expression expression = new();

    /// <summary>Whose face it is, if he is a patron: his copies only say after him what he says.</summary>
    public EnemyBip? whose;

    private readonly List<Dialogue> _dialogues = [];
    private float emotionSwitchTimer, shownAt = float.NegativeInfinity;
    private bool mouthMoves;
    private Tween? fade;

    public bool isDialogPlaying => _dialogues.Exists(static d => d.IsPlaying);

    /// <summary>False while he says something that must be heard to its end.</summary>
    public bool CanPlayDialogue => !_dialogues.Exists(static d => d is { IsPlaying: true, CanBeInterrupted: false });

    /// <summary>Something has just moved him: no idle face wipes that away.</summary>
    public bool IsMoved => Time.Now < shownAt + 3;

    /// <summary>He looks as one does who stands about.</summary>
    public bool IsCalm => expression.currentEmotionID < 0 || expression.currentEmotionID == expression.disapprovingLookID
        || expression.currentEmotionID == expression.mildAmusementID;

    protected override void OnStart()
    {
        expression.currentEmotionID = -1;
        expression.meshRender ??= Object.Root.GetAllBelow<SkinView>(inactive: true).Find(static view => view.Shapes.Length > 0);
        (fade ??= FadeIn()).Stop(); // made now, not in the middle of the evening
    }

    protected override void OnFrame()
    {
        if (expression.meshRender is not { } face || expression.lip is not { } lip || !lip.IsSpeaking && !mouthMoves) return;
        mouthMoves = lip.IsSpeaking;
        face.SetShape(Open, lip.Mouth.Open);
        face.SetShape(Wide, lip.Mouth.Wide);
        face.SetShape(Round, lip.Mouth.Round);
    }

    public void startEmotion(EmotionType emotion)
    {
        if (expression.ShapeOf(emotion) is { } shape) startEmotion(shape);
        else Log.Warn("Patron", $"deu erro no: {Object.Name} tentando iniciar o {emotion}");
    }

    /// <summary>Right in the face: he pulls it, and says so.</summary>
    public void Suffer()
    {
        startEmotion(expression.inPainEmotionID);
        startDialog(DialogType.BeingHit, 0, -1, true);
    }

    public void startEmotion(int shape)
    {
        if (!expression.meshRender.Exists()) return;
        resetEmotions();
        if (shape < 0) return;
        expression.currentEmotionID = shape;
        shownAt = Time.Now;
        if (fade is null) fade = FadeIn();
        else fade.Restart();
    }

    private Tween FadeIn() => Tween.Value(Object, 0, 1, 0.3f, emotionChangeUpdateCallBack);

    private void emotionChangeUpdateCallBack(float weight) => expression.meshRender.OrNull()?.SetShape(expression.currentEmotionID, weight);

    public void resetEmotions()
    {
        if (!expression.meshRender.Exists()) return;
        expression.currentEmotionID = -1;
        foreach (int shape in (ReadOnlySpan<int>)[expression.sadEmotionsID, expression.totallyDefeatedEmotionID, expression.angryEmotionID,
            expression.angryEmotion2ID, expression.inPainEmotionID, expression.disapprovingLookID, expression.mildAmusementID,
            expression.interestedID, expression.enthralledID]) expression.meshRender.SetShape(shape, 0);
    }

    /// <summary>Whoever stands about changes his face now and then.</summary>
    public void UpdateIdleEmotion()
    {
        emotionSwitchTimer += Time.Delta;
        if (emotionSwitchTimer <= 3 || IsMoved || !Whim.Of(0.02f)) return;
        emotionSwitchTimer = 0;
        int next = GetNextEmotionID();
        if (next != expression.currentEmotionID) startEmotion(next);
    }

    public int GetNextEmotionID() => Whim.Range(0, 100) switch
    {
        > 75 => expression.disapprovingLookID,
        > 50 => expression.mildAmusementID,
        _ => -1,
    };

    public void startDialog(DialogType type, float delay, int line, bool canBeInterrupted)
    {
        if (whose is { isNetworked: true } || expression.GetAudioDataForDialogType(type, line) is not { } chosen) return;
        if (whose is not null) whose.words.SpeakUp(chosen, delay, canBeInterrupted);
        else startDialog(chosen, delay, canBeInterrupted);
    }

    public void startDialog(SpokenLine line, float delay, bool canBeInterrupted)
    {
        if (expression.lip is not { } lip || !CanPlayDialogue) return;
        stopDialog(false);
        if (expression.currentEmotionID == expression.angryEmotionID) startEmotion(expression.angryEmotion2ID);
        GameManager.instance!.Chatter.HearWords(line);
        Hearsay.Add(line);
        _dialogues.Add(new Dialogue(lip, line, delay, canBeInterrupted));
        lip.Say(line, delay);
    }

    public void stopDialog(bool stopAll)
    {
        foreach (var dialogue in _dialogues)
            if (stopAll || dialogue.CanBeInterrupted) dialogue.Finish();
        _dialogues.RemoveAll(static d => !d.IsPlaying);
    }

    /// <summary>One line being said. Its clock runs on the level manager and so outlives a parked patron.</summary>
    private sealed class Dialogue
    {
        private readonly LipSync lip;
        private readonly Routine clock;

        public Dialogue(LipSync lip, SpokenLine line, float delay, bool canBeInterrupted)
        {
            (this.lip, CanBeInterrupted) = (lip, canBeInterrupted);
            clock = GameManager.instance!.After(line.Seconds + delay, lip.StopSpeaking);
        }

        public bool CanBeInterrupted { get; }
        public bool IsPlaying => !clock.IsDone;

        public void Finish()
        {
            if (!IsPlaying) return;
            clock.Stop();
            lip.StopSpeaking();
        }
    }
}
