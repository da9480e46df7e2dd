namespace LastOrders;

/// <summary>In walls, by itself or with somebody between: he is nailed there until it is drawn out.</summary>
public partial class Sword
{
    private const float SlowestIntoWalls = 1;   // units a second
    private const float OutOfReach = 0.7f;      // units from the hand that holds it: who walks on pulls it out of the wall
    private const float OutOfWalls = 0.5f;      // units
    private const float Gives = 0.1f;           // units that flesh yields before the blade goes on through it
    private const float Ahead = 0.3f;           // of a direction

    private DriveJoint? sceneJoint;
    private Collider? stabeSceneCollider;
    private bool nails;     // its victim to the wall
    private bool isLeft;    // there, by whoever has nailed him
    private Vector3 hungAt; // where the wall was then

    /// <summary>He hangs on a wall by it.</summary>
    public bool IsNail => nails && Victim is not null;

    private bool IsLeftBehind => controller.grabbableEntity.OrNull() is { } grip && controller.entityGrabber.OrNull() is { } hand
        && grip.GetClosestGrabPoint(hand.Object, hand.playerHand) is { } handle
        && Vector3.Distance(handle.Position, hand.GetAttachSocket().Position) > OutOfReach;

    /// <summary>Where it went into a wall.</summary>
    internal Vector3? Hole => sceneJoint is { ConnectedAnchor: { } hole } wall ? wall.Connected?.Object.ToWorld(hole) ?? hole : null;

    /// <summary>Out of the wall, by whoever walks off with it or turns away.</summary>
    private bool IsDrawn => Hole is { } hole && Vector3.Distance(Object.ToWorld(sceneJoint!.Anchor), hole) > OutOfWalls;

    /// <summary>A door has slid away, or a board has come loose: nobody hangs in the air.</summary>
    private bool HasWallGone => sceneJoint is { Connected.IsKinematic: false } || Hole is { } hole && Vector3.Distance(hole, hungAt) > OutOfWalls;

    protected bool StickToObject()
    {
        if (sceneJoint.Exists() || !MeetsWall(end.Position, cusp.Position, out var hit) || !GoesIn(SlowestIntoWalls)) return false;
        GoInto(hit);
        return true;
    }

    private static bool MeetsWall(Vector3 from, Vector3 to, out RayHit hit) => Physics.Line(from, to, out hit, Layers.Mask(Layers.Scene, Layers.SceneBound));

    private void GoInto(RayHit wall)
    {
        stabeSceneCollider = wall.Collider;
        foreach (var part in blade) Physics.Ignore(part, wall.Collider);
        sceneJoint = Hold(wall.Body, wall.Point, angularDriveMultiplier * scenarioAngularDriveMultiplier);
        Sound(pierceSceneSound);
    }

    /// <summary>Whoever can't give way any farther is run through, and what stops him holds the point: he is nailed there until it is drawn out.</summary>
    private void RunThrough()
    {
        if (sceneJoint.Exists() || stabEnemyJoint.OrNull() is not { Connected: { } flesh, ConnectedAnchor: { } wound } hold || !flesh.Exists()) return;
        var grip = Object.ToWorld(hold.Anchor);
        float ahead = Vector3.Dot(grip - flesh.Object.ToWorld(wound), Along);
        if (ahead <= Gives) return;
        if (Vector3.Dot(grip - end.Position, Along) > ahead) hold.Anchor = Object.ToLocal(grip - Along * ahead);
        if (!IsDecidedHere || !MeetsWall(end.Position, cusp.Position, out var hit)) return;
        GoInto(hit);
        nails = true;
        WeaponDeeds.SendBladeInWall(this, true, hit.Point, Object.Rotation);
    }

    /// <summary>Another player has nailed somebody to a wall, or drawn the blade out of it.</summary>
    /// <param name="at">Where it went in.</param>
    public void NailFromNetwork(bool sticks, Vector3 at, Quaternion turn)
    {
        ReleaseFromScene();
        if (sticks && !IsHeld && Get<ObjectNetwork>()?.PlaceAtTheHosts is { } place) rb.Teleport(place, turn); // before this player came
        var along = Vector3.Transform(Along, turn * Quaternion.Conjugate(Object.Rotation));
        if (!sticks || !MeetsWall(at - along * Thick, at + along * Thick, out var hit)) return;
        GoInto(hit);
        nails = true;
    }

    /// <summary>Whoever pushes it stops when it is in the wall: his hand would lose it.</summary>
    internal bool Stops(Vector3 way) => IsNail && Vector3.Dot(MathLib.Direction(way), Along) > Ahead;

    /// <summary>Whoever is nailed down hangs by it as by a hook: it doesn't move, and a hand that has just let go of it doesn't shake it.</summary>
    private void Leave(bool there)
    {
        isLeft = rb.IsKinematic = there;
        hungAt = Hole ?? default;
        Layers.Put(Object, there ? Layers.Darts : Layers.PropsLayer);
        if (!there || stabEnemyJoint is not { Connected: { } flesh, ConnectedAnchor: { } wound } hook) return;
        hook.Anchor = Object.ToLocal(flesh.Object.ToWorld(wound));
        hook.X = hook.Y = hook.Z = new Drive(60_000, 6_000, 20_000);
        hook.AngularX = hook.AngularYZ = new Drive(0, 200);
    }

    private void CheckReleaseFromScene()
    {
        if (!sceneJoint.Exists()) return;
        if (!stabeSceneCollider.Exists() || isLeft && HasWallGone)
        {
            ReleaseFromScene();
            return;
        }
        if (!IsHeld || nails && !IsDecidedHere || !IsPulled(sceneJoint, pullSceneVelMin) && !IsLeftBehind && !IsDrawn) return;
        if (nails) WeaponDeeds.SendBladeInWall(this, false, cusp.Position, Object.Rotation);
        ReleaseFromScene();
    }

    protected void ReleaseFromScene()
    {
        if (stabeSceneCollider.Exists())
            foreach (var part in blade) Physics.Ignore(part, stabeSceneCollider, false);
        if (sceneJoint.Exists())
        {
            sceneJoint.Destroy();
            Sound(pullupSound);
            cameOut = Time.Now;
        }
        (sceneJoint, stabeSceneCollider, nails) = (null, null, false);
    }
}
