namespace LastOrders;

/// <summary>What a hand tells the thing it holds.</summary>
public interface IGrabbable
{
    /// <summary>How fast the hand moves within the play area; written every frame.</summary>
    Vector3 grabV { get; set; }

    void SetEntityGrabber(EntityGrabber? entityGrabber);
    void setIsGrabbed(bool isGrabbed);

    /// <summary>Lets it hurt people.</summary>
    void EnableHit(bool enable);

    /// <summary>Lets it break.</summary>
    void EnableExplode();

    /// <summary>The grip was pressed while it is held, the grabbing press included.</summary>
    void OnGrabDown();

    /// <summary>The hand opens.</summary>
    void OnGrabUp();

    void OnTriggerDown();
    void OnTriggerUp();

    /// <summary>False keeps it in the opening hand.</summary>
    bool CanDropObject();
}
