namespace LastOrders.Content;

/// <summary>Parts of something larger that hands press or turn, and leave where they are.</summary>
internal static class Buttons
{
    private const float Finger = 0.9f; // units: whoever reaches nearer does so with one finger

    /// <param name="radius">Of what eyes and fingers meet.</param>
    public static T Press<T>(SceneObject part, T button, float radius = 0.06f) where T : PushButton
    {
        part.Add(new SphereCollider { Radius = radius, IsTrigger = true });
        part.Add(new SphereCollider { Radius = radius });
        part.Add(Grip(part, GrabbableEntity.Fixture.Pressed));
        part.Add(new SceneObject("finger", new SphereCollider { Radius = Finger, IsTrigger = true }, new HandGestureArea { handGesture = HandGestures.Point }));
        return part.Add(button);
    }

    public static GrabbableEntity Grip(SceneObject part, GrabbableEntity.Fixture fixture)
    {
        GrabPoints.AddTo(part);
        return new GrabbableEntity { fixture = fixture, itemGrabData = new ItemGrabData { use = ItemUse.Turn, alwaysKinematic = true, snapRotation = false } };
    }
}
