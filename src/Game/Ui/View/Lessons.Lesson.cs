namespace LastOrders;

/// <summary>One lesson, and the card on which it is read.</summary>
public sealed partial class Lessons
{
    /// <param name="id">Also that of its text.</param>
    /// <param name="isWanted">It makes sense right now.</param>
    private sealed class Lesson(string id, string english, Func<PlayerBip, bool> isWanted, Func<PlayerBip, bool> isDone, DeskAction? key = null)
    {
        private readonly string mark = "ZUP_Lesson_" + id;
        private bool isKnown;
        private int lookedUp = -1;

        /// <summary>It teaches how to fight: the only kind that comes in a fight.</summary>
        public bool isForFights { get; init; }

        /// <summary>About friends, falls and tired arms: it can't wait until the fight is over, or another lesson.</summary>
        public bool isUrgent { get; init; }

        /// <summary>There is nothing else to do: it comes again and again.</summary>
        public bool isAll { get; init; }

        /// <summary>It tells what has happened and asks for nothing: after so many times the player knows.</summary>
        public int tellings { get; init; }

        /// <summary>A message that says the same.</summary>
        public NotificationTitle? told { get; init; }

        /// <summary>The key that it names, where that depends on the moment.</summary>
        public Func<DeskAction?> keyNow { get; init; } = () => key;

        /// <summary>It comes whenever there is a key to name, however often the player has been told.</summary>
        public bool isDueWithKey { get; init; }

        /// <summary>Makes of its words what fits the moment.</summary>
        public Func<string, string> wording { get; init; } = static words => words;

        public string Text => wording(YOX_LanguageSystem.Format(id, english, keyNow() is { } named ? Keys!.Name(named) : Keys!.NameOfWalking));

        /// <summary>Nothing is left to do once it has been read.</summary>
        public bool IsNews => tellings > 0 && !isAll;

        /// <summary>Looked up only after a change of the settings, for every lesson is asked in every frame.</summary>
        public bool IsKnown
        {
            get
            {
                if (lookedUp != Preferences.Changes)
                    (isKnown, lookedUp) = (Preferences.GetInt(mark) >= Math.Max(1, tellings), Preferences.Changes);
                return isKnown;
            }
        }

        public bool IsWanted(PlayerBip player) => isWanted(player);
        public bool IsDone(PlayerBip player) => isDone(player);

        public void Learn()
        {
            Preferences.Set(mark, 1);
            if (told is { } title && NotificationsManager.instance.OrNull() is { } messages && messages.GetNotificationsByType(title) is { } message)
                messages.SetNotificationAsViewed(message);
        }

        public void Forget() => Preferences.Delete(mark);

        public void Tell(int times)
        {
            if (tellings > 0) Preferences.Set(mark, Preferences.GetInt(mark) + times);
        }
    }

    /// <summary>A lesson before the player's eyes: asked, perhaps praised, and over.</summary>
    private sealed class LessonCard(Lesson lesson, Glass glass)
    {
        private const float Letters = 0.078f, Widest = 2.3f, Border = 0.04f;
        private const float Patience = 20, Praised = 0.9f; // seconds until it is dropped, or goes
        private const float Look = 3, Letter = 0.06f;      // seconds to notice news, and to read a letter of it
        private static readonly Vector4 Ink = new(1, 0.94f, 0.78f, 1), Done = new(0.45f, 1, 0.4f, 1);

        private float since = Time.RealNow;
        private (bool IsForPad, DeskAction? Key, LanguageSetting Language)? written;

        public Lesson Lesson => lesson;
        public GlassNote Note { get; } = new(glass, Letters, Widest, Ink, 0.72f, "lesson");
        public bool IsPraised { get; private set; }
        public bool IsOver => Time.RealNow - since > (IsPraised ? Praised : lesson.IsNews ? Look + Letter * Note.Text.Length : Patience);

        public void Praise() => (Note.Ink, IsPraised, since) = (Done, true, Time.RealNow);

        /// <summary>
        /// Always at the upper edge, above the face of whoever stands before him: a card that makes way for heads jumps about in a fight. Below only
        /// while the view from outside hangs there.
        /// </summary>
        public void Show()
        {
            var now = (Input.IsPadInUse, lesson.keyNow(), YOX_LanguageSystem.languageSetting);
            if (!IsPraised && written != now) (Note.Text, written) = (lesson.Text, now); // the pad, or the bottle, is in the player's hands now
            var place = new Vector2(0, 1 - Border - Note.Size.Y / 2);
            Note.HangAt(place, -place);
        }
    }
}
