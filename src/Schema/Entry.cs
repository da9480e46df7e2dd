using System.Globalization;

namespace LastOrders.Schema;

/// <summary>One line of the table.</summary>
internal sealed class Entry
{
    private static readonly Dictionary<string, string> GlobalRights = new()
    {
        ["-"] = "Nobody", ["any"] = "Anybody", ["host"] = "Host", ["guest"] = "Guest",
    };

    private static readonly Dictionary<string, string> EntityRights = new() { ["-"] = "Nobody", ["any"] = "Anybody", ["owner"] = "Owner" };

    public bool IsState;
    public int Id;
    public string Name = "", GlobalRight = "", EntityRight = "", Key = "";
    public List<Field> Fields = [];

    public static Entry Read(string line)
    {
        string[] words = line.Split([' ', '\t'], StringSplitOptions.RemoveEmptyEntries);
        bool isState = words[0] == "state";
        int fieldsFrom = isState ? 4 : 5;
        if (!isState && words[0] != "event") throw new FormatException($"'{words[0]}' is neither 'event' nor 'state'.");
        if (words.Length < fieldsFrom) throw new FormatException($"'{words.ElementAtOrDefault(2)}' lacks a column.");
        if (!int.TryParse(words[1], out int id)) throw new FormatException($"'{words[1]}' is no number.");

        var entry = new Entry { IsState = isState, Id = id, Name = words[2] };
        if (isState) entry.Key = words[3].Length == 32 ? words[3] : throw new FormatException($"The key of {words[2]} needs 16 bytes.");
        else
        {
            entry.GlobalRight = Known(GlobalRights, words[3]);
            entry.EntityRight = Known(EntityRights, words[4]);
        }
        entry.Fields = words.Skip(fieldsFrom).Select(static (word, i) => new Field(word, i)).ToList();
        return entry;
    }

    public static string Known(Dictionary<string, string> table, string word) =>
        table.TryGetValue(word, out string? found) ? found : throw new FormatException($"Unknown word '{word}'. Known: {string.Join(", ", table.Keys)}.");
}

/// <summary>name:kind, or name:kind,setting,setting.</summary>
internal sealed class Field
{
    private static readonly Dictionary<string, string> Types = new()
    {
        ["entity"] = "ConduitEntity?", ["int"] = "int", ["bool"] = "bool", ["float"] = "float", ["vector"] = "Vector3",
        ["quaternion"] = "Quaternion", ["string"] = "string?", ["transform"] = "NetworkTransform",
    };

    private readonly string kind;
    private readonly string settings = "";

    public Field(string word, int index)
    {
        string[] parts = word.Split(':');
        if (parts.Length != 2) throw new FormatException($"'{word}' isn't 'name:kind'.");
        string[] options = parts[1].Split(',');
        (Name, Index, kind) = (parts[0], index, options[0]);
        Type = Entry.Known(Types, kind);
        foreach (string option in options.Skip(1))
        {
            string[] setting = option.Split('=');
            settings += setting[0] switch
            {
                "smooth" => $" Smooth = {float.Parse(setting[1], CultureInfo.InvariantCulture).ToString(CultureInfo.InvariantCulture)}f,",
                "priority" => $" Priority = {int.Parse(setting[1])},",
                "local" => " IsLocal = true,",
                "proxies" => " OnlyToProxies = true,",
                "own" => " IsOwn = true,",
                "place" => " IsPlace = true,",
                _ => throw new FormatException($"Unknown setting '{option}' of '{Name}'."),
            };
        }
    }

    public string Name { get; }
    public int Index { get; }
    public string Type { get; }
    public bool IsTransform => kind == "transform";

    /// <summary>Reads the value out of the storage.</summary>
    public string Get(string storage) => kind switch
    {
        "int" => $"{storage}[{Index}].Whole",
        "bool" => $"{storage}[{Index}].Whole != 0",
        "float" => $"{storage}[{Index}].Parts.X",
        "vector" => $"{storage}[{Index}].Parts.AsVector3()",
        "quaternion" => $"{storage}[{Index}].Parts.AsQuaternion()",
        "entity" => $"Conduit.Find({storage}[{Index}])",
        _ => $"({Type}){storage}[{Index}].Thing",
    };

    /// <summary>The storage's form of "value".</summary>
    public string Stored => kind switch
    {
        "int" => "new() { Whole = value }",
        "bool" => "new() { Whole = value ? 1 : 0 }",
        "float" => "new() { Parts = new(value, 0, 0, 0) }",
        "vector" => "new() { Parts = value.AsVector4() }",
        "quaternion" => "new() { Parts = value.AsVector4() }",
        _ => "new() { Thing = value }",
    };

    public string Description =>
        $"new SchemaField(\"{Name}\", FieldKind.{char.ToUpperInvariant(kind[0])}{kind.Substring(1)}){(settings == "" ? "" : $" {{{settings} }}")}";
}
