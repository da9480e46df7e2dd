namespace LastOrders;

/// <summary>On the police car: once it stands before the door, somebody gets out, has a look at what is left of the bar, and says so.</summary>
public sealed class PoliceVisit : Component
{
    private const float Arrives = 5.4f, Looks = 1; // seconds
    private const float Pavement = 7; // units: nobody walks on the road

    /// <summary>His number in the venue's table.</summary>
    public required int officer;

    /// <summary>Where he gets out.</summary>
    public required SceneObject door;

    protected override void OnEnabled() => Run(Visit());

    private IEnumerator<Wait> Visit()
    {
        yield return Wait.Seconds(Arrives);
        if (GameManager.instance.OrNull() is not { GameState: GameState.GameEnd } night) yield break;
        if (NavMesh.Nearest(door.Position with { Y = 0 }, Pavement, out var pavement)) door.Position = pavement;
        if (!night.Waves.spawnEnemyWalkIn(officer, false, door)) yield break;
        if (night.getEnemyWithID(officer) is { } he && CameraRigs.cameraTransform.OrNull() is { } eye) SendTo(he, eye);
        yield return Wait.Seconds(1);
        while (night.getEnemyWithID(officer) is not { State: EnemyState.Hangingout, isWalkToAim: false }) yield return Wait.Seconds(0.2f);
        yield return Wait.Seconds(Looks);
        night.getEnemyWithID(officer)?.emotionSystem.OrNull()?.startDialog(DialogType.Casual, 0, 0, true);
    }

    /// <summary>Beside the board that hangs before the winner, where he is seen.</summary>
    private static void SendTo(EnemyBip he, SceneObject eye)
    {
        const float ahead = 4, aside = 3;
        var view = Yaw.Turn(Yaw.Of(eye.Forward));
        foreach (float side in (ReadOnlySpan<float>)[aside, -aside, 0])
        {
            if (!NavMesh.Nearest((eye.Position + Vector3.Transform(new(side, 0, ahead), view)) with { Y = 0 }, 1, out var place)) continue;
            he.SetOriginalTransform(place, Yaw.Turn(Yaw.Of(eye.Position - place)), PositionOnGround.snapTo);
            return;
        }
    }
}
