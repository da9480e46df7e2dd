using static LastOrders.CollisionSoundList;

namespace LastOrders.Tests;

public sealed class CollisionSoundTests
{
    [Theory]
    [InlineData(Damage.SourceType.Enemy, true)]
    [InlineData(Damage.SourceType.Player, false)]
    [InlineData((Damage.SourceType)0, false)]
    public void AListSoundsForWhatItIsMeantFor(Damage.SourceType struck, bool sounds)
    {
        var list = new CollisionSoundList { targetSources = Damage.SourceType.Item | Damage.SourceType.Enemy };
        Assert.Equal(sounds, list.TryPlayCollisionSound(Vector3.Zero, new SceneObject(), Damage.DamageResult.Success, struck));
    }

    [Theory]
    [InlineData(0, 1, DirectionMethod.dotProduct, true)]
    [InlineData(1, 1, DirectionMethod.dotProduct, false)]
    [InlineData(1, 1, DirectionMethod.dotOrPosition, true)]
    [InlineData(1, 1, DirectionMethod.dotAndPosition, false)]
    [InlineData(0, 0, DirectionMethod.dotProduct, false)]
    [InlineData(0, -1, DirectionMethod.localPosition, false)]
    public void OnlyTheRightSideSounds(float x, float y, DirectionMethod method, bool sounds)
    {
        var list = new CollisionSoundList
        {
            targetSources = Damage.SourceType.Everything, onlyReceiveFromDirection = true, directionAcceptCondition = method,
        };
        Assert.Equal(sounds, list.TryPlayCollisionSound(new(x, y, 0), new SceneObject(), Damage.DamageResult.Success, Damage.SourceType.Enemy));
    }
}
