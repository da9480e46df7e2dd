using System.Security.Cryptography;
using System.Text;
using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.Text;

namespace LastOrders.Schema;

/// <summary>Turns src/Game/Net/Schema/schema.txt into the classes of all events and states, while the game is compiled.</summary>
[Generator]
public sealed class SchemaGenerator : IIncrementalGenerator
{
    private static readonly DiagnosticDescriptor Broken = new("SCHEMA1", "Broken schema", "{0}", "Schema", DiagnosticSeverity.Error, true);

    public void Initialize(IncrementalGeneratorInitializationContext context)
    {
        var tables = context.AdditionalTextsProvider.Where(static file => Path.GetFileName(file.Path) == "schema.txt");
        context.RegisterSourceOutput(tables, static (output, file) => Write(output, file.Path, file.GetText()!));
    }

    private static void Write(SourceProductionContext output, string path, SourceText table)
    {
        List<Entry> entries = [];
        var said = new StringBuilder(); // without comments, columns and the ends of lines, in which one computer's copy may differ from another's
        foreach (var line in table.Lines)
        {
            string text = line.ToString().Trim();
            if (text.Length == 0 || text[0] == '#') continue;
            said.Append(string.Join(" ", text.Split([' ', '\t'], StringSplitOptions.RemoveEmptyEntries))).Append('\n');
            try { entries.Add(Entry.Read(text)); }
            catch (FormatException error)
            {
                var place = Location.Create(path, line.Span, table.Lines.GetLinePositionSpan(line.Span));
                output.ReportDiagnostic(Diagnostic.Create(Broken, place, error.Message));
            }
        }
        var twice = entries.GroupBy(static e => e.Id).FirstOrDefault(static g => g.Count() > 1);
        if (twice is not null) output.ReportDiagnostic(Diagnostic.Create(Broken, Location.None, $"Number {twice.Key} stands there twice."));

        var events = entries.Where(static e => !e.IsState).ToList();
        output.AddSource("Events.g.cs", File(string.Concat(events.Select(EventCode.Of))));
        output.AddSource("States.g.cs", File(string.Concat(entries.Where(static e => e.IsState).Select(StateCode.Of))));
        output.AddSource("Listeners.g.cs", File(
            Listener("GlobalEventListener", events.Where(static e => e.GlobalRight != "Nobody")) +
            Listener("EntityEventListener", events.Where(static e => e.EntityRight != "Nobody"))));
        output.AddSource("Registry.g.cs", File($$"""
            /// <summary>Every type of the schema, in the order in which the networking layer learns them.</summary>
            public static class ConduitNetworkInternal_User
            {
                public static readonly NetworkMeta[] All = [{{string.Join(", ", entries.Select(static e => e.Name + "_Meta.Instance"))}}];

                /// <summary>Another one with every change: only who has the same understands what is said.</summary>
                public const string Version = "{{Sum(said.ToString())}}";
            }

            """));
    }

    private static string Sum(string text)
    {
        using var sum = SHA256.Create();
        return BitConverter.ToString(sum.ComputeHash(Encoding.UTF8.GetBytes(text)), 0, 8);
    }

    private static string File(string code) => $"""
        // Made from src/Game/Net/Schema/schema.txt.
        #nullable enable
        using System;
        using System.Numerics;

        namespace LastOrders;

        {code}
        """;

    private static string Listener(string name, IEnumerable<Entry> events)
    {
        var list = events.ToList();
        var code = new StringBuilder($"partial class {name} : {string.Join(", ", list.Select(static e => $"I{e.Name}Listener"))}\n{{\n");
        foreach (var entry in list) code.Append($"    public virtual void OnEvent({entry.Name} received) {{ }}\n");
        return code.Append("}\n\n").ToString();
    }
}
