namespace VazuZududuv;

/// <summary>A text file of the design data that is read at the start.</summary>
/// <param name="tableID">Gives the id of the spreadsheet that the file is exported from.</param>
public sealed class LoadingInput(string fileName, Func<string> tableID)
{
    public readonly string FileName = fileName;
    public readonly Func<string> TableID = tableID;

    /// <summary>The file's text, once it was read.</summary>
    public string? Value;
}
