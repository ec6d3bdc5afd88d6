using VazuZududuv.Actions;

namespace Tests;

/// <summary>From a new game to level 9, played by somebody who knows nothing but what the game tells him.</summary>
public sealed class FirstHourStory
{
    const int Level = 9;

    /// <summary>Those of the levels before, on Kettle and on Teaspoon.</summary>
    static IEnumerable<QuestSettings> QuestsOfTheHour =>
        Game.Quests.Definitions.Where(quest => quest.RequiredLevel < Level && quest.WorldName is Game.HomeIslandName or "teaspoon");

    [Fact]
    public void A_newcomer_gets_to_level_nine_in_about_an_hour()
    {
        using var player = new StoryPlayer();
        Play(player, minutes: 80);
        Assert.InRange(player.Diary.MostStars, 1, 15);
        Assert.InRange(player.Diary.MostTalksInARow, 2, 3);

        // The pace that the story is written for. He is a little quicker than a person at first, and wastes more energy later.
        (string Milestone, int From, int To)[] minutes =
        [
            ("late_for_supper", 0, 2), ("level 2", 1, 4), ("level 3", 4, 8), ("a_good_masher", 5, 10), ("level 4", 7, 12), ("level 5", 10, 16),
            ("what_are_we_spoons", 16, 25), ("one_chair_fewer", 18, 28), ("level 6", 23, 32), ("level 7", 26, 40), ("level 8", 36, 50), ("level 9", 50, 72),
        ];
        Assert.True(
            minutes.All(row => player.Diary.Reached[row.Milestone].TotalMinutes is var minute && minute >= row.From && minute <= row.To), player.Diary.Milestones);
    }

    [Fact]
    public void Closed_and_killed_again_and_again_the_hour_ends_the_same()
    {
        var interruptions = new Interruptions(seed: 1, share: 0.2);
        using var player = new StoryPlayer { Interruptions = interruptions };
        Play(player, minutes: 100);
        Assert.All(["lesson", "dialogue", "voyage", "reward", "flight"], moment => Assert.Contains(moment, interruptions.Counts));
    }

    /// <summary>His ledger sees to it all the way that no reward is paid twice or by halves.</summary>
    static void Play(StoryPlayer player, int minutes)
    {
        player.PlayUntil(() => StoryPlayer.Level >= Level && QuestsOfTheHour.All(quest => StoryPlayer.IsDone(quest.ID)), TimeSpan.FromMinutes(minutes));

        Assert.Equal(
            QuestsOfTheHour.Select(quest => $"{quest.WorldName}/{quest.ID}").Concat(Enumerable.Range(2, Level - 1).Select(level => $"level {level}")).Append("teaspoon").Order(),
            player.Ledger.Paid.Where(name => !name.StartsWith("chest", StringComparison.Ordinal)).Order());
        var lines = QuestsOfTheHour.SelectMany(quest => quest.ActionsStart.Concat(quest.ActionsComplete)).OfType<PhraseAction>();
        Assert.Empty(lines.Select(line => Strings.Get("dialogs/" + line.id)).Except(player.Diary.Heard));
        Assert.Same(Game.HomeWorld, Game.CurrentWorld);
        Assert.Single(GamePlayer.Things("guest_dunya"));
    }
}
