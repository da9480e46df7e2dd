namespace LastOrders;

/// <summary>
/// The glass in a patron's hand: there as long as he idles with one, and on the floor as soon as he is disturbed. Who is called to a fight
/// puts it down first, if there is a table; some keep it, and then it comes flying.
/// </summary>
public sealed class HeldDrink : Component
{
    /// <summary>The middle of the fist, from the wrist.</summary>
    private static readonly Vector3 Fist = new(0, 0.27f, -0.03f);

    public required Template drink;
    public required Animator animator;
    public required EnemyBip whose;

    public const string Throwing = "ThrowR";

    /// <summary>Whoever polishes a glass has emptied it first.</summary>
    public bool isEmpty;

    private const float Speed = 17; // units a second

    private SceneObject? glass, picture; // in his hand now; and what it looks like, while he holds none
    private (Vector3 Place, Quaternion Turn) left, right;
    private bool isLost;
    private Vector3 lastPlace, velocity;

    protected override void OnStart() => picture ??= MakePicture();

    protected override void OnLateFrame()
    {
        string side = whose.isNetworked && IsYetToThrow ? "r" : Movements.All.Find(animator.State)?.Glass ?? "";
        if (side == "" && glass is not null && !MeansToThrow())
        {
            if (whose.State == EnemyState.Coming) Leave();
            else if (whose is { State: EnemyState.Combat, IsInControl: true } && FindTable() is { } table)
                GameManager.instance!.Run(PutDown(table));
            else Drop(velocity);
        }
        else if (side != "" && glass is null) Take(animator.Bone(side + "Hand"), side == "l" ? left : right);
        if (glass is null) return;
        velocity = (glass.Position - lastPlace) / MathF.Max(Time.Delta, 0.001f);
        lastPlace = glass.Position;
    }

    /// <summary>The player whom he is about to throw it at.</summary>
    public PlayerBip? Mark { get; private set; }

    /// <summary>What he does in place of that, once his glass or phone is gone: only at a counter, on a stool, does somebody get another one.</summary>
    public string Without(string clip) => isLost && !isEmpty && Movements.All.Find(clip) is { Glass: not "", Seat: var seat }
        ? seat switch { "chair" => "SitChair", "stool" => clip, _ => clip.StartsWith("Fight", StringComparison.Ordinal) ? "FightNotMe" : "BarWatch" }
        : clip;

    /// <summary>His arm goes back. Friends who have seen him get up without his glass see it in his hand again.</summary>
    private bool IsYetToThrow => animator.IsInState(Throwing)
        && Movements.All[Throwing] is var swing && animator.NormalizedTime * swing.Seconds < swing.ImpactSeconds;

    /// <summary>Called from beside his glass, every third one takes it along. Out of his hand it goes in the middle of the throw.</summary>
    private bool MeansToThrow()
    {
        bool isAngry = whose is { State: EnemyState.Combat, IsInControl: true, isFemale: false, isNetworked: false };
        if (!Mark.Exists() && isAngry && !isEmpty && Chance.Of(0.35f)) Mark = whose.targetPlayer;
        if (!isAngry || !Mark.Exists()) return false;
        if (!animator.IsInState(Throwing) || IsYetToThrow) return true;
        var way = Mark.getPlayerHeadPosition() - glass!.Position;
        Drop(MathLib.Direction(way) * Speed + Vector3.UnitY * (Physics.Gravity * way.Length() / Speed / 2));
        return true;
    }

    protected override void OnDisabled()
    {
        if (glass is not null) PutAway(glass);
        glass = null;
    }

    /// <summary>The picture of the drink for his hand: it becomes a thing only when it falls.</summary>
    private SceneObject MakePicture()
    {
        var thing = drink.Build();
        (left, right) = (HeldBy(GrabbableEntity.GrabPointLeft), HeldBy(GrabbableEntity.GrabPointRight));
        var made = new SceneObject("drink");
        foreach (string part in (ReadOnlySpan<string>)["whole", "liquid"])
            if (!(isEmpty && part == "liquid") && thing.Child(part) is { } seen) made.Add(seen);
        foreach (var solid in made.GetAllBelow<Collider>(inactive: true)) solid.DestroyNow();
        return made;

        // A grip looks out of the fist, its upper side is the thumb's; a hand's bone runs to the fingers, the thumb is behind it.
        (Vector3, Quaternion) HeldBy(string grip)
        {
            var hold = thing.Below(grip);
            var turn = Quaternion.Normalize(Quaternion.CreateFromAxisAngle(Vector3.UnitX, -MathF.PI / 2)
                * Quaternion.Conjugate(hold?.LocalRotation ?? Quaternion.Identity));
            return (Fist - Vector3.Transform(hold?.LocalPosition ?? default, turn), turn);
        }
    }

    private void Take(SceneObject hand, (Vector3 Place, Quaternion Turn) hold)
    {
        (glass, picture) = (picture ?? MakePicture(), null);
        hand.Add(glass);
        (glass.LocalPosition, glass.LocalRotation) = hold;
        glass.SetActive(true);
        lastPlace = glass.Position;
    }

    /// <summary>Kept for the next one.</summary>
    private void PutAway(SceneObject seen)
    {
        seen.SetActive(false);
        if (picture is not null || !whose.Exists()) seen.Destroy();
        else if (seen.Parent is null) animator.Object.Add(seen);
        picture ??= seen;
    }

    /// <summary>He idled with it for a moment before he was put at the door. He comes in without it.</summary>
    private void Leave()
    {
        PutAway(glass!);
        (glass, isLost) = (null, true);
    }

    /// <summary>Something flat beside him, in reach of his arm.</summary>
    private Vector3? FindTable()
    {
        const float Arm = 1.7f, Over = 4.2f, Deep = 2.4f; // units: from his middle, and over the floor
        var (here, turn) = (animator.Object.Position, animator.Object.Rotation);
        foreach (float aside in (ReadOnlySpan<float>)[0, 0.8f, -0.8f, 1.6f, -1.6f])
        {
            var above = here + Vector3.Transform(Vector3.UnitZ * Arm, turn * Yaw.Turn(aside)) + Vector3.UnitY * Over;
            if (Physics.Ray(above, -Vector3.UnitY, Deep, out var top, Layers.Mask(Layers.Default, Layers.Scene, Layers.PropsLayer)) && top.Normal.Y > 0.97f)
                return top.Point;
        }
        return null;
    }

    private IEnumerator<Wait> PutDown(Vector3 table)
    {
        const float Seconds = 0.25f;
        var (put, from) = (glass!, glass!.Position);
        (glass, isLost) = (null, true);
        put.SetParent(null);
        for (float began = Time.Now; Time.Now < began + Seconds;)
        {
            put.SetPose(Vector3.Lerp(from, table, Eases.InOutSine((Time.Now - began) / Seconds)), Quaternion.Identity);
            yield return Wait.Frame;
        }
        PutAway(put);
        Conduit.Spawn(drink, table, Quaternion.Identity);
    }

    private void Drop(Vector3 speed)
    {
        if (Conduit.Spawn(drink, glass!.Position, glass.Rotation)?.Get<RigidBody>() is { } body) body.Velocity = speed;
        PutAway(glass);
        (glass, Mark, isLost) = (null, null, true);
    }
}
