namespace LastOrders.Engine;

/// <summary>Plays the clips of a figure by state name.</summary>
public sealed class Animator : Component
{
    /// <summary>0 freezes the pose.</summary>
    public float Speed { get; set; } = 1;

    /// <summary>How far the clip of the base layer has been played; goes on growing past 1.</summary>
    public float NormalizedTime => 0;

    public void Play(string state, int layer = 0, float normalizedTime = 0) { }
    public float GetFloat(string name) => 0;
    public void SetFloat(string name, float value) { }

    public bool IsInState(string state) => false;

    /// <summary>Over a share of the clip's length.</summary>
    public void CrossFade(string state, float share, int layer = 0) { }

    public float GetLayerWeight(int layer) => 0;
    public void SetLayerWeight(int layer, float weight) { }
}
