namespace LastOrders;

/// <summary>Whom somebody has around him, with whom he talks, and what turns his head.</summary>
public sealed class Company(EnemyBip whose)
{
    private readonly List<EnemyBip> neighbours = [];

    public EnemyBip? Partner { get; private set; }

    private LookAtIK? Gaze => whose.lookik.OrNull();

    public void Add(EnemyBip neighbour)
    {
        if (!neighbours.Contains(neighbour)) neighbours.Add(neighbour);
    }

    public void Remove(EnemyBip neighbour)
    {
        if (!neighbours.Remove(neighbour) || Partner != neighbour) return;
        LookAway();
        neighbour.company.LookAway();
        Partner = null;
    }

    /// <summary>Somebody near who has nothing to do either.</summary>
    public EnemyBip? FindPartner()
    {
        var idle = neighbours.Where(static e => e.Exists() && e.State == EnemyState.Hangingout).ToList();
        return whose.characterIsReady && idle.Count > 0 ? Chance.Pick(idle) : null;
    }

    /// <summary>Turns to a neighbour and he to him.</summary>
    public void StartTalking()
    {
        if (FindPartner() is not { } partner) return;
        Partner = partner;
        SetLookWeight(0);
        if (Gaze is { } mine) mine.Target = partner.headTransform;
        if (partner.company.Gaze is { } his) his.Target = whose.headTransform;
        var awake = whose.disabledCharacterColliderObject is { IsActive: true } standIn ? standIn : whose.Object;
        Tween.Value(awake, 0, 1, 1, SetLookWeight);
    }

    public void SetLookWeight(float weight)
    {
        if (Gaze is { } mine) mine.Weight = weight;
        if (Partner.OrNull()?.company.Gaze is { } his) his.Weight = weight;
    }

    /// <summary>Heads turn when somebody goes down, and few of them are sorry.</summary>
    public void DrawLooks(IEnumerable<EnemyBip> room)
    {
        foreach (var other in room)
            if (other.Exists() && other != whose && other.State == EnemyState.Hangingout) other.company.Stare(whose.headTransform);
    }

    /// <summary>For some seconds.</summary>
    public void Stare(SceneObject? at)
    {
        if (Gaze is not { } gaze || gaze.Target.Exists()) return;
        gaze.Enabled = true;
        (gaze.Target, gaze.Weight) = (at, 1);
        whose.ShowFace(whose.emotionSystem?.expression.mildAmusementID);
        Tween.Value(whose.animator!.Object, 1, 0, Chance.Range(3f, 5f), left =>
        {
            if (left <= 0 && gaze.Target == at) LookAway();
        });
    }

    private void LookAway()
    {
        if (Gaze is { } gaze) (gaze.Weight, gaze.Target) = (0, null);
    }
}
