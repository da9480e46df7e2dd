namespace LastOrders;

/// <summary>
/// One sees what somebody has left: the fewer blows he can still take, the more he stoops, and while he waits a hand is on his ribs. Who has
/// had too much sways, be it beer or blows. Where he was struck hard, a hand goes as soon as he stands again.
/// </summary>
public sealed class Weariness(EnemyBip whose)
{
    private const float Fresh = 0.6f, Done = 0.25f;       // of his life
    private const float Back = 17, Knees = 0.22f;         // degrees, units that his hips sink
    private const float Reels = 0.85f;                    // as much as a drunk, when the next blow may fell him
    private const float Struck = 10, Nursed = 2.5f;       // life, seconds
    private const float Circle = 2.5f, Wide = 0.12f, Tilted = 5; // seconds, units, degrees
    private const float Ahead = 0.25f; // units that his weight leads his feet while he reels
    private const float Lolls = 14;    // degrees that a drunk's head comes after his shoulders
    private const float Hips = 0.75f;  // units that they go along, for each radian that he leans over
    private const float Shakes = 1.6f; // a second, for knees like jelly

    private PostureIK? posture;
    private HitFeedback? sore;
    private float share, sway, jelly, leans, nursedUntil;
    private bool holdsRibs;

    /// <summary>Radians that he leans to his left while he has nothing to do: his shoulder is on something.</summary>
    public float LeansOver { get; set; }

    /// <summary>He has had too much, and looks it.</summary>
    public bool Sways { get; set; }

    /// <summary>The last blow that he will still feel when he stands again.</summary>
    public void Remember(HitFeedback blow)
    {
        if (blow.damage >= Struck) sore = blow;
    }

    /// <summary>In each frame.</summary>
    public void Update()
    {
        bool isSteady = whose is { IsSteady: true, isDragging: false },
            isAtIt = whose.isAttacking || whose.isDefense;
        bool leaps = whose.isJumping || whose.currWalkDirection == DefenseWalkDirection.defense_jump_backward; // with both arms
        float goal = whose.State == EnemyState.Combat && isSteady
            ? BehaviourController.getValueInFuzzyRange(whose.getLifeFraction(), Done, Fresh, float.MaxValue, float.PositiveInfinity) * (isAtIt ? 0.33f : 1) : 0;
        float soon = MathF.Min(1, 4 * Time.Delta);
        share += (goal - share) * soon;
        sway += ((!isSteady || !IsOnHisFeet ? 0 : Sways || whose.IsDazed ? 1 : Reels * share) - sway) * soon;
        if (Sways && whose is { isHurting: true, isFallDown: false }) Reel();
        jelly += ((whose.IsWobbly && isSteady ? 1 : 0) - jelly) * soon;
        leans += ((isSteady && whose.State == EnemyState.Hangingout ? LeansOver : 0) - leans) * soon / 2;
        if (share > 0.01f || sway > 0.01f || jelly > 0.01f || MathF.Abs(leans) > 0.01f) Stoop();
        else if (posture is { Stoop: not 0 } or { Lean: not 0 })
        {
            (posture.Stoop, posture.Lean, posture.Shift) = (0, 0, default);
            whose.behaviour?.setUpperBodyPose(1, 0, 0, 0);
        }
        if (!isSteady) (holdsRibs, nursedUntil) = (false, 0);
        else if (sore is { } blow)
        {
            sore = null;
            if (!IsOnHisFeet) return; // on all fours he needs his hands
            nursedUntil = Time.Now + Nursed;
            Nurse(blow.feedbackARB?.partType, blow.feedbackARB?.getLocalCoordinatesPoint(blow.worldPos).X < 0);
        }
        else if (Time.Now > nursedUntil) HoldRibs(goal > 0.5f && !isAtIt && !leaps && !whose.isWalkToAim);
        else if (isAtIt || leaps) LetGo();
    }

    /// <summary>Whoever sits, or sleeps on something, leans on it.</summary>
    private bool IsOnHisFeet => whose is { animator: { } body, rootTansform: { } hips }
        && hips.Position.Y - body.Object.Position.Y > 0.85f * body.Skeleton.Hips;

    private void LetGo()
    {
        if (nursedUntil > 0 || holdsRibs) whose.touching.LetGo();
        (holdsRibs, nursedUntil) = (false, 0);
    }

    /// <summary>His weight goes in circles, and his feet have to come along.</summary>
    private void Reel()
    {
        var (sin, cos) = MathF.SinCos((Time.Now + whose.id) * MathF.Tau / Circle);
        (whose.controller!.comOffsetSagittal, whose.controller.comOffsetCoronal) = (Ahead * cos, Ahead * sin);
    }

    private void Stoop()
    {
        posture ??= whose.animator!.Get<PostureIK>();
        if (posture is null) return;
        (float sin, float cos) = MathF.SinCos((Time.Now + whose.id) * MathF.Tau / Circle);
        (sin, cos) = (sin * sway, cos * sway);
        posture.Stoop = float.DegreesToRadians(Back * share + Tilted * cos);
        posture.Lean = float.DegreesToRadians(Tilted * sin) + leans;
        posture.Shift = new Vector3(-sin * Wide - leans * Hips, -Knees * share - 0.03f * sway, cos * Wide);
        whose.behaviour?.setUpperBodyPose(1, 0, 0, Lolls * sin);
        if (jelly <= 0.01f) return;
        float shakes = Time.Now * Shakes * MathF.Tau;
        posture.Shift += jelly * new Vector3(0.16f * MathF.Sin(shakes), -0.4f + 0.16f * MathF.Sin(1.7f * shakes), 0.1f * MathF.Sin(0.6f * shakes));
        posture.Lean += jelly * 0.1f * MathF.Sin(shakes + 1);
    }

    private void HoldRibs(bool on)
    {
        if (on == holdsRibs && nursedUntil <= 0) return;
        LetGo();
        if (!on) return;
        holdsRibs = true;
        whose.touching.Lay(HandTouchMode.leftHand, whose.animator!.Bone("waist"), new(0.12f, 0.34f, 0.42f), new(0.9f, -0.2f, 0.35f), new(-0.3f, 0, -1));
    }

    /// <summary>The jaw, or the belly with both hands; limbs are too far away.</summary>
    private void Nurse(BodyPartType? part, bool isLeft)
    {
        if (part == BodyPartType.Head)
        {
            float side = isLeft ? -1 : 1;
            whose.touching.Lay(isLeft ? HandTouchMode.leftHand : HandTouchMode.rightHand, whose.animator!.Bone("head"),
                new(side * 0.36f, -0.08f, 0.22f), new(-side * 0.34f, 0.94f, 0), new(-side * 0.94f, -0.34f, 0));
        }
        else if (part is BodyPartType.Body or BodyPartType.Hip)
            foreach (float side in (ReadOnlySpan<float>)[-1, 1])
                whose.touching.Lay(side < 0 ? HandTouchMode.leftHand : HandTouchMode.rightHand,
                    whose.animator!.Bone("waist"), new(side * 0.14f, 0.12f, 0.42f), new(-side * 0.95f, -0.2f, 0.2f), new(0, 0, -1));
    }
}
