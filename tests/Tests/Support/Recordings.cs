namespace Tests;

static class Recordings
{
    /// <summary>Puts a recording of one second into the test's own content: only its head, 8000 samples at a rate of 8000.</summary>
    public static void GiveSecond(string name)
    {
        Directory.CreateDirectory(ContentFolder.PathOf("sounds"));
        byte[] head = [.. "OggS"u8, .. new byte[40]];
        BitConverter.TryWriteBytes(head.AsSpan(6), 8000L);
        BitConverter.TryWriteBytes(head.AsSpan(40), 8000);
        File.WriteAllBytes(SoundFile.PathOf(name), head);
    }
}
