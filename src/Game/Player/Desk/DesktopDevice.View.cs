namespace LastOrders;

/// <summary>What the eyes feel: kicks of the view, its width, and hands that sway with every step.</summary>
public sealed partial class DesktopDevice
{
    private const float FieldOfView = 68; // degrees, upward; less hides the neighbours, more makes fists small
    private const float SteadyView = 45;
    private const float DrawnView = 9; // narrower: a string goes back beside the eyes, where nobody sees how far
    private const float Spring = 420, Damper = 28;

    private Vector2 kick, kickSpeed; // radians: up, and to the side
    private float widening; // degrees
    private float retches; // radians by which the player looks down at what comes out of him

    /// <summary>Pushes the view; a spring brings it back.</summary>
    /// <param name="stops">Units by which the head, on its way into a blow, is held up.</param>
    private void Kick(float up, float aside, float wider = 0, float stops = 0)
    {
        if (!PauseMenu.CameraSways) return;
        Head.Stop(stops);
        kickSpeed += new Vector2(up, aside);
        widening += wider;
    }

    /// <summary>Breath, and steps while the player walks.</summary>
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
        Retch(steps);
        float gathers = 2 * Math.Max(left.Charge, right.Charge) + DrawnView * Math.Max(left.Drawn, right.Drawn);
        DeskHead.Glide(ref widening, IsSteady ? SteadyView - FieldOfView : -gathers, 0.18f, steps);
    }

    /// <summary>Whoever is sick bows, and heaves, unless he looks at the floor already.</summary>
    private void Retch(float steps)
    {
        const float Bows = 0.75f, Heaves = 0.07f; // radians
        bool isSick = PauseMenu.CameraSways && PlayerBip.Local is { isFallDown: false, MagicManager.IsSick: true };
        DeskHead.Glide(ref retches, isSick ? Math.Max(0, Bows + Head.Pitch + Heaves * MathF.Sin(Time.RealNow * 11)) : 0, 0.07f, steps);
    }

    private void ShowView()
    {
        if (CameraRigs.ActiveCamera.OrNull() is not { } camera) return;
        camera.fieldOfView = FieldOfView + widening - phone.Closer;
        camera.Object.LocalRotation = Quaternion.CreateFromYawPitchRoll(0, retches - kick.X, kick.Y);
    }
}
