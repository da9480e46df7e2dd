namespace LastOrders;

/// <summary>Doesn't outlive the place in which it broke off.</summary>
public sealed class DestroyFragmentOnSceneLoad : Component
{
    protected override void OnEnabled() => Scenes.SceneLoaded += OnSceneLoaded;
    protected override void OnDisabled() => Scenes.SceneLoaded -= OnSceneLoaded;

    private void OnSceneLoaded(Scene scene) => Object.Destroy();
}
