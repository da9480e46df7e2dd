namespace LastOrders;

/// <summary>Poses one person like another, joint by joint: their turns only, as no two are equally long.</summary>
public sealed class CopyRigTransforms : Component
{
    public Animator? sourceRoot, copyRoot;

    public void CopyFullTransform()
    {
        if (!sourceRoot.Exists() || !copyRoot.Exists()) return;
        var turn = copyRoot.Object.Rotation * Quaternion.Conjugate(sourceRoot.Object.Rotation);
        foreach (var bone in copyRoot.View.Bones) // parents come first
            if (sourceRoot.View.Bones.FirstOrDefault(one => one.Name == bone.Name) is { } model) bone.Rotation = Quaternion.Normalize(turn * model.Rotation);
    }
}

/// <summary>Whoever stares at him for a while is aped by him, and then he goes on as before.</summary>
public sealed class Ape : Component
{
    private const float Stares = 3, Apes = 10; // seconds
    private const float Sharp = 0.985f;        // cosine of how far aside the eye may be

    public required CopyRigTransforms copy;
    public required SyncAnimator steps;

    private float stared, apes;

    protected override void OnLateFrame()
    {
        if (apes > 0)
        {
            apes -= Time.Delta;
            copy.sourceRoot = PlayerBip.Local?.animator;
            copy.CopyFullTransform();
            if (apes <= 0) steps.Enabled = true;
            return;
        }
        if (Camera.Main.OrNull()?.Object is not { } eye) return;
        var way = Vector3.Normalize(copy.copyRoot!.Bone("head").Position - eye.Position);
        stared = Vector3.Dot(way, eye.Forward) > Sharp ? stared + Time.Delta : 0;
        if (stared < Stares) return;
        (stared, apes, steps.Enabled, copy.copyRoot.Enabled) = (0, Apes, false, false);
    }
}
