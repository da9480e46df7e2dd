namespace LastOrders;

/// <summary>Opens when it is picked up and burns half a second later; closes when it is let go.</summary>
public sealed class StormLighter : Component, ISeeks
{
    private const float IgniteDelay = 0.5f, OpenSeconds = 0.12f;
    private const float Closed = 118;   // degrees of the lid
    private const float Meant = 5, Cone = 12; // units, and degrees from the crosshair to a fuse

    public AudioClip? open, close, light;

    /// <summary>What burns: switched on and off with all below it.</summary>
    public SceneObject? fire;

    private objectController? thing;
    private SceneObject? lid;
    private Quaternion openLid;
    private bool isOpen;

    public SceneObject Tip => fire ?? Object;

    protected override void OnCreated()
    {
        thing = Get<objectController>();
        lid = Object.Below("part.lid");
        if (lid is not null) openLid = lid.LocalRotation;
        TurnLid(1);
        fire?.SetActive(false);
        var grip = Get<GrabbableEntity>()!;
        grip.OnApplyGrab += turnOn;
        grip.OnReleaseEntity += turnOff;
    }

    public void turnOn()
    {
        if (isOpen) return;
        isOpen = true;
        Sound(open);
        Tween.Value(Object, 1, 0, OpenSeconds, TurnLid);
        After(IgniteDelay, () =>
        {
            if (!isOpen) return;
            fire?.SetActive(true);
            Sound(light);
        });
    }

    public void turnOff()
    {
        if (!isOpen) return;
        isOpen = false;
        fire?.SetActive(false);
        Sound(close);
        Tween.Value(Object, 0, 1, OpenSeconds, TurnLid);
    }

    /// <summary>Two hands held up before the chest never meet by themselves: its button lights what the other one holds.</summary>
    protected override void OnFrame()
    {
        if (fire is not { ActiveSelf: true } || thing is not { IsTriggerPressed: true, entityGrabber: { } hand }) return;
        hand.otherHandEntityGrabber.OrNull()?.GetCurrentGrabbableEntity()?.Object.GetBelow<IFlammable>()?.Ignite(hand);
    }

    /// <summary>Of a cracker one looks at its middle: the flame goes to its fuse.</summary>
    public Vector3? Goal(Vector3 eye, Vector3 look)
    {
        Vector3? found = null;
        float best = Cone;
        foreach (var firework in Scenes.FindAll<Firework>())
        {
            if (firework is not { state: FireworksState.initial, burnParticles.Object.Position: var fuse }) continue;
            float angle = MathLib.Angle(fuse - eye, look);
            if (Vector3.Distance(eye, fuse) < Meant && angle < best) (best, found) = (angle, fuse);
        }
        return found;
    }

    private void TurnLid(float share)
    {
        if (lid is not null) lid.LocalRotation = openLid * Rotations.Around(Vector3.UnitX, Closed * share);
    }

    private void Sound(AudioClip? clip) => SoundManager.instance.OrNull()?.playSound(clip, Object.Position, 1);
}
