namespace LastOrders;

/// <summary>
/// What holds in one venue and not in the next. Its place says so; bodies and managers ask here and never for the venue's name.
/// </summary>
public sealed class VenueRules
{
    private static readonly VenueRules usual = new();

    /// <summary>Those of the venue that is played.</summary>
    public static VenueRules Here => GameManager.instance.OrNull()?.rules ?? usual;

    /// <summary>Seconds from one blow at a player to the next, about: the farther along the street, the fewer.</summary>
    public float breath = 4;

    /// <summary>Blows that a beginner's helmet takes for him: where a night is long, more.</summary>
    public int mercies = 2;

    /// <summary>Whoever has crawled to the door doesn't get up there: he crawls on until he is gone.</summary>
    public bool crawlsAllTheWay;

    /// <summary>Who comes and who goes takes the lift; while it is shut, nobody does.</summary>
    public bool usesLift;

    /// <summary>How the car gets here that fetches the beaten, from its place round the corner.</summary>
    public Action<SceneObject> carComes = static _ => { };

    /// <summary>How fast one walks here: where ways are long, faster.</summary>
    public float pace = 1;

    /// <summary>Units that one sees. Within four walls nothing farther away has to be looked at.</summary>
    public float sight = 400;

    /// <summary>Where the camera outside looks first, before it turns to the player.</summary>
    public Quaternion? firstSight;

    /// <summary>Too long to be seen from one end: whoever sees himself from outside is followed.</summary>
    public bool cameraFollows;

    /// <summary>Where there is nothing below: bodies fall, and nobody is lifted back onto the floor.</summary>
    public Func<Vector3, bool> isDrop = static _ => false;
}
