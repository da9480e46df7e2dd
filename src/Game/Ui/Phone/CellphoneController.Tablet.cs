using System.Diagnostics;

namespace LastOrders;

/// <summary>The same hands hold the tablet that lies about in the street; its pages are about patrons' faces.</summary>
public sealed partial class CellphoneController
{
    private const float HalfASecond = 0.5f;

    /// <summary>Whose faces can be changed.</summary>
    public IReadOnlyList<Crowd> crowds = [];

    public readonly FaceBooth booth = new();

    private SceneObject? tablet;
    private int seenOfBooth;
    private int quarterTurns;
    private string photo = "";

    public bool IsTablet => tablet.OrNull() is { ActiveSelf: true };

    /// <summary>Instead of the phone, until it is put back.</summary>
    public void ShowTablet(SceneObject body)
    {
        var frame = Object.Parent!;
        if (!tablet.Exists()) tablet = frame.Add(body);
        foreach (var part in frame.Children) if (part != Object) part.SetActive(part == tablet);
        if (!GameGlobeData.getUsedCustomization()) NotificationsManager.instance.OrNull()?.CallNotification(NotificationTitle.NPCCUSTOMIZATION);
        GameGlobeData.setUsedCustomization(true);
        SwitchMenu(GameGlobeData.isNetwork ? PhoneMenuType.OutOfService : PhoneMenuType.CustomizationStart);
    }

    /// <summary>From the pocket comes the phone again.</summary>
    public void ShowPhone()
    {
        booth.ForgetSearch();
        foreach (var part in Object.Parent!.Children) if (part != Object) part.SetActive(part != tablet);
    }

    public void ChoosePhoto(string file)
    {
        (photo, quarterTurns) = (file, 0);
        Run(Choose());
    }

    public void TurnPhoto()
    {
        quarterTurns++;
        Run(Choose());
    }

    public void TakeNextFace()
    {
        booth.TakeNextFace();
        Refresh();
    }

    public void OpenFolder()
    {
        try { Process.Start(new ProcessStartInfo(FaceBooth.Folder) { UseShellExecute = true })?.Dispose(); }
        // no desktop that shows folders
        catch (Exception none) when (none is System.ComponentModel.Win32Exception or InvalidOperationException)
        {
            ShowAlertMenu(FaceBooth.Folder, true, Icon.Person);
        }
    }

    public void AskForFolder() => AskForText(new(PhoneParts.Say("ID_TABLET_OTHERFOLDER", "Another folder"), FaceBooth.Folder, 240, folder =>
    {
        if (Directory.Exists(folder)) FaceBooth.Folder = folder;
        else ShowAlertMenu(PhoneParts.Say("ID_TABLET_NOFOLDER", "There is no such folder."), true, Icon.Cross);
        booth.LookIntoTheFolder();
    })
    { from = PhoneMenuType.LocalModels });

    /// <summary>The first time the player is asked where to search; and again when nothing was found there.</summary>
    public void SearchPictures()
    {
        if (PictureSearch.Host is not null && !booth.FoundNothing)
        {
            AskWhom();
            return;
        }
        string before = PictureSearch.Host?.ToString() ?? "https://";
        AskForText(new(PhoneParts.Say("ID_TABLET_SEARCHADDRESS", "Address of a picture search (https)"), before, 200, address =>
        {
            if (PictureSearch.Use(address)) AskWhom();
            else ShowAlertMenu(PhoneParts.Say("ID_TABLET_NOADDRESS", "That is no such address."), true, Icon.Cross);
        })
        { from = PhoneMenuType.LocalModels });
    }

    private void AskWhom() => AskForText(new(PhoneParts.Say("ID_TABLET_SEARCH_MORE", "Who are you looking for?"), "", 60,
        text => _ = Task.Run(() => booth.Search(text)))
    { from = PhoneMenuType.LocalModels });

    /// <summary>The patron wears the new face from the next time on that his bar is opened.</summary>
    public void SendIn()
    {
        booth.SendIn();
        SwitchMenu(PhoneMenuType.NPC);
    }

    public void AskForOwnFaces() =>
        ShowAlertMenu(PhoneParts.Say("ID_TABLET_RESET_MORE", "All patrons get their old faces back. The new ones are forgotten."), AlertType.ResetFaces, true);

    /// <summary>Mostly there is nothing to wait for.</summary>
    private IEnumerator<Wait> Choose()
    {
        var looking = booth.Choose(photo, quarterTurns);
        float began = Time.RealNow;
        bool isTold = false;
        while (!looking.IsCompleted)
        {
            if (!isTold && Time.RealNow - began > HalfASecond) ShowAlertMenu(PhoneParts.Say("ID_TABLET_PROGRESS", "One moment. Somebody is losing face."),
                false, Icon.Person);
            isTold |= Time.RealNow - began > HalfASecond;
            yield return Wait.Frame;
        }
        if (looking is { IsCompletedSuccessfully: true, Result: PhotoFault.None }) SwitchMenu(PhoneMenuType.ConfirmNPC);
        else ShowAlertMenu(PhoneParts.Say("ID_TABLET_UNRECOGNIZABLE", "Unrecognizable image"), true, Icon.Cross);
    }

    /// <summary>Small pictures arrive one by one.</summary>
    private void WatchTheShelf()
    {
        if (booth.Version == seenOfBooth || Screen.IsTouched) return;
        seenOfBooth = booth.Version;
        Refresh();
    }
}
