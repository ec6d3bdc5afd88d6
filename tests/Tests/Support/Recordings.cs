namespace Tests;

static class Recordings
{
    /// <summary>Puts a recording of one second into the test's own content: only its head, 8000 samples at a rate of 8000.</summary>
    public static void GiveSecond(string name)
    {
        Directory.CreateDirectory(ContentFolder.PathOf("sounds"));
        File.WriteAllBytes(SoundFile.PathOf(name), [.. "qoaf"u8, 0, 0, 0x1f, 0x40, 1, 0, 0x1f, 0x40]);
    }
}
