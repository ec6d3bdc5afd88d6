/*
 * Puts up the "match3" building at player level 16 and rewrites its friends, who are looked up on
 * it, so it must stand first.
 */
namespace TestScenes;

public static partial class States
{
    public static State WithPorch(int level = 1) => AtLevel(16) + BuildingStanding("match3", level);

    public static State Befriended(int chair, int level, int points) => new($"friend {chair} at level {level} with {points}", () =>
    {
        var friend = Porch.Seat(GamePlayer.Thing("match3"))[chair];
        (friend.Level, friend.Points) = (level, points);
    });
}
