using static LastOrders.Rehearsals.Peer;

namespace LastOrders.Tests;

/// <summary>How somebody looks while a friend's hand pulls him up: he sees himself from outside then.</summary>
public sealed class HelpedUpTests
{
    /// <summary>Drawn below his hips while he still lay there, they came out between his shoulders.</summary>
    [Theory, InlineData(0, 90), InlineData(1, 45), InlineData(1, 225), InlineData(1, 315)]
    public void HisFeetDontGoThroughHisBack(int lying, float side)
    {
        const float Passing = 0.2f, Moment = 0.05f; // seconds: whoever lay on his face draws his heels up as he turns
        using var table = Table.Of(2, Wire.Bad());
        var (fallen, helper) = (table[lying], table[1 - lying]);
        table.Run(1);
        fallen.Do(static () => GameManager.instance!.transferPlayerPosition(
            CameraRigs.trackingBase!.Position + Vector3.UnitX * 5, CameraRigs.trackingBase.Rotation, true)); // room on all sides
        table.Run(1);
        fallen.Do(static () => new Blow(PlayerBip.Local!.getBodyByName("head")!, PlayerBip.Local.getPlayerHeadPosition(), new(40, 0, 0), 100)
        { By = Peer.Patron(0) }.Land());
        table.Run(4);
        helper.Do(() =>
        {
            var chest = Friend.getBodyByName("torso")!.Object.Position with { Y = GameGlobeData.planeLevel };
            NavMesh.Nearest(chest + Vector3.Transform(Vector3.UnitZ * 2.5f, Yaw.Turn(float.DegreesToRadians(side))), 3, out var free, radius: 0.5f);
            GameManager.instance!.transferPlayerPosition(free, Yaw.Turn(Yaw.Of(chest - free)), false);
        });
        table.Run(1);
        helper.Do(static () => Peer.LookAt(Friend.getBodyByName("torso")!.Object.ToWorld(new Vector3(0, 0.9f, 0))));
        table.Run(0.2);
        helper.Do(static () => Peer.Tap(Key.E));
        table.RunUntil(() => fallen.Ask(static () => PlayerBip.Local!.isDragging), within: 2);

        var (own, copy) = (0f, 0f);
        for (float left = 6; left > 0 && fallen.Ask(static () => PlayerBip.Local!.isFallDown); left -= Moment)
        {
            table.Run(Moment);
            own += Moment * fallen.Ask(static () => FeetInTheTrunk(PlayerBip.Local!));
            copy += Moment * helper.Ask(static () => FeetInTheTrunk(Friend));
        }
        Assert.False(fallen.Ask(static () => PlayerBip.Local!.isFallDown));
        Assert.InRange(own, 0, Passing);
        Assert.InRange(copy, 0, Passing);
    }

    // Called at a seat.

    /// <summary>Above his seat, and not before his belly.</summary>
    private static int FeetInTheTrunk(PlayerBip who) => ((string[])["lFoot", "rFoot"]).Count(foot =>
    {
        var chest = who.getBodyByName("torso")!.Object;
        var place = Vector3.Transform(who.getBodyByName(foot)!.Object.Position - chest.Position, Quaternion.Conjugate(chest.Rotation));
        return place is { X: > -0.8f and < 0.8f, Y: > -1.1f, Z: < 0.4f };
    });
}
