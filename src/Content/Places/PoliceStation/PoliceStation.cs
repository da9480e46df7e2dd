namespace LastOrders.Content;

/// <summary>Everybody you ever hit has come to complain. The lights of the cars outside come through the blinds, and at the back somebody waits.</summary>
public sealed class PoliceStation : Bar
{
    private readonly LampGroup beacon = new("beacon", new(0.08f, 0.26f, 1)), alarm = new("alarm", new(1, 0.06f, 0.03f)) { Level = 0 };

    public override GameScene Scene => GameScene.PoliceStation;
    public override Patron[] Guests => PoliceStationGuests.All;
    public override IEnumerable<string> Models => [Scrap.Machine, "things/CellDoor.glb", "things/RiotHelmet.glb"];
    protected override int Station => Stations.Midnight;
    protected override RoomEcho Echo => new() { size = 1.9f, seconds = 1.2f, share = 0.08f };

    protected override void Furnish(Markers room)
    {
        base.Furnish(room);
        Manager.actionDataFiles = [.. Manager.actionDataFiles, "controllers/boss.txt"];
        foreach (var thing in RecruitsCell.In(room, Manager)) Add(thing);
        Add(new SceneObject("Lights", new StationLights { beacon = beacon, alarm = alarm }));
        Cameras(room["camera"], room["screen"]);
        Watch(from: new(-17, 10, -16.5f), middle: new(-7, 3, 0), size: new(20, 6, 36));
        Watch(from: new(26, 10, 9.5f), middle: new(15, 3, 0), size: new(24, 6, 36));
    }

    /// <summary>One sees oneself being seen.</summary>
    private void Cameras(SceneObject[] corners, SceneObject[] screens)
    {
        Add(new SceneObject("SecurityCamManager", new SecurityCamManager()));
        foreach (var corner in corners) Add(new SceneObject("SecurityCam", new SecurityCam()) { LocalPosition = corner.Position, LocalRotation = corner.Rotation });
        for (int i = 0; i < screens.Length; i++)
        {
            var glass = new PictureView { size = new(screens[i].Scale.X, screens[i].Scale.Y), colour = new(0.75f, 1, 0.85f, 1) };
            var monitor = new CRTmonitor { monitorRender = glass, currentCamera = i, changeCameraTimer = 3 + i * 0.4f };
            Add(new SceneObject("CRTmonitor", glass, monitor) { LocalPosition = screens[i].Position, LocalRotation = screens[i].Rotation });
        }
    }

    protected override void Shine(PlaceLight light)
    {
        light.groups = [beacon, alarm];
        light.fog = new(0.012f, 0.020f, 0.022f);
        light.fogDensity = 0.003f;
    }
}
