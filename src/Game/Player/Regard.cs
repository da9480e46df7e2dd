namespace LastOrders;

/// <summary>For whom a player's throw, shot or jet is: whoever only gets into its way isn't meant.</summary>
public sealed class Regard(PlayerBip whose)
{
    private const float InTheWay = 1;        // seconds for which whoever has stepped into the player's view isn't meant
    private const float Turns = 0.1f, Lags = 8; // radians that he has turned to somebody; a second, what he compares with

    private Bipedal? regarded, before;
    private float meantFrom;
    private Vector3 steady;

    /// <summary>Whomever the player turns his head to, he means at once. Somebody else has only come between.</summary>
    public void Follow(Vector3 gaze, SceneObject? seen)
    {
        steady = steady == default ? gaze : Vector3.Lerp(steady, gaze, Math.Min(1, Lags * Time.Delta));
        if (seen.OrNull()?.GetAbove<CWRigidBody>()?.ownerBipedal.OrNull() is not { } somebody || somebody == regarded) return;
        (before, regarded, meantFrom) = (regarded, somebody, Time.Now + (DeskAim.Angle(steady, gaze) > Turns ? 0 : InTheWay));
    }

    /// <summary>For another one, or in a fight for nobody.</summary>
    public bool MeansSomebodyElse(Bipedal struck) => regarded != struck ? regarded.Exists() || Fray.IsSought(whose)
        : Time.Now < meantFrom && (before.Exists() || Fray.IsSought(whose));
}
