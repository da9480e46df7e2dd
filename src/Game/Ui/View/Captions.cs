namespace LastOrders;

/// <summary>
/// Writes near people's heads what they say: in a brawl nobody speaks clearly. Two at a time, in a fight one, equally large near and far, and
/// never over a face or the player's messages. A line leads to whoever speaks. Where there is no room beside him, or others are nearer to it, or he
/// isn't in the picture, it stands at the lower edge with his name, on his side.
/// </summary>
[Order(10)] // everything else that is written has found its place by then
public sealed class Captions : Component
{
    private const float Farthest = 22, Face = 0.65f, Screen = 1.3f; // units; half a head with its hair, half the boss's
    private const float Letters = 0.072f, Widest = 1.3f, Air = 0.03f, Border = 0.05f;
    private const float Thin = 0.016f, Longest = 0.2f; // of the line to the speaker
    private const float Passes = 0.5f; // seconds for which somebody may walk past before him
    private const int Looks = 3; // frames from one look at where all heads are to the next
    private static readonly Vector4 Ink = new(1, 0.93f, 0.8f, 1);

    private const string ShownKey = "ZUP_Captions";

    /// <summary>Some would rather listen.</summary>
    public static bool AreShown
    {
        get => Preferences.GetInt(ShownKey, 1) == 1;
        set => Preferences.Set(ShownKey, value ? 1 : 0);
    }

    private readonly List<Caption> shown = [], idle = [];
    private readonly List<(Vector2 At, Vector2 Half)> faces = []; // as they were a moment ago

    private sealed class Caption(GlassNote note)
    {
        public readonly GlassNote Note = note;
        public LipSync? Speaker;
        public SpokenLine? Line;
        public float Until;
        public bool IsPlaced;

        public Vector2 Half => Note.Size / 2;

        private readonly PictureView line = new() { colour = Ink, rounding = Thin / 2, onTop = true };
        private SceneObject? pointer;

        /// <summary>A line from the strip's edge to the speaker's hair or chin.</summary>
        public void PointAt(Vector2? head, float face)
        {
            pointer ??= Note.Panel.Add(new SceneObject("pointer", line));
            pointer.SetActive(head is not null);
            if (head is not { } speaker) return;
            var (way, edge) = (speaker - Note.At, Note.Size / 2);
            var from = Vector2.Clamp(way, -edge, edge);
            float far = (way - from).Length(), length = Math.Min(Math.Max(far - face * 0.75f, far / 2), Longest);
            pointer.SetActive(length > Thin);
            if (length <= Thin) return;
            var ahead = (way - from) / far;
            line.size = new(length, Thin);
            pointer.LocalPosition = new(from + ahead * length / 2, 0);
            pointer.LocalRotation = Quaternion.CreateFromAxisAngle(Vector3.UnitZ, MathF.Atan2(ahead.Y, ahead.X));
            pointer.Settle();
        }

        /// <summary>So far to the right at the lower edge, once and for all: it doesn't jump.</summary>
        public float? Below;

        /// <summary>It is there because the speaker couldn't be seen, and comes to him once he can.</summary>
        public bool WaitsForHim;

        public float Unseen; // seconds
        public bool IsNamed;
    }

    protected override void OnLateFrame()
    {
        if (Camera.Main.OrNull() is not { } eye || GameManager.instance.OrNull() is not { } night || Get<Glass>() is not { } glass) return;
        for (int i = shown.Count - 1; i >= 0; i--) if (HasEnded(shown[i])) PutAway(i);
        int most = night.GameState is GameState.Fighting or GameState.BossFight or GameState.BossAnticipation or GameState.BossWalkin ? 1 : 2;
        while (AreShown && shown.Count < most && NextToSpeak(night, eye.Object.Position) is { Line: { } line } speaker)
            Write(speaker, line, glass);
        bool isReading = GameGlobeData.isGamePaused || night.playerBip.OrNull() is { isPhoneVisible: true };
        foreach (var caption in shown) caption.Note.Panel.SetActive(!isReading);
        if (shown.Count == 0 || isReading) return;

        if (Time.Frame % Looks == 0 || !shown[^1].IsPlaced) FindFaces(eye, glass);
        foreach (var caption in shown) Place(caption, eye, glass);
    }

