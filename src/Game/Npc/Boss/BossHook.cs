namespace LastOrders;

/// <summary>The claw of his left arm, on its rope: it flies straight to where he looked, and comes back with what it meets on its way.</summary>
public sealed class BossHook : Component
{
    private const float Speed = 26, Reach = 15, Radius = 0.85f, Feels = 0.4f, ComesBack = 0.7f, Hauls = 0.35f;
    private const int Knots = 8;

    public required SceneObject claw;
    public required LineView rope;
    public required SkinView view;
    public required AIBip bipedal;
    public AudioClip? outSound;

    /// <summary>It on his arm, until it is torn off.</summary>
    public required LoosePart sitting;

    /// <summary>The part of his skin that it leaves behind.</summary>
    public string mesh = "claw.0";

    private hookColliderDetection fingertips = null!;
    private Vector3 start, way;
    private float gone;
    private bool returns, isOut, isDestroyed;

    private Vector3 Hand => bipedal.animator!.Bone("lHand").Position;

    protected override void OnCreated() =>
        fingertips = new(claw, claw, [.. bipedal.marionette!.Muscles.SelectMany(static muscle => muscle.Body.Object.GetAllBelow<Collider>())]);

    public void StartHook()
    {
        if (isDestroyed || isOut) return;
        var ahead = bipedal.animator!.Object.Forward;
        start = Hand;
        var aim = bipedal.targetPlayer.OrNull()?.getPlayerHeadPosition() - Vector3.UnitY * 0.4f ?? start + ahead;
        way = Vector3.Normalize(ahead with { Y = (aim.Y - start.Y) / MathF.Max(3, ((aim - start) with { Y = 0 }).Length()) });
        (gone, returns, isOut) = (0.5f, false, true);
        view.Hide(mesh);
        claw.SetActive(true);
        SoundManager.instance.OrNull()?.PlaySound(outSound, start);
        Fly();
    }

    public void EndHook()
    {
        if (!isOut) return;
        isOut = false;
        fingertips.endGrab();
        claw.SetActive(false);
        if (!isDestroyed) view.Show(mesh);
    }

    /// <summary>The arm has lost it, or is lost with it.</summary>
    public void DestroyHook()
    {
        isDestroyed = true;
        EndHook();
        view.Hide(mesh);
        sitting.Place.SetActive(false);
    }

    protected override void OnFrame()
    {
        if (!isOut || bipedal.Pace == 0) return;
        gone += (!returns ? 1 : fingertips.isHoldingSomething ? -Hauls : -ComesBack) * Speed * bipedal.Delta;
        Fly();
        if (returns && gone < 0.6f) EndHook();
    }

    private void Fly()
    {
        var tip = start + way * gone;
        returns |= gone > Reach || Physics.Line(start, tip, out _, Layers.Mask(Layers.Scene));
        if (!returns && bipedal.targetPlayer.OrNull() is { isFallDown: false } player && Meets(player, tip))
        {
            returns = true;
            bipedal.Blow.KnockOut(player, tip);
        }
        claw.SetPose(tip, MathLib.Look(way, Vector3.UnitY) * Quaternion.CreateFromAxisAngle(Vector3.UnitX, -MathF.PI / 2)); // fingers first
        returns = returns || fingertips.Take(Feels);
        rope.Points.Clear();
        for (int i = 0; i <= Knots; i++)
        {
            float at = i / (float)Knots, sag = (returns ? 0.5f : 0.14f) * MathF.Sin(at * MathF.PI);
            rope.Points.Add(Vector3.Lerp(Hand, tip, at) - Vector3.UnitY * sag);
        }
    }

    private static bool Meets(PlayerBip player, Vector3 tip)
    {
        var head = player.getPlayerHeadPosition();
        return Vector3.Distance(head, tip) < Radius || Vector3.Distance(head - Vector3.UnitY * 1.4f, tip) < Radius;
    }
}
