namespace LastOrders;

/// <summary>
/// Ground that takes along whoever is on it. Things and limp people are carried by friction; those on their feet follow their clips
/// and feel none, so they are moved as an animation's step would move them. The player goes on looking where he looks: a view that turns by itself
/// seems like a broken mouse.
/// </summary>
public abstract class MovingGround : Component
{
    /// <summary>Width, height and depth in which feet count, centred on the object.</summary>
    public Vector3 size;

    /// <summary>Where a place on it will be after a physics step.</summary>
    protected abstract Vector3 Next(Vector3 place);

    /// <summary>Radians by which patrons on their feet turn with it in a step.</summary>
    protected virtual float Turn => 0;

    protected override void OnStep()
    {
        if (GameManager.instance.OrNull() is not { } night) return;
        foreach (var enemy in night.currentSceneEnemies) if (enemy.Exists()) Carry(enemy);
        if (night.playerBip is { isFallDown: false } && CameraRigs.cameraTransform.OrNull() is { } eye
            && eye.Position with { Y = Object.Position.Y } is var feet && Carries(feet) && Takes(feet)) night.PlayArea.CarryPlayerArea(Next(feet) - feet);
    }

    protected virtual bool Carries(Vector3 feet)
    {
        var at = Vector3.Abs(Object.ToLocal(feet));
        return at.X < size.X / 2 && at.Y < size.Y / 2 + 0.6f && at.Z < size.Z / 2;
    }

    /// <summary>Whether somebody on his feet is carried where he stands.</summary>
    protected virtual bool Takes(EnemyBip who) => true;

    /// <summary>Whether the player is carried where he stands.</summary>
    protected virtual bool Takes(Vector3 player) => true;

    private void Carry(EnemyBip who)
    {
        if (who.isNetworked || who.isFallDown || who.actingThroughPhysics || who.animator.OrNull()?.Object is not { } walker) return;
        if (!Carries(walker.Position) || !Takes(who)) return;
        var step = Next(walker.Position) - walker.Position;
        if (who.agent.OrNull() is { IsRunning: true } agent) agent.Move(step);
        else walker.Position += step;
        walker.Get<StepIK>()?.Carry(step);
        if (Turn != 0) walker.Rotation = Quaternion.Normalize(Yaw.Turn(Turn) * walker.Rotation);
    }
}
