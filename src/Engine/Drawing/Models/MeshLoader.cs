namespace LastOrders.Engine;

/// <summary>
/// Fetches meshes when somebody asks for them, one after the other and beside the picture, and lets go of them again. Kept for whoever
/// builds a place with heavy pieces that most nights nobody sees: so far there is none.
/// </summary>
public sealed class MeshLoader : Component
{
    private static int loading;

    /// <summary>What each of them shows: a part of a file, such as the "lid" of "things/Piano.glb".</summary>
    public (View By, string File, string Part)[] pieces = [];

    /// <summary>Of all loaders together: a loading screen stays as long as something is on its way.</summary>
    public static bool IsAnyLoading => loading > 0;

    public IEnumerator<Wait> LoadAssets()
    {
        foreach (var (view, file, part) in pieces)
        {
            Interlocked.Increment(ref loading);
            var read = Task.Run(() =>
            {
                try { return Model.Load(file).Find(part)?.Mesh; }
                finally { Interlocked.Decrement(ref loading); }
            });
            yield return Wait.Until(() => read.IsCompleted);
            if (view.Exists()) view.Mesh = read.Result;
        }
    }

    /// <summary>Their files are forgotten with the place.</summary>
    public void UnloadMesh()
    {
        foreach (var (view, _, _) in pieces) view.Mesh = null;
    }
}
