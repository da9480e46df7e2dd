namespace LastOrders;

/// <summary>Looks different from the moment on in which the hand that holds it has met somebody with it: a pie has only one face in it.</summary>
[Heeds(Layers.EnemyRole, Layers.Character)]
public sealed class SimpleModelSwapLogic : Component
{
    public required SceneObject originalObject, objectToSwitchTo;
    public AudioClip? swapSound;

    /// <summary>Stays on whom it met; transparent leaves nothing.</summary>
    public Vector4 stain;
    public float stainSize = 0.9f;

    /// <summary>What flies off it then.</summary>
    public Template? burst;

    private const float StainSeconds = 120;

    private objectController? thisObjectsController;

    public bool swapComplete { get; private set; }

    protected override void OnCreated()
    {
        thisObjectsController = Object.GetAbove<objectController>();
        objectToSwitchTo.SetActive(false);
    }

    protected override void OnTriggerEnter(Collider other)
    {
        if (swapComplete || thisObjectsController is not { isGrabbed: true } || other.Object.Layer is not (Layers.EnemyRole or Layers.Character)) return;
        swapComplete = true;
        objectToSwitchTo.SetActive(true);
        originalObject.SetActive(false);
        SoundManager.instance.OrNull()?.playSound(swapSound, Object.Position, 1);
        var at = other.ClosestPoint(Object.Position);
        burst?.Make(at, Quaternion.Identity).Get<ParticleSystemAutoDestroy>()!.Burst(1);
        if (stain.W <= 0 || Paint.Face(other, stain, StainSeconds)) return;
        Paint.On(other, new Decal(DecalShape.Splat, at, Object.Position - at, new Vector2(stainSize), stain) { Seconds = StainSeconds });
    }
}
