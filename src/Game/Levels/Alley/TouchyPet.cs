namespace LastOrders;

/// <summary>Sits where it sits. Whoever lays a hand on it is told what it thinks of that, and everybody hears it.</summary>
[Heeds(Layers.Hands)]
public sealed class TouchyPet : Component, ISetOff
{
    public required AudioClip[] answers;

    private const float Between = 0.9f; // seconds

    private float last = float.NegativeInfinity;

    public event Action? WasSetOff;
    bool ISetOff.IsSetOff => false; // whoever comes late has missed it

    public void SetOff()
    {
        last = Time.Now;
        SoundManager.instance.OrNull()?.playSound(Takes.Another(answers), Object.Position, 1);
    }

    protected override void OnTriggerEnter(Collider other)
    {
        if (other.Object.Layer != Layers.Hands || Time.Now < last + Between) return;
        SetOff();
        WasSetOff?.Invoke();
    }
}
