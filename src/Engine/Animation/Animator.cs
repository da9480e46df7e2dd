namespace LastOrders.Engine;

/// <summary>
/// Plays the movements of a person by state name. It stands on the floor where the animated body is; the picture's bones belong
/// to the muscles while there are any, and to the animator otherwise.
/// </summary>
public sealed partial class Animator : Component
{
    private readonly AnimationLayer[] layers;
    private readonly Dictionary<string, float> figures = [];
    private readonly PoseTrail trail = new();
    private readonly BodyPose pose, spare;
    private readonly SceneObject[] bones;
    private PoseBender[]? benders;

    /// <param name="view">The picture that is moved.</param>
    public Animator(SkinView view, Skeleton skeleton)
    {
        (View, Skeleton) = (view, skeleton);
        (pose, spare) = (new BodyPose(skeleton), new BodyPose(skeleton));
        bones = new SceneObject[skeleton.Count];
        foreach (var bone in view.Bones) bones[skeleton[bone.Name]] = bone;
        layers = [new("Body", null), new("LeftHand", Fingers('l')), new("RightHand", Fingers('r'))];
    }

    public SkinView View { get; }
    public Skeleton Skeleton { get; }

    /// <summary>0 freezes the pose.</summary>
    public float Speed { get; set; } = 1;

    /// <summary>The steps in the clips move the object: through its agent, if it has one that stands on the floor.</summary>
    public bool RootMotion { get; set; } = true;

    /// <summary>Name of the state that the whole body is in.</summary>
    public string State => layers[0].Now?.Name ?? "";

    /// <summary>How much of the body's state has been played: 1 at its end, and on from there.</summary>
    public float NormalizedTime => layers[0].Now is { } now ? layers[0].Time / now.Seconds : 0;

    /// <summary>Set while muscles carry the body to the pose and write the bones.</summary>
    internal bool HasMuscles { get; set; }

    public bool IsInState(string state) => State == state;

    /// <summary>The picture's bone, such as "head" or "lHand": hang things on it.</summary>
    public SceneObject Bone(string joint) => bones[Skeleton[joint]];

    internal SceneObject Bone(int joint) => bones[joint];

    /// <param name="time">Where in the movement to begin, 0 to 1.</param>
    public void Play(string state, int layer = 0, float time = 0) => Start(state, 0, layer, time);

    /// <summary>Changes over during a share of the new movement's length.</summary>
    public void CrossFade(string state, float share, int layer = 0, float time = 0) =>
        Start(state, share * (Movements.All.Find(state)?.Seconds ?? 0), layer, time);

    /// <summary>Changes over in some seconds.</summary>
    public void CrossFadeFixed(string state, float seconds, int layer = 0, float time = 0) => Start(state, seconds, layer, time);

    public float GetLayerWeight(int layer) => layers[layer].Weight;
    public void SetLayerWeight(int layer, float weight) => layers[layer].Weight = weight;

    /// <summary>Numbers that others leave here by name.</summary>
    public float GetFloat(string name) => figures.GetValueOrDefault(name);

    public void SetFloat(string name, float value) => figures[name] = value;

    private void Start(string state, float fade, int layer, float time)
    {
        if (Movements.All.Find(state) is not { } movement)
        {
            Log.Warn("Animator", $"{this} knows no movement '{state}'.");
            return;
        }
        layers[layer].Play(movement, time * movement.Seconds, fade, pose);
    }

    private Predicate<int> Fingers(char side) => joint =>
        Skeleton.Names[joint] is [var first, .., >= '1' and <= '3'] && first == side;
}
