using System.Diagnostics;
using LastOrders.Content;

namespace LastOrders.Bench;

/// <summary>What ropes and cloth cost, moving and at rest, as a share of a step of the test room with six people.</summary>
internal static class Ropes
{
    private const int Blocks = 12, StepsInBlock = 40;

    public static bool Run()
    {
        using var night = Night.In(GameScene.DebugItems);
        night.Run(8);
        bool isCheap = true;

        void Weigh(string what, double most, int copies, Func<int, SceneObject> make, Action<SceneObject, float>? stir = null)
        {
            SceneObject[] all = [.. Enumerable.Range(0, copies).Select(i => Scenes.Add(make(i)))];
            night.Run(stir is null ? 12 : 1);       // until it hangs still
            double share = ShareOf(night, all, stir) / copies;
            foreach (var thing in all) thing.DestroyNow();
            isCheap &= share < most;
            Console.WriteLine($"{what,-36}{share,8:P2} of a step, may be {most:P0}");
        }

        Weigh("ten ropes, swinging", 0.1, 4, TenRopes,
            static (ropes, time) => ropes.Position = new Vector3(MathF.Sin(time * 5), MathF.Sin(time * 3), MathF.Cos(time * 5)));
        Weigh("ten ropes, hanging still", 0.01, 10, TenRopes);
        Weigh("a curtain somebody walks through", 0.2, 2, CurtainWithWalker,
            static (curtain, time) => curtain.Child("walker")!.LocalPosition = new Vector3(0.4f, -4, MathF.Sin(time * 2) * 2));
        Weigh("a curtain, hanging still", 0.01, 10, static i => Hangings.Curtain(new(i * 7, 30, 0), 6, 7));
        Weigh("a whip that cracks in the hand", 0.1, 1, static _ => Catalogue.Named("Whip").Build(), Crack);
        Weigh("a gown and hair that swing", 0.12, 1, static _ => Dancer(), static (dancer, time) => dancer.Rotation = Yaw.Turn(MathF.Sin(time * 4)));
        return isCheap;
    }

    /// <summary>Before the player's eyes: what nobody sees doesn't swing.</summary>
    private static SceneObject Dancer()
    {
        var (eye, dancer) = (CameraRigs.cameraTransform!, Figure.Build<PracticeFigure>("Ruby").Object.Root);
        dancer.SetPose((eye.Position + eye.Forward * 5) with { Y = 0 }, Quaternion.Identity);
        return dancer;
    }

    private static void Crack(SceneObject whip, float time)
    {
        var hand = PlayerBip.Local!.rightEntityGrabber!;
        if (hand.GetCurrentGrabbableEntity() is null) hand.StartGrab(whip.Get<GrabbableEntity>()!);
        if (time % 0.9f < 0.1f) Input.Press(Key.MouseRight);
        else Input.Release(Key.MouseRight);
    }

    /// <summary>The same steps with and without them, in turns, so that other work on the machine meets both alike.</summary>
    private static double ShareOf(Night night, SceneObject[] things, Action<SceneObject, float>? stir)
    {
        List<double> with = [], without = [];
        Component[] parts = [.. things.SelectMany(static t => t.GetAllBelow<Component>()).Where(static c => c is SoftBody or VerletChain)];
        for (int block = 0; block < Blocks; block++)
        {
            bool runs = block % 2 == 0;
            foreach (var part in parts) part.Enabled = runs;
            for (int step = 0; step < StepsInBlock; step++)
            {
                foreach (var thing in things) stir?.Invoke(thing, Time.Now);
                long start = Stopwatch.GetTimestamp();
                night.Run(World.StepSeconds);
                (runs ? with : without).Add(Stopwatch.GetElapsedTime(start).TotalMicroseconds);
            }
        }
        with.Sort();
        without.Sort();
        return with[with.Count / 2] / without[without.Count / 2] - 1;
    }

    private static SceneObject TenRopes(int row)
    {
        var all = new SceneObject("ropes") { LocalPosition = new(0, 30, row * 4) };
        for (int i = 0; i < 10; i++)
        {
            var hook = all.Add(new SceneObject("hook") { LocalPosition = new(i, 0, 0) });
            all.Add(new SceneObject("rope", new Rope { from = new Pin(hook), Length = 5, points = 11, layers = Hangings.Loose }));
        }
        return all;
    }

    private static SceneObject CurtainWithWalker(int i)
    {
        var curtain = Hangings.Curtain(new(i * 7, 30, 0), 6, 7);
        curtain.Add(new SceneObject("walker", new CapsuleCollider { Radius = 0.7f, Height = 5.5f }, new RigidBody { IsKinematic = true })
        {
            Layer = Layers.EnemyRole,
        });
        return curtain;
    }
}
