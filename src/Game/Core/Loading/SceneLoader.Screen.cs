namespace LastOrders;

/// <summary>The loading screen: black, a spinner, black again, and the new place.</summary>
public sealed partial class SceneLoader
{
    private const float Fade = 0.4f, FadeAndABreath = 0.5f; // seconds

    public VRPostReprojection? PostRepCameraController;
    public bool isLoadingScreenVisible = true;

    private bool isInitialSetupDone;

    public void CallSetLoadingScreenVisibleState(bool val) => Run(SetLoadingScreenVisibleState(val));

    /// <summary>The first request always acts, later ones only on a change.</summary>
    public IEnumerator<Wait> SetLoadingScreenVisibleState(bool val)
    {
        OnScreenLog.Add($"Calling SetLoadScreen visible: {val}");
        if (isLoadingScreenVisible == val && isInitialSetupDone)
        {
            OnScreenLog.Add($"Loading screen already with visibility {val}");
            yield break;
        }
        bool isBlackAlready = val && !isInitialSetupDone; // the program starts without a picture
        isInitialSetupDone = true;
        GameGlobeData.testLoading = val;
        if (CameraRigs.instance.OrNull() is not { } rig)
        {
            OnScreenLog.Add("CameraRig is null, aborting loadingScreen routine");
            yield break;
        }
        PostRepCameraController = PostRepCameraController.OrNull() ?? Scenes.Find<VRPostReprojection>();
        if (val) Take();
        else GiveBack();

        if (!isBlackAlready)
        {
            rig.FadeToBlack(Fade);
            yield return Wait.Seconds(FadeAndABreath);
        }
        if (val)
        {
            PostRepCameraController.OrNull()?.ActivateBusySpinner();
            GameManager.instance.OrNull()?.playerBip.OrNull()?.OpenCellphone(false, true);
        }
        else
        {
            PostRepCameraController.OrNull()?.DeactivateBusySpinner();
            if (World.Current.HasWindow) Memory.Settle();
            LetThePlayerWalk();
        }
        rig.FadeToTransparent(Fade);
        yield return Wait.Seconds(FadeAndABreath);
    }

    /// <summary>The player has read that the connection was lost.</summary>
    public void ReturnFromConnectionError()
    {
        isLoadingScreenVisible = true;
        CallSetLoadingScreenVisibleState(false);
        GameGlobeData.SetDisconnectionState(GameGlobeData.DisconnectionState.none);
    }

    private void Take()
    {
        CameraRigs.setRPGCameraEnabled(false);
        GameGlobeData.enableMovement = GameGlobeData.inputEnable = false;
        GameGlobeData.isLoading = isLoadingScreenVisible = true;
    }

    private void GiveBack()
    {
        if (CameraRigs.thirdPersonCameraModeEnabled) After(1.5f, static () => CameraRigs.setRPGCameraEnabled(true));
        GameGlobeData.isLoading = isLoadingScreenVisible = false;
        GameGlobeData.inputEnable = true;
    }

    private void LetThePlayerWalk()
    {
        if (GameGlobeData.HadConnectionError())
        {
            PSVR_ConnectionErrorMessage.setConnectionErrorVisible(true);
            return;
        }
        GameGlobeData.SetDisconnectionState(GameGlobeData.DisconnectionState.none);
        if (GameGlobeData.cameraHeightReady) GameGlobeData.enableMovement = true;
    }
}
