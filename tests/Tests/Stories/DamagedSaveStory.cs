/*
 * Tests what the game writes to save.json and what it does when that file, the copy before it or
 * the disk fails. Most tests start a game, close or kill it, change files in its data folder and
 * start again. Closing saves the world while killing doesn't, so the choice between them decides
 * what is on disk. Decipher opens a save for inspection, and Alter and LoseResources make damaged
 * ones. Unreadable files are kept under a name with "broken", and the player is told or asked in a
 * MessageDialog.
 */
using System.Security.Cryptography;
using System.Text;
using Valdrix;

namespace Tests;

/// <summary>What can happen to a save, and how the game goes on with it.</summary>
public sealed class DamagedSaveStory : IDisposable
{
    /// <summary>
    /// xUnit builds the class anew for each case, so no case sees the files of another. Dispose
    /// ends the player's game afterwards.
    /// </summary>
    readonly GamePlayer _player = new();

    static Guid Wood => Game.Settings.Resources.Wood;

    [Fact]
    public void A_save_has_the_form_that_every_version_reads()
    {
        _player.StartToIsland();
        Assert.True(Game.SaveForce());
        var file = File.ReadAllBytes(PathOf("save.json"));
        Assert.Equal("CR"u8, file.AsSpan(0, 2));

        var text = Decipher(file);
        // The deciphered text begins with the three bytes of the UTF-8 byte order mark, which have
        // to be cut off before it is compared.
        Assert.Equal(Encoding.UTF8.Preamble, text.AsSpan(0, 3));
        var world = Saves.Write(Game.HomeWorld, Game.GetServerTimeStamp(), Game.HomeWorld.Version);
        // After saving, the world in memory writes 2 for this counter while the file has 1, so the
        // expected text is set back by one.
        world = world.Replace("\"IncrementalVersion\":2", "\"IncrementalVersion\":1");
        // Spelled out by hand, so that the order of the fields, the nulls and even the space
        // before "data" are held fixed.
        Assert.Equal(
            "{\"auth\":{\"Version\":2000000,\"ServerID\":null,\"ServerToken\":null,\"ServerSupportID\":\"\",\"UserID\":0,\"FacebookID\":null,\"FacebookToken\":null,"
            + "\"FacebookName\":null,\"AppleID\":null,\"AppleToken\":null,\"AppleName\":null,\"GoogleID\":null}, \"data\":" + world + "}",
            Encoding.UTF8.GetString(text.AsSpan(3)));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Plain_saves_of_older_games_are_read(bool withAccount)
    {
        _player.StartToIsland();
        // Wood has to be closed in a new game, or the check for an opened resource below would
        // prove nothing.
        Assert.False(Resource.GetEntity(Wood).Has<IsOpen>());
        Resource.SetValue(Wood, 7);
        _player.Close();
        var text = Encoding.UTF8.GetString(Decipher(File.ReadAllBytes(PathOf("save.json"))).AsSpan(3));
        // Without an account only the world is left: the text after the seven characters of
        // "data": up to the closing brace of the outer object. The version under "auth" goes with
        // the rest.
        File.WriteAllText(PathOf("save.json"), withAccount ? text : text[(text.IndexOf("\"data\":", StringComparison.Ordinal) + 7)..^1]);

        _player.StartToIsland();
        Assert.Equal(7, Resource.GetValue(Wood));
        // Without a version it comes from a time when every resource was open.
        Assert.Equal(!withAccount, Resource.GetEntity(Wood).Has<IsOpen>());
        _player.Close();
        // The plain file was only read. Closing writes it anew in the enciphered form, which
        // begins with C.
        Assert.Equal((byte)'C', File.ReadAllBytes(PathOf("save.json"))[0]);
        Assert.Empty(_player.Errors);
    }

    /// <summary>
    /// Each function takes the bytes of a sound save and returns the damaged ones. The cut at a
    /// block keeps the 2 bytes of the mark and 40 blocks of 16, 642 in all, so the length is still
    /// valid for the cipher and only the content shows the loss. The last two are readable JSON in
    /// which the world or one collection is missing.
    /// </summary>
    public static TheoryData<string, Func<byte[], byte[]>> Damages => new()
    {
        { "empty", static file => [] },
        { "breaks off", static file => file[..(file.Length / 2)] },
        { "breaks off at a block", static file => file[..(2 + 16 * 40)] },
        { "one byte is another", static file => Alter(file, file.Length / 2) },
        { "the first byte is another", static file => Alter(file, 0) },
        { "the last byte is another", static file => Alter(file, file.Length - 1) },
        { "zeros", static file => new byte[file.Length] },
        { "an empty world", static file => """{"version":2000000,"objects":{}}"""u8.ToArray() },
        { "one collection is unreadable", LoseResources },
    };

    /// <summary>
    /// Returns plain text, not enciphered. The number takes the place of the list and the list
    /// moves to the name "Lost", so the brackets still match and the JSON stays valid.
    /// </summary>
    static byte[] LoseResources(byte[] file) =>
        Encoding.UTF8.GetBytes(Encoding.UTF8.GetString(Decipher(file)).Replace("\"Resources\":[", "\"Resources\":7,\"Lost\":["));

    /// <summary>
    /// Changes the given array itself and returns it. An XOR with a value other than zero always
    /// yields a different byte: C, 0x43, becomes 0x16.
    /// </summary>
    static byte[] Alter(byte[] file, int at)
    {
        file[at] ^= 0x55;
        return file;
    }

    /// <summary>
    /// The cases hold delegates, which the test runner can't serialize, so they are listed only
    /// when the test runs.
    /// </summary>
    [Theory, MemberData(nameof(Damages), DisableDiscoveryEnumeration = true)]
    public void In_place_of_a_damaged_save_comes_the_one_before(string damage, Func<byte[], byte[]> apply)
    {
        _player.StartToIsland();
        // The forced save holds 7 and the one at closing 8. Finding 7 after the damage therefore
        // proves that the earlier save was read.
        Resource.SetValue(Wood, 7);
        Game.SaveForce();
        Resource.SetValue(Wood, 8);
        _player.Close();
        var damaged = apply(File.ReadAllBytes(PathOf("save.json")));
        File.WriteAllBytes(PathOf("save.json"), damaged);

        _player.StartToIsland();
        Assert.True(Resource.GetValue(Wood) == 7, damage);
        _player.Frame();
        Assert.Contains("put aside", GamePlayer.TextsOf(GamePlayer.Find<MessageDialog>()!));
        // The damaged bytes must survive unchanged and just once, in a file of their own.
        Assert.Equal(damaged, File.ReadAllBytes(Assert.Single(Directory.GetFiles(_player.DataPath, "save.json.broken-*"))));
        Assert.True(Game.SaveForce());
        _player.Close();

        // It is told once.
        _player.StartToIsland();
        _player.Frame();
        Assert.Null(GamePlayer.Find<MessageDialog>());
        Assert.Equal(7, Resource.GetValue(Wood));
    }

    [Fact]
    public void When_nothing_can_be_read_the_player_decides()
    {
        _player.StartToIsland();
        Resource.SetValue(Wood, 7);
        _player.Close();
        // Takes in the save and the copies beside it, so that none is left to fall back on.
        var sound = Directory.GetFiles(_player.DataPath, "save.json*").ToDictionary(path => path, File.ReadAllBytes);
        foreach (var path in sound.Keys)
            File.WriteAllText(path, "noise");

        _player.Start();
        _player.WaitFor(() => GamePlayer.Find<MessageDialog>() != null);
        // As long as the question is open, nothing on disk may be touched. That is what lets the
        // player put a file back.
        Assert.Equal("noise", File.ReadAllText(PathOf("save.json")));

        // Somebody puts the file back.
        foreach (var (path, bytes) in sound)
            File.WriteAllBytes(path, bytes);
        // Yes reads the files again, and they are sound by now, so the 7 returns.
        _player.Answer(GamePlayer.Find<MessageDialog>(), "yes");
        _player.WaitForIsland();
        Assert.Equal(7, Resource.GetValue(Wood));
        _player.Close();

        foreach (var path in sound.Keys)
            File.WriteAllText(path, "noise");
        _player.Start();
        _player.WaitFor(() => GamePlayer.Find<MessageDialog>() != null);
        // No begins a new world with no wood, but only after each unreadable file has been put
        // aside.
        _player.Answer(GamePlayer.Find<MessageDialog>(), "no");
        _player.WaitForIsland();
        Assert.Equal(0, Resource.GetValue(Wood));
        Assert.Equal(sound.Count, Directory.GetFiles(_player.DataPath, "save.json*.broken-*").Length);
        Assert.False(Game.IsException);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Half_a_world_is_never_played_nor_written_over(bool isFromNewerBuild)
    {
        _player.StartToIsland();
        _player.Close();
        var text = Encoding.UTF8.GetString(LoseResources(File.ReadAllBytes(PathOf("save.json"))));
        // For a newer build the copy before it stays sound, which shows that the game doesn't fall
        // back on it but asks for an update. Otherwise both files are damaged, so that there is
        // nothing to fall back on.
        if (isFromNewerBuild)
            text = text.Replace("\"Version\":2000000", "\"Version\":9000000");
        else
            File.WriteAllText(PathOf("save.json.old"), text);
        File.WriteAllText(PathOf("save.json"), text);

        _player.Start();
        _player.Wait(4);
        Assert.Null(Game.FieldView);
        // The cast gives both branches a common type.
        Assert.NotNull(isFromNewerBuild ? GamePlayer.Find<UpdateDialog>() : GamePlayer.Find<MessageDialog>() as WindowBehaviour);
        _player.Close();
        Assert.Equal(Encoding.UTF8.GetBytes(text), File.ReadAllBytes(PathOf("save.json")));
    }

    [Fact]
    public void A_stump_of_the_home_world_never_replaces_its_save()
    {
        _player.StartToIsland();
        Assert.True(Game.SaveForce());
        var saved = File.ReadAllBytes(PathOf("save.json"));
        // The list is made first because removing the component changes the group that is being
        // enumerated.
        foreach (var (entity, _) in Game.HomeWorld.Group().Enumerate<Flow.Serializable>().ToList())
            entity.Remove<Flow.Serializable>();

        Assert.Throws<InvalidDataException>(() => Game.SaveForce());
        // Killed and not closed, since closing would try to save once more.
        _player.Kill();
        Assert.Equal(saved, File.ReadAllBytes(PathOf("save.json")));
    }

    [Fact]
    public void A_start_that_can_not_read_the_account_does_not_go_on_without_it()
    {
        _player.StartToIsland();
        _player.Close();

        // An island's last save can't be put in its place, and the account is read only after that.
        File.WriteAllText(PathOf("teaspoon.json.tmp"), "{}");
        Directory.CreateDirectory(PathOf("teaspoon.json"));
        _player.Start();
        var error = _player.WaitFor<MessageDialog>();
        Assert.Null(Game.FieldView);

        // Once both are out of the way, the yes runs the start again, and this time it gets to the
        // island.
        Directory.Delete(PathOf("teaspoon.json"));
        File.Delete(PathOf("teaspoon.json.tmp"));
        _player.Answer(error, "yes");
        _player.WaitForIsland();
        Assert.False(Game.IsNotSaving);
    }

    [Fact]
    public void Two_troubles_are_told_one_after_the_other_and_each_once()
    {
        _player.StartToIsland();
        string[] troubles = ["errors/older_save", "errors/server_unreachable"];
        Array.ForEach(troubles, Game.TellPlayer);
        foreach (var trouble in troubles)
        {
            var message = _player.WaitFor<MessageDialog>();
            Assert.Contains(Strings.Get(trouble), GamePlayer.TextsOf(message));
            // Told again while its message is still open, the trouble must not join the queue a
            // second time. The check after the loop would find the extra message.
            Game.TellPlayer(trouble);
            _player.Frame();
            _player.Answer(message, "yes");
            _player.Wait(1);
        }
        Assert.Null(GamePlayer.Find<MessageDialog>());
    }

    [Fact]
    public void Without_room_on_the_disk_the_player_is_told_and_plays_on()
    {
        _player.StartToIsland();
        Resource.SetValue(Wood, 7);
        Assert.True(Game.SaveForce());
        var saved = File.ReadAllBytes(PathOf("save.json"));

        // Nothing can be written where a folder is in the way.
        Directory.CreateDirectory(PathOf("save.json.tmp"));
        Resource.SetValue(Wood, 8);
        Game.Save();
        _player.WaitFor(() => GamePlayer.Find<MessageDialog>() != null);
        Assert.True(Game.IsNotSaving);
        Assert.Equal(saved, File.ReadAllBytes(PathOf("save.json")));
        // A failed write gives false here, whereas a world that has lost its content makes the
        // same call throw.
        Assert.False(Game.SaveForce());

        Directory.Delete(PathOf("save.json.tmp"));
        // No save is asked for after the folder is gone: the game has to try again by itself. The
        // kill then makes sure that the 8 comes from that attempt and not from closing.
        _player.WaitFor(() => !Game.IsNotSaving);
        _player.Kill();
        _player.StartToIsland();
        Assert.Equal(8, Resource.GetValue(Wood));
    }

    string PathOf(string name) => Path.Combine(_player.DataPath, name);

    /// <summary>
    /// Skips the two bytes of the mark and deciphers the rest with AES in CBC mode. It throws if
    /// the length or the padding is wrong, so it is meant for sound files. The byte order mark
    /// stays in the result.
    /// </summary>
    static byte[] Decipher(byte[] file)
    {
        using var cipher = Aes.Create();
        cipher.Key = Convert.FromBase64String(ServerBase.EncryptKey);
        return cipher.DecryptCbc(file.AsSpan(2), Convert.FromBase64String(ServerBase.EncryptIv));
    }

    public void Dispose() => _player.Dispose();
}
