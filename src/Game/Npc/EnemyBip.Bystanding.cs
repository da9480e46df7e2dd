namespace LastOrders;

/// <summary>What the others make of it.</summary>
public partial class EnemyBip
{
    /// <summary>Heads turn when somebody goes down, and few of them are sorry.</summary>
    private void DrawLooks()
    {
        foreach (var other in Manager.currentAliveEnemies)
            if (other.Exists() && other != this && other.State == EnemyState.Hangingout) other.Stare(headTransform);
    }

    private void Stare(SceneObject? at)
    {
        if (!lookik.Exists() || lookik.Target.Exists()) return;
        lookik.Enabled = true;
        (lookik.Target, lookik.Weight) = (at, 1);
        ShowFace(emotionSystem?.expression.mildAmusementID);
        Tween.Value(animator!.Object, 1, 0, Chance.Range(3f, 5f), left =>
        {
            if (left <= 0 && lookik.Target == at) StopLookingAtPartner();
        });
    }
}
