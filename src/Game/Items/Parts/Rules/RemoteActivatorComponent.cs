using System.Text.Json;

namespace LastOrders;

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
