using LastOrders.Content;

namespace LastOrders.Bench;

/// <summary>
/// What a stroke with a thing, taken up from the floor, does to calm patrons where they sit and stand: at counters, tables and walls. Trying on a
/// bare floor hides what is in the way there.
/// </summary>
internal static class AtHisPlace
{
    private static readonly float[] Sides = [180, 130, -130], Distances = [2.1f, 2.7f, 3.4f]; // degrees from where he looks, and units

    /// <param name="tells">What each stroke met on its way.</param>
    public static void Run(string venue, string[] names, bool tells)
    {
        Log.Lowest = LogLevel.Error;
        foreach (string name in names)
            foreach (double held in new[] { 0.06, 0.8 })
                foreach (float distance in Distances)
                {
                    List<float> cost = [];
                    for (int who = 0; who < 5; who++)
                        foreach (float side in Sides)
                        {
                            if (Strike(venue, name, held, who, side, distance) is not var (life, told)) continue;
                            cost.Add(life);
                            if (tells) Console.WriteLine($"    {side,5}: {life,5:0.0} {told}");
                        }
                    Console.WriteLine($"{(name == "" ? "fist" : name),-14}{(held < 0.1 ? "tap" : "swing"),-6}{distance}: "
                        + $"{cost.DefaultIfEmpty().Average(),5:0.0} ({string.Join(' ', cost.Order().Select(static life => $"{life:0}"))})");
                }
    }

    private static (float Life, string Told)? Strike(string venue, string name, double held, int who, float side, float distance)
    {
        using var night = Night.In(Enum.Parse<GameScene>(venue), seed: 3);
        night.Run(2.5);
        var patron = night.Manager.currentAliveEnemies.OrderBy(static one => one.realName).ElementAtOrDefault(who);
        if (patron is null) return null;
        var head = patron.getBodyByName("head")!.Object;
        var way = Vector3.Transform(patron.animator!.Object.Forward, Quaternion.CreateFromAxisAngle(Vector3.UnitY, float.DegreesToRadians(side)));
        var at = (head.Position + way * distance) with { Y = GameGlobeData.planeLevel };
        if (Physics.Line(at with { Y = head.Position.Y + 0.5f }, head.Position + way * 0.6f, out _, Layers.Mask(Layers.Scene, Layers.PropsLayer))
            || Physics.Line(at + Vector3.UnitY * 1.2f, at + Vector3.UnitY * 1.2f - way * 1.5f, out _, Layers.Mask(Layers.Scene))) return null;
        var hand = night.Manager.playerBip!.rightEntityGrabber!;
        if (name != "")
        {
            night.Manager.transferPlayerPosition(new(-1, 0, 0), Quaternion.Identity, true);
            night.Run(0.3);
            var eye = CameraRigs.cameraTransform!.Position;
            var thing = Catalogue.Named(name).Make(eye with { Y = 0.9f } + Vector3.UnitZ * 2.4f, Quaternion.CreateFromYawPitchRoll(who + side, 0, 0));
            night.Run(0.8);
            night.LookAt(thing.Get<GrabbableEntity>()!.GetClosestGrabPoint(hand.Object, PlayerHand.RightHand)?.Position ?? thing.Position);
            night.Run(0.2);
            night.Hold(0.1, Key.E);
            night.Run(1.2);
        }
        night.Manager.transferPlayerPosition(at, Yaw.Turn(Yaw.Of(-way)), true);
        night.Run(0.6);
        if (name != "" && hand.GetCurrentGrabbableEntity() is null) return null; // broken on whoever stands there
        night.LookAt(head.Position);
        night.Run(0.3);
        float before = patron.life;
        string told = patron.realName;
        if (hand.GetCurrentGrabbableEntity()?.objectController is { } club)
            club.collisionGameplayEvent += contact => told += $", {contact.OtherObject.Name} at {contact.RelativeVelocity.Length():0}";
        night.Hold(held, Key.MouseRight);
        night.Run(1.2);
        return (before - patron.life, told);
    }
}
