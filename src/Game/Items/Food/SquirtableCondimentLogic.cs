namespace LastOrders;

/// <summary>Beside a gun that is squeezed: for as long as its shot lasts, one glob leaves the bottle in every physics step.</summary>
public sealed class SquirtableCondimentLogic : Component
{
    /// <summary>In a burst; a shot that lasts longer begins another.</summary>
    public int globsToSquirt = 10;
    public Template? condimentGlobToSquirt;

    /// <summary>N on each glob, for one step.</summary>
    public float force = 60;

    private GunController? gun;
    private int squirtedGlobs;

    protected override void OnStart()
    {
        gun = Get<GunController>();
        squirtedGlobs = globsToSquirt;
    }

    protected override void OnStep()
    {
        if (gun is null || condimentGlobToSquirt is null) return;
        if (squirtedGlobs >= globsToSquirt)
        {
            if (!gun.gunHasFired) return;
            squirtedGlobs = 0;
        }
        squirtedGlobs++;
        var from = Object.Below("marker.muzzle") ?? Object;
        var glob = condimentGlobToSquirt.Make(from.Position, from.Rotation);
        if (glob.Get<SquirtableCondimentGlobLogic>() is { } logic) logic.playerBip = gun.entityGrabber.OrNull()?.playerBip;
        Projectiles.Launch(glob, gun, from.Forward * (force * World.StepSeconds));
    }
}

/// <summary>A drop that leaves a stain where it lands. It hurts nobody, but whoever gets it into his face remembers who it was.</summary>
public sealed class SquirtableCondimentGlobLogic : Component
{
    private const float Life = 5; // seconds, flying or on somebody

    public Vector4 colour;

    /// <summary>Units, on a floor or a wall, and on somebody.</summary>
    public float splatOnSurfaceSize = 0.45f, splatOnCharacterSize = 0.3f;

    /// <summary>Nobody wants it in his mouth.</summary>
    public bool isHot;

    /// <summary>Who squeezed.</summary>
    public PlayerBip? playerBip;

    private bool isSpent;

    protected override void OnStart() => Object.Destroy(after: Life);

    protected override void OnContactBegin(Contact contact)
    {
        if (isSpent || contact.OtherObject.Has<SquirtableCondimentGlobLogic>()) return;
        isSpent = true;
        var victim = (Blow.SegmentOf(contact.Other)?.ownerBipedal).OrNull() as EnemyBip;
        float size = (victim is null ? splatOnSurfaceSize : splatOnCharacterSize) * Whim.Range(0.7f, 1.3f);
        Paint.On(contact.Other, new Decal(DecalShape.Splat, contact.Point, contact.Normal, new Vector2(size), colour) { Seconds = victim is null ? 60 : 30 });
        if (victim is { isNetworked: false }) Annoy(victim);
        if (isHot && victim is not null && contact.Other.Object.Name == "head") victim.emotionSystem.OrNull()?.startDialog(DialogType.BigHotFoodEat, 0, -1, canBeInterrupted: false);
        Object.Destroy();
    }

    private void Annoy(EnemyBip victim)
    {
        victim.SetMarionetteActivated(true, false);
        if (playerBip.OrNull() is { } squirter) victim.SetTargetPlayer(victim.punchPlayer = squirter, true);
        if (victim.getBodyByName("torso") is { } chest) victim.startHurt(new HitFeedback { feedbackARB = chest, force = Vector3.One, damage = 1 }, false, null, false);
    }
}
