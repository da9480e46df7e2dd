namespace LastOrders;

/// <summary>A hat that takes knock-outs for its wearer, until it has had enough. To a patron it is a hat.</summary>
public sealed class HelmetProp : HatProp
{
    /// <summary>Knock-outs that it can still cancel.</summary>
    public int hitPoints = 2;

    /// <summary>Seconds in which it can't be put on again.</summary>
    public float cooldownToWearAgain = 1;

    /// <summary>What is seen on its visor when the next blow will be its last.</summary>
    public SceneObject? cracks;

    public AudioClip? cracksSound;

    private PlayerBip? protectedPlayer;
    private SceneObject? seen; // on his body, in pictures from outside
    private float ready;

    protected override float CoolDown => cooldownToWearAgain;

    protected override void OnCreated()
    {
        base.OnCreated();
        ChangeMeshMaterial();
    }

    public override void OnPlayerWear()
    {
        base.OnPlayerWear();
        if (!isBeingWorn || protectedPlayer.Exists() || currentCharacter is not PlayerBip player) return;
        protectedPlayer = player;
        player.CanPlayerBeHurt += CanBeHurt;
        if (!player.isNetworked) ShowFromOutside(player);
        player.peril.OrNull()?.TakeHeart();
    }

    /// <summary>Its wearer sees nothing of it but the cracks: from within it would leave him half his view.</summary>
    protected override void AttachToWearPoint(SceneObject? point)
    {
        base.AttachToWearPoint(point);
        if (isBeingWorn) Show(fromOutside: point!.Has<PropLocation>());
    }

    /// <summary>The helmet itself is before his eyes, and can't be seen there: for others its picture sits on his head.</summary>
    private void ShowFromOutside(PlayerBip player)
    {
        if (PropLocation.On(player, PropLocation.LocationEnum.Hat) is not { } crown) return;
        seen = new SceneObject("helmet from outside");
        foreach (var view in Object.GetAllBelow<MeshView>(inactive: true))
            if (view.Object != cracks && view.Mesh is { } mesh) seen.Add(Copy(view.Object, new MeshView(mesh) { IsShown = false }));
        if (Object.Child("marker.wear") is { } fit) seen.Add(Copy(fit));
        PropLocation.Hang(seen, crown, Vector3.One);
        player.HeadShown += ShowSeen;

        SceneObject Copy(SceneObject part, params Component[] parts) => new(part.Name, parts)
        {
            LocalPosition = Object.ToLocal(part.Position), LocalRotation = Quaternion.Conjugate(Object.Rotation) * part.Rotation,
        };
    }

    private void ShowSeen(bool isSeen)
    {
        if (!seen.Exists() || !PlacePosition.Exists()) return;
        bool isOnHisHead = PlacePosition.Has<PropLocation>(); // lying there, he has the helmet itself on
        foreach (var view in seen.GetAllBelow<MeshView>()) view.IsShown = isSeen && !isOnHisHead;
    }

    private void Show(bool fromOutside)
    {
        foreach (var view in Object.GetAllBelow<MeshView>(inactive: true))
            if (view.Object != cracks) view.Enabled = fromOutside;
    }

    protected override void Forget()
    {
        Show(fromOutside: true);
        if (protectedPlayer.Exists()) protectedPlayer.CanPlayerBeHurt -= CanBeHurt;
        if (protectedPlayer.Exists()) protectedPlayer.HeadShown -= ShowSeen;
        seen.OrNull()?.Destroy();
        (protectedPlayer, seen) = (null, null);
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
        wearer.ComeOffLightly(hitPoints);
        SoundManager.instance.OrNull()?.PlaySound(cracksSound, Object.Position);
        if (hitPoints > 0) return false;
        canWear = false;
        TakeItOff();
        return false;
    }

    private void ChangeMeshMaterial() => cracks?.SetActive(hitPoints <= 1);
}
