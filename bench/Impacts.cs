using LastOrders.Content;

namespace LastOrders.Bench;

/// <summary>
/// What one sees of a blow: how the head snaps, how far the feet go after it, and whether falls end limp. First single strokes by keys,
/// then brawls.
/// </summary>
internal static class Impacts
{
    private static readonly (string Name, string? Thing, double Held, float From)[] strokes =
        [("jab", null, 0.02, 2.6f), ("swing", null, 1.2, 2.6f), ("bottle", "BeerBottle", 0.02, 2.6f), ("bat", "BaseballBat", 0.9, 3.4f)];

    private static readonly int[] patrons = [0, 1, 3];

    public static void Run(int nights)
    {
        Log.Lowest = LogLevel.Error;
        Console.WriteLine($"{"",-8}{"landed",8}{"N·s",6}{"fell",6}{"head u/s",10}  head, feet: units after 0.1, 0.3 and 0.6 s, and where they end");
        foreach (var (name, thing, held, from) in strokes)
        {
            var seen = Enumerable.Range(1, nights).Select(seed => Strike(thing, held, from, seed)).OfType<Seen>().ToArray();
            if (seen.Length == 0) continue;
            string Mean(Func<Seen, float[]> of) => string.Join(" ", Enumerable.Range(0, 4).Select(i => $"{seen.Average(s => of(s)[i]):0.00}"));
            Console.WriteLine($"{name,-8}{seen.Length + "/" + nights,8}{seen.Average(static s => s.Force),6:0}{seen.Count(static s => s.Fell),6}"
                + $"{seen.Average(static s => s.Speed),10:0.0}  {Mean(static s => s.Head)}   {Mean(static s => s.Feet)}");
        }
        Brawl(nights);
    }

    private sealed record Seen(float Force, bool Fell, float Speed, float[] Head, float[] Feet);

    private static Seen? Strike(string? thing, double held, float distance, int seed)
    {
        using var night = Night.In(GameScene.ModernBar, seed);
        night.Run(2.5);
        var patron = night.Manager.getEnemyWithID(patrons[seed % patrons.Length])!;
        foreach (var other in night.Manager.currentAliveEnemies.ToArray())
            if (other != patron) other.Object.Root.DestroyNow();
        var middle = night.Manager.boundFightArea!;
        night.Manager.transferPlayerPosition(middle.Position with { Y = GameGlobeData.planeLevel }, Quaternion.CreateFromYawPitchRoll(MathF.PI, 0, 0), true);
        night.Run(0.3);
        var hand = night.Manager.playerBip!.rightEntityGrabber!;
        if (thing is not null)
        {
            hand.StartGrab(Catalogue.Named(thing).Make(hand.Object.Position, hand.Object.Rotation).Get<GrabbableEntity>()!);
            night.Run(1.2);
        }
        Sparring.Face(patron, distance);
        night.Run(0.3);
        HitFeedback? landed = null;
        hand.handPoint!.Landed += (_, blow) => landed ??= blow;
        var head = patron.getBodyByName("head")!;
        bool isSwing = held > 0.1;
        night.LookAt(isSwing ? head.Object.Position + Vector3.UnitY * 6 : head.Object.Position); // the jab on the press goes over him
        Input.Press(Key.MouseRight);
        if (isSwing)
        {
            night.Run(held);
            Sparring.Face(patron, distance);
            night.LookAt(head.Object.Position);
            night.Run(0.2); // or the turn of the view would choose the side
            landed = null;
        }
        Input.Release(Key.MouseRight);
        for (int i = 0; i < 50 && landed is null; i++) night.World.RunFrames();
        if (landed is null || landed.isBlocked) return null;

        Vector3[] Stand() => [head.Object.Position, patron.controller!.lFoot.getWorldBottomPosition(), patron.controller.rFoot.getWorldBottomPosition()];
        var (from, after) = (Stand(), new List<Vector3[]>());
        bool fell = false;
        float speed = 0;
        float began = Time.Now;
        for (int i = 1; i <= 90; i++)
        {
            while (Time.Now < began + i * World.StepSeconds - 0.001f) night.World.Advance(World.StepSeconds / 4); // the picture may be held meanwhile
            fell |= patron.isFallDown;
            if (i <= 6) speed = MathF.Max(speed, head.body!.Velocity.Length());
            if (i is 5 or 15 or 30 or 90) after.Add(Stand());
        }
        float Way(Vector3[] to, int part) => ((to[part] - from[part]) with { Y = 0 }).Length();
        return new(landed.force.Length(), fell, speed, [.. after.Select(to => Way(to, 0))], [.. after.Select(to => (Way(to, 1) + Way(to, 2)) / 2)]);
    }

