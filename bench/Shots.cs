using System.Diagnostics;
using LastOrders.Content;

namespace LastOrders.Bench;

/// <summary>What flying pellets, nails, paint and their marks cost, and whether all of it goes away again.</summary>
internal static class Shots
{
    private const int Seconds = 10, FramesPerSecond = 60;
    private const double Most = 1.5;    // times the quiet bar

    public static bool Run(int count)
    {
        using var night = Night.In(GameScene.ModernBar);
        night.Run(5);
        CameraRigs.SetCameraTfm(new(0, 0, -4), Quaternion.Identity);
        night.Run(1);
        double before = Median(night, static () => { });
        var hand = night.Manager.playerBip!.rightEntityGrabber!;
        Template[] kinds = [Guns.PaintballGun, Guns.AirsoftGun, Guns.NailGun, Guns.Shotgun];
        int fired = 0, frames = 0;
        GunController? gun = null;
        double during = Median(night, () =>
        {
            if (++frames % (Seconds * FramesPerSecond / count) != 0) return;
            gun?.Object.Destroy();
            gun = kinds[fired++ % kinds.Length].Make(hand.Object.Position + Vector3.UnitY * 2, Yaw.Turn(fired * 0.7f)).Get<GunController>();
            gun!.OnTryFire(sendNetworkMessage: false);
        });
        night.Run(Seconds);
        double after = Median(night, static () => { });
        Console.WriteLine($"{fired} shots in {Seconds} s: {before:0.00} ms a frame before, {during:0.00} meanwhile, {after:0.00} ten seconds later");
        return during < Most * before;
    }

    private static double Median(Night night, Action each)
    {
        var frames = new double[Seconds * FramesPerSecond];
        for (int i = 0; i < frames.Length; i++)
        {
            each();
            long start = Stopwatch.GetTimestamp();
            night.Run(1.0 / FramesPerSecond);
            frames[i] = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
        }
        Array.Sort(frames);
        return frames[frames.Length / 2];
    }
}
