namespace LastOrders;

/// <summary>Things taken out of shelves and drawers pass the scenery that they were in.</summary>
public sealed partial class EntityGrabber
{
    private void IgnoreCollisionWithScenarioBehaviour(GrabbableEntity entity)
    {
        if (entity.itemGrabData is not { ignoreCollisionWithScene: true } data || GameManager.instance.OrNull() is not { } host) return;
        if (entity.GetClosestGrabPoint(Object, playerHand) is not { } center) return;
        List<Collider> scenery = [];
        Physics.OverlapSphere(center.Position, data.ignoreSceneRadius, scenery, Layers.Mask(Layers.Scene));
        IgnoreCollisionBetweenColliders(scenery, entity.colliders, true, data.ignoreGrabbableTriggers);
        host.Run(data.ignoreUntilClose
            ? IgnoreCollisionWhileClose(scenery, entity.colliders, data.ignoreSceneRadius, data.ignoreGrabbableTriggers)
            : ZUPUtils.MethodAfter(() => IgnoreCollisionBetweenColliders(scenery, entity.colliders, false, data.ignoreGrabbableTriggers),
                Wait.Seconds(data.ignoreSceneDuration)));
    }

    private static void IgnoreCollisionBetweenColliders(IReadOnlyList<Collider> scenery, Collider[] thing, bool value, bool ignoreTriggers)
    {
        foreach (var (a, b) in Pairs(scenery, thing, ignoreTriggers)) Physics.Ignore(a, b, value);
    }

    /// <summary>Until no part of the scenery touches the thing's surroundings any more.</summary>
    private static IEnumerator<Wait> IgnoreCollisionWhileClose(IReadOnlyList<Collider> scenery, Collider[] thing, float bonusDistance, bool ignoreTriggers)
    {
        var margin = new Vector3(bonusDistance / 2);
        bool IsClose((Collider Scenery, Collider Thing) pair) =>
            new Bounds(pair.Thing.Bounds.Min - margin, pair.Thing.Bounds.Max + margin).Overlaps(pair.Scenery.Bounds);

        while (Pairs(scenery, thing, ignoreTriggers).Any(IsClose)) yield return Wait.Frame;
        yield return Wait.Frame;
        IgnoreCollisionBetweenColliders(scenery, thing, false, true);
    }

    private static IEnumerable<(Collider Scenery, Collider Thing)> Pairs(IReadOnlyList<Collider> scenery, Collider[] thing, bool ignoreTriggers)
    {
        foreach (var a in scenery)
            foreach (var b in thing)
                if (a.Exists() && b.Exists() && !(ignoreTriggers && b.IsTrigger)) yield return (a, b);
    }
}