    /// <summary>Counts what spoils the look: lying with a foot in the air, up too soon, hands that jump, limbs that whip home.</summary>
    private static void Brawl(int nights)
    {
        const float seconds = 60, frame = 1f / World.FramesPerSecond, enough = 0.3f;
        int falls = 0, beetles = 0, rises = 0, early = 0, jumps = 0, whips = 0, steps = 0, near = 0, inFace = 0;
        List<float> lying = [];
        var sunken = new Sunken();
        for (int seed = 11; seed < 11 + nights; seed++)
        {
            using var night = Night.In(GameScene.ModernBar, seed);
            GameGlobeData.SetGodModeOn(true);
            Scenes.KeepAcrossScenes(new SceneObject("stranger", new Rehearsal()));
            var fell = new Dictionary<EnemyBip, (float At, float InAir)>();
            var hands = new Dictionary<(EnemyBip, string), Vector3>();
            var back = new Dictionary<EnemyBip, float>();
            for (float t = 0; t < seconds && GameManager.instance.Exists() && night.State != GameState.GameEnd; t += frame)
            {
                night.World.RunFrames();
                if (!GameManager.instance.Exists()) break;
                var eye = CameraRigs.cameraTransform!.Position;
                int close = 0;
                steps++;
                foreach (var he in night.Manager.currentSceneEnemies.ToArray())
                {
                    if (!he.Exists() || he.animator is not { Object.IsActive: true, View.Enabled: true }) continue;
                    foreach (string bone in new[] { "lHand", "rHand" })
                    {
                        var at = he.animator.Bone(bone).Position;
                        if (hands.TryGetValue((he, bone), out var was) && Vector3.Distance(at, was) > 1 && Camera.AnySees(he.animator.View.Bounds)) jumps++;
                        hands[(he, bone)] = at;
                    }
                    if (!he.Object.IsActive || !he.isPuppetActive || he.marionette is not { IsSetUp: true } || he.character is null) continue;
                    float away = Vector3.Distance(he.getBodyByName("head")!.Object.Position, eye); // crawlers don't count
                    if (away < 3.4f && !he.isFallDown) close++;
                    if (away < 1.3f && !he.isFallDown) inFace++;

                    bool isLimp = he.marionette.PinWeight == 0;
                    if (isLimp) back[he] = t;
                    else if (he.isFallDown && he.marionette.Muscles.Any(static m => m.Body.Velocity.Length() > 8) && back.Remove(he)) whips++;

                    if (he.isFallDown && isLimp && (fell.ContainsKey(he) || he.getCurrentStateID() == (int)BipedalActions.fall_down))
                    {
                        var (at, up) = fell.GetValueOrDefault(he, (t, 0));
                        float lies = MathF.Max(he.GetRootPosition().Y, he.getBodyByName("head")!.Object.Position.Y);
                        fell[he] = (at, lies < 1.6f && (IsInAir(he, 'l') || IsInAir(he, 'r')) ? up + frame : up);
                        if (t - at > 1.3f && steps % 10 == 0) sunken.Look(he);
                    }
                    else if (he.getCurrentStateID() != (int)BipedalActions.fall_down && fell.Remove(he, out var fall))
                    {
                        falls++;
                        if (fall.InAir > enough) beetles++;
                        if (!he.isFallDown || he.isDead) continue;
                        rises++;
                        lying.Add(t - fall.At);
                        if (t - fall.At < 1.49f) early++;
                    }
                }
                if (close > 1) near++;
            }
        }
        Console.WriteLine($"brawls: {falls} falls, {beetles} with a foot in the air for over {enough} s; {rises} rose, {early} before 1.5 s (least "
            + $"{lying.DefaultIfEmpty().Min():0.00}); "
            + $"{jumps} jumps of a hand, {whips} who rose with a limb above 8 u/s; two or more within 3.4 in {near * 100 / Math.Max(1, steps)} % of the "
            + $"time, somebody within 1.3 for {inFace * frame:0.0} s of {steps * frame:0}");
        Console.WriteLine($"sunk in: {sunken}");
    }

    /// <summary>The foot is up there, and neither it nor the shin lies on anything.</summary>
    private static bool IsInAir(EnemyBip he, char side)
    {
        var (shin, foot) = (he.getBodyByName(side + "LowerLeg")!, he.getBodyByName(side + "Foot")!);
        return foot.Object.Position.Y > 1.4f && shin.contactPoints.Count == 0 && foot.contactPoints.Count == 0;
    }
}
