namespace LastOrders.Bench;

/// <summary>Whether raised arms stop every blow, from wherever it begins and wherever the player looks.</summary>
internal static class Guards
{
    private static readonly string[] Blows =
        ["1a_off_punch_l_hook", "PunchCrossR", "PunchHookR", "Shove", "DoubleSmash", "HeadButt", "KickFrontR", "Haymaker", "FlyingPunchR"];

    /// <returns>False if one of them got through.</returns>
    public static bool Run(int nights)
    {
        int failed = 0;
        foreach (string blow in Blows)
        {
            Console.Write($"{blow,-22}");
            foreach (float from in new[] { 2.4f, 2.8f, 3.2f, 3.9f, 4.6f })
                foreach (float up in new[] { 0, -0.7f })
                {
                    int floored = Enumerable.Range(1, nights).Count(seed => Floors(blow, from, up, seed));
                    Console.Write($"{from,6}{(up < 0 ? "v" : " ")} {(floored == 0 ? "-" : floored)}");
                    failed += floored;
                }
            Console.WriteLine();
        }
        Console.WriteLine($"{failed} got through");
        return failed == 0;
    }

    private static bool Floors(string blow, float from, float up, int seed)
    {
        using var night = Night.In(GameScene.ModernBar, seed);
        night.Run(1);
        GameGlobeData.inputEnable = GameGlobeData.enableMovement = true;
        night.Manager.transferPlayerPosition(new Vector3(-2, 0, 0), Quaternion.Identity, true);
        night.Run(0.8);
        var opponent = Sparring.Face(night.Manager.getEnemyWithID(0)!, from);
        night.Run(0.2);
        var eye = CameraRigs.cameraTransform!;
        if (up != 0) night.LookAt(eye.Position + Vector3.Normalize(eye.Forward with { Y = 0 }) + Vector3.UnitY * up);
        Input.Press(Key.Space);
        Sparring.Strike(opponent, blow);
        night.Run(Movements.All[blow].ImpactSeconds + 0.5);
        return night.Manager.playerBip!.isFallDown;
    }
}
