using System.Text;

namespace LastOrders.Schema;

internal static class EventCode
{
    private static readonly (string Parameters, string Arguments)[] GlobalForms =
    [
        ("GlobalTargets targets, Connection? connection, Reliability reliability", "targets, connection, reliability"),
        ("GlobalTargets targets", "targets, null, Reliability.ReliableOrdered"),
        ("GlobalTargets targets, Reliability reliability", "targets, null, reliability"),
        ("Connection connection", "GlobalTargets.OneConnection, connection, Reliability.ReliableOrdered"),
        ("Connection connection, Reliability reliability", "GlobalTargets.OneConnection, connection, reliability"),
        ("", "GlobalTargets.Everyone, null, Reliability.ReliableOrdered"),
        ("Reliability reliability", "GlobalTargets.Everyone, null, reliability"),
    ];

    private static readonly (string Parameters, string Arguments)[] EntityForms =
    [
        ("ConduitEntity? entity, EntityTargets targets", "entity, targets"),
        ("ConduitEntity? entity", "entity, EntityTargets.Everyone"),
    ];

    public static string Of(Entry entry)
    {
        string name = entry.Name;
        var code = new StringBuilder($$"""
            public interface I{{name}}Listener { void OnEvent({{name}} received); }

            public sealed class {{name}}_Meta() : EventMeta<{{name}}>({{entry.Id}}, "{{name}}", GlobalRight.{{entry.GlobalRight}}, EntityRight.{{entry.EntityRight}}{{string.Concat(entry.Fields.Select(static f => ", " + f.Description))}})
            {
                public static readonly {{name}}_Meta Instance = new();
                public override void Dispatch(NetworkEvent received, object target) => (target as I{{name}}Listener)?.OnEvent(({{name}})received);
            }

            public sealed class {{name}}() : NetworkEvent({{name}}_Meta.Instance)
            {

            """);
        foreach (var field in entry.Fields)
            code.Append($"    public {field.Type} {field.Name} {{ get => {field.Get("values")}; set => values[{field.Index}] = {field.Stored}; }}\n");
        if (entry.EntityRight != "Nobody") Forms(code, entry, EntityForms);
        if (entry.GlobalRight != "Nobody") Forms(code, entry, GlobalForms);
        return code.Append("}\n\n").ToString();
    }

    /// <summary>Each way to create an event has a twin that fills and sends it too, or does nothing where this peer has nothing to say.</summary>
    private static void Forms(StringBuilder code, Entry entry, (string Parameters, string Arguments)[] forms)
    {
        string values = string.Join(", ", entry.Fields.Select(static f => $"{f.Type} {f.Name}"));
        string filled = entry.Fields.Count == 0 ? "" : string.Concat(entry.Fields.Select(static f => $" created.{f.Name} = {f.Name};"));
        foreach (var (parameters, arguments) in forms)
        {
            string allowed = parameters.StartsWith("ConduitEntity") ? "MaySay(entity)" : "MaySay()";
            string all = string.Join(", ", new[] { parameters, values }.Where(static p => p != ""));
            code.Append($"    public static {entry.Name} Create({parameters}) => {entry.Name}_Meta.Instance.Create({arguments});\n");
            code.Append($"    public static void Post({all}) {{ if (!{entry.Name}_Meta.Instance.{allowed}) return; var created = "
                + $"{entry.Name}_Meta.Instance.Create({arguments});{filled} created.Send(); }}\n");
        }
    }
}
