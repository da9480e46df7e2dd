namespace LastOrders.Engine;

/// <summary>
/// Plays the movements of a person by state name. It stands on the floor where the animated body is; the picture's bones belong
/// to the muscles while there are any, and to the animator otherwise.
/// </summary>
public sealed class Animator : Component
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
        layers = [new(null), new(Fingers('l')), new(Fingers('r'))];
    }

    public SkinView View { get; }
    public Skeleton Skeleton { get; }

    /// <summary>How this one moves: where there is a movement "ShuffleF.Boxer", a "Boxer" plays it in the state "ShuffleF".</summary>
    public string Accent { get; set; } = "";

    /// <summary>0 freezes the pose.</summary>
    public float Speed { get; set; } = 1;

    /// <summary>Share of that speed, for whoever slows somebody without knowing how fast he plays.</summary>
    public float Pace { get; set; } = 1;

    /// <summary>
    /// One of so many frames brings a new pose, as long as no muscles wait for it: enough for somebody across the room. Who isn't even
    /// in sight gets one now and then.
    /// </summary>
    public int Leisure { get; set; } = 1;

    /// <summary>The steps in the clips move the object: through its agent, if it has one that stands on the floor.</summary>
    public bool RootMotion { get; set; } = true;

    /// <summary>Name of the state that the whole body is in.</summary>
    public string State => layers[0].Now?.Name ?? "";

    /// <summary>How much of the body's state has been played: 1 at its end, and on from there.</summary>
    public float NormalizedTime => layers[0].Now is { } now ? layers[0].Time / now.Seconds : 0;

    /// <summary>The movement leaves the head to whatever there is to look at.</summary>
    public bool HasHeadFree => layers[0].Now?.NeedsHeadAt(layers[0].Time) != true;

    /// <summary>Whatever strikes goes exactly where the movement takes it.</summary>
    internal bool Strikes => layers[0].Now is { Tip: not "" };

    /// <summary>Set while muscles carry the body to the pose and write the bones.</summary>
    internal bool HasMuscles { get; set; }

    /// <summary>1 holds the movement while the body is still on its way to the first pose.</summary>
    internal float Waits { get; set; }

    internal SceneObject Bone(int joint) => bones[joint];

    public bool IsInState(string state) => State == state;

    /// <summary>The picture's bone, such as "head" or "lHand": hang things on it.</summary>
    public SceneObject Bone(string joint) => bones[Skeleton[joint]];

    /// <param name="time">Where in the movement to begin, 0 to 1.</param>
    public void Play(string state, int layer = 0, float time = 0) => Start(state, 0, layer, time);

    /// <summary>Changes over during a share of the new movement's length.</summary>
    public void CrossFade(string state, float share, int layer = 0, float time = 0) =>
        Start(state, share * (Find(state)?.Seconds ?? 0), layer, time);

    /// <summary>Changes over in some seconds.</summary>
    public void CrossFadeFixed(string state, float seconds, int layer = 0, float time = 0) => Start(state, seconds, layer, time);

    /// <summary>Numbers that others leave here by name.</summary>
    public float GetFloat(string name) => figures.GetValueOrDefault(name);

    public void SetFloat(string name, float value) => figures[name] = value;

    private static readonly string[] layerNames = ["body", "left fingers", "right fingers"];

    /// <summary>Plays something with one part of the body only.</summary>
    public void PlayOn(string layer, string state) => Play(state, Array.IndexOf(layerNames, layer));

    /// <summary>How much of a part's own movement is seen, 0 to 1.</summary>
    public void SetLayerWeight(string layer, float weight) => layers[Array.IndexOf(layerNames, layer)].Weight = weight;

    /// <inheritdoc cref="SetLayerWeight"/>
    public float GetLayerWeight(string layer) => layers[Array.IndexOf(layerNames, layer)].Weight;

    private void Start(string state, float fade, int layer, float time)
    {
        if (Find(state) is not { } movement)
        {
            if (Movements.All.IsNewlyMissed(state)) Log.Warn("Animator", $"{this} knows no movement '{state}'.");
            return;
        }
        fade = MathF.Max(fade, movement.Speed > 0 ? SetsOff : SwiftestChange);
        if (layer == 0 && time == 0 && movement.Speed > 0) time = layers[0].Now is { Speed: > 0 } ? NormalizedTime % 1 : Passing; // the same foot goes on
        layers[layer].Play(movement, time * movement.Seconds, fade, pose);
    }

    /// <summary>Seconds: muscles that find themselves in another pose at once whip about, and a picture without any jumps.</summary>
    private const float SwiftestChange = 0.12f, SetsOff = 0.28f;

    /// <summary>Part of a gait in which the feet pass each other: whoever stands sets off from there.</summary>
    private const float Passing = 0.22f;

    private Movement? Find(string state) => (Accent == "" ? null : Movements.All.Find($"{state}.{Accent}")) ?? Movements.All.Find(state);

    private bool[] Fingers(char side) => [.. Skeleton.Names.Select(name => Skeleton.IsFinger(name) && name[0] == side)];

    // From the states to a pose.

    private float pace;
    private int framesShown;

    /// <summary>The clips bend the pose, then reaching and looking do. Asked by the muscles in the middle of a frame.</summary>
    /// <param name="hips">Where the hips really are, when the body has been let go; the pose is hung onto them.</param>
    internal BodyPose PoseNow(RigidBody? hips)
    {
        var (position, rotation, back) = trail.At(World.Current.GameNow);
        return Find(position, rotation, back, hips);
    }

    /// <summary>The object was put somewhere else and plays something else: nothing leads there from before.</summary>
    /// <param name="goesOn">A change between two movements isn't cut off.</param>
    internal void StartAfresh(bool goesOn = false)
    {
        trail.Restart(Object);
        if (!goesOn) layers[0].Arrive();
    }

    protected override void OnEnabled() => trail.Restart(Object);

    protected override void OnAnimate()
    {
        float passed = Time.Delta * Speed * Pace * (1 - Waits);
        var way = layers[0].Advance(passed, Skeleton.Hips, Gait()); // also when no time passes: who is frozen would tremble otherwise
        for (int i = 1; i < layers.Length; i++) layers[i].Advance(passed, Skeleton.Hips);
        if (RootMotion && way != Vector3.Zero) Step(Vector3.Transform(way * Object.Scale.Y, Object.Rotation));
        trail.Add(World.Current.GameNow, Object);
        if (!HasMuscles && IsDue()) Write(Find(Object.Position, Object.Rotation, 0, null));
    }

    /// <summary>Where neither he nor his shadow can be seen, a pose holds for some frames; and for two, if he stands farther off.</summary>
    private bool IsDue()
    {
        const int Unseen = 4, LeisurelyUnseen = 80;
        const float Shadow = 3, Far = 9; // units
        var box = View.Bounds;
        bool isSeen = World.Current.Views.IsSeen(new Bounds(box.Min - new Vector3(Shadow), box.Max + new Vector3(Shadow)));
        int every = isSeen ? Leisure : Leisure == 1 ? Unseen : LeisurelyUnseen;
        if (isSeen && Leisure == 1 && layers[0].Now is { Speed: 0 } && IsBeyond(Far)) every = 2;
        if (++framesShown < every) return false;
        framesShown = 0;
        return true;
    }

    private bool IsBeyond(float units) =>
        World.Current.Views.MainCamera is { } eye && Vector3.DistanceSquared(eye.Object.Position, Object.Position) > units * units;

    /// <summary>The pose as it was last found.</summary>
    internal void Show(BodyPose into) => into.CopyFrom(pose);

    /// <summary>The pose hangs on the body's real hips, wherever those are.</summary>
    internal bool IsLetGo { get; private set; }

    /// <summary>The pose in which the picture was last put.</summary>
    internal BodyPose? Shown { get; private set; }

    /// <summary>Puts the picture's bones into a pose.</summary>
    internal void Write(BodyPose shown)
    {
        Shown = shown;
        bool isNews = bones[0].IsKnown; // the whole tree hears of it at once
        bones[0].SetPose(shown.Positions[0], shown.Rotations[0]);
        for (int i = 1; i < bones.Length; i++) bones[i].SetLocalPose(shown.Places[i], shown.Turns[i], isTold: isNews);
    }

    private BodyPose Find(Vector3 position, Quaternion rotation, float back, RigidBody? hips)
    {
        for (int i = 0; i < layers.Length; i++) layers[i].Bend(pose, spare, back);
        pose.Ground = (position, rotation, Object.Scale.Y);
        pose.Spread();
        IsLetGo = hips is not null;
        if (hips is not null) pose.HangOn(Skeleton["pelvis"], hips.Object.Position, hips.Object.Rotation);
        foreach (var bender in benders ??= [.. Object.Components.OfType<PoseBender>()])
            if (bender.IsRunning) bender.Bend(pose);
        return pose;
    }

    /// <summary>Legs that walk on the spot go as fast as the floor really passes.</summary>
    private float Gait()
    {
        if (layers[0].Now is not { Speed: > 0 } gait) return 1;
        const float Turning = 0.6f; // units from his middle to a foot
        pace += ((trail.Speed + trail.TurnSpeed * Turning) / (gait.SpeedFor(Skeleton.Hips) * Object.Scale.Y) - pace) * 0.2f;
        return Math.Clamp(pace, 0.3f, 1.6f);
    }

    private void Step(Vector3 way)
    {
        if (Get<NavAgent>() is { IsRunning: true } agent) agent.Move(way);
        else Object.Position += way;
    }
}