    /// <summary>Beside the speaker's head, or at the lower edge; the next one keeps off it.</summary>
    private void Place(Caption caption, Camera eye, Glass glass)
    {
        var speaker = caption.Speaker!.Object.Position;
        bool isInPicture = glass.Find(speaker) is { } at && MathF.Abs(at.X) < glass.Edge && MathF.Abs(at.Y) < 1,
            isSeen = isInPicture && !IsBehindSomebody(speaker, eye.Object.Position);
        var head = isInPicture ? glass.Find(speaker)!.Value : Aside(speaker, eye, glass);
        caption.Unseen = isSeen ? 0 : caption.Unseen + Time.RealDelta;
        float high = (caption.Speaker == Boss ? Screen : Face) * Glass.SizeAt(Vector3.Distance(eye.Object.Position, speaker));
        var place = FreePlace(glass, head, high, caption.Half);
        bool isLost = !isSeen && (!caption.IsPlaced || caption.Unseen > Passes),
            isClear = !isLost && Covered(glass, place, caption.Half) == 0 && !Misleads(place, caption.Half, head);
        if (caption.Below is null && !isClear) PutBelow(caption, head.X, isLost);
        else if (caption.WaitsForHim && isSeen && isClear) (caption.Below, caption.WaitsForHim) = (null, false);
        if (caption.Below is { } right) place = LowestLine(glass, right, caption.Half);
        var nearer = Vector2.Lerp(caption.Note.At, place, Math.Min(1, 10 * Time.RealDelta));
        caption.Note.At = !caption.IsPlaced || Covered(glass, nearer, caption.Half) > 0 ? place : nearer; // it glides over nothing
        caption.IsPlaced = true;
        caption.PointAt(caption.Below is null && isSeen ? head : null, high);
        glass.Take(place, caption.Half);
    }

    private void FindFaces(Camera eye, Glass glass)
    {
        faces.Clear();
        foreach (var person in Bipedal.Known)
            if (person.getBodyByName("head").OrNull()?.Get<Collider>() is { } head) Spare(head.Bounds.Center, Face, eye, glass);
        if (Boss is { } boss) Spare(boss.Object.Position, Screen, eye, glass);
    }

    /// <summary>At the lower edge, above whatever hangs there already.</summary>
    private static Vector2 LowestLine(Glass glass, float right, Vector2 half)
    {
        float room = Math.Max(0, glass.Edge - half.X - Border);
        return glass.NextFree(new(Math.Clamp(right, -room, room), half.Y + Border - 1), half, up: 1);
    }

    private static void PutBelow(Caption caption, float right, bool waits)
    {
        (caption.Below, caption.WaitsForHim) = (right, waits && !caption.IsNamed);
        if (caption.IsNamed) return;
        caption.IsNamed = true;
        caption.Note.Text = $"{caption.Speaker!.Object.Root.Name}: {caption.Note.Text}";
    }

    private static LipSync? Boss => BossManager.instance.OrNull()?.bossObject.OrNull()?.Get<AISoundsController>()?.Lip;

    /// <summary>Until the speaker says something else, is silent and the words have been read, or is gone.</summary>
    private static bool HasEnded(Caption caption) => !caption.Note.Panel.Exists() || !caption.Speaker.Exists()
        || caption.Speaker.Line != caption.Line && (caption.Speaker.Line is not null || Time.Now >= caption.Until);

    /// <summary>On a strip that has been read, if there is one.</summary>
    private void Write(LipSync speaker, SpokenLine line, Glass glass)
    {
        if (idle.Count == 0) idle.Add(new Caption(new GlassNote(glass, Letters, Widest, Ink, name: "speech")));
        var caption = idle[^1];
        idle.RemoveAt(idle.Count - 1);
        (caption.Speaker, caption.Line, caption.Until) = (speaker, line, Time.Now + ReadingTime(line.Text));
        (caption.IsPlaced, caption.Below, caption.WaitsForHim, caption.Unseen, caption.IsNamed) = (false, null, false, 0, false);
        caption.Note.Text = YOX_LanguageSystem.GetText(line.Text, line.Text);
        shown.Add(caption);
    }

    private void PutAway(int at)
    {
        var caption = shown[at];
        shown.RemoveAt(at);
        if (!caption.Note.Panel.Exists()) return;
        caption.Note.Panel.SetActive(false);
        idle.Add(caption);
    }

    private static float ReadingTime(string words) => 0.5f + words.Length * 0.04f;

