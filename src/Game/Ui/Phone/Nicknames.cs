namespace LastOrders;

/// <summary>For whoever hasn't said what he is called: nobody shall meet three Todds in one bar.</summary>
public static class Nicknames
{
    private static readonly string[] Manners =
    [
        "Dusty", "Salty", "Sleepy", "Rusty", "Lucky", "Grumpy", "Wobbly", "Foggy", "Thirsty", "Crispy",
        "Velvet", "Midnight", "Smoky", "Golden", "Rowdy", "Polite", "Sticky", "Humble", "Mighty", "Gentle",
        "Crooked", "Fancy", "Frosty", "Jolly", "Silent", "Spicy", "Stubborn", "Tipsy", "Windy", "Zesty",
        "Brave", "Clumsy", "Cosmic", "Dapper", "Electric", "Famous", "Hungry", "Loud", "Nimble", "Peppery",
    ];

    private static readonly string[] Beasts =
    [
        "Otter", "Badger", "Walrus", "Moose", "Heron", "Ferret", "Lobster", "Pigeon", "Beaver", "Goose",
        "Hedgehog", "Llama", "Magpie", "Marmot", "Mole", "Newt", "Ocelot", "Panda", "Pelican", "Penguin",
        "Pickle", "Possum", "Rabbit", "Raccoon", "Raven", "Rooster", "Salmon", "Seal", "Shrimp", "Sparrow",
        "Squid", "Stoat", "Tapir", "Toad", "Turnip", "Turtle", "Viking", "Weasel", "Wombat", "Yak",
    ];

    /// <summary>Another one than before.</summary>
    public static string New(string before = "")
    {
        string name;
        do name = $"{Pick(Manners)} {Pick(Beasts)}";
        while (name == before);
        return name;
    }

    /// <summary>Not from the world's chances: with the same seed everybody would be called the same.</summary>
    private static string Pick(string[] words) => words[System.Random.Shared.Next(words.Length)];
}
