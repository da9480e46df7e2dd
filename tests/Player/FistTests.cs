namespace LastOrders.Tests;

/// <summary>What counts as a blow, and what it does.</summary>
public sealed class FistTests : IDisposable
{
    private readonly Night night = Night.In(GameScene.ModernBar, seed: 7);
    private EnemyBip patron;

    public FistTests() => patron = FaceSomebody();

    private EnemyBip FaceSomebody()
    {
        night.Run(2.5);
        var patron = night.Manager.getEnemyWithID(0)!;
        float facing = Yaw.Of(patron.animator!.Object.Forward);
        var place = patron.GetRootPosition() with { Y = 0 } + Vector3.Transform(new(0, 0, 2.8f), Yaw.Turn(facing));
        night.Manager.transferPlayerPosition(place, Yaw.Turn(facing + MathF.PI), true);
        night.Run(0.8);
        night.LookAt(patron.getBodyByName("head")!.Object.Position);
        return patron;
    }

    public void Dispose() => night.Dispose();

    private HandPoint Fist => night.Manager.playerBip!.rightEntityGrabber!.handPoint!;

    [Fact]
    public void AHardBlowIsCappedAndTheNextOneOfTheSameHandHasToWait()
    {
        (Fist.baseAttackForcePuppet, Fist.baseMaxForce) = (16, 50);
        List<HitFeedback> blows = [];
        Fist.Landed += (_, blow) => blows.Add(blow);
        night.Tap(Key.MouseRight);
        night.RunUntil(() => blows.Count > 0, within: 0.3);

        Assert.Equal((50f, 20f), (MathF.Round(blows[0].force.Length(), 3), blows[0].damage));
        Assert.Equal(80, patron.life);
        Assert.True(TrackedDevice.Current.Right.TakeShaking() > 0); // it is felt in the gamepad
        Assert.False(Fist.CanPunch(1, 100));
        night.Run(0.3);
        Assert.True(Fist.CanPunch(1, 100));
    }

    [Fact]
    public void TheHandsCanAlsoStrikeByTheirDamageDealers()
    {
        SettingsManager.instance.newPunchSystem = true;
        Scenes.Load("SP_ModernBar");
        patron = FaceSomebody();
        night.Tap(Key.MouseRight, then: 0.5);
        Assert.Equal(80, patron.life);
    }

    /// <summary>Only blows are blows: not whoever ducks beside somebody, nor arms that he holds before his face.</summary>
    [Theory]
    [InlineData(DeskAction.Duck)]
    [InlineData(DeskAction.Guard)]
    public void NobodyIsBeatenByWhatSavesOne(DeskAction saves)
    {
        var way = (patron.GetRootPosition() - CameraRigs.cameraTransform!.Position) with { Y = 0 };
        night.Manager.transferPlayerPosition(patron.GetRootPosition() with { Y = 0 } - Vector3.Normalize(way) * 1.4f, Yaw.Turn(Yaw.Of(way)), true);
        night.Run(0.5);
        int blows = 0;
        foreach (var hand in night.Manager.playerBip!.Grabbers) hand.handPoint!.Landed += (_, _) => blows++;
        for (int i = 0; i < 4; i++)
        {
            night.Hold(0.4, CameraRigs.instance!.Get<DesktopDevice>()!.Keys[saves][0]);
            night.Run(0.4);
        }
        Assert.Equal(0, blows);
    }

    [Theory]
    [InlineData(true, 1, 1.4f, false)]
    [InlineData(true, 1.5f, 1.4f, true)] // he fights: a lighter touch is enough
    [InlineData(false, 1, 6.4f, false)]
    [InlineData(false, 1, 6.6f, true)]
    [InlineData(false, 1.5f, 4.3f, false)]
    [InlineData(false, 1.5f, 4.4f, true)]
    public void AnOpenHandMustBeFaster(bool closed, float inCombat, float speed, bool counts)
    {
        Fist.handIsClosed = closed;
        Assert.Equal(counts, Fist.CanPunch(inCombat, speed));
    }

    /// <summary>Whatever happens can be played again: recorded keys show a fault as often as one likes.</summary>
    [Fact]
    public void TheSameKeysMakeTheSameFight()
    {
        string first = Fight();
        Dispose();
        using var again = new FistTests();
        Assert.Equal(first, again.Fight());
    }

    private string Fight()
    {
        for (int i = 0; i < 8; i++)
        {
            night.LookAt(patron.getBodyByName("head")!.Object.Position);
            night.Hold(0.05 + 0.1 * i, i % 2 == 0 ? Key.MouseLeft : Key.MouseRight);
            night.Hold(0.3, Key.W);
        }
        return string.Join("\n", night.Manager.currentAliveEnemies.Select(static p => $"{p.Object.Root.Name} {p.life} {p.GetRootPosition()}"));
    }
}
