namespace LastOrders.Content;

/// <summary>Whoever takes the bottle in his hand thumbs the cork out. It is gone for good.</summary>
internal sealed class Uncork : Component, ISetOff
{
    private static readonly AudioClip Pop = new("Cork", 0.25f, static () => new Sketch(0.25)
        .Burst(0, 700, 0.8, 0.0004, 0.02, 1.2).Sine(0, 380, 900, 0.03, 0.001, 0.05, 0.8).Faded().Loud(-18).Samples);

    /// <summary>A friend's copy is opened by the copy of his hand: only whoever comes late is told.</summary>
    event Action? ISetOff.WasSetOff
    {
        add { }
        remove { }
    }

    public bool IsSetOff => Object.Child("part.cork") is null;
    public void SetOff() => Object.Child("part.cork")?.Destroy();

    protected override void OnCreated()
    {
        if (Get<GrabbableEntity>() is { } grip) grip.OnApplyGrab += Open;
    }

    private void Open()
    {
        if (Object.Child("part.cork") is not { } cork) return;
        SoundManager.instance.OrNull()?.playSound(Pop, cork.Position, 0.7f);
        cork.SetParent(null);
        var body = cork.Add(new RigidBody { Mass = 0.1f, MaxSpeed = 8 });
        cork.Add(new SphereCollider { Radius = 0.05f });
        cork.Layer = Layers.Debris;
        body.Velocity = Object.Up * 5 + Object.Right;
        cork.Add(new SimpleTimedObjectRemoverLogic { secondsToWaitUntilDestruction = 8 });
    }
}