    /// <summary>The nearest of those whose words aren't written yet.</summary>
    private LipSync? NextToSpeak(GameManager night, Vector3 ear)
    {
        LipSync? next = null;
        float nearest = Farthest;
        foreach (var patron in night.currentSceneEnemies) Consider(patron.OrNull()?.emotionSystem?.expression?.lip);
        foreach (var body in Bipedal.Known) if (body is AIBip { AIagent.actionController.soundsController: { } voice }) Consider(voice.Lip);
        return next;

        void Consider(LipSync? lip)
        {
            if (lip is not { Line: not null } || IsWritten(lip)) return;
            float distance = Vector3.Distance(lip.Object.Position, ear);
            if (distance < nearest) (next, nearest) = (lip, distance);
        }
    }

    private bool IsWritten(LipSync speaker)
    {
        foreach (var caption in shown) if (caption.Speaker == speaker) return true;
        return false;
    }

    private void Spare(Vector3 face, float half, Camera eye, Glass glass)
    {
        float distance = Vector3.Distance(eye.Object.Position, face);
        if (distance < Farthest && glass.Find(face) is { } at) faces.Add((at, new(half * Glass.SizeAt(distance))));
    }

    /// <summary>Whoever isn't in the picture is heard from its edge.</summary>
    private static Vector2 Aside(Vector3 speaker, Camera eye, Glass glass) =>
        new(Vector3.Dot(speaker - eye.Object.Position, eye.Object.Right) < 0 ? -glass.Edge : glass.Edge, 0);

    /// <summary>The place nearest to the wanted one where nothing is covered; there is always room at the upper edge.</summary>
    private Vector2 FreePlace(Glass glass, Vector2 head, float high, Vector2 half)
    {
        var foot = head + new Vector2(0, high);
        var room = new Vector2(Math.Max(0, glass.Edge - half.X - Border), 1 - half.Y - Border);
        var wanted = Vector2.Clamp(foot + new Vector2(0, half.Y + Air), -room, room);
        if (Covered(glass, wanted, half) == 0 && !Misleads(wanted, half, head)) return wanted;
        var (best, least) = (wanted with { Y = room.Y }, float.MaxValue);
        for (int up = -6; up <= 12; up++)
            for (int aside = -4; aside <= 4; aside++)
            {
                var place = Vector2.Clamp(wanted + new Vector2(aside * 0.16f, up * 0.09f), -room, room);
                float covered = Covered(glass, place, half);
                float cost = Vector2.Distance(place, wanted) + covered * 20 + (covered > 0 || Misleads(place, half, head) ? Unclear : 0);
                if (cost < least) (best, least) = (place, cost);
            }
        return best;
    }

    /// <summary>The speaker's words would seem to be those of whoever stands before him.</summary>
    private static bool IsBehindSomebody(Vector3 speaker, Vector3 eye)
    {
        const float Wide = 0.6f, Himself = 1, Nearest = 0.8f; // units
        var way = speaker - eye;
        float far = way.Length();
        var ahead = way / far;
        foreach (var person in Bipedal.Known)
        {
            if (person.getBodyByName("head").OrNull()?.Object.Position is not { } head || Vector3.Distance(head, speaker) < Himself) continue;
            float along = Vector3.Dot((head - eye) with { Y = 0 }, ahead) / Math.Max(0.1f, (ahead with { Y = 0 }).LengthSquared());
            if (along < Nearest || along > far - Himself) continue;
            var there = eye + ahead * along;
            if (((there - head) with { Y = 0 }).Length() < Wide && there.Y < head.Y + Face) return true;
        }
        return false;
    }

    private const float Unclear = 1; // so much farther from the speaker is better than over the edge of a face, or where it misleads

    /// <summary>Another face is as near to the words as the speaker's.</summary>
    private bool Misleads(Vector2 place, Vector2 half, Vector2 speaker)
    {
        float own = Gap(speaker);
        foreach (var (at, size) in faces)
            if (MathF.Abs(at.X - speaker.X) > size.X / 2 && Gap(at) < own + Air * 2) return true;
        return false;

        float Gap(Vector2 face) => Vector2.Max(Vector2.Abs(face - place) - half, default).Length();
    }

    /// <summary>Other words, and faces.</summary>
    private float Covered(Glass glass, Vector2 place, Vector2 half) => glass.Covered(place, half) + Glass.Covered(place, half, faces);
}
