namespace LastOrders;

/// <summary>Looks about by the mouse, without a body that follows. For the developers' rig.</summary>
public sealed class FirstPersonCameraController
{
    private const float UnitsPerPixel = 0.05f;

    /// <summary>Degrees for a unit of the mouse.</summary>
    public float rotationSensitivity = 3;

    public float yMinLimit = -89, yMaxLimit = 89;
    public bool isLocked = true;

    private float x, y; // degrees

    public Quaternion Look => Quaternion.CreateFromYawPitchRoll(float.DegreesToRadians(x), float.DegreesToRadians(y), 0);

    public void Update()
    {
        Input.CursorLocked = isLocked;
        if (!isLocked) return;
        x += Input.MouseMove.X * UnitsPerPixel * rotationSensitivity;
        y = Math.Clamp(y + Input.MouseMove.Y * UnitsPerPixel * rotationSensitivity, yMinLimit, yMaxLimit);
    }
}
