/*
 * Collects the pictures that the islands' text files name, as sprite uses on the shared check,
 * without testing here whether they exist. Run splits each "name = look" line, CheckLook decides
 * which side is a picture, and UsePicture notes it with its file and line.
 */
namespace Tests;

/// <summary>An island's look names pictures that exist, and replaces such as the ground has.</summary>
sealed class IslandsPass : ContentPass
{
    public override void Run()
    {
        var folder = ContentFolder.PathOf("islands");
        foreach (var file in Directory.Exists(folder) ? Directory.GetFiles(folder, "*.txt") : [])
            foreach (var (index, line) in File.ReadLines(file).Index())
                if (line.Split(" = ") is [var name, var look] && !line.StartsWith('#'))
                    CheckLook(file, index + 1, name.Split(' ')[0], look);
    }

    void CheckLook(string file, int line, string name, string look)
    {
        if (name.Length > 1 && name is not ("water" or "cloud"))
            UsePicture(file, line, name);
        if (look != "none" && look[0] != '#')
            UsePicture(file, line, look);
    }

    /// <summary>
    /// A bare name is looked for among the ground pictures: "sand" becomes "ground/sand", while a
    /// name with a slash stays as it is.
    /// </summary>
    void UsePicture(string file, int line, string name) =>
        Check.Uses.Add(new KeyUse(KeyKind.Sprite, name.Contains('/') ? name : "ground/" + name, file, line));
}
