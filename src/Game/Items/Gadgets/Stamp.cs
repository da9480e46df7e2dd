namespace LastOrders;

/// <summary>Prints on whatever it is pressed against while a hand holds it, until its ink is gone: then the hand lets go of it.</summary>
public sealed class Stamp : Component
{
    private const float Lock = 0.2f; // seconds in which a second touch is part of the first
    private const float Seconds = 240;

    /// <summary>Prints that are in it.</summary>
    public int stampNumber = 12;

    public AudioClip? SoundClip;
    public Vector4 ink = new(0.5f, 0.01f, 0.02f, 0.95f);
    public Vector2 size = new(0.62f, 0.31f);

    private objectController objController = null!;
    private float lastPrint = float.NegativeInfinity;

    public int currStampNumber { get; private set; }

    protected override void OnCreated()
    {
        objController = Get<objectController>()!;
        currStampNumber = stampNumber;
    }

    protected override void OnContactBegin(Contact contact)
    {
        if (!objController.isGrabbed || currStampNumber <= 0 || Time.Now < lastPrint + Lock) return;
        var print = new Decal(DecalShape.Stamp, contact.Point, contact.Normal, size, ink) { Up = Vector3.UnitY + Object.Up * 0.01f, Seconds = Seconds };
        if (!Paint.On(contact.Other, print)) return;
        lastPrint = Time.Now;
        SoundManager.instance.OrNull()?.playSound(SoundClip, Object.Position, 1);
        if (--currStampNumber == 0) objController.EndGrab();
    }
}
