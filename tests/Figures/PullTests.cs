namespace LastOrders.Tests;

/// <summary>Bodies pulled about with the mouse.</summary>
public class PullTests
{
    [Fact]
    public void APulledHandClingsToWhereOneLetGoBeforeHeGoesDown()
    {
        using var ring = new Ring();
        var otis = ring.Enter();
        otis.Object.Add(new DragBodies());
        ring.Run(1);
        var hand = otis.getBodyByName("lHand")!;
        var eye = Scenes.Add(new SceneObject("eye", new Camera())
        {
            LocalPosition = hand.Object.Position + Vector3.UnitZ * 5, LocalRotation = Yaw.Turn(MathF.PI),
        });
        Input.CursorLocked = true;
        Input.Press(Key.MouseLeft);
        ring.Run(0.1f);
        Input.MoveMouse(20, 0);
        ring.Run(0.1f);
        eye.Position += new Vector3(0, 0.8f, 0);
        ring.Run(0.5f);
        Assert.True(otis.isDragging);

        Input.Release(Key.MouseLeft);
        var (place, farthest) = (hand.getWorldBottomPosition(), 0f);
        ring.Watch(0.3f, _ => farthest = MathF.Max(farthest, Vector3.Distance(hand.getWorldBottomPosition(), place)));
        Assert.InRange(farthest, 0, 0.6f); // without a hold it is gone by more than 1
        ring.Run(2);
        Assert.True(otis.isFallDown);
        Assert.False(hand.isFixedPosition());
    }
}
