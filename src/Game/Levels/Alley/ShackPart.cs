namespace LastOrders;

/// <summary>A board that splinters at the next thing it touches after it has come loose.</summary>
public sealed class ShackPart : DamageableShackPart
{
    private const float Farthest = 1; // from where it was, for a board without splinters

    /// <summary>Dust that falls from where it hung, and a puff where it breaks.</summary>
    public ParticleSystem? topSmokeParticles;
    public Template? invidualSmokeParticle;

    public AudioClip[] cracks = [];

    /// <summary>What hangs on it, and comes down after it.</summary>
    public List<ShackPart> carries = [];

    private bool createdParticle;

    protected override void OnStart()
    {
        if (joint is not null) joint.Broken += ComeLoose;
    }

    private void ComeLoose()
    {
        if (jointBreaked) return;
        jointBreaked = true;
        topSmokeParticles?.Play();
        SoundManager.instance.OrNull()?.playSound(Whim.Pick(cracks), Object.Position, 0.6f);
        GameManager.instance.OrNull()?.After(Whim.Range(0.04f, 0.22f), () => carries.ForEach(static board => board.OrNull()?.GiveWay()));
    }

    private void GiveWay()
    {
        if (joint.OrNull() is not { } held || jointBreaked) return;
        held.Enabled = false;
        ComeLoose();
    }

    protected override void OnContactStay(Contact contact)
    {
        bool isFree = !useJoint && (breakOnHitLayers >> contact.OtherObject.Layer & 1) != 0, isAlone = useJoint && !joint!.Connected.Exists();
        if (jointBreaked || isFree || isAlone) Splinter(contact.Point);
    }

    private void Splinter(Vector3 at)
    {
        if (!createdParticle) invidualSmokeParticle?.Make(at, Quaternion.Identity);
        createdParticle = true;
        if (Object.Child(ExploderObject.FragmentContainer) is not { } splinters)
        {
            if (Vector3.Distance(Object.Position, startPosition) > Farthest) Object.Destroy();
            return;
        }
        var heap = Scenes.Add(new SceneObject("Fragments", new DestroyOnInvisible()) { LocalPosition = Object.Position });
        var speed = rb.Velocity;
        foreach (var splinter in splinters.Children.ToArray())
        {
            splinter.SetParent(heap);
            if (splinter.Get<RigidBody>() is { } body) body.Velocity = speed;
        }
        Object.Destroy();
    }
}
