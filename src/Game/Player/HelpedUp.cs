namespace LastOrders;

/// <summary>
/// How somebody comes to his feet by a friend's hand: he sits up, takes it, gets his feet below himself, and his knees push him up. Hung on
/// the hand alone, he would fly up and dangle from it like a coat.
/// </summary>
internal sealed class HelpedUp
{
    private const float Seconds = 1.5f;                 // until he stands
    private const float SitsUp = 0.5f, Comes = 0.7f, Pushes = 0.2f; // shares of it: until he sits, until he is at his place, before his hips rise
    private const float Stands = 0.96f, Leans = 0.65f;  // of the height of his hips; radians of his back half way up
    private const float Close = 10, Fastest = 6, FastestTurn = 8, Firm = 0.4f; // per second, units and radians a second, share in a step
    private const float Lifts = 0.7f, Near = 0.15f;     // units: a foot that is still elsewhere steps to its place
    private const float Beside = 0.33f, Ahead = 1.6f;  // units from his middle to a foot, and from his hips to his feet while he sits
    private const float Rises = 0.15f;                 // of the way up: from here on no foot is above its knee
    private const float Looks = 0.2f, Apart = 1;       // seconds until he looks for his place again, and until the two can touch

    private readonly PlayerBip who;
    private readonly (RigidBody Body, Vector3 Place, Quaternion Turn)[] trunk; // seen from the hips of somebody who stands at the origin
    private readonly Vector3 lay;
    private readonly Quaternion layTurned;
    private readonly float height;
    private Vector3 place;
    private float age, yaw, looksAgain;
    private bool? takesWithLeft;
    private PlayerBip? helper;
    private Collider[] slipping = [];

    public HelpedUp(PlayerBip who)
    {
        this.who = who;
        var (skeleton, size) = (who.animator!.Skeleton, who.animator.Object.Scale.Y);
        var rest = skeleton.Rest;
        int hips = skeleton["pelvis"];
        trunk = [.. who.marionette!.Muscles.Where(static part => part.Name is "pelvis" or "waist" or "torso").Select(part =>
            (part.Body, (rest.Positions[skeleton[part.Name]] - rest.Positions[hips]) * size, rest.Rotations[skeleton[part.Name]]))];
        (lay, layTurned, height) = (trunk[0].Body.Object.Position, trunk[0].Body.Object.Rotation, rest.Positions[hips].Y * size * Stands);
        place = lay with { Y = GameGlobeData.planeLevel };
    }

