namespace LastOrders;

/// <summary>Cream on the floor, writing on a wall, a bruised eye: everybody sees them come, and whoever comes later is told of them.</summary>
public sealed class MarkDeeds : PeerListener
{
    private const float Fading = 5;    // seconds before its end in which a mark isn't worth the telling
    private const float Patience = 15; // real seconds for somebody whose body isn't there yet
    private const float Widest = 3, Longest = 300; // units, seconds: nothing in a guest's hand leaves more

    public override void Met(Connection newcomer)
    {
        foreach (var mark in Decals.OnRoom) Tell(newcomer, mark, null);
        foreach (var (mark, on) in Decals.OnThings.ToArray()) Tell(newcomer, mark, on);
    }

    private const float AtOnce = 12, InASecond = 12;
    private static Allowance room;

    static MarkDeeds() => World.OnFresh(static () => room = default);

    /// <summary>Ketchup that is squeezed on and on would drown out everything else that friends have to say: what is too much nobody sees.</summary>
    public static bool HasRoom() => !Conduit.IsRunning || room.Take(Time.Now, AtOnce, InASecond);

    /// <summary>What only this peer has seen come: its last marks on things and people.</summary>
    public static void TellLast(int count)
    {
        if (!Conduit.IsRunning || count == 0) return;
        foreach (var (mark, on) in Decals.OnThings.TakeLast(count).ToArray()) Tell(null, mark, on);
    }

    /// <summary>On the room.</summary>
    public static void Tell(in Decal mark)
    {
        if (Conduit.IsRunning) Tell(null, mark, null);
    }

    /// <param name="newcomer">Null tells everybody.</param>
    private static void Tell(Connection? newcomer, in Decal mark, SceneObject? on)
    {
        var whole = on?.GetAbove<ConduitEntity>();
        if (mark.Seconds < Fading || on is not null && whole is null) return;
        var told = MarkLeft.Create();
        (told.on, told.ground, told.part, told.TargetConnection) = (whole, on?.Name, mark.Part, newcomer);
        (told.shape, told.point, told.normal, told.up) = ((int)mark.Shape, mark.Point, mark.Normal, mark.Up);
        (told.width, told.height, told.colour, told.opacity) = (mark.Size.X, mark.Size.Y, mark.Colour.AsVector3(), mark.Colour.W);
        told.seconds = mark.Seconds;
        told.Send();
    }

    public override void OnEvent(MarkLeft received)
    {
        if (!Enum.IsDefined((DecalShape)received.shape) || received.normal.LengthSquared() < 0.5f) return;
        if (!received.IsFromHost && !(received.width is >= 0 and <= Widest && received.height is >= 0 and <= Widest && received.seconds <= Longest)) return;
        var mark = new Decal((DecalShape)received.shape, received.point, received.normal, new(received.width, received.height),
            new(received.colour, received.opacity))
        {
            Up = received.up, Seconds = received.seconds, Part = received.part is "" ? null : received.part,
        };
        if (string.IsNullOrEmpty(received.ground)) Decals.Add(mark);
        else if (received.on.OrNull()?.Object is { } whole) Run(Leave(mark, whole, received.ground));
    }

    /// <summary>Where it is on the same thing or limb here, however that lies.</summary>
    private static IEnumerator<Wait> Leave(Decal mark, SceneObject whole, string name)
    {
        var person = whole.GetBelow<Bipedal>(inactive: true);
        if (person is { characterIsReady: false }) yield return ConduitUtils.Until(() => !person.Exists() || person.characterIsReady, Patience);
        if (!whole.Exists() || person is { characterIsReady: false }) yield break;
        var ground = person is null ? ZUPUtils.FindInChildren(whole, name) : person.animator?.Bone(name);
        if (ground is null || (person is null ? ground.Get<MeshView>() : person.animator!.View as View) is not { } view) yield break;
        Decals.Add(mark with
        {
            Point = ground.ToWorld(mark.Point),
            Normal = Vector3.Transform(mark.Normal, ground.Rotation),
            Up = Vector3.Transform(mark.Up, ground.Rotation),
        }, view);
    }
}
