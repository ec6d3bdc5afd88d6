/*
 * Plays the game with a device clock that is a year off, or with a server whose time jumps, and
 * checks how far the game's own time moves. Each test notes one starting time after the game is
 * started, and its later checks all measure from there, so gains add up. Two of the tests put a
 * TellingServer into Game.Server, whose Tell sets a time and then announces it.
 */
namespace Tests;

/// <summary>The device's clock was once wrong. The time that the game is closed counts all the same.</summary>
public sealed class WrongClockStory : PlayerTest
{
    static readonly TimeSpan Year = TimeSpan.FromDays(365);
    static readonly TimeSpan Night = TimeSpan.FromHours(8);

    [Theory]
    [InlineData(true, true)]
    [InlineData(true, false)]
    [InlineData(false, false)]
    public void Every_night_counts_after_the_clock_was_ahead(bool isSetRightInPlay, bool isSwitchedOff)
    {
        _player.SetClockAhead(Year);
        _player.StartToIsland();
        if (isSetRightInPlay)
            _player.SetClockBack(Year);
        _player.Wait(1);
        var before = Game.Now;
        _player.Close();
        if (!isSetRightInPlay)
            _player.SetClockBack(Year);

        for (var night = 1; night <= 3; night++)
        {
            _player.Away(Night);
            if (isSwitchedOff || night > 1)
                _player.RestartDevice();
            _player.StartToIsland();
            // Measured from before the first night, so the nights add up to 8, 16 and 24 hours.
            // The tolerance of 0.01 hours is 36 seconds.
            Assert.Equal(8 * night, (Game.Now - before).TotalHours, 0.01);
            _player.Close();
        }
    }

    [Theory]
    [InlineData(0, 8)]
    [InlineData(-24, 0)]
    public void The_servers_time_takes_over_and_no_timer_waits_for_a_day_that_was_wrong(int serverHours, int gainedHours)
    {
        _player.StartToIsland();
        var server = new TellingServer();
        Game.Server = server;
        var before = Game.GetInGameTime();

        server.Tell(Time.UtcNow.AddHours(serverHours) + Night);
        // With 0 the server is 8 hours ahead and the game gains 8. With -24 it is 16 hours behind,
        // and the game's time stands still rather than going back.
        Assert.Equal(gainedHours, (Game.GetInGameTime() - before).TotalHours, 0.01);
        Assert.Equal(serverHours + 8, (Game.GetServerTime() - Time.UtcNow).TotalHours, 0.01);

        _player.SetClockAhead(Year);
        _player.Away(TimeSpan.FromHours(1));
        Assert.Equal(gainedHours + 1, (Game.GetInGameTime() - before).TotalHours, 0.01);
    }

    [Fact]
    public void A_server_whose_time_jumps_to_and_fro_does_not_drive_the_games_on_and_on()
    {
        _player.StartToIsland();
        var server = new TellingServer();
        Game.Server = server;
        var before = Game.GetInGameTime();
        for (var i = 0; i < 20; i++)
            server.Tell(Time.UtcNow.AddDays(i % 2 == 0 ? 399 : -399));
        // Ten of the jumps go 399 days ahead, yet together they may gain no more than one does,
        // not 3990 days.
        Assert.InRange((Game.GetInGameTime() - before).TotalDays, 0, 400);

        _player.Away(TimeSpan.FromHours(1));
        Assert.InRange((Game.GetInGameTime() - before).TotalDays, 399, 400);
    }

    sealed class TellingServer() : Server("test", [])
    {
        DateTime _time;

        public void Tell(DateTime time)
        {
            // Set before the notice, so that whoever asks for the time in response gets the new
            // one.
            _time = time;
            OnTimeUpdated();
        }

        public override bool TryGetTime(out DateTime time)
        {
            time = _time;
            return true;
        }
    }
}
