namespace LastOrders;

/// <summary>
/// A figure full of air. It bobs where it was put; punctured, it goes for the nearest patron, darts about, flees as long as it has breath, and lies
/// there the size of a sock. A guest sees it where the host's is.
/// </summary>
public sealed class GiantInflatableBalloonLogic : Component, ISetOff
{
    private const float Gives = 7;                        // units a second of a blow that punctures it
    private const float Chases = 3, Turns = 1, Shrinks = 3; // seconds
    private const float Flat = 0.1f;                      // of its size

    public float buoyancyHeight = 5, buoyancySpeed = 2.5f;

    /// <summary>Seconds of breath after it has met somebody, and how hard it blows: units/s².</summary>
    public float deflationTime = 5, deflationSpeed = 60;
    public AudioClip? deflationSound;

    /// <summary>Where it flees when it has darted about enough; unset, the one of the place.</summary>
    public Spline? escapeSpline;

    private const float Flees = 0.11f; // of that way in a second

    private RigidBody rb = null!;
    private Vector3 originalPosition, direction;

    public bool isDeflating { get; private set; }

    public event Action? WasSetOff;
    public bool IsSetOff => isDeflating;
    public void SetOff() => Puncture();

    protected override void OnStart()
    {
        (rb, originalPosition) = (Get<RigidBody>()!, Object.Position);
        rb.IsKinematic = true;
        if (!Conduit.IsGuest) Run(Bob());
    }

    protected override void OnContactBegin(Contact contact)
    {
        if (!isDeflating && contact.RelativeVelocity.Length() > Gives) Puncture();
        else if (isDeflating && contact.Other.Object.Layer == Layers.Scene) direction = Vector3.Normalize(contact.Normal + Anywhere * 0.7f);
    }

    public void Puncture()
    {
        if (isDeflating) return;
        isDeflating = true;
        WasSetOff?.Invoke();
        StopAll();
        (rb.IsKinematic, rb.UseGravity) = (Conduit.IsGuest, false);
        if (Get<AudioSource>() is { } voice)
        {
            (voice.Clip, voice.Loop) = (deflationSound, true);
            voice.Play();
        }
        Run(Deflate());
    }

    private IEnumerator<Wait> Bob()
    {
        for (bool up = true; ; up = !up)
        {
            float from = Object.Position.Y, to = originalPosition.Y + (up ? buoyancyHeight : 0);
            for (float time = 0; time < buoyancySpeed; time += World.StepSeconds)
            {
                rb.MoveTo(originalPosition with { Y = float.Lerp(from, to, Eases.Smooth(time / buoyancySpeed)) }, Object.Rotation);
                yield return Wait.Step;
            }
            yield return Wait.Seconds(Whim.Range(0f, 0.1f));
        }
    }

    private IEnumerator<Wait> Deflate()
    {
        var target = GameManager.instance.OrNull()?.currentAliveEnemies.Where(static e => e.Exists())
            .MinBy(e => Vector3.Distance(e.GetRootPosition(), Object.Position));
        for (float time = 0; time < Chases && target.Exists() && Vector3.Distance(target.GetRootPosition(), Object.Position) > 2; time += World.StepSeconds)
            yield return Blow(target.GetRootPosition() + Vector3.UnitY - Object.Position);
        for (float time = 0, turn = 0; time < deflationTime; time += World.StepSeconds, turn -= World.StepSeconds)
        {
            if (turn <= 0) (direction, turn) = (Vector3.Normalize(Anywhere + (originalPosition + Vector3.UnitY * 3 - Object.Position) * 0.2f), Turns);
            yield return Blow(direction);
        }
        escapeSpline ??= Scenes.Find<Spline>();
        if (escapeSpline is not null)
        {
            var rabbit = Scenes.Add(new SceneObject("rabbit", new MovementAlongSpline
            {
                splineToTraverse = escapeSpline, doMove = true, loopMovement = false, speedToMoveAlongSpline = Flees * 1000 / World.FramesPerSecond,
            }));
            var lead = rabbit.Get<MovementAlongSpline>()!;
            while (lead.progressionAlongSpline < 1) yield return Blow(rabbit.Position - Object.Position);
            rabbit.Destroy();
        }
        rb.UseGravity = true;
        Tween.Value(Object, 1, Flat, Shrinks, size => Object.LocalScale = new(size));
        yield return Wait.Seconds(Shrinks);
        if (!Conduit.IsGuest) Object.Destroy();
    }

    private static Vector3 Anywhere => new(Chance.Range(-1f, 1f), Chance.Range(-0.4f, 1f), Chance.Range(-1f, 1f));

    private Wait Blow(Vector3 way)
    {
        if (way.LengthSquared() > 0) rb.AddAcceleration(Vector3.Normalize(way) * deflationSpeed);
        return Wait.Step;
    }
}
