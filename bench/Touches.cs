using LastOrders.Content;

namespace LastOrders.Bench;

/// <summary>How many calm patrons of each place lay a hand on something within a minute, how near it lies, and how fast it gets there.</summary>
internal static class Touches
{
    private const float Minute = 60, Frame = 1f / World.FramesPerSecond, Window = 0.08f; // seconds: who isn't near is moved in every third frame

    /// <param name="brawls">Minutes of it, instead of a calm one.</param>
    public static void Run(string only, int brawls = 0)
    {
        Log.Lowest = LogLevel.Error;
        foreach (var place in Venues.All.Where(venue => venue.Patrons.Length > 0 && venue.Scene.ToString().Contains(only)).Select(static venue => venue.Scene))
        {
            using var night = Night.In(place, seed: 3);
            var touching = new Dictionary<string, (Vector3 Hand, float Off)>();
            var hands = new Dictionary<(EnemyBip, string), List<(Vector3 At, float Since)>>();
            var fastest = (Speed: 0f, Whose: "nobody");
            if (brawls > 0)
            {
                GameGlobeData.SetGodModeOn(true);
                Scenes.KeepAcrossScenes(new SceneObject("rehearsal", new Rehearsal { alertness = 0 }));
            }
            for (float t = 0; t < Minute * Math.Max(1, brawls); t += Frame)
            {
                night.World.RunFrames();
                foreach (var he in night.Manager.currentSceneEnemies)
                {
                    if (!he.Exists() || he.touching.Where is not { } goal || he.animator is not { } animator)
                    {
                        hands.Remove((he, "lHand"));
                        hands.Remove((he, "rHand")); // what he does without touching anything is his movement's business
                        continue;
                    }
                    var now = animator.Bone(goal.Bone).Position;
                    var path = hands.TryGetValue((he, goal.Bone), out var known) ? known : hands[(he, goal.Bone)] = [];
                    if (path.Count > 0 && path[^1].At == now) continue; // out of sight a pose is held for a while, and nobody sees the next one come
                    path.Add((now, t));
                    if (path.Count > 1 && t - path[0].Since >= Window)
                    {
                        float speed = Vector3.Distance(now, path[0].At) / (t - path[0].Since);
                        if (speed > fastest.Speed) fastest = (speed, he.GetRealName());
                        path.RemoveAt(0);
                    }
                    touching[he.GetRealName() + (he.touching.State == HandTouchState.touch ? "" : " (" + he.touching.State + ")")] =
                        (goal.Wrist, Vector3.Distance(goal.Wrist, animator.Bone(goal.Bone).Position));
                }
            }
            Console.WriteLine($"{place,-14}{touching.Count} touch something, no hand above {fastest.Speed:0.0} u/s ({fastest.Whose}): "
                + $"{string.Join("; ", touching.Select(static one => $"{one.Key} {one.Value.Off:0.00} off at {one.Value.Hand:0.0}"))}");
        }
    }
}
