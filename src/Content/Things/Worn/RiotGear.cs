namespace LastOrders.Content;

/// <summary>Takes three blows that would have floored him who wears it.</summary>
public static class RiotGear
{
    public static readonly Template Helmet = new Thing("RiotHelmet", 0.8f, Stuff.Plastic)
    {
        Use = ItemUse.Touch, Belongs = ItemPlace.Crown, Punch = 2,
        Parts = static it =>
        [
            new HelmetProp { wearSound = Stuff.Plastic.Knocks[0], hitPoints = 3, cracks = it.Child("part.cracks"), cracksSound = Sounds.GlassClinks[0] },
        ],
    };
}
