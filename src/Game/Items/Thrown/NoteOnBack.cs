namespace LastOrders;

/// <summary>Somebody has stuck it there before the player came, and nobody tells him.</summary>
public sealed class NoteOnBack : Component
{
    private const float Dressed = 1;                    // seconds until he stands as he will
    private const float Behind = 0.45f, Above = 0.5f;   // units from the middle of his chest

    public required EnemyBip whose;
    public required Template note;

    protected override void OnStart()
    {
        if (!GameGlobeData.IsGuest) After(Dressed, Stick);
    }

    private void Stick()
    {
        var (back, ahead) = (whose.animator!.Bone("torso"), whose.animator.Object.Forward);
        var paper = Conduit.Spawn(note, back.Position - ahead * Behind + Vector3.UnitY * Above, Rotations.Facing(ahead));
        paper?.Get<Clinging>()!.StickTo(back);
    }
}
