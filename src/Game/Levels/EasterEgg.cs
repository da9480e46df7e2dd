namespace LastOrders;

/// <summary>Beside a thing that breaks: breaking it collects the egg.</summary>
public sealed class EasterEgg : Component
{
    public int index;

    protected override void OnStart()
    {
        if (Get<ExploderObject>() is { } shell) shell.onExplodeHandler += CollectEgg;
        if (Get<objectController>() is { } holder) holder.canExplode = true;
    }

    public void CollectEgg() => PlayerProgressionManager.instance.OrNull()?.updateUnlockEggProgress(index);
}
