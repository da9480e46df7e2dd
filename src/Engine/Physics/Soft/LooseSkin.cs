namespace LastOrders.Engine;

/// <summary>
/// A part of a skinned picture that hangs loose: a skirt, coat tails, a ponytail. The bones say where it would be if it were stiff; it swings
/// around that place, farther the farther it is from what holds it, and hardly sinks into the body below. It moves only while somebody looks,
/// and the picture has its own corners back when it ends.
/// </summary>
[Order(110)] // after the muscles have moved the bones
public sealed class LooseSkin : SoftBody
{
    private const int Hips = 1;                       // the number of that joint
    private const float Leaps = 1.2f, Moves = 0.003f; // units in a step: nobody goes so fast; less is breathing
    private const float Leans = 0.7f, Flat = 0.35f;   // how high the hips' own way up is then
    private const float Chair = 0.1f, Floor = 0.4f;   // and the way up to both knees of somebody who sits there
    private const float Squats = 0.12f;               // share of the freedom that a coat has on the floor: with more it would slip up to the belt
    private const float Strides = 0.3f, Sits = 0.8f;  // how far ahead a thigh points
    private const float Tight = 0.35f;                // share of its slack that cloth has on a lap: drawn from knee to knee, it would slip off one
    private const float Arch = 0.2f;                  // units by which a long skirt lies over the knees at least: they would come through
    private const float Over = 1.6f;                  // times its slack, how far it falls at most: farther, it would turn over at the belt, inside out
    private const float Under = 0.3f;                 // the same for what is below him: it would come up beside him, and through the rest
    private const float Falls = 0.7f, Sags = 0.4f;    // the same for a gown, which has more to turn over; and units by which it sinks in at most
    private const float Bends = 0.4f, Kneels = -0.2f; // how far a shin still points along its thigh
    private const float Gives = 0.3f;                 // share of its strength there, and on the floor: or thick legs would come through
    private const float Gown = 0.65f;                 // share of the knee's height at which a gown ends, or below
    private const float Knee = 0.35f, Cap = 0.15f;    // units up and down in which cloth bends over a knee, and how much lower than the joint

    private readonly SkinView picture;
    private readonly LooseCut cut;
    private readonly LooseCorners shown;
    private readonly int[] joints;       // that carry any of it
    private readonly Matrix4x4[] bent;   // by number of the joint
    private readonly Weave weave;
    private readonly Vertex[] rest;      // each particle as a corner of the unbent skin, with its way outwards
    private readonly float[] slack;
    private readonly Matrix4x4[] poses;  // by which the bones take each particle
    private readonly Vector3[] from, to; // where, before and after this step
    private readonly Vector3[] before, now, outwards; // how far it is from there, and where the body isn't: in the space of the unbent skin
    private readonly Vector3[] places, normals, around; // for drawing
    private readonly (int Thigh, int Shin)[] legs;
    private readonly float[] raised = new float[2];        // each thigh: 1 for whoever sits
    private readonly float[] folded = new float[2];        // each leg: 1 if what hangs below the knee goes along with the shin
    private readonly (float Left, float Right)[] shins;    // by how much each would carry a particle then
    private readonly float[] depths;                       // how far inwards the middle of a leg is
    private readonly bool isShort, isGown;                 // it ends at the knees, or above; or near the feet
    private float lies; // 0 as far as people lean and step in a fight, 1 on the floor

