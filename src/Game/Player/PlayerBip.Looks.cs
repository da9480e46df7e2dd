namespace LastOrders;

/// <summary>What is seen of the body, and how large it is.</summary>
public partial class PlayerBip
{
    private static readonly string[] SeenFromOutside = ["face", "hair", "hands"];

    /// <summary>The body's picture.</summary>
    public SkinView? skin;

    /// <summary>The bones that grow with the height setting.</summary>
    public SceneObject[] hands = [], foreArms = [];

    public HeightAdjust? heightController;
    public bool headIsShow = true, bodyIsShow = true;

    /// <summary>It stays as it is, seen or unseen, whoever asks.</summary>
    public bool hideBodyDisable;

    /// <summary>Makes the hands that only the player himself sees; from outside, and for others, the body's simple ones do.</summary>
    public Func<SkinView?>? makeOwnHands;

    private SkinView? ownHands;

    /// <summary>The hands that are seen most: the player's own before his eyes, for others those of the body.</summary>
    public SkinView SeenHands => ownHands.OrNull() ?? skin!;

    /// <summary>True: somebody sees the player from outside, if only for one picture.</summary>
    public event Action<bool>? HeadShown;

    /// <summary>Others see it, and the player himself from outside.</summary>
    public void ShowHead(bool isForce)
    {
        if (headIsShow && !isForce) return;
        headIsShow = true;
        HeadShown?.Invoke(true);
        foreach (string part in SeenFromOutside) skin.OrNull()?.Show(part);
        if (ownHands.Exists()) ownHands.IsShown = false;
    }

    /// <summary>Nobody sees his own face.</summary>
    public void HideHead(bool isForce)
    {
        if (!headIsShow && !isForce) return;
        headIsShow = false;
        HeadShown?.Invoke(false);
        ownHands ??= makeOwnHands?.Invoke();
        foreach (string part in SeenFromOutside)
            if (part != "hands" || ownHands.Exists()) skin.OrNull()?.Hide(part);
        if (skin.Exists()) skin.IsOwn = true;
        if (ownHands.Exists()) ownHands.IsShown = bodyIsShow;
    }

    /// <summary>Not before the height is known: the body would stand beside its eyes.</summary>
    public void showBody()
    {
        if (hideBodyDisable || bodyIsShow || !GameGlobeData.cameraHeightReady) return;
        bodyIsShow = true;
        if (skin.Exists()) skin.IsShown = true;
        if (ownHands.Exists()) ownHands.IsShown = !headIsShow;
    }

    public void hideBody()
    {
        if (hideBodyDisable || !bodyIsShow) return;
        bodyIsShow = false;
        if (skin.Exists()) skin.IsShown = false;
        if (ownHands.Exists()) ownHands.IsShown = false;
    }

    public void setPlayerScale(Vector3 sc)
    {
        Object.LocalScale = sc;
        if (animator is not null) animator.Object.LocalScale = animator.View.Object.LocalScale = sc;
        network.OrNull()?.SendPlayerHeightEvent(sc.X);
    }

    public void setArmLengthMultiplier(float v)
    {
        if (controlIK.Exists()) controlIK.LeftArmLength = controlIK.RightArmLength = v;
    }

    public void setLegLenghtMultiplier(float v)
    {
        if (controlIK.Exists()) controlIK.LegLength = v;
    }

    public void setHandScaleMultiplier(float v) => Grow(hands, v);
    public void setForeArmScaleMultiplier(float v) => Grow(foreArms, v);

    /// <summary>The hands have other proportions now, so what they hold must lie in them anew.</summary>
    public void OnHeightAdjustEnd() => Run(ZUPUtils.MethodAfter(() =>
    {
        if (isNetworked) return;
        leftTEntityGrabber.OrNull()?.UpdateGrabberPalmPosition();
        rightEntityGrabber.OrNull()?.UpdateGrabberPalmPosition();
    }, Wait.Seconds(1)));

    private static void Grow(SceneObject[] bones, float v)
    {
        foreach (var bone in bones) bone.LocalScale = new Vector3(v);
    }

    private float closeUntil;

    /// <summary>The player strikes with his head: nobody can give way so fast.</summary>
    public bool IsComingClose => Time.Now < closeUntil;

    /// <summary>Everybody keeps out of the player's way; for a moment he gets nearer than they like.</summary>
    public void ComeClose(float seconds)
    {
        closeUntil = Time.Now + seconds;
        if (animator?.Object.Get<NavAgent>() is not { Enabled: true } room) return;
        room.Enabled = false;
        After(seconds, () => room.Enabled = true);
    }

    /// <summary>A friend says something just now.</summary>
    public bool isTalking;
}
