namespace LastOrders.Tests;

public sealed class ShrugTests
{
    /// <summary>Its white side filled his whole view until he found a way round it.</summary>
    [Theory]
    [InlineData("LetterV", 0.8f, 0.6f, false)]
    [InlineData("LetterV", 0.8f, 0.6f, true)]
    [InlineData("LetterV", -1.5f, 0, false)]
    [InlineData("LetterO", -1.5f, 0, false)]
    [InlineData("LetterO", 0, -0.8f, true)]
    public void ALetterThatFallsAgainstHimSlidesOff(string name, float aside, float before, bool strikes)
    {
        using var night = Night.In(GameScene.RooftopBar, seed: 4);
        night.Run(2.5);
        var letter = Scenes.FindAll<GivesWay>().First(stands => stands.Object.Name == name);
        var at = letter.Object.Position;
        night.Manager.transferPlayerPosition(at + new Vector3(aside, 0, before), Quaternion.Identity, true);
        night.Run(0.5);
        if (strikes)
        {
            night.LookAt(at + Vector3.UnitY * 4);
            Peer.Tap(Key.MouseRight);
            night.Run(0.3);
        }
        letter.Fall();
        var (eye, parts, hidden, said) = (CameraRigs.cameraTransform!, letter.Object.GetAllBelow<Collider>().ToArray(), 0f, "");
        for (int i = 0; i < 40 && letter.Exists(); i++)
        {
            night.Run(0.1);
            float away = parts.Where(static part => part.Exists() && part.IsRunning && !part.IsTrigger)
                .Select(part => Vector3.Distance(part.ClosestPoint(eye.Position), eye.Position)).DefaultIfEmpty(9).Min();
            if (away < 0.45f) hidden += 0.1f;
            said += $" {away:F1}";
        }
        Assert.True(hidden < 1.6f, $"For {hidden:F1} seconds: {said}");
    }
}
