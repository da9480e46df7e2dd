using System.Text;

namespace LastOrders.Schema;

internal static class StateCode
{
    public static string Of(Entry entry)
    {
        string name = entry.Name;
        var code = new StringBuilder($"public interface I{name} : INetworkState\n{{\n");
        foreach (var field in entry.Fields)
            code.Append($"    {field.Type} {field.Name} {{ get;{(field.IsTransform ? "" : " set;")} }}\n");
        code.Append($$"""
            }

            public static class {{name}}_Meta
            {
                public static readonly StateMeta Instance = new({{entry.Id}}, "{{name}}", new Guid(Convert.FromHexString("{{entry.Key}}")), typeof(I{{name}}), static () => new {{name}}(){{string.Concat(entry.Fields.Select(static f => ", " + f.Description))}});
            }

            public sealed class {{name}}() : NetworkState({{name}}_Meta.Instance), I{{name}}
            {

            """);
        foreach (var field in entry.Fields)
            code.Append(field.IsTransform
                ? $"    public NetworkTransform {field.Name} => Pose({field.Index});\n"
                : $"    public {field.Type} {field.Name} {{ get => {field.Get("this")}; set => Set({field.Index}, {field.Stored}); }}\n");
        return code.Append("}\n\n").ToString();
    }
}
