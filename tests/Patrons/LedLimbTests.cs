namespace LastOrders.Tests;

/// <summary>Something leads a patron's eyes, a hand or a foot for as long as it is there.</summary>
public sealed class LedLimbTests
{
    [Fact]
    public void HeLooksAtItLongerThanAnybodyStaresAndOnlyUntilHeHasToFight()
    {
        using var night = Night.In(GameScene.ModernBar);
        var patron = Enter(night);
        var moth = Put(patron, new(3, 4, 4)); // 40 degrees to his right
        var gaze = patron.animator!.Object.Add(new IKHelperLookAt { whose = patron, target = moth });
        float free = 0, away = 0; // seconds: he may drink, and somebody may walk into him
        for (int i = 0; i < 48; i++)
        {
            night.Run(0.25);
            free = patron.animator.HasHeadFree ? free + 0.25f : 0;
            if (free > 1 && OffIt() > 15) away += 0.25f;
        }
        Assert.InRange(away, 0, 1);
        gaze.weight = 0.5f;
        night.Run(1);
        Assert.InRange(OffIt(), 15, 35);
        var other = patron.animator.Object.Add(new IKHelperLookAt { whose = patron, target = Put(patron, new(-3, 4, 4)) });
        gaze.weight = 1;
        night.Run(1);
        Assert.True(OffIt() > 40);
        other.Destroy();
        night.Run(1);
        Assert.InRange(OffIt(), 0, 15);

        Sparring.Face(patron, 4);
        night.Run(0.5);
        Assert.NotEqual(moth, patron.lookik!.Target);

        float OffIt()
        {
            var head = patron.animator!.Bone("head");
            return MathLib.Angle(head.Forward, moth.Position - head.ToWorld(new(0, 0.36f, 0.37f)));
        }
    }

    [Theory]
    [InlineData(HandTouchMode.leftFoot, "lFoot", -0.5f, 0.9f, 1.2f)]
    [InlineData(HandTouchMode.rightFoot, "rFoot", 0.5f, 0.6f, 1.4f)]
    [InlineData(HandTouchMode.leftHand, "lHand", -0.7f, 3.5f, 1.3f)]
    public void ALimbGoesThereByItsWeightAndComesBack(HandTouchMode limb, string bone, float aside, float up, float ahead)
    {
        const float Thick = 0.4f; // units from a wrist to its palm, and from an ankle to its sole
        using var night = Night.In(GameScene.ModernBar);
        var patron = Enter(night);
        var body = patron.animator!;
        var ball = Put(patron, new(aside, up, ahead));
        float before = Away();
        var lead = body.Object.Add(new IKHelperPointAt { whose = patron, target = ball, bodyPart = limb });
        float there = With(1, 1.5), half = With(0.5f), none = With(0);
        Assert.InRange(there, 0, Thick);
        Assert.True(half > before * 0.3f && none > half + before * 0.25f, $"{there:F1}, half led {half:F1}, left alone {none:F1} of {before:F1} away");
        Assert.InRange(With(1), 0, Thick);
        if (limb != HandTouchMode.leftHand)
        {
            Sparring.Face(patron, 4); // he needs them to stand on
            night.Run(1);
            Assert.InRange(Math.Min(patron.Sole(true).Y, patron.Sole(false).Y) - patron.GetFloorHeight(), -0.1f, 0.1f);
            Assert.InRange(body.Bone(bone).Position.Y - patron.GetFloorHeight(), 0, 0.5f);
            return;
        }
        var place = ball.Position;
        ball.Destroy();
        night.Run(1.5);
        Assert.True(Vector3.Distance(body.Bone(bone).Position, place) > half);

        float With(float weight, double seconds = 0.5)
        {
            lead.weight = weight;
            night.Run(seconds);
            return Away();
        }

        float Away() => Vector3.Distance(body.Bone(bone).Position, ball.Position);
    }

    private static EnemyBip Enter(Night night)
    {
        night.Run(2);
        var patron = Sparring.Face(night.Manager.currentAliveEnemies.First(static g => !g.isFemale && g.seating is null), 4, fights: false);
        patron.IdleAs("Idle"); // whoever talks with his hands has them everywhere
        night.Run(1);
        return patron;
    }

    private static SceneObject Put(EnemyBip before, Vector3 at) => Scenes.Add(new SceneObject("moth") { Position = before.animator!.Object.ToWorld(at) });
}
