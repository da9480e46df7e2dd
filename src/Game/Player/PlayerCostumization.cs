namespace LastOrders;

/// <summary>Something that can be worn: what the phone shows of it, and how it is made to measure.</summary>
/// <param name="image">Colour of its picture on the phone.</param>
/// <param name="make">Puts it on a body, and returns what has to go when it is taken off.</param>
public sealed record CustomizableData(CustomizationItemsType type, string name, string translationID, int UnlockCondition, Vector4 image,
    Func<PlayerBip, SceneObject?> make)
{
    /// <summary>Shown in the wardrobe instead of that of its kind.</summary>
    public Icon Icon { get; init; }
}

/// <summary>One thing in the wardrobe of a body.</summary>
public sealed class CustomizationObject(CustomizableData data, int id)
{
    public CustomizableData customizableData => data;

    /// <summary>Its place among those of its kind; stored, and told to others.</summary>
    public int ID => id;

    public bool isSelected;
}

/// <summary>What a player wears: at most one thing of a kind, remembered for each of the people that he can be.</summary>
public sealed class PlayerCostumization : Component
{
    /// <summary>All there is, in an order that never changes.</summary>
    public IReadOnlyList<CustomizableData> customizables = [];

    /// <summary>The player has just put something on, or taken it off.</summary>
    public event Action<CustomizationItemsType>? Chosen;

    private readonly Dictionary<CustomizationItemsType, CustomizationObject[]> customizablesDic = [];
    private readonly Dictionary<CustomizationItemsType, SceneObject?> worn = [];
    private PlayerBip player = null!;

    public IReadOnlyList<CustomizationObject> GetCustomizationItemObject(CustomizationItemsType type) => customizablesDic[type];

    /// <summary>From the phone: puts it on, or takes it off for −1, and remembers it.</summary>
    public void SelectCustomizeItem(CustomizationItemsType type, int index)
    {
        SetCustomizationObjectsItem(type, index, true);
        GameGlobeData.SetCurrentItem(type, GameGlobeData.currentPlayerCharacterID, index);
        Preferences.SaveSoon();
        if (index >= 0) Chosen?.Invoke(type);
    }

    public void SetCustomizationObjectsItem(CustomizationItemsType type, int index, bool sendNetworkMessage)
    {
        if (GameGlobeData.isNetwork && sendNetworkMessage && !player.isNetworked) player.network.OrNull()?.ChangePlayerCustomizationItems(type, index);
        ChangeCosmeticObject(type, index);
    }

    public void ChangeCosmeticObject(CustomizationItemsType type, int index)
    {
        var all = customizablesDic[type];
        worn.GetValueOrDefault(type).OrNull()?.Destroy();
        worn[type] = null;
        foreach (var one in all) one.isSelected = one.ID == index;
        if (index < 0 || index >= all.Length) return;
        AnalyticsManager.Instance.OrNull()?.SendCustomizationEvent((int)type, index);
        worn[type] = all[index].customizableData.make(player);
    }

    protected override void OnCreated()
    {
        player = Get<PlayerBip>()!;
        foreach (var type in Enum.GetValues<CustomizationItemsType>())
            customizablesDic[type] = [.. customizables.Where(data => data.type == type).Select(static (data, i) => new CustomizationObject(data, i))];
    }

    /// <summary>What the player wore last time. Others are told by their own peers.</summary>
    protected override void OnStart()
    {
        if (player.isNetworked) player.network!.CustomizationChanged += ChangeCosmeticObject;
        else Run(ZUPUtils.MethodAfter(DressAsBefore, Wait.Seconds(1))); // the hands are there by then
    }

    private void DressAsBefore()
    {
        foreach (var type in Enum.GetValues<CustomizationItemsType>()) SetCustomizationObjectsItem(type, GameGlobeData.GetCurrentSelectItemID(type), true);
    }
}
