namespace LastOrders;

/// <summary>
/// Pulling its trigger sends a claw out on a shaft, letting go brings it back, with whatever it has caught. Three lights show
/// what is left in it; an empty one drops out of the hand.
/// </summary>
public sealed class grapplingHook : GunController
{
    private static readonly Vector4 charged = new(24 / 255f, 1, 0, 93 / 255f), spent = new(1, 0, 18 / 255f, 93 / 255f);

    private const float HoldsOn = 3; // seconds without a hand: else whoever it has lies there for the rest of the night

    private View[] energyLights = [];

    public hookControll Claw { get; private set; } = null!;

    protected override void Init()
    {
        base.Init();
        Claw = Get<hookControll>()!;
        energyLights = [.. Enumerable.Range(1, 3).Select(i => Object.Below($"part.light.{i}")!.GetBelow<View>()!)];
        updateEnergyCount(isGrabbed ? 3 : 0);
    }

    public override void SetIsGrabbed(bool grab)
    {
        base.SetIsGrabbed(grab);
        if (grab) updateEnergyCount(3);
        else if (Claw.Exists())
        {
            Claw.endHookDelegate();
            After(HoldsOn, () =>
            {
                if (!isGrabbed) Claw.LetGo();
            });
        }
    }

    /// <param name="charges">That are left; it shows up to three.</param>
    public void updateEnergyCount(int charges)
    {
        for (int i = 0; i < energyLights.Length; i++) energyLights[i].OwnMaterial().Colour = i < charges ? charged : spent;
    }

    /// <summary>The claw has been all the way out.</summary>
    public void UseCharge() => updateEnergyCount(--currentBulletCount);

    public override void OnTryFire(bool sendNetworkMessage)
    {
        if (sendNetworkMessage) WeaponDeeds.SendHookAction(isStartHook: true);
        if (currentBulletCount > 0)
        {
            Claw.startHookDelegate();
            return;
        }
        Sound(emptySound);
        Claw.LetGo();
        EndGrab();
    }

    public override void OnTriggerUp()
    {
        base.OnTriggerUp();
        if (!CanFire) return;
        WeaponDeeds.SendHookAction(isStartHook: false);
        Claw.endHookDelegate();
    }

    public override void DeleteItem()
    {
        base.DeleteItem();
        Claw.OrNull()?.LetGo();
    }
}
