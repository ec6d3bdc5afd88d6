namespace ContentBuilder;

/// <summary>Lets one builder at a time into the target folder; several programs may be built at once.</summary>
static class BuildLock
{
    public static IDisposable Wait(string path)
    {
        while (true)
        {
            try
            {
                return new FileStream(path, FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None);
            }
            catch (IOException) when (File.Exists(path))
            {
                Thread.Sleep(50);
            }
        }
    }
}