    /// <param name="slack">For each corner of the mesh, how far it may get away from its bones, in units: 0 stays.</param>
    /// <param name="spacing">Between particles, in units.</param>
    /// <param name="leads">Which corners make the cloth. What lies above or below them only goes along.</param>
    public LooseSkin(SkinView picture, float[] slack, float spacing = 0.3f, bool[]? leads = null)
    {
        this.picture = picture;
        cut = LooseCut.Of(picture.Skin.Mesh, slack, spacing, leads);
        var held = cut.Cloth.Vertices.Where((_, i) => cut.Slack[i] == 0).Select(static corner => corner.Position).ToHashSet();
        weave = new Weave(cut.Cloth, canTear: false, held.Contains);
        (rest, this.slack, poses) = (new Vertex[weave.Count], new float[weave.Count], new Matrix4x4[weave.Count]);
        for (int i = 0; i < cut.Slack.Length; i++) (rest[weave.Corners[i]], this.slack[weave.Corners[i]]) = (cut.Cloth.Vertices[i], cut.Slack[i]);
        (from, to, before, now, places) =
            (new Vector3[weave.Count], new Vector3[weave.Count], new Vector3[weave.Count], new Vector3[weave.Count], new Vector3[weave.Count]);
        (normals, outwards, around) = (new Vector3[weave.Count], new Vector3[weave.Count], new Vector3[weave.Count]);
        weave.Normals(weave.Rest, outwards, around);
        joints = [.. rest.SelectMany(Carriers).Distinct()];
        bent = new Matrix4x4[picture.Skin.Joints.Count];
        legs = [.. new[] { 'l', 'r' }.Select(side => (picture.Skin.IndexOf($"{side}UpperLeg"), picture.Skin.IndexOf($"{side}LowerLeg")))
            .Where(leg => joints.Contains(leg.Item1) && leg.Item2 >= 0)];
        joints = [.. joints.Union(legs.Select(static leg => leg.Shin))];
        shins = [.. rest.Select(ShinsOf)];
        depths = [.. weave.Rest.Select(DepthAt)];
        float hem = weave.Rest.Min(static at => at.Y), knee = legs.Length > 0 ? picture.Skin.Joints[legs[0].Shin].Position.Y : 0;
        isShort = legs.Length > 0 && hem > knee - Knee;
        isGown = hem < knee * Gown;
        shown = new LooseCorners(cut.First, picture.Skin.Drawn(picture.Skin.Mesh.Vertices.AsSpan(cut.First, cut.Count)), Write);
        (thickness, drag, innerDrag, Friction) = (0.05f, 0.9f, 0.7f, 0.3f);
    }

    /// <summary>Kg on a square unit.</summary>
    public float massPerArea = 0.12f;

    /// <inheritdoc cref="Cloth.stiffness"/>
    public float stiffness = 1;

    /// <summary>Share of its slack by which it may sink towards the body below.</summary>
    public float sinks = 0.1f;

    /// <summary>How many times its slack it has on somebody who lies: then it falls on his legs, and they alone hold it up.</summary>
    public float lying = 1;

    /// <summary>Units by which his legs are thicker than the shapes that the physics knows of them.</summary>
    public float stout;

    /// <summary>Units from the eye beyond which it is stiff.</summary>
    public float farthest = 12;

    /// <summary>
    /// Of the body in it only the legs are in its way, which step farther than the bones take the cloth along; and nothing else that he has about him.
    /// </summary>
    protected override bool Passes(Collider other) => other.Body is { Figure: { } figure } body
        ? figure.Animator.View == picture && !figure.Muscles[body.Segment].IsLeg
        : other.Object.Root == Object.Root;

    /// <summary>The bones do most to keep it off the legs of whoever stands.</summary>
    protected override float Wraps(Collider other)
    {
        const float Step = 0.08f, Between = 0.1f; // units: a knee would come through between two corners
        return other.Body?.Figure is null ? 0 : float.Lerp(Step, Between + stout, Rests);
    }

    protected override ParticleSolver Make()
    {
        var net = new ParticleSolver(weave.Count) { Steps = 4, Flatness = stiffness };
        for (int i = 0; i < weave.Count; i++)
        {
            net.Weigh(i, 1 / MathF.Max(1e-3f, massPerArea * weave.Areas[i]));
            if (slack[i] == 0) net.Hold(i);
        }
        net.Tie(weave.Constraints(keepsFolds: false, picture.Bones[0].Scale.Y), weave: true);
        return net;
    }

    protected override LiveView? Show()
    {
        picture.Loose.Add(shown);
        return null;
    }

    protected override void OnDisabled() => shown.AreMoved = false;

    /// <summary>Both thighs are raised.</summary>
    private float Lap => MathF.Min(raised[0], raised[1]);

    /// <summary>It lies on its legs instead of hanging around them.</summary>
    private float Rests => MathF.Max(lies, Lap);

    /// <summary>Finds out where the bones have gone.</summary>
    protected override bool Follow()
    {
        bool wasMoved = shown.AreMoved;
        shown.AreMoved = picture.IsVisible && World.Current.Views.MainCamera is { } eye && IsNear(eye.Object.Position);
        if (!shown.AreMoved) return false;
        to.CopyTo(from, 0);
        float most = Bend();
        if (!wasMoved || most > Leaps)
        {
            before.AsSpan().Clear();
            now.AsSpan().Clear();
        }
        if (!wasMoved || most > Leaps || IsStill) GoAlong();
        if (most > Moves) Wake();
        Net.StretchStiffness = float.Lerp(1, Gives, Rests);
        return true;
    }

