using System.Runtime.CompilerServices;

namespace LastOrders.Engine;

/// <summary>The joints of a person at rest: who hangs on whom, how they are turned and how long the bones are. Parents come first.</summary>
public sealed class Skeleton
{
    private static readonly ConditionalWeakTable<Model, Skeleton> known = [];
    private readonly Dictionary<string, int> numbers = [];
    private BodyPose? rest;

    private Skeleton(Model model)
    {
        var joints = model.Nodes.Where(IsJoint).ToArray();
        for (int i = 0; i < joints.Length; i++) numbers[joints[i].Name] = i;
        Names = [.. joints.Select(static j => j.Name)];
        Parents = [.. joints.Select(j => j.Parent is { } parent && numbers.TryGetValue(parent.Name, out int number) ? number : -1)];
        Ends = [.. joints.Select(static (_, i) => i + 1)];
        for (int i = joints.Length - 1; i > 0; i--)
            if (Parents[i] >= 0) Ends[Parents[i]] = Math.Max(Ends[Parents[i]], Ends[i]);
        Coarse = new int[joints.Length + 1];
        Coarse[^1] = joints.Length;
        for (int i = joints.Length - 1; i >= 0; i--) Coarse[i] = IsFinger(Names[i]) ? Coarse[i + 1] : i;
        Places = [.. joints.Select(static j => j.LocalPosition)];
        Turns = [.. joints.Select(static j => j.LocalRotation)];
        Hips = Find("pelvis") is var pelvis and >= 0 ? joints[pelvis].Position.Y : 1;
    }

    private static bool IsJoint(ModelNode node) => node.Name == "root" || node.Parent is { } parent && IsJoint(parent);

    /// <summary>All people have the same joints in the same order; only the lengths differ.</summary>
    public static Skeleton Of(Model model) => known.GetValue(model, static m => new Skeleton(m));

    public int Count => Names.Count;
    public IReadOnlyList<string> Names { get; }

    /// <summary>−1 for the root.</summary>
    public int[] Parents { get; }

    /// <summary>After the last joint that hangs on each.</summary>
    internal int[] Ends { get; }

    /// <summary>From each joint the next that isn't in a finger, itself included: more than half of them are, and nobody asks where.</summary>
    internal int[] Coarse { get; }

    internal static bool IsFinger(string joint) => joint is [_, .., >= '1' and <= '3'];

    /// <summary>In the parent's space.</summary>
    public Vector3[] Places { get; }

    /// <inheritdoc cref="Places"/>
    public Quaternion[] Turns { get; }

    /// <summary>Height of the hips: movements of the whole body are scaled by it.</summary>
    public float Hips { get; }

    public int this[string joint] =>
        numbers.TryGetValue(joint, out int number) ? number : throw new KeyNotFoundException($"There is no joint called '{joint}'.");

    /// <summary>The body standing upright at the origin, looking along +z.</summary>
    public BodyPose Rest => rest ??= new BodyPose(this);

    /// <summary>−1 if there is no such joint.</summary>
    public int Find(string joint) => numbers.GetValueOrDefault(joint, -1);
}
