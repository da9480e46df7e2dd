namespace LastOrders;

/// <summary>The one way to leave a mark: holes, paint, ink and bruises, on whatever was met. Things and people take it along.</summary>
public static class Paint
{
    private const float BruiseSize = 0.42f, BruiseSeconds = 180, Sore = 8;    // life that a blow costs, from which one sees it

    public static readonly Vector4 BruiseColour = new(0.10f, 0.012f, 0.06f, 0.55f);

    /// <summary>Where a face was struck.</summary>
    public static void Bruise(Blow blow)
    {
        if (blow.Damage < Sore || blow.Segment is not { partType: BodyPartType.Head } head || head.Get<Collider>() is not { } skull) return;
        var outward = blow.At - skull.Bounds.Center;
        if (outward.LengthSquared() < 1e-6f) return;
        On(skull, new Decal(DecalShape.Bruise, blow.At, outward, new Vector2(BruiseSize), BruiseColour) { Seconds = BruiseSeconds, Part = "face" });
    }

    /// <returns>False when there is nothing to see there.</returns>
    public static bool On(Collider met, in Decal mark)
    {
        if ((met.Object.Get<CWRigidBody>()?.ownerBipedal ?? met.Object.Get<DisabledCharacterCollision>()?.bip).OrNull() is { } person)
            return person.animator.OrNull() is { } body && Decals.Add(mark, body.View);
        if ((met.Body?.Object ?? met.Object.GetAbove<objectController>()?.Object) is not { } thing)
        {
            Decals.Add(mark);
            return true;
        }
        bool isSeen = false;
        foreach (var view in thing.GetAllBelow<MeshView>()) isSeen |= Decals.Add(mark, view);
        return isSeen;
    }

    public static bool On(in RayHit hit, DecalShape shape, float size, Vector4 colour, float seconds) =>
        On(hit.Collider, new Decal(shape, hit.Point, hit.Normal, new Vector2(size), colour) { Seconds = seconds });
}
