namespace Engine;

/// <summary>
/// The big steps from back to front. Within a layer the order decides, within an order the place in the tree.
/// </summary>
public static class SortingLayer
{
    static readonly string[] _names =
    [
        "Ground", "Buildings", "Cells", "Default", "Selected Ground", "Selected Buildings", "Dust", "Selection",
        "Top", "Top2", "UI", "UI1", "UI2", "UI3", "UI4", "UI5", "UI6", "UI7", "UI8", "UI9", "UITop",
    ];

    public static readonly int Default = ToId("Default");
    public static readonly int Ui = ToId("UI");

    /// <summary>The id of a layer; unknown names get an id that ranks behind everything.</summary>
    public static int ToId(string name) => Array.IndexOf(_names, name) + 1;

    public static string ToName(int id) => id > 0 && id <= _names.Length ? _names[id - 1] : "";

    public static int Rank(int id) => id > 0 && id <= _names.Length ? id : int.MinValue;
}
