namespace LastOrders;

/// <summary>
/// What can be done to somebody beside a blow: he is sprayed, shocked, frightened, stuck to. Things ask for this, and whoever decides for
/// him answers in his own way; players are left alone.
/// </summary>
public partial class Bipedal
{
    /// <summary>What clings to him.</summary>
    public readonly List<SceneObject> attachedObjects = [];

    public CWRigidBody[] cwRigidBodies = [];

    /// <summary>Set by cuffs: he can't strike with that hand.</summary>
    public SceneObject? leftHandLock, rightHandLock;

    /// <summary>Not while he still has it in his ears.</summary>
    public bool canReactToMegaphone = true;

    /// <summary>He can do nothing else until it is over.</summary>
    public virtual bool IsReacting => false;

    /// <summary>Whose hull that is, if it is one: whoever is little more than a picture has one collider for all of him.</summary>
    public static Bipedal? Behind(Collider hull)
    {
        if (hull.Object.Layer == Layers.Character)
            foreach (var body in known)
                if (body.disabledCharacterColliderObject == hull.Object) return body;
        return null;
    }

    /// <summary>Gives him his muscles back.</summary>
    public virtual void WakeUp() { }

    /// <summary>Refused, without a word, while he does something that can't be replaced.</summary>
    public virtual void PlayReaction(ReactionData data, params object[] args) { }

    public virtual void StopReaction() { }

    /// <summary>A blade or a claw that is in him takes him along, or lets him go. Who is too heavy stays where he is.</summary>
    public virtual void TakeAlong(SceneObject by, bool on) { }

    /// <summary>He knows who it was.</summary>
    public virtual void SetTargetPlayer(PlayerBip? target) { }
}
