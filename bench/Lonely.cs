using System.Reflection;
using System.Runtime.CompilerServices;
using System.Text.RegularExpressions;

namespace LastOrders.Bench;

/// <summary>
/// Nothing in the sources is there for nobody: a name that stands only where it is declared is reached by nothing. A test reaches it only if it
/// is about that thing, and names its type. The comment above it, or above its class, can say for whom it is "kept for".
/// </summary>
internal static partial class Lonely
{
    private const int Twice = 2; // overloads and namesakes; what is declared oftener has been put there by the vocabulary
    private const BindingFlags Own = BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.Instance | BindingFlags.Static | BindingFlags.DeclaredOnly;

    [GeneratedRegex(@"[A-Za-z_]\w*")]
    private static partial Regex Word { get; }

    [GeneratedRegex(@"//.*")]
    private static partial Regex Comment { get; }

    public static bool Run()
    {
        var files = SourceFiles().ToDictionary(static file => file, File.ReadAllLines);
        var count = WordsOf(files.Where(static file => !IsTest(file.Key)).SelectMany(static file => file.Value));
        var tests = files.Where(static file => IsTest(file.Key)).Select(static file => WordsOf(file.Value)).ToArray();

        HashSet<string> written =
            [.. files.Values.SelectMany(static lines => lines).Select(static line => TypeHead.Match(line)).Where(static head => head.Success)
                .Select(static head => head.Groups["name"].Value)];
        string[] lonely = [.. Declared(written).GroupBy(static member => member.Name, static member => member.Of)
            .Where(types => Times(types) is > 0 and var times && times <= Math.Min(types.Count(), Twice)).Select(static name => name.Key)];
        string[] forNobody = [.. lonely.Where(name => !IsKept(name, files)).Order()];
        if (forNobody.Length > 0) Console.WriteLine($"Nothing reaches {string.Join(", ", forNobody)}. Use it, delete it, or say above it for whom it is kept.");
        return forNobody.Length == 0;

        int Times(IGrouping<string, string> types) => count.GetValueOrDefault(types.Key)
            + tests.Where(test => types.Any(test.ContainsKey)).Sum(test => test.GetValueOrDefault(types.Key));
    }

    private static bool IsTest(string file) => file.Contains($"{Path.DirectorySeparatorChar}tests{Path.DirectorySeparatorChar}");

    private static Dictionary<string, int> WordsOf(IEnumerable<string> lines) =>
        lines.SelectMany(static line => Word.Matches(Comment.Replace(line, ""))).CountBy(static word => word.Value).ToDictionary();

    private static IEnumerable<string> SourceFiles([CallerFilePath] string here = "")
    {
        string top = Path.GetFullPath(Path.Combine(Path.GetDirectoryName(here)!, ".."));
        string apart = Path.DirectorySeparatorChar.ToString();
        return new[] { "src", "tests", "bench" }.SelectMany(folder => Directory.EnumerateFiles(Path.Combine(top, folder), "*.cs", SearchOption.AllDirectories))
            .Where(file => !file.Contains($"{apart}obj{apart}"));
    }

    /// <summary>
    /// What somebody has written down by name: no constructors, accessors, overrides, nor what the compiler or the network's vocabulary adds.
    /// A struct is read as a whole, a record by its parts in their order.
    /// </summary>
    private static IEnumerable<(string Name, string Of)> Declared(HashSet<string> written) =>
        from type in new[] { typeof(World), typeof(GameManager), typeof(LastOrders.Content.Venues), typeof(Night) }
            .SelectMany(static known => known.Assembly.GetTypes())
        where !type.IsEnum && !type.Name.Contains('<') && written.Contains(NameOf(type))
        from member in type.IsValueType ? [type] : type.GetMembers(Own).Where(one => one is not Type && !IsPart(type, one)).Append(type)
        where !IsMade(member) && member is not (ConstructorInfo or MethodInfo { IsSpecialName: true } or TypeInfo { IsAbstract: true, IsSealed: true })
            && !(member is MethodInfo { IsVirtual: true } method && (method.GetBaseDefinition() != method || method.IsFinal))
        select (NameOf(member), NameOf(type));

    private static string NameOf(MemberInfo member) => member.Name.Split('`')[0];

    private static bool IsPart(Type record, MemberInfo member) =>
        member is PropertyInfo && record.GetMethod("<Clone>$") is not null && record.GetConstructors()
            .Any(made => made.GetParameters().Any(part => part.Name == member.Name));

    private static bool IsMade(MemberInfo member) =>
        member.Name.Contains('<') || member.Name.Contains('.') || member.IsDefined(typeof(CompilerGeneratedAttribute));

    private static bool IsKept(string name, Dictionary<string, string[]> files)
    {
        var wanted = new Regex($@"\b{name}\b");
        foreach (string[] lines in files.Values)
            for (int i = 0; i < lines.Length; i++)
                if (wanted.IsMatch(Comment.Replace(lines[i], "")))
                    return SaysKept(lines, i) || SaysKept(lines, Array.FindLastIndex(lines, i, static line => TypeHead.IsMatch(line)));
        return false;
    }

    [GeneratedRegex(@"^\s*(public|internal|private|protected|file)\b[\w ]*? (class|struct|record|interface|delegate [\w<>?]+) (?<name>\w+)")]
    private static partial Regex TypeHead { get; }

    /// <summary>Somewhere between it and the empty line before.</summary>
    private static bool SaysKept(string[] lines, int at)
    {
        for (; at >= 0 && lines[at].Length > 0; at--)
            if (lines[at].Contains("kept for", StringComparison.OrdinalIgnoreCase)) return true;
        return false;
    }
}
