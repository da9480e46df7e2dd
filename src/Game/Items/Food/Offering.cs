namespace LastOrders;

/// <summary>A hot dog, a cigar, a glass: held to somebody's mouth it is offered. Swung in earnest, it is a club like any other.</summary>
public static class Offering
{
    private const float Lips = 1.1f; // units from his mouth: chin, nose and neck are met first

    public static bool IsOffered(GrabbableEntity? thing, Contact contact) =>
        thing is { itemGrabData.belongs: ItemPlace.Mouth or ItemPlace.Drunk } && thing.GetCurrentEntityGrabber()?.GetHandPoint() is { Swings: false }
        && Blow.SegmentOf(contact.Other)?.ownerBipedal is { } patron && MouthOf(patron) is { } mouth
        && Vector3.Distance(mouth.ClosestPoint(contact.Point), contact.Point) < Lips;

    private static SphereCollider? MouthOf(Bipedal patron)
    {
        patron.ValidateMouthPoint();
        return patron.mouthCollider.OrNull();
    }
}
