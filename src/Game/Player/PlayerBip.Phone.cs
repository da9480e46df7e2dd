namespace LastOrders;

/// <summary>The phone in the left hand.</summary>
public partial class PlayerBip
{
    /// <summary>World units for a point of the screen.</summary>
    public const float PhonePoint = 0.285f / PhoneParts.Wide;

    /// <summary>How the phone lies on the wrist: the palm is behind its lower half, the thumb on its edge.</summary>
    public static readonly Pose PhoneInHand = new(new(0.125f, -0.03f, 0.33f), MathLib.Look(new(-1, 0, 0), new(0, 0.28f, 1)));

    public Template? phonePrefab;
    public CellphoneController? phoneMenu;

    /// <summary>Heard from the left hand.</summary>
    public AudioSource? leftHandSource;

    public bool isPhoneVisible;

    /// <summary>What the left hand dropped to take the phone out.</summary>
    public GrabbableEntity? droppedForPhone;

    /// <summary>The player has had it out, tonight or some other night.</summary>
    public static bool KnowsHisPhone
    {
        get => Preferences.GetInt("ZUP_Phone_Seen") != 0;
        private set => Preferences.Set("ZUP_Phone_Seen", value ? 1 : 0);
    }

    /// <summary>One hand flat, the other one's finger on it: a friend's phone isn't here, but that he holds one is seen.</summary>
    public bool HoldsPhone =>
        isPhoneVisible || isNetworked && GetHandGesture(PlayerHand.LeftHand) == HandGestures.Flat && GetHandGesture(PlayerHand.RightHand) == HandGestures.Point;

    /// <summary>The left hand lifts the phone, or puts it away. What it held falls.</summary>
    public void OpenCellphone(bool shouldOpen, bool shouldPauseGame)
    {
        if (!shouldOpen) ClosePhone();
        else if (!isPhoneVisible && !isFallDown && bodyIsShow && GameGlobeData.inputEnable && !GameGlobeData.isLoading
            // its key now means another go
            && GameManager.instance.OrNull()?.GameState != GameState.GameEnd && ScoreManager.instance.OrNull() is not { scoreMenuShown: true }
            && SpawnPhoneMenu() is { } phone) OpenPhone(phone, shouldPauseGame);
    }

    /// <summary>In the pocket, until it is taken out. Only the player at this computer has one.</summary>
    public CellphoneController? SpawnPhoneMenu()
    {
        if (phoneMenu.Exists() || phonePrefab is null || isNetworked || animator is null) return phoneMenu.OrNull();
        var skeleton = animator.Skeleton;
        var palm = new SceneObject("phonePos", leftHandSource = new AudioSource()) { LocalRotation = TrackedBodyIK.Palm(skeleton, skeleton["lHand"]) };
        animator.Bone("lHand").Add(palm);
        var phone = phonePrefab.Build();
        (phone.LocalPosition, phone.LocalRotation) = (PhoneInHand.Position, PhoneInHand.Rotation);
        phone.SetActive(false);
        palm.Add(phone);
        phoneMenu = phone.GetBelow<CellphoneController>(inactive: true)!;
        (phoneMenu.owner, phoneMenu.audioSource) = (this, leftHandSource);
        phoneMenu.motionController = GameManager.instance.OrNull()?.characterController.OrNull()?.handController1.OrNull()?.Get<BaseMotionController>();
        return phoneMenu;
    }

    private void OpenPhone(CellphoneController phone, bool pauses)
    {
        AnalyticsManager.Instance.OrNull()?.SendPhoneOpenEvent();
        KnowsHisPhone = true;
        droppedForPhone = leftTEntityGrabber.OrNull()?.GetCurrentGrabbableEntity();
        if (droppedForPhone is not null) leftTEntityGrabber!.OpenHand(ForceDropObject.force, true);
        isPhoneVisible = true;
        marionette!.MappingWeight = 0; // muscles would make the text tremble
        phone.Object.Parent!.SetActive(true);
        phone.SoundTaken();
        phone.ReleaseButtons();
        phone.cameToAsk = false;
        phone.ShowPhone();
        phone.SwitchMenu(Conduit.IsGuest ? PhoneMenuType.Settings : PhoneMenuType.Notification);
        GameManager.instance.OrNull()?.Pause.SetGamePause(Object, pauses);
        SetHandGesture(PlayerHand.LeftHand, HandGestures.Flat, false);
        SetHandGesture(PlayerHand.RightHand, HandGestures.Point, false);
    }

    private void ClosePhone()
    {
        if (!isPhoneVisible) return;
        isPhoneVisible = false;
        marionette!.MappingWeight = 1;
        SetHandGesture(PlayerHand.LeftHand, leftTEntityGrabber.OrNull()?.Gesture ?? HandGestures.None, false);
        SetHandGesture(PlayerHand.RightHand, rightEntityGrabber.OrNull()?.Gesture ?? HandGestures.None, false);
        phoneMenu.OrNull()?.StopVibration();
        phoneMenu.OrNull()?.SoundTaken();
        Preferences.SaveSoon();
        GameManager.instance.OrNull()?.Pause.SetGamePause(Object, false);
    }
}
