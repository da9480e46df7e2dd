namespace LastOrders;

/// <summary>A press camera: it takes no life, but whoever looks into it sees nothing for a while. Three seconds until the next flash.</summary>
public sealed class FlashController : GunController
{
    private const float FireDelay = 0.1f, Recharge = 3.2f;

    private SceneObject? viewfinder;

    protected override void Init()
    {
        base.Init();
        viewfinder = Object.Below("viewfinder");
    }

    /// <summary>Its viewfinder is off while nobody holds it, and dark until it is ready again.</summary>
    protected override void OnFrame()
    {
        base.OnFrame();
        viewfinder?.SetActive(isGrabbed && !reloading);
    }

    protected override IEnumerator<Wait> fireRoutine()
    {
        yield return Wait.Seconds(FireDelay);
        Fired();
        startFire();
        foreach (var person in Bipedal.Known.Where(static body => body is not PlayerBip).ToArray()) Get<CameraFlash>()?.flashEnemy(person, muzzle);
        yield return Wait.Seconds(Recharge);
        reloading = false;
    }
}

/// <summary>Whoever is near and faces it covers his eyes.</summary>
public sealed class CameraFlash : Component
{
    private const float Reach = 14, Cone = 35, Facing = 80;     // units, degrees

    public ReactionData? reactionData;

    public void flashEnemy(Bipedal bip, SceneObject flash)
    {
        if (reactionData is null || Conduit.IsGuest || bip.isDead || bip.controller is not { head.Object: { } head, torso.Object: { } chest }) return;
        var way = head.Position - flash.Position;
        // near by, one looks at his chest and has his face in the picture
        float aside = Math.Min(MathLib.Angle(flash.Forward, way), MathLib.Angle(flash.Forward, chest.Position - flash.Position));
        if (way.Length() > Reach || aside > Cone || Physics.Line(flash.Position, head.Position, out _, Layers.Mask(Layers.Scene)))
            return;
        if (!bip.Object.IsActive) bip.WakeUp();
        if (bip.animator.OrNull() is { } body && MathLib.Angle(body.Object.Forward, -way) < Facing) bip.PlayReaction(reactionData);
    }
}
