namespace LastOrders;

/// <summary>How things leave a muzzle.</summary>
internal static class Projectiles
{
    /// <summary>
    /// Past the shooter's own hand and gun, and through nothing else however fast it is. A thing hurts from the first moment on, and is
    /// credited to whoever holds the gun.
    /// </summary>
    /// <param name="impulse">N·s.</param>
    public static void Launch(SceneObject shot, objectController gun, Vector3 impulse)
    {
        var body = shot.Get<RigidBody>() ?? shot.Add(new RigidBody());
        (body.IsKinematic, body.IsContinuous, body.MaxSpeed) = (false, true, float.PositiveInfinity);
        var hand = gun.entityGrabber.OrNull();
        Collider[] own = [.. gun.Object.GetAllBelow<Collider>(), .. hand?.playerBip.OrNull()?.Object.Root.GetAllBelow<Collider>() ?? []];
        foreach (var part in shot.GetAllBelow<Collider>())
            foreach (var passed in own) Physics.Ignore(part, passed);
        body.AddImpulse(impulse);
        if (shot.Get<objectController>() is not { } thing) return;
        thing.SetEnableFullUpdate();
        thing.EnableHit(0f);
        thing.shootable = true;
        thing.entityGrabber = hand;
    }
}
