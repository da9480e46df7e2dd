namespace LastOrders;

/// <summary>Looks different from the moment on in which the hand that holds it has met somebody with it: a pie has only one face in it.</summary>
[Heeds(Layers.EnemyRole, Layers.Character)]
public sealed class SimpleModelSwapLogic : Component, ISetOff
{
    public required SceneObject originalObject, objectToSwitchTo;
    public AudioClip? swapSound;

    /// <summary>Stays on whom it met; transparent leaves nothing.</summary>
    public Vector4 stain;

    /// <summary>What flies off it then.</summary>
    public Template? burst;

    private const float StainSeconds = 120, StainSize = 0.9f; // units
    private const float Past = 1.2f; // units from an arm to the face behind it, which gets some all the same

    private objectController? thisObjectsController;

    public event Action? WasSetOff;

    public bool swapComplete { get; private set; }
    public bool IsSetOff => swapComplete;

    public bool IsHeld => thisObjectsController is { isGrabbed: true };

    /// <summary>Once, and where whoever has it or threw it plays: on another screen it may have met somebody else, or nobody.</summary>
    public void Swap(Collider met, Vector3 at)
    {
        var by = thisObjectsController?.Thrower.OrNull()?.playerBip;
        if (swapComplete || !Paint.IsOurs(by)) return;
        Splash(at);
        WasSetOff?.Invoke();
        if (stain.W <= 0 || Paint.Face(met, stain, StainSeconds)) return;
        Paint.By(by, met, new Decal(DecalShape.Splat, at, Object.Position - at, new Vector2(StainSize), stain) { Seconds = StainSeconds });
        if (met.Object.Get<CWRigidBody>()?.ownerBipedal is { nosePoint: { } nose } && Vector3.Distance(nose.Position, at) < Past)
            Paint.Dab(nose, stain, StainSeconds);
    }

    public void SetOff()
    {
        if (!swapComplete) Splash(Object.Position);
    }

    private void Splash(Vector3 at)
    {
        swapComplete = true;
        objectToSwitchTo.SetActive(true);
        originalObject.SetActive(false);
        if (GameGlobeData.isLoading) return; // that was before he came
        SoundManager.instance.OrNull()?.playSound(swapSound, Object.Position, 1);
        burst?.Make(at, Quaternion.Identity).Get<ParticleSystemAutoDestroy>()!.Burst(1);
    }

    protected override void OnCreated()
    {
        thisObjectsController = Object.GetAbove<objectController>();
        objectToSwitchTo.SetActive(false);
    }

    protected override void OnTriggerEnter(Collider other)
    {
        if (IsHeld && other.Object.Layer is (Layers.EnemyRole or Layers.Character)) Swap(other, other.ClosestPoint(Object.Position));
    }
}

/// <summary>Thrown, it bursts on the first thing that it meets, be it a wall.</summary>
public sealed class BurstsWhenThrown : Component
{
    private const float Hard = 7; // units a second: dropped from a table, it stays whole

    protected override void OnContactBegin(Contact contact)
    {
        if (Get<SimpleModelSwapLogic>() is { swapComplete: false, IsHeld: false } filling && contact.RelativeVelocity.Length() > Hard)
            filling.Swap(contact.Other, contact.Point);
    }
}
