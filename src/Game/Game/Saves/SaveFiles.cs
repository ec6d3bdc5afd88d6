using Common;

namespace VazuZududuv;

/// <summary>
/// The files of the player's worlds. Beside each save lies the one before it and, while it is being replaced, its
/// successor. The home world's successor is the first to be put in place: from then on those that were written with it
/// count, too, and until then none of them does.
/// </summary>
public static class SaveFiles
{
    const string Extension = ".json";
    const string Old = ".old";

    public static string NameOf(string world) => world + Extension;

    /// <summary>Opens the best file of a world that can be read; null when there is none.</summary>
    /// <param name="damaged">The files that would have gone first. A successor isn't among them: the program may have been killed over it.</param>
    /// <param name="isWhole">Looks closer at a file that can be opened; one that it refuses counts as damaged.</param>
    /// <exception cref="IOException">A file is there, but another program or a missing permission keeps it closed.</exception>
    public static SaveAuthData? Open(string world, out List<string> damaged, Func<SaveAuthData, bool>? isWhole = null)
    {
        damaged = [];
        foreach (var name in Find(world))
            try
            {
                var file = DataFolder.Read(name) ?? throw new IOException($"\"{name}\" can't be opened.");
                if (Game.IsStump(world, file))
                    throw new InvalidDataException("Too small save stream");
                var save = SaveAuthData.Read(name, file);
                if (isWhole?.Invoke(save) != false)
                    return save;
                save.Dispose();
                throw new InvalidDataException("A part of its world is lost.");
            }
            catch (InvalidDataException exception)
            {
                Log.Warning($"\"{name}\" can't be read: {exception.Message}");
                if (!name.EndsWith(DataFolder.Next, StringComparison.Ordinal))
                    damaged.Add(name);
            }
        return null;
    }

    /// <summary>Makes a file that was opened in place of damaged ones the world's save. They stay under other names.</summary>
    public static void Restore(string world, SaveAuthData save, List<string> damaged)
    {
        foreach (var name in damaged)
            DataFolder.KeepAside(name);
        if (save.Name == NameOf(world) + DataFolder.Next && !DataFolder.Has(NameOf(world)))
            DataFolder.TakeNext(NameOf(world));
    }

    /// <summary>The names of all files that there are of a world.</summary>
    public static IEnumerable<string> Find(string world) =>
        new[] { NameOf(world), NameOf(world) + DataFolder.Next, NameOf(world) + Old }.Where(DataFolder.Has);

    /// <summary>
    /// Replaces the saves of these worlds, the home world first: all of them or none. Works on any thread. Throws when there
    /// is no room or no permission.
    /// </summary>
    public static void Write(IReadOnlyList<(string World, PooledMemoryStream File)> saves)
    {
        try
        {
            foreach (var (world, file) in saves)
                DataFolder.WriteNext(NameOf(world), file.Bytes);
        }
        catch
        {
            foreach (var (world, _) in saves.Reverse())
                DataFolder.Delete(NameOf(world) + DataFolder.Next);
            throw;
        }
        foreach (var (world, _) in saves)
            DataFolder.TakeNext(NameOf(world), NameOf(world) + Old);
    }

    /// <summary>Completes or drops the replacement of saves that was under way when the program was killed.</summary>
    public static void Recover()
    {
        var home = NameOf(Game.HomeIslandName);
        var isCounted = !DataFolder.Has(home) || !DataFolder.Has(home + DataFolder.Next);
        foreach (var next in DataFolder.List(Extension + DataFolder.Next))
        {
            var name = next[..^DataFolder.Next.Length];
            if (name == home)
                continue;
            if (isCounted)
                DataFolder.TakeNext(name, name + Old);
            else
                DataFolder.Delete(next);
        }
    }

    /// <summary>Deletes all that there is of a world: what was left over would count as its save.</summary>
    public static void Delete(string world)
    {
        foreach (var name in Find(world))
            DataFolder.Delete(name);
    }

    /// <summary>Takes a world's files out of the way, so that it begins anew and nothing is lost.</summary>
    public static void KeepAside(string world)
    {
        foreach (var name in Find(world))
            DataFolder.KeepAside(name);
    }
}
