namespace LastOrders;

/// <summary>A radio's push button: its name is the number of its station.</summary>
public sealed class Clasp_JukeboxButton : PushButton
{
    public BoomboxPlayer? boombox;
    public JukeboxPlayer? jukeBoxPlayer;

    /// <summary>Any station will do.</summary>
    public bool isPlayButton;

    protected override void Pushed()
    {
        int number = int.TryParse(Object.Name, out int station) ? station : -1;
        if (jukeBoxPlayer.Exists())
        {
            if (isPlayButton) jukeBoxPlayer.SetRandomStationToPlay();
            else jukeBoxPlayer.PlayRadioStation(number);
        }
        else if (boombox.Exists())
        {
            if (isPlayButton) boombox.SetRandomStationToPlay();
            else boombox.PlayRadioStationFromButton(number, true);
        }
        DiscoveryManager.DiscoveryFound(DiscoveryID.Tunez, whose: Presser);
    }
}
