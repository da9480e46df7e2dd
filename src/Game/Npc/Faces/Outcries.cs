namespace LastOrders;

/// <summary>
/// Lets a patron say what one says when a blow has thrown one across the room, when balloons carry one off, when the floor comes nearer and
/// when it is there; when a fist has missed him; and when somebody has broken something big.
/// </summary>
public sealed class Outcries : Component
{
    private const float Fast = 8, Deep = 16;        // units a second: thrown, and falling from higher than anybody is tall
    private const float Carried = 1.2f;             // seconds in the air without falling
    private const float Reach = 1.3f;               // units from his head: a fist that was meant for him
    private const float Doubt = 0.4f;               // seconds until it is certain that it has missed
    private const float Scorn = 0.4f;               // how often he says so
    private const float Rest = 7;                   // seconds
    private const float Big = 3.5f, Hearing = 14;   // kilograms, units

    public required EnemyBip whose;

    private DialogType? said;
    private float aloft, fastest, struck = float.MinValue, missed = float.MaxValue, next;

    protected override void OnCreated()
    {
        whose.OnStartHurt.Add(() => struck = Time.Now);
        whose.OnCaught.Add(() => struck = Time.Now);
    }

    protected override void OnFrame()
    {
        if (whose.isInAir) Fly(whose.controller!.comVelocity);
        else if (aloft > 0) Land();
        if (whose is { State: EnemyState.Combat, isFallDown: false, isDead: false }) WatchFists();
    }

    private void Fly(Vector3 velocity)
    {
        aloft += Time.Delta;
        fastest = Math.Max(fastest, -velocity.Y);
        if (fastest > Deep) Cry(DialogType.FallingFromSky);
        else if (said is null && Time.Now - struck < 1 && velocity.Length() > Fast) Cry(DialogType.FlungByHit);
        else if (said is null && aloft > Carried && velocity.Y > 0) Cry(DialogType.FlyingByBalloon);
    }

    private void Land()
    {
        if (fastest > Fast) Cry(DialogType.BigFallHit, delay: 0.4f);
        (aloft, fastest, said) = (0, 0, null);
    }

    private void WatchFists()
    {
        if (Time.Now > next && missed == float.MaxValue && IsAimedAt()) missed = Time.Now;
        if (Time.Now < missed + Doubt || missed == float.MaxValue) return;
        bool hasMissed = struck < missed - Doubt;
        missed = float.MaxValue;
        next = Time.Now + Rest;
        if (hasMissed && Whim.Of(Scorn)) Cry(DialogType.Miss);
    }

    private bool IsAimedAt()
    {
        if (whose.targetPlayer.OrNull() is not { } player || whose.headTransform is not { } head) return false;
        return Flies(player.leftTEntityGrabber) || Flies(player.rightEntityGrabber);

        bool Flies(EntityGrabber? hand) =>
            hand.OrNull()?.handPoint.OrNull() is { Swings: true } fist && Vector3.Distance(fist.Object.Position, head.Position) < Reach;
    }

    private void Cry(DialogType type, float delay = 0)
    {
        if (said == type) return;
        said = type;
        Say(whose, type, delay);
    }

    /// <summary>The host draws the line, and the copies say it after him.</summary>
    private static void Say(EnemyBip who, DialogType type, float delay)
    {
        if (!who.isNetworked) who.words.SayAny(type, delay);
    }

    /// <summary>Whoever stands nearest has something to say about a thing that is gone now.</summary>
    public static void Remark(SceneObject broken)
    {
        if (broken.Get<RigidBody>() is not { Mass: > Big } || GameManager.instance.OrNull() is not { } room || room.Chatter.checkIsSomeoneSpeaking()) return;
        var place = broken.Position;
        var witness = room.currentAliveEnemies.Where(static e => e.Exists() && e is { isDead: false, IsInControl: true })
            .MinBy(e => Vector3.DistanceSquared(e.GetRootPosition(), place));
        if (witness is not null && Vector3.Distance(witness.GetRootPosition(), place) < Hearing) Say(witness, DialogType.Special, delay: 0.5f);
    }
}

/// <summary>Who has an answer when somebody asks into the room: a line a pair of questions and answers, in assets/texts/TALK.tsv.</summary>
public static class SmallTalk
{
    private const string Path = "texts/TALK.tsv";

    private static readonly Lazy<string[][]> answers = new(static () =>
        [.. Table().Split('\n').Skip(1).Select(static row => row.TrimEnd('\r').Split('\t')).Where(static row => row.Length == 4)]);

    /// <summary>Reads the table, if that is still to be done.</summary>
    public static void Prepare() => _ = answers.Value;

    private static string Table()
    {
        try { return Resources.ReadText(Path); }
        catch (InvalidDataException missing)
        {
            Log.Error("Texts", $"Nobody answers: {missing.Message}");
            return "";
        }
    }

    /// <summary>Somebody who knows what to say to that, with his line.</summary>
    /// <param name="others">Who listens and may speak.</param>
    public static (EnemyBip Who, SpokenLine Line)? AnswerTo(EnemyBip asking, string question, List<EnemyBip> others)
    {
        foreach (var other in others)
            foreach (string[] row in answers.Value)
            {
                if (row[0] != asking.realName || row[1] != question || row[2] != other.realName) continue;
                foreach (var line in other.emotionSystem!.expression.Lines(DialogType.Casual))
                    if (line.Text == row[3]) return (other, line);
            }
        return null;
    }
}
