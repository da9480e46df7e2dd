namespace LastOrders;

/// <summary>
/// Tools to torture figures with, for whoever tunes them. The left button drags a limb, the right one strikes where the mouse
/// points. What was last touched can be changed while it stands, reels or lies: pick a line with the arrows, change it with left and right.
/// K keeps how it lies and moves, J puts it back and strikes as before, N writes its present state to a file. H brings all that to any place.
/// </summary>
public sealed class FigureTools : Component
{
    private sealed record Knob(string Name, float Step, Func<Bipedal, float> Get, Action<Bipedal, float> Set);

    private static readonly Knob[] Knobs =
    [
        new("pin weight", 0.1f, static b => b.marionette!.PinWeight, static (b, v) => b.marionette!.PinWeight = Math.Clamp(v, 0, 1)),
        new("muscle weight", 0.1f, static b => b.marionette!.MuscleWeight, static (b, v) => b.marionette!.MuscleWeight = MathF.Max(0, v)),
        new("picture from muscles", 0.25f, static b => b.marionette!.MappingWeight, static (b, v) => b.marionette!.MappingWeight = Math.Clamp(v, 0, 1)),
        new("total weight", 10, static b => b.character!.arbs.Sum(static one => one.body!.Mass), static (b, v) =>
        {
            if (v < 10) b.restoreMass(); // below that it is his own again
            else b.setTotalMass(v);
        }),
        new("lean ahead", 0.05f, static b => b.actionEditor!.conState.comOffsetSagittal, static (b, v) => b.actionEditor!.conState.comOffsetSagittal = v),
        new("step seconds", 0.05f, static b => b.actionEditor!.conState.stepTime, static (b, v) => b.actionEditor!.conState.stepTime = MathF.Max(0.1f, v)),
        new("step height", 0.1f, static b => b.actionEditor!.conState.stepHeight, static (b, v) => b.actionEditor!.conState.stepHeight = v),
        new("balance slack", 0.05f, static b => b.actionEditor!.conState.belenceError, static (b, v) => b.actionEditor!.conState.belenceError = v),
        new("bruises", 1, static b => b.Object.Root.GetBelow<SkinView>()?.Bruises ?? 0, static (b, v) =>
        {
            if (v > 0) (b as EnemyBip)?.TestBruises();
            else (b as EnemyBip)?.resetEnemy();
        }),
        new("torque", 5, static b => b.actionEditor!.conState.rootExternalTorqueKp, static (b, v) => b.actionEditor!.conState.rootExternalTorqueKp = v),
        new("torque damper", 25, static b => b.actionEditor!.conState.rootExternalTorqueKd, static (b, v) => b.actionEditor!.conState.rootExternalTorqueKd = v),
        new("force", 100, static b => b.actionEditor!.conState.rootExternalForceKp, static (b, v) => b.actionEditor!.conState.rootExternalForceKp = v),
        new("force damper", 50, static b => b.actionEditor!.conState.rootExternalForceKd, static (b, v) => b.actionEditor!.conState.rootExternalForceKd = v),
        new("solver rounds, for everybody", 1, static _ => Physics.SolverRounds, static (_, v) => Physics.SolverRounds = (int)v),
    ];

    /// <summary>N·s.</summary>
    public float impulse = 150;

    private readonly TextView text = new() { size = new(1, 0.9f), height = 0.05f, align = Align.Left, onTop = true };
    private Bipedal? chosen;
    private BlowAgain? kept;
    private (CWRigidBody Segment, Vector3 Point, Vector3 Direction)? last;
    private bool isVisiting;
    private int line;

    /// <summary>It drags and strikes for whoever tunes, and fists stay down.</summary>
    public static bool HasMouse => GameGlobeData.debugMode && Scenes.Find<FigureTools>() is { isVisiting: true };

