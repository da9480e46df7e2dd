namespace LastOrders;

/// <summary>Gives way to a finger and comes back.</summary>
[Heeds(Layers.Hands)]
public abstract class PushButton : Component
{
    /// <summary>The way it is pressed, in its own axes.</summary>
    public Vector3 directionVector = Vector3.UnitZ;

    public float maxDistance = 0.03f, SPEED = 0.1f;

    /// <summary>Large and alone: a fist that flies onto it is meant for it.</summary>
    public bool takesBlows;

    private const float Touch = 0.25f, Slow = 3, Leaving = -0.1f; // units from the middle of a fist, units a second

    private readonly HashSet<Collider> near = [];
    private bool wasTouched;

    private Vector3 orginalPos;
    private float distance;
    private int direction = 1;

    public bool isMoving { get; private set; }

    /// <summary>Whose hand is at it.</summary>
    protected PlayerBip? Presser =>
        near.MinBy(hand => Vector3.DistanceSquared(hand.Object.Position, Object.Position)) is { } finger ? PlayerBip.WhoMoved(finger.Object) : null;

    /// <summary>Called once for each press.</summary>
    protected abstract void Pushed();

    protected override void OnStart() => (orginalPos, distance) = (Object.LocalPosition, maxDistance);

    protected override void OnTriggerEnter(Collider other)
    {
        if (other.Object.Layer != Layers.Hands) return;
        near.Add(other);
        if (!takesBlows || isMoving || SpeedOf(other).Length() < Slow) return;
        wasTouched = true;
        Press();
    }

    protected override void OnTriggerExit(Collider other) => near.Remove(other);

    protected override void OnFrame()
    {
        if (near.Count == 0 && !wasTouched) return;
        near.RemoveWhere(static hand => !hand.Exists());
        bool isTouched = near.Any(IsMeantBy);
        if (isTouched && !wasTouched && !isMoving) Press();
        wasTouched = isTouched;
    }

    /// <summary>A fist covers several on its way: the one that it comes to rest on is the nearest.</summary>
    private bool IsMeantBy(Collider hand)
    {
        var finger = hand.Object.Position;
        float distance = Vector3.Distance(finger, Object.Position);
        var velocity = SpeedOf(hand);
        bool rests = wasTouched || velocity.Length() < Slow && Vector3.Dot(velocity, Vector3.Transform(directionVector, Object.Rotation)) > Leaving;
        return distance < Touch && rests && Object.Parent!.Children.All(part =>
            part == Object || part.Get<PushButton>() is not { } other || !other.isMoving && Vector3.Distance(finger, part.Position) > distance);
    }

    private static Vector3 SpeedOf(Collider hand) => hand.Object.GetAbove<HandPoint>()?.handVelocity ?? default;

    private void Press()
    {
        SoundManager.instance.OrNull()?.PlaySound(SoundManager.SoundType.Button, Object.Position);
        Pushed();
        Move();
    }

    /// <summary>In and out again.</summary>
    protected void Move()
    {
        if (isMoving) return;
        Object.LocalPosition = orginalPos;
        Run(PressMotion());
    }

    private IEnumerator<Wait> PressMotion()
    {
        isMoving = true;
        for (int way = 0; way < 2; way++)
        {
            for (distance = maxDistance; distance > 0;)
            {
                float step = Math.Min(Time.Delta * SPEED, distance);
                Object.LocalPosition += Vector3.Transform(directionVector, Object.LocalRotation) * step * direction;
                distance -= step;
                yield return Wait.Frame;
            }
            direction = -direction;
        }
        distance = maxDistance;
        Object.LocalPosition = orginalPos;
        isMoving = false;
    }
}

/// <summary>What it does, it does for everybody who plays along.</summary>
public sealed class SharedButton : PushButton, ISetOff
{
    /// <summary>So many presses, and it is as it was: 2 for a switch. Whoever comes late finds it as it is. Others only ring.</summary>
    public int states = 1;

    public event Action? Pressed, WasSetOff;

    public int TimesSetOff { get; private set; }
    public bool IsSetOff => TimesSetOff > 0;

    protected override void Pushed()
    {
        Act();
        WasSetOff?.Invoke();
    }

    /// <summary>Somebody else has pressed it.</summary>
    public void SetOff()
    {
        Act();
        Move();
    }

    private void Act()
    {
        TimesSetOff = (TimesSetOff + 1) % states;
        Pressed?.Invoke();
    }
}
