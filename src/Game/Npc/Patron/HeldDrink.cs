namespace LastOrders;

/// <summary>The glass in a patron's hand: there as long as he idles with one, and on the floor as soon as he is disturbed.</summary>
public sealed class HeldDrink : Component
{
    /// <summary>The middle of the fist, from the wrist.</summary>
    private static readonly Vector3 Fist = new(0, 0.27f, -0.03f);

    public required Template drink;
    public required Animator animator;

    /// <summary>Whoever polishes a glass has emptied it first.</summary>
    public bool isEmpty;

    private SceneObject? glass;
    private Vector3 lastPlace, velocity;

    protected override void OnLateFrame()
    {
        string side = Movements.All.Find(animator.State)?.Glass ?? "";
        if (side == "" && glass is not null) Drop();
        else if (side != "" && glass is null) Take(animator.Bone(side + "Hand"), side == "l" ? GrabbableEntity.GrabPointLeft : GrabbableEntity.GrabPointRight);
        if (glass is null) return;
        velocity = (glass.Position - lastPlace) / MathF.Max(Time.Delta, 0.001f);
        lastPlace = glass.Position;
    }

    protected override void OnDisabled()
    {
        glass?.Destroy();
        glass = null;
    }

    /// <summary>Only its picture: it is nobody's business until it falls.</summary>
    private void Take(SceneObject hand, string grip)
    {
        var thing = drink.Build();
        var hold = thing.Below(grip);
        glass = new SceneObject("drink");
        foreach (string part in (ReadOnlySpan<string>)["whole", "liquid"])
            if (!(isEmpty && part == "liquid") && thing.Child(part) is { } seen) glass.Add(seen);
        foreach (var solid in glass.GetAllBelow<Collider>(inactive: true)) solid.DestroyNow();

        // A grip looks out of the fist, its upper side is the thumb's; a hand's bone runs to the fingers, the thumb is behind it.
        var turn = Quaternion.CreateFromAxisAngle(Vector3.UnitX, -MathF.PI / 2) * Quaternion.Conjugate(hold?.LocalRotation ?? Quaternion.Identity);
        glass.LocalRotation = Quaternion.Normalize(turn);
        glass.LocalPosition = Fist - Vector3.Transform(hold?.LocalPosition ?? default, turn);
        hand.Add(glass);
        lastPlace = glass.Position;
    }

    private void Drop()
    {
        if (Conduit.Spawn(drink, glass!.Position, glass.Rotation)?.Get<RigidBody>() is { } body) body.Velocity = velocity;
        glass.Destroy();
        glass = null;
    }
}
