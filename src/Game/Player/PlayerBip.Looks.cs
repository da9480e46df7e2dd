namespace LastOrders;

/// <summary>What is seen of the body, and how large it is.</summary>
public partial class PlayerBip
{
    private static readonly string[] HeadParts = ["face", "hair"];

    /// <summary>The body's picture.</summary>
    public SkinView? skin;

    /// <summary>The bones that grow with the height setting.</summary>
    public SceneObject[] hands = [], foreArms = [];

    public HeightAdjust? heightController;
    public bool headIsShow = true, bodyIsShow = true;

    /// <summary>Others see it, and the player himself from outside.</summary>
    public void ShowHead(bool isForce)
    {
        if (headIsShow && !isForce) return;
        headIsShow = true;
        foreach (string part in HeadParts) skin.OrNull()?.Show(part);
    }

    /// <summary>Nobody sees his own face.</summary>
    public void HideHead(bool isForce)
    {
        if (!headIsShow && !isForce) return;
        headIsShow = false;
        foreach (string part in HeadParts) skin.OrNull()?.Hide(part);
    }

    /// <summary>Not before the height is known: the body would stand beside its eyes.</summary>
    public void showBody()
    {
        if (bodyIsShow || !GameGlobeData.cameraHeightReady) return;
        bodyIsShow = true;
        if (skin.Exists()) skin.IsShown = true;
    }

    public void hideBody()
    {
        if (!bodyIsShow) return;
        bodyIsShow = false;
        if (skin.Exists()) skin.IsShown = false;
    }

    public void setPlayerScale(Vector3 sc) => Object.LocalScale = sc;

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
}
