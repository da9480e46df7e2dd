namespace LastOrders;

/// <summary>Makes what lives as long as the program, the first time a scene carries it.</summary>
public sealed class GlobalInit : Component
{
    public Template[] GlobalPf = [];

    private static bool _createdGlobals;

    static GlobalInit() => World.Renews(typeof(GlobalInit));

    protected override void OnCreated()
    {
        if (!_createdGlobals)
        {
            _createdGlobals = true;
            foreach (var template in GlobalPf) Scenes.KeepAcrossScenes(template.Make());
        }
        Object.Destroy();
    }
}
