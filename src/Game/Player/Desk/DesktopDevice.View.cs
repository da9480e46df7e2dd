namespace LastOrders;

/// <summary>What the eyes feel: kicks of the view, its width, and hands that sway with every step.</summary>
public sealed partial class DesktopDevice
{
    private const float FieldOfView = 68; // degrees, upward; less hides the neighbours, more makes fists small
    private const float Spring = 420, Damper = 28;

    private Vector2 kick, kickSpeed; // radians: up, and to the side
    private float widening; // degrees

    /// <summary>Pushes the view; a spring brings it back.</summary>
    internal void Kick(float up, float aside, float wider = 0)
    {
        if (!PauseMenu.CameraSways) return;
        kickSpeed += new Vector2(up, aside);
        widening += wider;
    }

    /// <summary>Breath, and steps while he walks.</summary>
    internal float Sway(float side)
    {
        float walks = Math.Min(1, Device.Left.Stick.Length());
        return 0.015f * MathF.Sin(Time.RealNow * 2.1f + side) + walks * 0.04f * MathF.Sin(Time.RealNow * 9 + (side > 0 ? 0 : MathF.PI));
    }

    private void AdvanceView(float steps)
    {
        float dt = steps * World.StepSeconds / 4;
        for (int i = 0; i < 4; i++)
        {
            kickSpeed -= (kick * Spring + kickSpeed * Damper) * dt;
            kick += kickSpeed * dt;
        }
        DeskHead.Glide(ref widening, -2 * Math.Max(left.IsCharging ? left.Charge : 0, right.IsCharging ? right.Charge : 0), 0.18f, steps);
    }

    private void ShowView()
    {
        if (CameraRigs.ActiveCamera.OrNull() is not { } camera) return;
        camera.fieldOfView = FieldOfView + widening;
        camera.Object.LocalRotation = Quaternion.CreateFromYawPitchRoll(0, -kick.X, kick.Y);
    }
}
