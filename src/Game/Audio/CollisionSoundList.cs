namespace LastOrders;

/// <summary>What a blow sounds like, for one kind of thing that is struck, and only from one side where that matters.</summary>
public sealed class CollisionSoundList
{
    public enum DirectionMethod { dotProduct, localPosition, dotAndPosition, dotOrPosition }

    public Damage.SourceType targetSources;
    public bool onlyReceiveFromDirection;
    public DirectionMethod directionAcceptCondition;
    public Direction receiveFromDirection;

    /// <summary>Least cosine between the side that sounds and the way to the blow.</summary>
    public float directionAccuracy = 0.75f;

    public AudioClip[] successAudioClips = [], failureAudioClips = [];
    public float soundVolume = 1, soundRange = 50;

    /// <summary>Judges the side by this object instead of the one that strikes.</summary>
    public SceneObject? soundReferenceTransform;

    /// <summary>Plays a clip if this list is meant for the blow; then no other list needs to be asked.</summary>
    public bool TryPlayCollisionSound(
        Vector3 damagePosition, SceneObject objectTransform, Damage.DamageResult damageResult, Damage.SourceType collisionReceiverType, float loudness = 1)
    {
        if (collisionReceiverType == 0 || (targetSources & collisionReceiverType) != collisionReceiverType) return false;
        if (onlyReceiveFromDirection && !IsOnSide(damagePosition, soundReferenceTransform.OrNull() ?? objectTransform)) return false;
        var clips = damageResult == Damage.DamageResult.Success ? successAudioClips : failureAudioClips;
        if (clips.Length > 0) SoundManager.instance.OrNull()?.PlaySound(Takes.Another(clips), damagePosition, soundVolume * loudness, 1, soundRange, 0.05f);
        return true;
    }

    private bool IsOnSide(Vector3 point, SceneObject reference)
    {
        var side = receiveFromDirection.Axis;
        var way = point - reference.Position;
        float cosine = Vector3.Dot(MathLib.Direction(way), Vector3.Transform(side, reference.Rotation));
        bool isAimed = cosine >= directionAccuracy, isBeyond = Vector3.Dot(reference.ToLocal(point), side) > 0;
        return directionAcceptCondition switch
        {
            DirectionMethod.dotProduct => isAimed,
            DirectionMethod.localPosition => isBeyond,
            DirectionMethod.dotAndPosition => isAimed && isBeyond,
            _ => isAimed || isBeyond,
        };
    }
}
