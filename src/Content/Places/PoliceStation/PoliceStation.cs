namespace LastOrders.Content;

/// <summary>Everybody you ever hit has come to complain.</summary>
public sealed class PoliceStation : Bar
{
    public override GameScene Scene => GameScene.PoliceStation;
    public override Patron[] Guests => PoliceStationGuests.All;
    public override IEnumerable<string> Models => [Scrap.Machine, "things/CellDoor.glb", "things/RiotHelmet.glb"];

    protected override void Furnish(Markers room)
    {
        base.Furnish(room);
        Manager.actionDataFiles = [.. Manager.actionDataFiles, "controllers/boss.txt"];
        foreach (var thing in RecruitsCell.In(room, Manager)) Add(thing);
    }
}