    /// <summary>For everybody here, or for nobody any more. The mouse doesn't fight meanwhile.</summary>
    public static void Toggle()
    {
        if (Scenes.Find<FigureTools>() is { isVisiting: true } open)
        {
            open.Object.Destroy();
            foreach (var body in Bipedal.Known) body.Get<DragBodies>()?.Destroy();
            Input.CursorLocked = true;
            return;
        }
        Scenes.Add(new SceneObject("FigureTools", new FigureTools { isVisiting = true }));
        foreach (var body in Bipedal.Known)
        {
            if (body is PlayerBip || body.controller is not { } controller) continue;
            body.Object.Add(new DragBodies());
            if (body.actionEditor is not null) continue;
            body.actionEditor = body.Object.Add(new ActionEditor());
            body.actionEditor.setController(controller);
            body.actionEditor.updateState();
        }
    }

    protected override void OnStart() => Object.Add(new SceneObject("text", text) { LocalPosition = new(-0.65f, 0.2f, 1.4f) });

    protected override void OnLateFrame()
    {
        text.Enabled = GameGlobeData.debugMode;
        if (!GameGlobeData.debugMode || Camera.Main is not { } camera) return;
        Object.SetPose(camera.Object.Position, camera.Object.Rotation);
        if (isVisiting) Input.CursorLocked = false;
        Strike(camera);
        Repeat();
        if (chosen.OrNull() is { characterIsReady: true } body) Turn(body);
        text.Text = Describe();
    }

    private void Strike(Camera camera)
    {
        if (Input.WentDown(Key.LeftBracket)) impulse = MathF.Max(10, impulse - 20);
        if (Input.WentDown(Key.RightBracket)) impulse += 20;
        bool strikes = Input.WentDown(Key.MouseRight);
        if (!strikes && !Input.WentDown(Key.MouseLeft)) return;
        var (from, direction) = camera.RayThrough(Input.Pointer);
        if (!Physics.Ray(from, direction, camera.far, out var hit) || hit.Body?.Get<CWRigidBody>() is not { ownerBipedal: { } owner } segment) return;
        chosen = owner;
        if (!strikes) return;
        last = (segment, segment.getLocalCoordinatesPoint(hit.Point), direction);
        StrikeAgain();
    }

    private void StrikeAgain()
    {
        if (last is not var (segment, point, direction) || !segment.Exists()) return;
        segment.ownerBipedal!.OnReceiveDamage(new Damage(direction * impulse, 1, Damage.DamageType.Hit, Damage.SourceType.Environment, Damage.SourceType.Enemy,
            segment.getWorldCoordinatesPoint(point), Element.None, direction), segment);
    }

    private void Repeat()
    {
        if (chosen.OrNull() is not { characterIsReady: true } body) return;
        if (Input.WentDown(Key.K)) kept = new BlowAgain(body);
        if (Input.WentDown(Key.J) && kept is not null)
        {
            kept.PutBack();
            StrikeAgain();
        }
        if (!Input.WentDown(Key.N) || body.controller!.currentState is not { } state) return;
        string file = Path.Combine(Path.GetTempPath(), $"{state.name}.txt");
        state.writeStateToFile(file, body.getCurrentStateID());
        body.character!.writeReducedStateToFile(Path.ChangeExtension(file, "pose.txt"));
        Log.Info("Figure", $"{body.Object.Root.Name}'s state is in {file}");
    }

    private void Turn(Bipedal body)
    {
        line = Helpers.mod(line + Way(Key.Up, Key.Down), Knobs.Length);
        int way = Way(Key.Left, Key.Right);
        if (way != 0) Knobs[line].Set(body, Knobs[line].Get(body) + way * Knobs[line].Step);
    }

    private static int Way(Key back, Key on) => (Input.WentDown(on) ? 1 : 0) - (Input.WentDown(back) ? 1 : 0);

    private string Describe()
    {
        string head = $"strike {impulse:0} Ns  [ ]\n";
        if (chosen.OrNull() is not { characterIsReady: true } body) return head + "right button strikes, left one drags";
        head += $"{body.Object.Root.Name}: {(BipedalActions)body.getCurrentStateID()}, {body.animator!.State}, leans {body.controller!.fallDownAngle:0}\n";
        if (body.Get<DragBodies>() is { currDragLen: > 0 } pull) head += $"pulled by {pull.currDragLen:0.0} at {pull.dragMoveSpeed:0.0} a second\n";
        return head + string.Join('\n', Knobs.Select((knob, i) => $"{(i == line ? "> " : "   ")}{knob.Name}  {knob.Get(body):0.##}"));
    }
}
