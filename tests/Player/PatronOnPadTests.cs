/*
 * Checks that the second pad takes over the living patron nearest to the centre of view, walks him
 * relative to the player's gaze, makes him strike, and lets go of him once it has been idle.
 */
namespace LastOrders.Tests;

public sealed class PatronOnPadTests
{
    [Fact]
    public void ASecondPadLeadsThePatronOneLooksAt()
    {
        using var night = Night.In(GameScene.ModernBar);
        night.Run(3);
        GameGlobeData.debugMode = true;
        var eye = CameraRigs.cameraTransform!;
        var he = night.Manager.currentAliveEnemies.MinBy(patron => MathLib.Angle(patron.GetRootPosition() - eye.Position, eye.Forward))!;
        var pad = Input.Pad(1);

        Assert.True(Walks(PadAxis.LeftY, -1, -eye.Forward) > 4);
        Assert.True(Walks(PadAxis.LeftY, 1, eye.Forward) > 2);
        Assert.True(Walks(PadAxis.LeftX, 1, eye.Right) > 1);
        Assert.True(he.isControlling && he.isInCombat() && InputManager.isControllingNPC[1]);

        night.Run(1);
        // Makes sure that the blow below comes from the button.
        Assert.False(he.isAttacking);
        pad.Set(Key.PadWest, true);
        night.Run(0.1);
        Assert.True(he.isAttacking);

        pad.Release();
        night.Run(6);
        Assert.False(he.isControlling);

        // Returns how far he got along the given direction in two seconds; sideways drift doesn't
        // count, and a walk the wrong way is negative.
        float Walks(PadAxis axis, float way, Vector3 towards)
        {
            pad[axis] = way;
            var before = he.GetRootPosition();
            night.Run(2);
            pad.Release();
            return Vector3.Dot(he.GetRootPosition() - before, towards);
        }
    }
}