    /// <summary>A stiff skirt shows from farther away when nobody stands in it.</summary>
    private bool IsNear(Vector3 eye)
    {
        const float Full = 16; // units to which people are drawn in full
        float far = Vector3.Distance(eye, picture.Bones[0].Position);
        if (far > MathF.Max(farthest, Full)) return false;
        SeePose();
        return far < (legs.Length > 0 && Rests > 0.5f ? Full : farthest);
    }

    private void SeePose()
    {
        var hips = picture.Bones[Hips];
        float knees = legs.Length == 0 ? 0 : 1;
        for (int side = 0; side < legs.Length; side++)
        {
            var thigh = picture.Bones[legs[side].Thigh].Up;
            raised[side] = Eases.Smooth(Math.Clamp((Vector3.Dot(thigh, hips.Forward) - Strides) / (Sits - Strides), 0, 1));
            knees = MathF.Min(knees, thigh.Y);
        }
        float squats = Math.Clamp((knees - Chair) / (Floor - Chair), 0, 1);
        lies = MathF.Max(Math.Clamp((Leans - hips.Up.Y) / (Leans - Flat), 0, 1), squats * Squats);
        for (int side = 0; side < legs.Length; side++) folded[side] = isGown ? MathF.Max(raised[side], MathF.Max(lies, KneelsOn(legs[side]))) : raised[side];
    }

    /// <summary>A gown that hung on from a thigh would be pressed into the floor, and crumple.</summary>
    private float KneelsOn((int Thigh, int Shin) leg)
    {
        float along = Vector3.Dot(picture.Bones[leg.Thigh].Up, picture.Bones[leg.Shin].Up);
        return Eases.Smooth(Math.Clamp((Bends - along) / (Bends - Kneels), 0, 1));
    }

    /// <summary>As it is, with the bones.</summary>
    private void GoAlong()
    {
        for (int i = 0; i < to.Length; i++) Net.Place(i, to[i] + Vector3.TransformNormal(now[i], poses[i]));
        to.CopyTo(from, 0);
    }

    /// <returns>The longest way of any particle.</returns>
    private float Bend()
    {
        foreach (int joint in joints)
        {
            var bone = picture.Bones[joint];
            bent[joint] = picture.Skin.Rest[joint]
                * (Matrix4x4.CreateScale(bone.Scale) * Matrix4x4.CreateFromQuaternion(bone.Rotation) * Matrix4x4.CreateTranslation(bone.Position));
        }
        float most = 0;
        for (int i = 0; i < to.Length; i++)
        {
            poses[i] = PoseOf(i);
            to[i] = Vector3.Transform(rest[i].Position, poses[i]);
            most = MathF.Max(most, Vector3.DistanceSquared(from[i], to[i]));
        }
        return MathF.Sqrt(most);
    }

    /// <summary>What hangs below the knee of a raised or folded leg goes along with its shin.</summary>
    private Matrix4x4 PoseOf(int particle)
    {
        var (left, right) = (shins[particle].Left * folded[0], shins[particle].Right * folded[1]);
        Matrix4x4 sum = default;
        for (int shift = 0; shift < 32; shift += 8)
            if ((rest[particle].Weights >> shift & 255) is var share and > 0)
                sum += bent[rest[particle].Joints >> shift & 255] * (share / 255f * (1 - left - right));
        if (left > 0) sum += bent[legs[0].Shin] * left;
        if (right > 0) sum += bent[legs[1].Shin] * right;
        return sum;
    }

    /// <summary>How much of a particle each shin would carry: what is below the knee, by the share that each leg has in it.</summary>
    private (float Left, float Right) ShinsOf(Vertex corner)
    {
        if (legs.Length < 2) return default;
        float knee = picture.Skin.Joints[legs[0].Shin].Position.Y, left = 0, right = 0;
        float below = Eases.Smooth(Math.Clamp((knee - Cap + Knee - corner.Position.Y) / (2 * Knee), 0, 1));
        for (int shift = 0; shift < 32; shift += 8)
        {
            var (joint, share) = ((int)(corner.Joints >> shift & 255), (int)(corner.Weights >> shift & 255));
            if (joint == legs[0].Thigh || joint == legs[0].Shin) left += share;
            if (joint == legs[1].Thigh || joint == legs[1].Shin) right += share;
        }
        return left + right == 0 ? default : (below * left / (left + right), below * right / (left + right));
    }

