namespace LastOrders.Bench;

/// <summary>What saves from which blow: raised arms from all, wherever one begins and wherever the player looks; legs, if they are quick.</summary>
internal static class Guards
{
    private static readonly string[] Blows =
        ["1a_off_punch_l_hook", "PunchCrossR", "PunchJabL", "PunchUppercutR", "PunchHookR", "Shove", "BackhandR", "DoubleSmash", "HeadButt", "KickFrontR",
            "Haymaker", "FlyingPunchR"];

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
                    int floored = Enumerable.Range(1, nights).Count(seed => Floors(blow, from, up, seed, Key.Space, before: 9));
                    Console.Write($"{from,6}{(up < 0 ? "v" : " ")} {(floored == 0 ? "-" : floored)}");
                    failed += floored;
                }
            Console.WriteLine();
        }
        Console.WriteLine($"{failed} got through");
        return failed == 0;
    }

    /// <summary>How many of so many get through to somebody who steps aside, ducks or steps back 0.25, 0.35, 0.6 s before he would be met.</summary>
    public static void RunEscapes(int nights)
    {
        Console.WriteLine($"{"",-22}{string.Concat(new[] { "left", "right", "duck", "back" }.Select(static way => $"{way,-15}"))}");
        foreach (string blow in Blows)
        {
            Console.Write($"{blow,-22}");
            foreach (var key in new[] { Key.A, Key.D, Key.LeftControl, Key.S })
            {
                foreach (float before in new[] { 0.25f, 0.35f, 0.6f })
                {
                    int floored = Enumerable.Range(1, nights).Sum(seed => (blow is "Haymaker" or "FlyingPunchR"
                        ? new[] { 4.3f, 5.5f } : new[] { 2.6f, 3.4f }).Count(from => Floors(blow, from, 0, seed, key, before)));
                    Console.Write($"{floored,-4}");
                }
                Console.Write("   ");
            }
            Console.WriteLine();
        }
    }

    /// <param name="before">Seconds before he would be met in which he presses the key.</param>
    private static bool Floors(string blow, float from, float up, int seed, Key key, float before)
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
        float comes = Movements.All[blow].ImpactSeconds, waits = Math.Max(0, comes - before);
        if (waits == 0) Input.Press(key);
        Sparring.Strike(opponent, blow);
        night.Run(waits);
        Input.Press(key);
        for (float left = comes - waits + 0.5f; left > 0; left -= 0.1f)
        {
            if (key != Key.Space) night.LookAt(opponent.headTransform!.Position); // one keeps an eye on him
            night.Run(0.1);
        }
        return night.Manager.playerBip!.isFallDown;
    }
}
