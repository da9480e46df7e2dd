namespace LastOrders.Content;

public static partial class Toys
{
    /// <summary>He looks down at himself, and forgets what he wanted.</summary>
    private static readonly LifebuoyReactionData InTheRing = new()
    {
        name = "Lifebuoy", AnimationName = "LoopBlind", AnimationDuration = 10, canOverrideItself = false, combatOnEnd = false,
        hitSound = Sounds.SoftThuds,
    };

    /// <summary>Over the head and down to the elbows. For ten seconds he goes wherever somebody pulls him.</summary>
    public static readonly Template Lifebuoy = new Thing("Lifebuoy", 1.2f, Stuff.Soft)
    {
        Use = ItemUse.Touch, Punch = 3, Hurt = 6, Grip = 50,
        Parts = static it =>
        {
            it.Add(new SceneObject("mouth", new SphereCollider { Radius = 0.5f, IsTrigger = true }) { LocalPosition = it.Child("marker.wear")!.LocalPosition });
            return [new Lifebuoy { reaction = InTheRing }];
        },
    };
}
