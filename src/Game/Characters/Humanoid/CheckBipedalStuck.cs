namespace LastOrders;

/// <summary>Puts a body back on its picture when it hangs on furniture while the picture walks on.</summary>
public sealed class CheckBipedalStuck : Component
{
    private const float StuckDistance = 1.5f, Pause = 0.01f, Blink = 0.001f; // units, seconds

    public Bipedal? bipedal;

    /// <summary>Lunges take the body ahead of the picture.</summary>
    public AIAnimation[] Offense = [];

    public bool IsPuppetStuck() => bipedal is { character.rootCRB: not null } body && body.HorizontalPuppetToColliderDistance() > StuckDistance;
    public bool isAttackPlaying() => Array.Exists(Offense, a => bipedal!.animator!.IsInState(a.name));

    protected override void OnCreated() => bipedal ??= Get<Bipedal>();
    protected override void OnStart() => Run(Watch());

    private IEnumerator<Wait> Watch()
    {
        yield return Wait.RealSeconds(Chance.Range(0, 3)); // not all in the same frame
        while (bipedal is { isNetworked: false } body)
        {
            yield return Wait.RealSeconds(Pause);
            if (body.isFallDown || !IsPuppetStuck() || isAttackPlaying()) continue;
            body.marionette!.BlendTime = Blink;
            body.marionette.Mode = MarionetteMode.Disabled;
            yield return Wait.Seconds(Blink);
            body.marionette.Mode = MarionetteMode.Active;
        }
    }
}