    /// <summary>Deeper it would come out of the leg on the other side. Between the legs nothing is in its way.</summary>
    private float DepthAt(Vector3 at, int particle)
    {
        const float Between = 0.22f; // units from the middle of a leg
        foreach (var (thigh, _) in legs)
        {
            var way = (picture.Skin.Joints[thigh].Position - at) with { Y = 0 };
            float deep = -Vector3.Dot(way, outwards[particle]);
            if (deep > 0 && (way + outwards[particle] * deep).Length() < Between) return deep;
        }
        return float.MaxValue;
    }

    private static IEnumerable<int> Carriers(Vertex corner)
    {
        for (int shift = 0; shift < 32; shift += 8)
            if ((corner.Weights >> shift & 255) > 0) yield return (int)(corner.Joints >> shift & 255);
    }

    protected override bool Stir()
    {
        if (IsBlown) weave.Blow(Net, Solver!.wind, World.StepSeconds);
        return IsBlown;
    }

    protected override void Hold(float share)
    {
        float room = float.Lerp(float.Lerp(1, Tight, Lap), lying, lies), reach = MathF.Min(room, isGown ? Falls : Over);
        for (int i = 0; i < to.Length; i++)
        {
            var place = Vector3.Lerp(from[i], to[i], share);
            float deepest = MathF.Min(Deepest(i, slack[i] * room), isGown ? MathF.Min(Sags, depths[i]) : depths[i]);
            if (slack[i] == 0)
            {
                Net.Put(i, place);
                continue;
            }
            var outside = Vector3.TransformNormal(outwards[i], poses[i]);
            float below = lies * Math.Clamp(-2 * outside.Y, 0, 1);
            Net.Leash(i, place, slack[i] * float.Lerp(reach, MathF.Min(reach, Under), below), outside, deepest);
        }
    }

    /// <summary>On a lap a short skirt falls onto the thighs, and a long one lies over the knees.</summary>
    private float Deepest(int particle, float room) => isShort ? room * float.Lerp(sinks, 1, Lap)
        : float.Lerp(room * sinks, -MathF.Min(Arch, room), Lap * MathF.Min(1, 2 * (shins[particle].Left + shins[particle].Right)));

    protected override void AfterStep()
    {
        now.CopyTo(before, 0);
        for (int i = 0; i < now.Length; i++)
            if (slack[i] > 0) now[i] = Unbent(Net.At[i] - to[i], poses[i]);
    }

    /// <summary>A way before the bones bent it: the inverse of a whole matrix costs five times as much.</summary>
    private static Vector3 Unbent(Vector3 way, in Matrix4x4 pose)
    {
        var (x, y, z) = (new Vector3(pose.M11, pose.M12, pose.M13), new Vector3(pose.M21, pose.M22, pose.M23), new Vector3(pose.M31, pose.M32, pose.M33));
        var across = Vector3.Cross(y, z);
        float size = Vector3.Dot(x, across);
        return MathF.Abs(size) < 1e-9f
            ? default : new Vector3(Vector3.Dot(way, across), Vector3.Dot(way, Vector3.Cross(z, x)), Vector3.Dot(way, Vector3.Cross(x, y))) / size;
    }

    /// <summary>All in the space of the hips: between two legs that part the skin's own has no place for cloth that hangs from one to the other.</summary>
    private void Write(Vertex[] corners, float blend)
    {
        var world = World.Current;
        Matrix4x4.Invert(picture.Skin.Rest[Hips] * picture.Bones[Hips].DrawnMatrix(world), out var back);
        foreach (int joint in joints) bent[joint] = picture.Skin.Rest[joint] * picture.Bones[joint].DrawnMatrix(world) * back;
        for (int i = 0; i < now.Length; i++) places[i] = Vector3.Transform(weave.Rest[i] + Vector3.Lerp(before[i], now[i], blend), PoseOf(i));
        weave.Normals(places, normals, around);
        float rests = Rests;
        foreach (ref readonly var follower in cut.Followers.AsSpan())
        {
            var (a, b, c, shares) = (weave.Corners[follower.A], weave.Corners[follower.B], weave.Corners[follower.C], follower.Shares);
            Vector3 along = places[b] - places[a], beside = places[c] - places[a], up = normals[a] * shares.X + normals[b] * shares.Y + normals[c] * shares.Z;
            ref var corner = ref corners[follower.Corner - cut.First];
            (corner.Joints, corner.Weights) = (Hips, 255);
            corner.Position = places[a] + along * follower.Place.X + beside * follower.Place.Y + up * float.Lerp(follower.Place.Z, follower.Lies, rests);
            corner.Normal = Vector3.Normalize(along * follower.Facing.X + beside * follower.Facing.Y + up * follower.Facing.Z);
        }
    }
}
