namespace LastOrders;

/// <summary>Somebody has stuck it there before the player came, and nobody tells him.</summary>
public sealed class NoteOnBack : Component
{
    private const float Dressed = 1;                    // seconds until he stands as he will
    private const float High = 0.5f, Half = 0.15f;      // units along his spine from where his chest begins; of the paper, and what it lies on
    private const float Paper = 0.02f;

    public required EnemyBip whose;
    public required Template note;

    protected override void OnStart()
    {
        if (!Conduit.IsGuest) After(Dressed, Stick);
    }

    private void Stick()
    {
        var back = whose.animator!.Bone("torso");
        var (low, high) = (Skin(High - Half), Skin(High + Half));
        var behind = Vector3.Normalize(Vector3.Cross(high - low, back.Right));
        var paper = Conduit.Spawn(note, (low + high) / 2 + behind * Paper, Rotations.Facing(-behind));
        paper?.Get<Clinging>()!.StickTo(back);
    }

    /// <summary>Where the patron's back is, at a height of his chest: no two are alike.</summary>
    private Vector3 Skin(float up)
    {
        var view = whose.animator!.View;
        var rest = view.Skin.Rest[view.Skin.IndexOf("torso")];
        float deep = 0;
        foreach (var corner in view.Mesh!.Vertices)
            if (Vector3.Transform(corner.Position, rest) is var at && MathF.Abs(at.X) < Half && MathF.Abs(at.Y - up) < Half) deep = MathF.Min(deep, at.Z);
        return whose.animator.Bone("torso").ToWorld(new(0, up, deep));
    }
}
