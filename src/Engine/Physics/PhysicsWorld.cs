using Jitter2;

namespace LastOrders.Engine;

/// <summary>The bodies, joints and contacts of a world, and the solver behind them.</summary>
internal sealed class PhysicsWorld : IDisposable
{
    public const int Substeps = 4;
    public const float SubstepSeconds = World.StepSeconds / Substeps;

    private readonly Roll bodies;
    private readonly List<RigidBody> lost = [];
    private readonly List<Joint> joints = [], watched = [];
    private readonly ContactLog contacts;
    private readonly TriggerWatch triggers;
    private bool hasWoken;
    private int substeps;
    private readonly ShapeQueries queries;
    private readonly SecondLook secondLook;

    public PhysicsWorld()
    {
        Simulation = new Jitter2.World
        {
            SubstepCount = Substeps,                      // with one, joints open and limp people never lie still
            SolverIterations = (4, 2),
            SolveMode = SolveMode.Deterministic,
            Gravity = new Vector3(0, -Physics.Gravity, 0).ToSolver(),
            BroadPhaseFilter = Rules,
        };
        bodies = new Roll(Simulation);
        Simulation.NarrowPhaseFilter = contacts = new ContactLog(Simulation.NarrowPhaseFilter!, Rules);
        Simulation.PreSubStep += _ =>
        {
            if (substeps % Substeps == 0) contacts.NoteWhatIsMet(Simulation);
        };
        Simulation.PostSubStep += _ =>
        {
            foreach (var joint in watched) joint.AfterSubstep();
            if (++substeps % Substeps == 0) FetchTheLost();
        };
        Simulation.IslandActivated += _ =>
        {
            contacts.Stir();
            hasWoken = true;
        };
        // the solver's own asks the same, and takes longer
        Simulation.DynamicTree.Filter = static (a, b) => ColliderShapes.BodyOf(a) != ColliderShapes.BodyOf(b);
        Stirrings = new Stirrings(Simulation);
        var solids = new BoxTree(Simulation.DynamicTree);
        triggers = new TriggerWatch(solids, Rules, Stirrings);
        secondLook = new SecondLook(Simulation, solids, Rules, contacts);
        queries = new ShapeQueries(Simulation.DynamicTree, solids, triggers);
    }

    public Jitter2.World Simulation { get; }
    public TouchRules Rules { get; } = new();
    public Stirrings Stirrings { get; }

    /// <summary>Sees every change made so far.</summary>
    public ShapeQueries Queries
    {
        get
        {
            Settle();
            return queries;
        }
    }

    /// <summary>The objects are being moved by the solver, not by the game.</summary>
    public bool IsWriting { get; private set; }

    public void Step(float seconds)
    {
        Settle();
        var awake = bodies.Read();
        foreach (int place in awake) bodies[place].BeforeSolver();
        hasWoken = false;
        watched.Clear();
        foreach (var joint in joints)
            if (joint.BeforeSolver()) watched.Add(joint);
        foreach (int place in awake)
            if (bodies[place] is { IsContinuous: true, IsKinematic: false } body) secondLook.Take(body);
        Simulation.Step(seconds, multiThread: false);
        contacts.RaiseTheSunken();
        IsWriting = true;
        if (hasWoken) awake = bodies.Read();
        bodies.Dismiss();
        foreach (int place in awake) bodies[place].AfterSolver();
        IsWriting = false;
        foreach (var body in lost) Calm(body);
        lost.Clear();
    }

    /// <summary>Before the solver looks for neighbours: a body without a place has none, and would end the whole night.</summary>
    private void FetchTheLost()
    {
        foreach (ref readonly var one in Simulation.RawData.ActiveRigidBodies)
        {
            if (!RigidBody.IsLost(one)) continue;
            foreach (var body in bodies.All) if (body.ComeBack()) lost.Add(body);
            return;
        }
    }

    /// <summary>Its joints and contacts forget what they have saved up for the next step: it would tear at it once more.</summary>
    private void Calm(RigidBody body)
    {
        foreach (var joint in joints) joint.Met(body);
        body.Solid?.ClearContactCache();
        if (body.Object.Position.Length() > Physics.Farthest / 2) body.Sleep();
    }

    /// <summary>Tells what met, stayed and parted. Here the game may create and destroy whatever it wants.</summary>
    public void TellContacts(World world)
    {
        Settle();
        contacts.Compare();
        triggers.Compare();
        Stirrings.Forget();
        for (int i = watched.Count - 1; i >= 0; i--)
            if (watched[i].IsRunning) watched[i].BreakIfOverloaded();
        contacts.Tell(world);
        triggers.Tell(world);
    }

    public void Dispose() => Simulation.Dispose();

    // The game changes objects, colliders and joints at any time; the solver hears of it all at once, before it is next used.

    private readonly List<Collider> changedColliders = [];
    private readonly List<RigidBody> changedBodies = [];
    private readonly List<Joint> changedJoints = [];

    public void Changed(Collider collider) => changedColliders.Add(collider);
    public void Changed(RigidBody body) => changedBodies.Add(body);
    public void Changed(Joint joint) => changedJoints.Add(joint);

    public void Settle()
    {
        if (changedColliders.Count + changedBodies.Count + changedJoints.Count == 0) return;
        Settle(changedColliders, static (collider, world) => collider.Settle(world));
        Settle(changedBodies, static (body, _) => body.Settle());
        Settle(changedJoints, static (joint, world) => joint.Settle(world));
    }

    /// <summary>One thing with an impossible pose or shape must not stop the whole night.</summary>
    private void Settle<T>(List<T> changed, Action<T, PhysicsWorld> settle) where T : Component
    {
        for (int i = 0; i < changed.Count; i++)
        {
            try { settle(changed[i], this); }
            catch (Exception error) { World.Current.Report(changed[i], error); }
        }
        changed.Clear();
    }

    public void Add(RigidBody body)
    {
        bodies.Add(body);
        foreach (var joint in joints) joint.Met(body);
    }

    public void Remove(RigidBody body)
    {
        bodies.Remove(body);
        foreach (var joint in joints) joint.Met(body);
    }

    /// <inheritdoc cref="Roll.Call"/>
    public void Call(RigidBody body) => bodies.Call(body);

    public void Add(Joint joint) => joints.Add(joint);
    public void Remove(Joint joint) => joints.Remove(joint);

    /// <summary>The collider is in the solver, perhaps in another form than before.</summary>
    public void Joined(Collider collider)
    {
        Rearrange(collider);
        if (collider.IsTrigger) triggers.Add(collider);
    }

    /// <inheritdoc cref="TriggerWatch.Heed"/>
    public void Heed(uint layers) => triggers.Heed(layers);

    public void Left(Collider collider) => Rearrange(collider);

    private void Rearrange(Collider collider)
    {
        contacts.Stir();
        triggers.Remove(collider);
        if (!collider.IsTrigger) Stirrings.Rearrange();
    }

    /// <summary>The solver's idea of where a body is has moved within its object; its joints stay where they were.</summary>
    public void Recenter(RigidBody body)
    {
        foreach (var joint in joints) joint.Met(body);
    }
}
