namespace LastOrders;

/// <summary>What a thing is for: what the button of the hand that holds it does.</summary>
public enum ItemUse
{
    /// <summary>Jabs; held down, it charges a swing.</summary>
    Strike,

    /// <summary>Held up, its muzzle on the point looked at; the button is the trigger.</summary>
    Aim,

    /// <summary>As <see cref="Aim"/>, but it works for as long as the button is down.</summary>
    Run,

    /// <summary>Held up as well, but the other hand lays something on it, and its button draws; letting go shoots.</summary>
    Draw,

    /// <summary>Winds up; letting go throws.</summary>
    Throw,

    /// <summary>Touches the point looked at, as long as the button is down.</summary>
    Touch,

    /// <summary>Needs both arms; the button shoves.</summary>
    Carry,

    /// <summary>A knob: the hand stays at it, and turns with the view's own movement.</summary>
    Turn,
}

/// <summary>Where on the body a thing belongs: there the hand brings it when it is asked to.</summary>
public enum ItemPlace
{
    Nowhere,

    /// <summary>To the lips, and over.</summary>
    Drunk,

    /// <summary>Food, a cigar.</summary>
    Mouth,

    /// <summary>A megaphone.</summary>
    BeforeTheLips,

    /// <summary>Glasses, a mask.</summary>
    Eyes,

    /// <summary>A hat.</summary>
    Crown,
}

/// <summary>How a hand holds one kind of thing. Shared by all of that kind.</summary>
public sealed class ItemGrabData
{
    public HandGestures defGrabGesture = HandGestures.Fist;
    public ItemUse use;
    public ItemPlace belongs;

    /// <summary>
    /// What nobody would find out: a text and its English, where {0} is the button of the hand that holds it, {1} the key that brings it to where it
    /// belongs. It is said once.
    /// </summary>
    public (string ID, string English)? secret;

    /// <summary>The same, for what isn't so every evening.</summary>
    public Func<(string ID, string English)?>? secretTonight;

    /// <summary>Held by the grab joint; otherwise the thing finds its own way to the hand.</summary>
    public bool useJoint = true;

    /// <summary>Stays in the hand when the grip is let go.</summary>
    public bool isKeepGrab;

    public bool alwaysKinematic, kinematicAfterRelease;

    /// <summary>Taken out of a shelf, it passes the scenery within a radius for some seconds, or until it is out.</summary>
    public bool ignoreCollisionWithScene, ignoreUntilClose;
    public bool ignoreGrabbableTriggers = true;
    public float ignoreSceneRadius = 0.25f, ignoreSceneDuration = 0.25f;

    /// <summary>The grab point comes to the hand, and the thing turns with it.</summary>
    public bool snapPosition = true, snapRotation = true;

    /// <summary>Of the joint's drives, for each kilogram. 1 lags and swings, 99 is stiff.</summary>
    public float objectGrabStrength = 99;

    /// <summary>How much the hand's spin adds to a throw, where the settings don't decide; and how much the thing itself turns over as it flies.</summary>
    public bool overrideAngularVelocityMultiplier;
    public float angularVelocityMultiplier = 0.3f;

    public bool ignoreArmIK;

    /// <summary>What stands on it shall stay there: it is never tipped, and moved calmly.</summary>
    public bool isLevel;

    /// <summary>The fist is inside, and strikes as if it was bare.</summary>
    public bool isGlove;

    /// <summary>It is held by thin handles right before its body: fingers that begin stretched would be stuck in that.</summary>
    public bool hasHandles;

    /// <summary>Where grip and trigger are apart, everything is held only as long as the grip is.</summary>
    public bool GetIsKeepGrab() => isKeepGrab && !SettingsManager.instance.UseSeparateGrabGrip;
}
