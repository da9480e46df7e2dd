using System.Text.RegularExpressions;

namespace LastOrders;

public sealed partial class DeskKeys
{
    /// <summary>A line for each thing that one can do.</summary>
    public string HowToPlay() => YOX_LanguageSystem.Format("ID_MENU_CONTROLS",
        "{0}: walk<br>{1}, {2}: fists<br>{3}, {4}: take, throw<br>{5}: guard<br>{6}: duck<br>{7}: drink",
        string.Join(' ', Name(DeskAction.Forward), Name(DeskAction.Left), Name(DeskAction.Back), Name(DeskAction.Right)),
        Name(DeskAction.LeftFist), Name(DeskAction.RightFist), Name(DeskAction.LeftGrab), Name(DeskAction.RightGrab),
        Name(DeskAction.Guard), Name(DeskAction.Duck), Name(DeskAction.Consume));

    /// <summary>"Left Control", as one would say it.</summary>
    private string Name(DeskAction action) => WordBegins().Replace(keys[action][0].ToString(), " ");

    [GeneratedRegex("(?<=[a-z])(?=[A-Z])")]
    private static partial Regex WordBegins();
}
