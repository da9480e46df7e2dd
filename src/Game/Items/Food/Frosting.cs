namespace LastOrders;

/// <summary>A cake that bursts beside people is all over them, and they mind.</summary>
public sealed class Frosting : Component
{
    private const float Reach = 1.9f, Seconds = 120; // units from its middle
    private const float Slump = 0.35f;               // of what would send splinters off: it falls apart where it is

    public required Vector4[] colours;
    public AudioClip? splat;
    public (float Low, float High) size = (0.5f, 1);

    /// <summary>What flies off and lands all round. Each shows a <see cref="ParticleSystemAutoDestroy"/>.</summary>
    public Template[] bursts = [];

    protected override void OnStart()
    {
        var cake = Get<ExploderObject>()!;
        cake.eforce *= Slump;
        cake.onExplodeHandler += Splatter;
    }

    private void Splatter()
    {
        SoundManager.instance.OrNull()?.playSound(splat, Object.Position, 1);
        var middle = Object.ToWorld(Vector3.UnitY);
        foreach (var burst in bursts) burst.Make(middle, Quaternion.Identity).Get<ParticleSystemAutoDestroy>()!.Burst(1);
        if (Conduit.IsGuest) return; // whom it has met, and where, the host tells
        List<Collider> near = [];
        Physics.OverlapSphere(middle, Reach, near, Layers.Mask(Layers.EnemyRole, Layers.Character));
        HashSet<Bipedal> victims = [];
        int stains = 0;
        foreach (var limb in near)
        {
            if ((limb.Object.Get<CWRigidBody>()?.ownerBipedal ?? Bipedal.Behind(limb)).OrNull() is not { } victim) continue;
            var (at, large) = (limb.ClosestPoint(middle), new Vector2(Whim.Range(size.Low, size.High)));
            if (Paint.On(limb, new Decal(DecalShape.Splat, at, middle - at, large, Whim.Pick(colours)) { Seconds = Seconds })) stains++;
            victims.Add(victim);
        }
        MarkDeeds.TellLast(stains);
        if (Get<GrabbableEntity>()?.GetLastEntityGrabber().OrNull()?.playerBip is not { } baker) return;
        foreach (var victim in victims)
            if (victim is EnemyBip { isNetworked: false, headTransform: { } head }) Patience.Spray(baker, victim, head.Position);
    }
}
