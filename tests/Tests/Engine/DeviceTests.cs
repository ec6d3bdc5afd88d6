/*
 * Checks that preferences, files, the log and the clock keep working when the disk or a listener
 * fails. Failures are expected to show up as logged errors, collected in Errors, and not as
 * exceptions.
 */
using System.Text;

namespace Tests;

public sealed class DeviceTests : StageTest
{
    [Fact]
    public void Preferences_survive_and_broken_lines_are_kept_aside()
    {
        Preferences.Load();
        Preferences.Set("musicVolume", 0.25f);
        // A float cannot hold this number exactly, so a detour through float would show.
        Preferences.Set("counter", 123456789);
        // No save comes between Set and Load, so Set itself must have stored the values.
        Preferences.Load();
        Assert.Equal(0.25f, Preferences.GetFloat("musicVolume", 1));
        Assert.Equal(123456789, Preferences.GetInt("counter"));
        Assert.Equal(7, Preferences.GetInt("missing", 7));

        // The text breaks off within its second line. The whole first line still counts, the
        // volume falls back to its default, and the damaged file is kept under another name.
        DataFolder.Write("preferences.txt", Encoding.UTF8.GetBytes("counter=5\nmusicVol"));
        Preferences.Load();
        Assert.Equal(5, Preferences.GetInt("counter"));
        Assert.Equal(1, Preferences.GetFloat("musicVolume", 1));
        Assert.Single(Errors);
        Assert.Single(Directory.GetFiles(DataFolder.Path, "preferences.txt.broken-*"));
    }

    [Fact]
    public void A_file_that_cannot_be_replaced_stays_as_it_was()
    {
        Assert.True(DataFolder.Write("save.json", "old"u8));
        // A folder with the name of the temporary file stops Write before it can touch the old
        // content.
        Directory.CreateDirectory(DataFolder.PathOf("save.json.tmp"));

        Assert.False(DataFolder.Write("save.json", "new"u8));
        Assert.Equal("old"u8.ToArray(), DataFolder.Read("save.json"));
        Assert.Contains("save.json", Assert.Single(Errors));
        Assert.Null(DataFolder.Read("missing.json"));
    }

    [Fact]
    public void Without_a_data_folder_everything_goes_on_from_its_defaults()
    {
        // A plain file stands where a parent folder is needed, so the data folder cannot be
        // opened.
        File.WriteAllText(DataFolder.PathOf("file"), "");
        Assert.False(DataFolder.Open(DataFolder.PathOf("file/folder")));
        LogFile.Open("log.txt");
        Preferences.Load();
        Preferences.Set("counter", 3);
        // With nowhere to store it, the value still lives in memory.
        Assert.Equal(3, Preferences.GetInt("counter"));
        Assert.Empty(DataFolder.List(".txt"));
        Assert.NotEmpty(Errors);
    }

    [Fact]
    public void A_listener_of_the_log_that_fails_stops_neither_the_frame_nor_the_others()
    {
        Log.Listener failing = static (_, _, _) => throw new InvalidOperationException("deaf");
        // The failing listener is added before the recorder. If its exception escaped, the
        // recorder would never hear the message.
        Log.Written += failing;
        var told = new LogRecorder();
        Log.Error("something");
        // The event is static, so the listener has to go before other tests log anything. Keeping
        // it in a variable lets the same delegate be removed.
        Log.Written -= failing;
        told.Dispose();
        Assert.Equal("something", told.Errors[^1]);
        Assert.Contains(Errors, text => text.Contains("deaf"));
    }

    [Fact]
    public void The_tick_counter_is_that_of_the_machine()
    {
        var first = Time.TickCount;
        // The counter may lag behind the system's by up to a second.
        Assert.True(first >= Environment.TickCount64 - 1000);
        Assert.InRange(Time.TickCount - first, 0, 60_000);
    }
}