    /// <summary>Before each physics step.</summary>
    /// <returns>Where his chest shall be, and how it is turned.</returns>
    public (Vector3 Place, Quaternion Turn) Advance(PlayerBip friend, Vector3 hand)
    {
        if (helper is null) GetFree(friend);
        age += World.StepSeconds;
        FindPlace(friend);
        if (age > Seconds && slipping.Length == 0 && !who.IsStandingUp()) SlipFree();
        float way = Math.Clamp(age / Seconds, 0, 1), round = Eases.Smooth(way / SitsUp), up = Eases.Smooth((way - Pushes) / (1 - Pushes));
        var facing = Yaw.Turn(yaw);
        var lean = Quaternion.CreateFromAxisAngle(Vector3.UnitX, Leans * MathF.Sin(MathF.PI * up));
        float ahead = Ahead * (1 - up);
        var hips = Vector3.Lerp(lay, place - Vector3.Transform(Vector3.UnitZ, facing) * ahead, Eases.Smooth(way / Comes));
        hips.Y = float.Lerp(lay.Y, GameGlobeData.planeLevel + height, up);
        var turn = Quaternion.Slerp(layTurned * Quaternion.Conjugate(trunk[0].Turn), facing * lean, round);
        // Lying or sitting, his legs are before him: drawn below his hips at once, his feet would go through his own back.
        var feet = (hips + MathLib.Direction(Vector3.Transform(new(0, -1, 1), turn) with { Y = 0 }) * ahead) with { Y = GameGlobeData.planeLevel };
        foreach (var part in trunk) Steer(part.Body, hips + Vector3.Transform(part.Place, turn), turn * part.Turn);

        var limbs = who.bipedIK!;
        Plant(limbs.LeftFoot, who.controller!.lFoot, -Beside);
        Plant(limbs.RightFoot, who.controller.rFoot, Beside);
        takesWithLeft ??= Vector3.Dot(hand - place, Vector3.Transform(Vector3.UnitX, facing)) < 0;
        Reach(limbs.LeftHand, who.controller.lHand, takesWithLeft.Value);
        Reach(limbs.RightHand, who.controller.rHand, !takesWithLeft.Value);
        return (hips + Vector3.Transform(trunk[^1].Place, turn), turn * trunk[^1].Turn);

        void Plant(Effector foot, CWRigidBody sole, float side)
        {
            var goal = feet + Vector3.Transform(new(side, 0, 0), facing);
            float off = ((goal - sole.getWorldBottomPosition()) with { Y = 0 }).Length();
            (foot.Position, foot.PositionWeight) = (goal + Vector3.UnitY * MathF.Min(Lifts, off - Near), round);
            if (off < Near) foot.Position = goal;
            (foot.Rotation, foot.RotationWeight) = (facing, round);
            // Folded up before his chest, the leg would strain towards its place on to its own knee for ever; left to itself it comes down.
            if (up > Rises && sole.getWorldBottomPosition().Y > sole.Object.Position.Y) foot.PositionWeight = foot.RotationWeight = 0;
            sole.removeFixedPositionJoint(); // he no longer catches himself with it
            Draw(sole.body!, foot.Position - sole.getWorldBottomPosition(), round);
        }

        void Reach(Effector arm, CWRigidBody fist, bool isTaken)
        {
            (arm.Position, arm.PositionWeight) = (hand, isTaken ? round : 0);
            if (isTaken) Draw(fist.body!, hand - fist.getWorldBottomPosition(), round);
        }
    }

    public void LetGo()
    {
        if (!who.Exists() || helper is null) return;
        who.bipedIK!.LeftHand.PositionWeight = who.bipedIK.RightHand.PositionWeight = 0;
        who.marionette!.InternalCollisions = who.isFallDown;
        foreach (var part in slipping) part.IsTrigger = false;
        if (!who.isFallDown) who.Yield();
        if (who.isFallDown) who.Fling(default); // let go half way up, he sinks down there, and doesn't fly on
        var other = helper;
        who.After(Apart, () => { if (other.Exists()) who.ignoreCollisionWithOtherBipedal(other, false); });
    }

    /// <summary>He may lie with a leg between his friend's, or on his own arm.</summary>
    private void GetFree(PlayerBip friend)
    {
        helper = friend;
        who.ignoreCollisionWithOtherBipedal(friend, true);
        who.marionette!.InternalCollisions = false;
    }

    /// <summary>His legs hang on a table, a stool or somebody: he comes up through them, or he would sit there in the air for ever.</summary>
    private void SlipFree()
    {
        slipping = [.. who.marionette!.Muscles.Select(static part => part.Body.Get<Collider>()).OfType<Collider>().Where(static part => !part.IsTrigger)];
        foreach (var part in slipping) part.IsTrigger = true;
    }

    private void FindPlace(PlayerBip friend)
    {
        if (age < looksAgain) return;
        looksAgain = age + Looks;
        if (who.PlaceBefore(friend) is { } free) place = free with { Y = GameGlobeData.planeLevel };
        yaw = Yaw.Of(friend.getPlayerHeadPosition() - place);
    }

    private static void Steer(RigidBody part, Vector3 place, Quaternion turn)
    {
        part.Velocity = Vector3.Lerp(part.Velocity, ((place - part.Object.Position) * Close).AtMost(Fastest), Firm);
        part.AngularVelocity = Vector3.Lerp(part.AngularVelocity, (Rotations.Between(part.Object.Rotation, turn) * Close).AtMost(FastestTurn), Firm);
    }

    /// <summary>A heel that catches on the floor, or an arm on his own chest, gets free.</summary>
    private static void Draw(RigidBody end, Vector3 way, float share) => end.Velocity = Vector3.Lerp(end.Velocity, (way * Close).AtMost(Fastest), Firm * share);
}
