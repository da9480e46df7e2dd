namespace LastOrders;

/// <summary>Those whom water or air has lifted off their feet: limp until they are out of it, and no longer.</summary>
internal sealed class Adrift
{
    private readonly Dictionary<EnemyBip, float> since = [];

    public static EnemyBip? OwnerOf(RigidBody body) => body.Get<CWRigidBody>()?.ownerBipedal as EnemyBip;

    public void Take(RigidBody? body)
    {
        if (body is null || OwnerOf(body) is not { characterIsReady: true, isNetworked: false } who || !since.TryAdd(who, Time.Now)) return;
        who.startFallDown("Idle", true, BipedalActions.fall_down);
        who.isKeepFalldown = true;
    }

    /// <param name="inside">What still is: he is free when nothing of him is left there.</param>
    public void LetGo(RigidBody body, List<RigidBody> inside)
    {
        if (OwnerOf(body) is { } who && !inside.Exists(b => b.Exists() && OwnerOf(b) == who) && since.Remove(who)) who.isKeepFalldown = false;
    }

    /// <summary>Nobody is kept down by something that isn't there any more.</summary>
    public void LetGoOfAll()
    {
        foreach (var who in since.Keys) if (who.Exists()) who.isKeepFalldown = false;
        since.Clear();
    }

    /// <summary>Seconds that somebody has been in it; 0 for things.</summary>
    public float TimeOf(RigidBody body) => OwnerOf(body) is { } who && since.TryGetValue(who, out float start) ? Time.Now - start : 0;
}
