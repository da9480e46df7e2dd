namespace LastOrders;

/// <summary>Somebody and a thing that are inside one another: they pass through each other, and meet again as soon as they are apart.</summary>
public static class Parting
{
    public static void LetPass(Bipedal who, Collider[] solid, bool passes)
    {
        who.IgnoreCollisionWithColliders(solid, passes);
        if (who.disabledCharacterColliderObject.OrNull()?.Get<Collider>() is not { } standIn) return;
        foreach (var part in solid) Physics.Ignore(standIn, part, passes);
    }

    /// <param name="stays">He has got into it again: then they go on passing.</param>
    public static IEnumerator<Wait> MeetAgain(Bipedal who, Collider[] solid, Func<bool>? stays = null)
    {
        const float least = 0.5f, most = 4, apart = 1.5f; // seconds, seconds, units
        float began = Time.Now;
        while (Time.Now < began + least || (Time.Now < began + most && IsInside())) yield return Wait.Frame;
        if (who.Exists() && stays?.Invoke() != true) LetPass(who, solid, false);

        bool IsInside() => who.Exists() && Array.Exists(solid, part => Vector3.Distance(part.Bounds.Center, who.GetRootPosition()) < apart);
    }
}
