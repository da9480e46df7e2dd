namespace LastOrders.Engine;

/// <summary>
/// A part of a skinned picture that hangs loose: a skirt, coat tails, a ponytail. The bones say where it would be if it were stiff; it swings
/// around that place, farther the farther it is from what holds it, and hardly sinks into the body below. It moves only while somebody looks,
/// and the picture has its own corners back when it ends.
/// </summary>
[Order(110)] // after the muscles have moved the bones
public sealed class LooseSkin : SoftBody
{
    private const float Leaps = 1.2f, Moves = 0.003f; // units in a step: nobody goes so fast; less is breathing
    private const float Leans = 0.7f, Flat = 0.35f;   // how high the hips' own way up is then
    private const float Chair = 0.1f, Floor = 0.4f;   // and the way up to both knees of somebody who sits there
    private const float Sitting = 0.12f;              // share of the freedom that a coat has on the floor: with more it would slip up to the belt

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
    private readonly int[] thighs;
    private float lies; // 0 as far as people lean and step in a fight, 1 on the floor

    /// <param name="slack">For each corner of the mesh, how far it may get away from its bones, in units: 0 stays.</param>
    /// <param name="spacing">Between particles, in units.</param>
    public LooseSkin(SkinView picture, float[] slack, float spacing = 0.3f)
    {
        this.picture = picture;
        cut = LooseCut.Of(picture.Skin.Mesh, slack, spacing);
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
        thighs = [.. new[] { "lUpperLeg", "rUpperLeg" }.Select(picture.Skin.IndexOf).Where(static joint => joint >= 0)];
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
        return other.Body?.Figure is null ? 0 : float.Lerp(Step, Between + stout, lies);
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

    /// <summary>Finds out where the bones have gone.</summary>
    protected override bool Follow()
    {
        bool wasMoved = shown.AreMoved;
        shown.AreMoved = picture.IsVisible && World.Current.Views.MainCamera is { } eye
            && Vector3.Distance(eye.Object.Position, picture.Bones[0].Position) < farthest;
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
        float knees = thighs.Length == 0 ? 0 : 1;
        foreach (int thigh in thighs) knees = MathF.Min(knees, picture.Bones[thigh].Up.Y);
        float sits = Math.Clamp((knees - Chair) / (Floor - Chair), 0, 1);
        lies = MathF.Max(Math.Clamp((Leans - picture.Bones[1].Up.Y) / (Leans - Flat), 0, 1), sits * Sitting);
        return true;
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
            Matrix4x4 sum = default;
            for (int shift = 0; shift < 32; shift += 8)
                if ((rest[i].Weights >> shift & 255) is var share and > 0) sum += bent[rest[i].Joints >> shift & 255] * (share / 255f);
            poses[i] = sum;
            to[i] = Vector3.Transform(rest[i].Position, sum);
            most = MathF.Max(most, Vector3.DistanceSquared(from[i], to[i]));
        }
        return MathF.Sqrt(most);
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
        float room = float.Lerp(1, lying, lies);
        for (int i = 0; i < to.Length; i++)
        {
            var place = Vector3.Lerp(from[i], to[i], share);
            if (slack[i] == 0) Net.Put(i, place);
            else Net.Leash(i, place, slack[i] * room, Vector3.TransformNormal(outwards[i], poses[i]), slack[i] * room * sinks);
        }
    }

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

    private void Write(Vertex[] corners, float blend)
    {
        for (int i = 0; i < now.Length; i++) places[i] = weave.Rest[i] + Vector3.Lerp(before[i], now[i], blend);
        weave.Normals(places, normals, around);
        for (int i = 0; i < now.Length; i++) (places[i], normals[i]) = (places[i] - weave.Rest[i], normals[i] - outwards[i]);
        var source = picture.Skin.Mesh.Vertices;
        foreach (ref readonly var follower in cut.Followers.AsSpan())
        {
            var (a, b, c, shares) = (weave.Corners[follower.A], weave.Corners[follower.B], weave.Corners[follower.C], follower.Shares);
            ref var corner = ref corners[follower.Corner - cut.First];
            corner.Position = source[follower.Corner].Position + places[a] * shares.X + places[b] * shares.Y + places[c] * shares.Z;
            corner.Normal = Vector3.Normalize(source[follower.Corner].Normal + normals[a] * shares.X + normals[b] * shares.Y + normals[c] * shares.Z);
        }
    }
}
