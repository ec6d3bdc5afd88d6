namespace Tests;

/// <summary>What is on offer over the first sixty days of one who never buys.</summary>
public sealed class OfferCalendarStory : PlayerTest
{
    const int LoadsADay = 6;

    /// <summary>The day on which each level from 18 on is reached at the planned pace.</summary>
    static readonly int[] _levelDays = [1, 9, 11, 12, 14, 17, 20, 22, 26, 30, 35, 39, 41, 47, 53, 59];

    [Fact]
    public void Offers_come_and_go_as_planned()
    {
        _player.FrameTime = 0.25;
        _player.StartIn(States.Offered);
        var seen = new Dictionary<string, SortedSet<int>>();
        for (var day = 1; day <= 60; day++)
        {
            States.AtLevel(17 + _levelDays.Count(reached => reached <= day)).Apply();
            for (var load = 0; load < LoadsADay; load++)
            {
                // This is all that a load does for the offers, and 360 real ones would take minutes.
                Game.HomeWorld.CreateEntity().Add(new CheckOffers());
                _player.Frame();
                foreach (var (_, offer) in Game.HomeWorld.Group<ActiveTag>().Enumerate<Offer>())
                {
                    var name = offer.GetBalance()!.Type == OfferType.Daily ? "stall" : offer.Name;
                    seen.TryAdd(name, []);
                    seen[name].Add(day);
                }
                _player.Away(TimeSpan.FromHours(load < LoadsADay - 1 ? 1 : 25 - LoadsADay));
                _player.Frame();
            }
            if (day % 10 == 0)
                _player.ComeBackAfter(TimeSpan.Zero);
        }

        Assert.True(seen.Remove("stall", out var stall));
        Assert.InRange(stall.Min, 20, 60);
        Assert.InRange(stall.Count, 2, 14);
        Assert.Equal(
            ["offer_timber 9", "piggy_small 14 15", "offer_hinges 17", "offer_chandler 30", "piggy_middle 42 43", "offer_more_hinges 47"],
            seen.Select(offer => $"{offer.Key} {string.Join(' ', offer.Value)}"));
    }
}
