namespace LastOrders;

/// <summary>Held by one hand and drawn by the other, which first lays on it what shall fly: a bow, a slingshot.</summary>
public interface IDrawn
{
    /// <summary>Where it is laid on, and over what it flies. Null once its strings are gone.</summary>
    SceneObject? Seat { get; }

    /// <inheritdoc cref="Seat"/>
    SceneObject? Sight { get; }

    /// <summary>Units from there, drawn all the way.</summary>
    float FullDraw { get; }

    /// <summary>Units a second at which it flies then.</summary>
    float Speed { get; }

    /// <summary>Units from the middle of what lies on it to its point.</summary>
    float Shaft { get; }

    /// <summary>Something lies on it.</summary>
    bool IsLaden { get; }

    /// <summary>It is laid on with its middle, and not with the end that the hand holds.</summary>
    bool TakesMiddle { get; }

    bool Takes(GrabbableEntity thing);
}
