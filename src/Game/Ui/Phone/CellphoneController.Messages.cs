namespace LastOrders;

/// <summary>Messages that come in: the phone shakes and rings, also in the pocket.</summary>
public sealed partial class CellphoneController
{
    private const int numberOfVibrations = 3;
    private const float timeBetweenVibrations = 0.5f; // seconds
    private const float duration = 18, ringDuration = 20; // frames

    /// <summary>In the left hand, heard while the phone is out of sight, too.</summary>
    public AudioSource? audioSource;

    /// <summary>The left one, which shakes.</summary>
    public BaseMotionController? motionController;

    /// <summary>A message that has been read, or stands in the list already, is dropped.</summary>
    public void ReceiveNotification(Notification? notification)
    {
        if (notification is not { Locked: true, HasWords: true } || NotificationsManager.instance.OrNull() is not { } messages) return;
        if (notification == messages.LastNotification || messages.notificationList.Contains(notification)) return;
        AnalyticsManager.Instance.OrNull()?.SendNotificationEvent(notification.TitleID);
        StartVibrate(notification.NotificationType);
        messages.AddActiveNotification(notification);
        bool opens = notification.OpensThePhone;
        if (opens) owner.OrNull()?.OpenCellphone(true, true);
        if (!view.Exists()) return;
        // Whoever is in the middle of another page isn't thrown out of it: the dock says that there is something new.
        if (opens) SwitchMenu(PhoneMenuType.Notification);
        else Refresh();
    }

    /// <summary>Whoever reads a message to its end has seen it, and hears of it no more.</summary>
    public void ShowNotification(Notification notification)
    {
        onButtonOKClicked += () => NotificationsManager.instance.OrNull()?.SetNotificationAsViewed(notification);
        ShowAlertMenu(notification);
    }

    public void StartVibrate(NotificationType type)
    {
        if (!audioSource.Exists()) return;
        if (type == NotificationType.Persistent) GameManager.instance.OrNull()?.Run(StartPersistentNotificationVibration()); // the phone itself is hidden
        else
        {
            PlayAudioClip(1, false);
            motionController.OrNull()?.Vibrate(VibrationForce.Medium, duration);
        }
    }

    public void StopVibration()
    {
        if (!audioSource.Exists()) return;
        audioSource.Stop();
        motionController.OrNull()?.StopVibrate();
    }

    public void PlayAudioClip(int index, bool loop)
    {
        if (!audioSource.Exists() || index >= sounds.Length) return;
        (audioSource.Clip, audioSource.Loop) = (sounds[index], loop);
        audioSource.Play();
    }

    /// <summary>Taken out, or put away. A message that comes meanwhile is heard, too.</summary>
    public void SoundTaken() => audioSource.OrNull()?.PlayOneShot(sounds[3]);

    private IEnumerator<Wait> StartPersistentNotificationVibration()
    {
        for (int i = 0; i < numberOfVibrations; i++)
        {
            PlayAudioClip(2, false);
            motionController.OrNull()?.Vibrate(VibrationForce.Medium, ringDuration);
            yield return Wait.Seconds(timeBetweenVibrations);
        }
    }
}
