namespace LastOrders.Tests;

/// <summary>What hangs from people. It moves only before somebody's eyes.</summary>
public sealed class LooseClothesTests
{
    /// <param name="speed">Of his head, for each unit that it is above his hips.</param>
    private static EnemyBip FallOnHisBack(Night night, float speed, double seconds)
    {
        night.Run(2.5);
        var who = Scenes.Find<Stand>()!.Shown!.GetBelow<EnemyBip>()!;
        var hips = who.animator!.Bone("pelvis");
        FreeCamera.Place(hips.Position + new Vector3(0, 1, -6), yaw: 0, pitch: 15);
        night.Run(0.3);
        who.FallDown();
        foreach (var limb in who.cwRigidBodies)
            limb.body!.Velocity = who.animator.Object.Forward * (-speed * (limb.Object.Position.Y - hips.Position.Y));
        night.Run(seconds);
        return who;
    }

    [Fact]
    public void TheCoatOfWhoeverLiesFallsOnHisKnees()
    {
        using var night = Night.InShowroom("Nick");
        var nick = FallOnHisBack(night, speed: 3, seconds: 1.4);
        var coat = nick.Object.Root.GetAllBelow<LooseSkin>().First();
        List<float> over = []; // his knees: a stiff one stands up there like a tube until he rises
        for (int i = 0; i < 5; i++)
        {
            night.Run(0.1);
            float knees = Math.Max(nick.getBodyByName("lLowerLeg")!.Object.Position.Y, nick.getBodyByName("rLowerLeg")!.Object.Position.Y);
            over.Add(coat.Net.At.Where(at => Vector3.Distance(at, nick.GetRootPosition()) > 1.3f).Max(static at => at.Y) - knees);
        }
        Assert.True(over.Min() < 0.62f && over.Max() > 0.05f, string.Join(' ', over));
    }

    [Fact]
    public void TheCoatOfWhoeverFallsOnHisBackStaysBelowHisBelt()
    {
        using var night = Night.InShowroom("Nick");
        var nick = FallOnHisBack(night, speed: 5, seconds: 1.1);
        var hips = nick.animator!.Bone("pelvis");
        var coat = nick.Object.Root.GetAllBelow<LooseSkin>().First().Net;
        var loose = Enumerable.Range(0, coat.Count).Where(i => coat[i].isJoint == 0);
        Assert.InRange(loose.Max(i => Vector3.Dot(coat.At[i] - hips.Position, hips.Up)), -1, 0.25f); // else its lining lies on his belly
    }

    [Fact]
    public void TheGownOfWhoeverFallsOnHerBackReachesHerCalves()
    {
        using var night = Night.InShowroom("Stacy");
        var stacy = FallOnHisBack(night, speed: 1.5f, seconds: 2);
        var hips = stacy.animator!.Bone("pelvis");
        var gown = stacy.Object.Root.GetAllBelow<LooseSkin>().First().Net;
        Assert.InRange(gown.At.Max(at => Vector3.Distance(at, hips.Position)), 2.2f, 3); // 1.9 when it has turned over, up to her knees
    }

    [Fact]
    public void TheShinsOfWhoeverSitsAreInHerDress()
    {
        using var night = Night.InShowroom("Stacy");
        night.Run(2);
        var stacy = Scenes.Find<Stand>()!.Shown!.GetBelow<EnemyBip>()!;
        FreeCamera.Place(stacy.GetRootPosition() + new Vector3(0, 1, -6), yaw: 0, pitch: 15);
        night.Run(0.3);
        stacy.animator!.Play("SitChair");
        night.Run(1);

        var (dress, ahead) = (stacy.Object.Root.GetAllBelow<LooseSkin>().First(), stacy.animator.Object.Forward);
        foreach (string side in (string[])["l", "r"])
        {
            var shin = Vector3.Lerp(stacy.animator.Bone($"{side}LowerLeg").Position, stacy.animator.Bone($"{side}Foot").Position, 0.3f);
            float Aside(Vector3 way) => (way - ahead * Vector3.Dot(way, ahead)).Length();
            float before = dress.Net.At.Select(at => at - shin).Where(way => Aside(way) < 0.4f).Max(way => Vector3.Dot(way, ahead));
            Assert.InRange(before, 0.3f, 1);
        }
    }

    [Fact]
    public void TheHairOfWhoeverLiftsHerChinInABoothStaysBehindHerNeck()
    {
        using var night = Night.In(GameScene.ModernBar, seed: 3);
        night.Run(1);
        var paloma = night.Manager.currentSceneEnemies.Single(static one => one.Object.Root.Name == "Paloma");
        var (head, ahead) = (paloma.animator!.Bone("head"), paloma.animator.Object.Forward);
        FreeCamera.Place(head.Position + ahead * 3, float.RadiansToDegrees(Yaw.Of(-ahead)), pitch: 0);
        night.RunUntil(() => head.Forward.Y > 0.2f, within: 30); // she drinks
        night.Run(0.4);
        var hair = paloma.Object.Root.GetAllBelow<LooseSkin>().Single().Net;
        var below = hair.At.Select(head.ToLocal).Where(static at => at.Y < 0 && MathF.Abs(at.X) < 0.2f);
        Assert.InRange(below.Max(static at => at.Z), -1, 0); // else the back of her seat pushes it out at the throat
    }
}
