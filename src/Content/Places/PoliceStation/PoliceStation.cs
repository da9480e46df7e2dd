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
        Watch(from: new(-17, 10, -16.5f), middle: new(-7, 3, 0), size: new(20, 6, 36));
        Watch(from: new(26, 10, 9.5f), middle: new(15, 3, 0), size: new(24, 6, 36));
    }

    protected override void Shine(PlaceLight light)
    {
        light.groups = [beacon, alarm];
        light.fog = new(0.012f, 0.020f, 0.022f);
        light.fogDensity = 0.003f;
    }
}
