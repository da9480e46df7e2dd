namespace LastOrders;

/// <summary>What he wears, and where.</summary>
public partial class Bipedal
{
    private const float MouthRadius = 0.2f;

    public SceneObject? GetBodyPart(BodyParts part) => part switch
    {
        BodyParts.lUpperLeg => controller!.lUpperLeg.Object,
        BodyParts.rUpperLeg => controller!.rUpperLeg.Object,
        BodyParts.lLowerLeg => controller!.lLowerLeg.Object,
        BodyParts.rLowerLeg => controller!.rLowerLeg.Object,
        BodyParts.lFoot => controller!.lFoot.Object.Children.FirstOrDefault(),
        BodyParts.rFoot => controller!.rFoot.Object.Children.FirstOrDefault(),
        BodyParts.lHand => controller!.lHand.Object,
        BodyParts.rHand => controller!.rHand.Object,
        BodyParts.root or BodyParts.belly => controller!.belly.Object,
        BodyParts.torso => controller!.torso.Object,
        BodyParts.head => controller!.head.Object,
        BodyParts.hatPoint => hatPoint,
        BodyParts.glassPoint => glassPoint,
        BodyParts.maskPoint => maskPoint,
        BodyParts.nosePoint => nosePoint,
        BodyParts.mouthPoint => mouthPoint,
        BodyParts.leftFootPoint => leftFootPoint,
        BodyParts.rightFootPoint => rightFootPoint,
        _ => null,
    };

    public void addHat(SceneObject thing)
    {
        hat = thing;
        SetLayers(thing, Layers.WornHats);
        if (thing.Get<RigidBody>() is { } body) body.IsKinematic = true;
        if (thing.Get<GrabbableEntity>() is { } grip) grip.Enabled = false;
        if (!hatPoint.Exists()) return;
        thing.SetParent(hatPoint);
        thing.SetPose(hatPoint.Position, hatPoint.Rotation);
    }

    /// <summary>Knocks it off.</summary>
    public void removeHat(Vector3 force)
    {
        if (hat.OrNull() is not { } thing) return;
        hat = null;
        thing.SetParent(null);
        SetLayers(thing, Layers.PropsLayer);
        if (thing.Get<GrabbableEntity>() is { } grip) grip.Enabled = true;
        if (thing.Get<RigidBody>() is { } body)
        {
            body.IsKinematic = false;
            body.AddImpulse(force);
        }
        DiscoveryManager.DiscoveryFound(DiscoveryID.Hatz);
    }

    /// <summary>Makes sure that he can be fed.</summary>
    public void ValidateMouthPoint()
    {
        if (!mouthPoint.Exists() && maskPoint.Exists())
        {
            mouthPoint = new SceneObject();
            (maskPoint.Parent ?? maskPoint).Add(mouthPoint);
        }
        if (!mouthPoint.Exists()) return;
        (mouthPoint.Name, mouthPoint.Tag, mouthPoint.Layer) = ("mouthPoint", "EnemyMouth", Layers.EnemyRole);
        (mouthPoint.LocalPosition, mouthPoint.LocalScale) = (default, Vector3.One);
        mouthPoint.LocalRotation = Quaternion.CreateFromYawPitchRoll(0, MathF.PI / 2, MathF.PI / 2);
        if (!mouthPoint.Has<Collider>()) mouthPoint.Add(mouthCollider = new SphereCollider());
        if (mouthCollider.Exists()) (mouthCollider.Radius, mouthCollider.IsTrigger) = (MouthRadius, true);
    }

    /// <summary>Takes a line out of a shuffled bag of line numbers, which is filled again when it is empty; −1 without lines.</summary>
    public int getDialogIndex(List<int> bag, int lines)
    {
        if (lines <= 0) return -1;
        if (bag.Count == 0) bag.AddRange(Enumerable.Range(0, lines));
        int at = Chance.Range(0, bag.Count), line = bag[at];
        bag.RemoveAt(at);
        return line;
    }

    private static void SetLayers(SceneObject thing, int layer)
    {
        thing.Layer = layer;
        foreach (var child in thing.Children) child.Layer = layer;
    }
}
