using System.Text.Json;

namespace LastOrders;

/// <summary>Keeps something on while it is on itself, or the other way round; from the beginning.</summary>
public abstract class BaseToggleComponent : ItemComponent
{
    public bool enableOnComponentActivate = true;

    protected override void OnCreated()
    {
        base.OnCreated();
        UpdateActivationState();
    }

    public override void ActivateComponent(bool fromNetwork)
    {
        base.ActivateComponent(fromNetwork);
        UpdateActivationState();
    }

    public override void DeactivateComponent(bool fromNetwork)
    {
        base.DeactivateComponent(fromNetwork);
        UpdateActivationState();
    }

    protected abstract void OnTargetSetActivate(bool val);

    private void UpdateActivationState() => OnTargetSetActivate(isActivated == enableOnComponentActivate);
}

/// <summary>Several things must be true at once: told when they are, and when they no longer are.</summary>
public sealed class ConditionComponent : ItemComponent
{
    /// <summary>Made true and false by events; with a number, by whoever calls that.</summary>
    public sealed class Condition
    {
        public int? id;
        public List<ActivationEventType> positiveEventList = [], negativeEventList = [];

        public bool IsValid { get; internal set; }
    }

    public List<Condition> conditions = [];
    public ActivationEventType onConditionValid, onConditionNotValid;
    public EventList onConditionsValid = new(), onConditionsNotValid = new();

    private bool _isValid;

    protected override void OnCreated()
    {
        base.OnCreated();
        foreach (var condition in conditions)
        {
            foreach (var type in condition.positiveEventList) baseItem?.Event(type).Add(_ => Set(condition, true));
            foreach (var type in condition.negativeEventList) baseItem?.Event(type).Add(_ => Set(condition, false));
        }
    }

    public override void ActivateComponent(bool fromNetwork)
    {
        base.ActivateComponent(fromNetwork);
        Judge();
    }

    public override void DeactivateComponent(bool fromNetwork)
    {
        base.DeactivateComponent(fromNetwork);
        _isValid = false;
    }

    public void SetConditionValid(int id) => SetConditionValid(true, id);

    public void SetConditionValid(bool value, int id)
    {
        foreach (var condition in conditions)
            if (condition.id == id) Set(condition, value);
    }

    private void Set(Condition condition, bool value)
    {
        condition.IsValid = value;
        Judge();
    }

    private void Judge()
    {
        bool isValid = conditions.TrueForAll(static c => c.IsValid);
        if (!Enabled || isValid == _isValid) return;
        _isValid = isValid;
        Raise(isValid ? onConditionValid : onConditionNotValid);
        (isValid ? onConditionsValid : onConditionsNotValid).Invoke();
    }
}

/// <summary>Passes events on to other components and calls, at most so many times.</summary>
public sealed class GenericItemComponentActivator : ItemComponent
{
    public int activationLimit = int.MaxValue;

    public override void ActivateComponent(bool fromNetwork)
    {
        if (Activations < activationLimit) base.ActivateComponent(fromNetwork);
    }
}

/// <summary>
/// Shows something only while a list on a server says so, such as a sign for one weekend. Without an address, an answer or an entry
/// it stays hidden.
/// </summary>
public sealed class RemoteActivatorComponent : ItemComponent
{
    private const int LargestList = 64 * 1024;
    private static readonly HttpClient web = new() { Timeout = TimeSpan.FromSeconds(5), MaxResponseContentBufferSize = LargestList };

    /// <summary>Its entry in the list.</summary>
    public string name = "";

    public List<SceneObject> childrenList = [];

    protected override void OnStart()
    {
        base.OnStart();
        CheckActivationStatus();
    }

    public void CheckActivationStatus() => Run(Check());

    private IEnumerator<Wait> Check()
    {
        Show(false);
        string address = SettingsManager.instance.remoteSwitchList;
        if (address == "") yield break;
        var asked = Ask(address);
        yield return Wait.For(asked);
        if (asked.IsFaulted || asked.IsCanceled)
            Log.Warn("Item", $"ERRO AO VERIFICAR SE PODE ATIVAR O {name} :: {asked.Exception?.InnerException?.Message ?? "no answer in time"}");
        else if (asked.Result.TryGetValue(name, out string? value)) Show(bool.TryParse(value, out bool on) && on);
        else Log.Warn("Item", $"NAO FOI ENCONTRADO O ITEM {name} NO JSON DO REMOTE ACTIVATOR COMPONENT");
    }

    private void Show(bool on)
    {
        foreach (var child in childrenList) child.SetActive(on);
    }

    private static async Task<Dictionary<string, string>> Ask(string address)
    {
        using var list = JsonDocument.Parse(await web.GetStringAsync(address).ConfigureAwait(false));
        return list.RootElement.EnumerateObject().Where(static e => e.Value.ValueKind == JsonValueKind.String)
            .GroupBy(static e => e.Name).ToDictionary(static g => g.Key, static g => g.Last().Value.GetString()!);
    }
}
