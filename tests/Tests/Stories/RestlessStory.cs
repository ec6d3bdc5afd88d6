/*
 * Plays the games of RestlessGames through RestlessRuns.Play with fixed seeds: a returned failure
 * text fails the first test, and the second plays each game twice and compares the trails.
 */
namespace Tests;

/// <summary>A short outing of the restless player. The long ones are made with tools/restless.</summary>
public sealed class RestlessStory
{
    const int Steps = 35;

    public static TheoryData<string> Games => [.. RestlessGames.All().Keys];

    [Theory]
    [MemberData(nameof(Games))]
    public void Nothing_breaks_under_a_restless_hand(string game)
    {
        if (RestlessRuns.Play(game, seed: 1, Steps, new RestlessTally()) is { } failure)
            Assert.Fail(failure);
    }

    [Theory]
    [InlineData(nameof(RestlessGames.Cook))]
    [InlineData(nameof(RestlessGames.GrownLive))]
    public void A_seed_replays_move_for_move(string game)
    {
        var trails = new List<List<string>>();
        for (var run = 0; run < 2; run++)
            RestlessRuns.Play(game, seed: 2, Steps, new RestlessTally(), trails.Add);
        // Two empty trails would also be equal, so a run that recorded nothing has to fail here
        // first.
        Assert.NotEmpty(trails[0]);
        Assert.Equal(trails[0], trails[1]);
    }
}
