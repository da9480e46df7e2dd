namespace LastOrders;

/// <summary>A hat that takes knock-outs for its wearer, until it has had enough. To a patron it is a hat.</summary>
public sealed class HelmetProp : HatProp, ISupply
{
    /// <summary>Knock-outs that it can still cancel.</summary>
    public int hitPoints = 2;

    /// <summary>Seconds in which it can't be put on again.</summary>
    public float cooldownToWearAgain = 1;

    /// <summary>What is seen on its visor when the next blow will be its last.</summary>
    public SceneObject? cracks;

    public AudioClip? cracksSound;

    private PlayerBip? protectedPlayer;
    private float ready;
    private int whole; // knock-outs that it could cancel at first

    /// <summary>It has taken a blow.</summary>
    internal event Action? Cracked;

    /// <inheritdoc/>
    public float Left
    {
        get => (float)hitPoints / whole;
        set
        {
            hitPoints = (int)MathF.Round(value * whole);
            canWear = hitPoints > 0;
            ChangeMeshMaterial();
        }
    }

    protected override float CoolDown => cooldownToWearAgain;
    protected override IEnumerable<MeshView> Views => base.Views.Where(view => view.Object != cracks);

    protected override void OnCreated()
    {
        base.OnCreated();
        whole = hitPoints;
        ChangeMeshMaterial();
    }

    public override bool CanBeWorn(CWRigidBody? bodyPart) => base.CanBeWorn(bodyPart) && !IsOnCooldown;

    public override void OnPlayerWear()
    {
        base.OnPlayerWear();
        if (!isBeingWorn || protectedPlayer.Exists() || currentCharacter is not PlayerBip player) return;
        protectedPlayer = player;
        player.CanPlayerBeHurt += CanBeHurt;
        player.peril.OrNull()?.TakeHeart();
    }

    /// <summary>Its wearer sees nothing of it but the cracks: from within it would leave him half his view.</summary>
    protected override void AttachToWearPoint(SceneObject? point)
    {
        base.AttachToWearPoint(point);
        if (isBeingWorn) Show(fromOutside: point!.Has<PropLocation>());
    }

    /// <summary>Nobody reads a board through cracks.</summary>
    protected override void OnLateFrame()
    {
        base.OnLateFrame();
        if (hitPoints > 1) return;
        bool isReading = protectedPlayer is { isNetworked: false, isFallDown: false } && ScoreManager.instance.OrNull() is { IsRead: true };
        cracks?.SetActive(!isReading);
    }

    private void Show(bool fromOutside)
    {
        foreach (var view in Views) view.Enabled = fromOutside;
    }

    protected override void Forget()
    {
        Show(fromOutside: true);
        if (protectedPlayer.Exists()) protectedPlayer.CanPlayerBeHurt -= CanBeHurt;
        protectedPlayer = null;
        base.Forget();
    }

    /// <summary>Asked before a knock-out. One blow is one, though body and blow both report it.</summary>
    private bool CanBeHurt()
    {
        const float oneBlow = 0.3f; // seconds
        if (Time.Now < ready || protectedPlayer is not { } wearer) return false; // it fell with the one above it, by this blow
        if (hitPoints <= 0) return true;
        ready = Time.Now + oneBlow;
        hitPoints--;
        ChangeMeshMaterial();
        Cracked?.Invoke();
        wearer.ComeOffLightly(hitPoints);
        SoundManager.instance.OrNull()?.PlaySound(cracksSound, Object.Position);
        if (hitPoints > 0) return false;
        canWear = false;
        TakeItOff();
        return false;
    }

    private void ChangeMeshMaterial() => cracks?.SetActive(hitPoints <= 1);
}
