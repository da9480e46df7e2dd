namespace LastOrders;

/// <summary>
/// The nozzle of a hose that unwinds from a reel and winds itself up again when it is dropped. Its water pushes people across the room.
/// Pulled too hard, the hose tears, and the water is gone.
/// </summary>
public sealed class FireHose : GrabAction
{
    private const float Slack = 0.35f, Least = 1.5f;         // units of hose that hang free
    private const float Lies = 3, Winds = 24;               // seconds until it is wound up; N for each kg
    private const float DrumRadius = 0.5f;
    private const float Reach = 15, Push = 32, Every = 0.1f, Falls = 0.006f;

    /// <summary>Made fast to the reel; the other end is this. A nozzle on a shelf has none, and some water left.</summary>
    public Rope? kordRope;

    public SceneObject? drum;

    /// <summary>What the hose can be pulled out to, and the N that tear it then.</summary>
    public float longest = 16, strength = 900;

    /// <summary>Of the hose: it slides while somebody pulls at it, and lies still otherwise.</summary>
    public float lowFrictionMaterial = 0.1f, highFrictionMaterial = 0.8f;

    /// <summary>What flies off the stream, and what flies up where it meets somebody or something.</summary>
    public required ParticleSystem spray, splash;

    private readonly LineView stream =
        new() { startWidth = 0.16f, endWidth = 0.5f, startColour = new(0.85f, 0.95f, 1, 0.95f), endColour = new(0.85f, 0.95f, 1, 0.6f) };
    private objectController obj = null!;
    private SceneObject muzzle = null!;
    private float droppedFor, pushedAt, reach = Reach;
    private bool flows;

    protected override void OnCreated()
    {
        base.OnCreated();
        obj = controller!;
        muzzle = spray.Object;
        muzzle.Add(stream);
    }

    protected override void OnGrabAction()
    {
        base.OnGrabAction();
        if (kordRope is not null) kordRope.Friction = lowFrictionMaterial;
    }

    protected override void OnDropAction()
    {
        base.OnDropAction();
        droppedFor = 0;
        if (kordRope is not null) kordRope.Friction = highFrictionMaterial;
    }

    private bool HasWater => kordRope is null or { IsTorn: false };

    protected override void OnFrame()
    {
        bool wasOn = flows;
        flows = onHand && obj.IsTriggerPressed && HasWater;
        if (flows == wasOn) return;
        foreach (var drops in (ParticleSystem[])[spray, splash])
            if (flows) drops.Play();
            else drops.Stop();
        var sounds = SoundManager.instance.OrNull();
        if (flows) sounds?.PlaySound(obj.jetSoundClip, Object, "water", isLoop: true);
        else sounds?.stopSound(Object, "water");
    }

    /// <summary>In an arc, and never quite straight.</summary>
    protected override void OnLateFrame()
    {
        stream.Points.Clear();
        if (!flows) return;
        Vector3 Along(float far) => muzzle.Position.SubtractY(Falls * far * far) + muzzle.Forward * far
            + (muzzle.Right * MathF.Sin(far * 1.7f - Time.Now * 31) + muzzle.Up * MathF.Sin(far * 1.3f - Time.Now * 37)) * (0.004f * far);
        const int Points = 14;
        for (int i = 0; i <= Points; i++) stream.Points.Add(Along(reach * i / Points));
        splash.Object.Position = stream.Points[^1];
    }

    protected override void OnStep()
    {
        if (kordRope is { IsTorn: false } rope) Unwind(rope);
        if (!flows || Time.Now < pushedAt + Every) return;
        pushedAt = Time.Now;
        obj.entityGrabber.OrNull()?.Recoil(0.1f);
        Wash(muzzle.Position, muzzle.Forward);
    }

    /// <summary>As much hose as it takes, and never a loop to trip over.</summary>
    private void Unwind(Rope rope)
    {
        var way = rope.from.Now - rope.to!.Now;
        float far = way.Length(), before = rope.Length, wanted = Math.Clamp(far * 1.01f + Slack, Least, longest);
        if (!onHand) wanted = Math.Min(wanted, before);
        if (MathF.Abs(wanted - before) > 0.02f) rope.Length = wanted;
        bool isPulled = onHand && wanted == longest && obj.entityGrabber.OrNull()?.playerBip is not { isNetworked: true };
        rope.Strength = isPulled ? strength : float.PositiveInfinity; // only a hand that pulls at the last of it can tear it
        if (drum is not null && rope.Length != before) drum.LocalRotation *= Quaternion.CreateFromAxisAngle(Vector3.UnitZ, (rope.Length - before) / DrumRadius);
        if (onHand || far < Least + Slack || Get<RigidBody>() is not { IsKinematic: false } body) return;
        droppedFor += World.StepSeconds;
        if (droppedFor > Lies) body.AddForce(way / far * (Winds * body.Mass));
    }

    private void Wash(Vector3 from, Vector3 way)
    {
        reach = Reach;
        if (!Physics.SphereCast(from, 0.25f, way, Reach, out var hit, Layers.Mask(Layers.EnemyRole, Layers.Character, Layers.PropsLayer, Layers.Scene))) return;
        reach = hit.Distance;
        if (Blow.SegmentOf(hit.Collider) is { } segment)
            new Blow(segment, hit.Point, way * Push, 1) { By = obj.entityGrabber.OrNull()?.playerBip, Kind = BlowKind.Thing, Stops = false, IsSilent = true }
                .Land();
        else if (hit.Body is { IsKinematic: false } body && body.Object != Object)
        {
            body.AddImpulseAt(way * (Push / 6), hit.Point);
            if (body.Get<IItem>() is { } thing) Water.Wets(thing);
        }
    }
}
