namespace LastOrders.Bench;

/// <summary>What ten thousand objects cost that have nothing to do but to be asked.</summary>
internal static class Idlers
{
    public static void Run(int count)
    {
        using var world = new World();
        Scenes.Register(new SceneEntry(0, "room", static _ => { }));
        Scenes.Load("room");
        for (int i = 0; i < count; i++) Scenes.Add(new SceneObject("idler", new Idler()));
        world.RunFrames(100);
        long allocated = GC.GetAllocatedBytesForCurrentThread();
        double before = CpuWatch.Milliseconds;
        world.RunFrames(720);
        Console.WriteLine($"{count} idle objects: {(CpuWatch.Milliseconds - before) / 720:0.000} ms a frame, "
            + $"{(GC.GetAllocatedBytesForCurrentThread() - allocated) / 720} bytes");
    }

    private sealed class Idler : Component
    {
        private int frames;

        protected override void OnFrame() => frames++;
    }
}
