namespace VazuZududuv;

/// <summary>The rules of the porch: who sits there, when it rests, and how friends and popularity gain a level.</summary>
public static class Porch
{
    const string FriendPrefix = "friend_";

    public static Balance.Match3 Design => Game.BalanceManager.Match3;

    static Guid Popularity => Game.Settings.Resources.Popularity;

    public static int PopularityLevel(Entity porch) => porch.Match(out Match3 circle) ? circle.Level : 0;

    public static Balance.Match3.BuildingLevel BuildingLevel(Entity porch) => Design.BuildingLevels[porch.Match(out Level level) ? level.LevelIndex : 0];

    public static bool IsResting(Entity porch, out TimeSpan remain) => (remain = porch.Match(out Timer timer) ? timer.Remain : default) > TimeSpan.Zero;

    public static void BeginRest(Entity porch)
    {
        if (!porch.Has<Level>())
            return;
        porch.Set(new Timer(BuildingLevel(porch).CoolDown));
        Game.Save();
    }

    // ---- friends

    /// <summary>Those who have a chair, in the order of the design data. Whoever is new gets a record.</summary>
    public static List<Match3.Friend> Seat(Entity porch)
    {
        porch.Match(out Match3 circle);
        var met = circle.Friends ??= [];
        porch.Set(circle);
        var seated = Design.Friends.Take(BuildingLevel(porch).FriendsCount).ToList();
        met.AddRange(seated.Where(design => !met.Exists(friend => friend.ID == design.ID)).Select(static design => new Match3.Friend { ID = design.ID }).ToList());
        return seated.ConvertAll(design => met.Find(friend => friend.ID == design.ID)!);
    }

    public static string NameOf(Match3.Friend friend) => Strings.Get("dialogs/" + friend.ID![FriendPrefix.Length..]);

    public static string TitleOf(int friendLevel) => Strings.Get("gui/match3/friend/" + Design.FriendCommonLevels[friendLevel].ID);

    /// <summary>The next level that has another title; null on the last title.</summary>
    public static int? NextTitleLevel(int friendLevel)
    {
        var levels = Design.FriendCommonLevels;
        for (var i = friendLevel + 1; i < levels.Count; i++)
            if (levels[i].ID != levels[friendLevel].ID)
                return i;
        return null;
    }

    public static int PointsMax(Match3.Friend friend) => Design.FriendCommonLevels[friend.Level].PointsMax;

    public static bool IsAtLastLevel(Match3.Friend friend, Balance.Match3.Friend design) => friend.Level >= design.Levels.Count - 1;

    public static bool IsPaid(Match3.Friend friend, int index) => friend.ComplateIndices?.Contains(index) == true;

    /// <summary>The points are there, and all that the friend wants is handed over or at hand.</summary>
    public static bool IsReady(Match3.Friend friend, Balance.Match3.Friend design) =>
        HasPoints(friend, design) && design.Levels[friend.Level].Resources.Values.Index().All(wish => IsPaid(friend, wish.Index) || Resource.Has(wish.Item));

    public static bool IsDue(Match3.Friend friend, Balance.Match3.Friend design) =>
        HasPoints(friend, design) && Enumerable.Range(0, design.Levels[friend.Level].Resources.Count).All(index => IsPaid(friend, index));

    static bool HasPoints(Match3.Friend friend, Balance.Match3.Friend design) => !IsAtLastLevel(friend, design) && friend.Points >= PointsMax(friend);

    /// <summary>Gives the reward that was paid, and that the counters have yet to show.</summary>
    public static ItemsSet RaiseFriend(Match3.Friend friend)
    {
        var reward = Pay(Design.FriendCommonLevels[friend.Level].Reward, "match3_friend");
        friend.Points -= PointsMax(friend);
        friend.Level++;
        friend.ComplateIndices?.Clear();
        return reward;
    }

    // ---- popularity

    public static bool IsMostPopular(Entity porch) => PopularityLevel(porch) >= Design.PopularityLevels.Count - 1;

    /// <summary>Gives the reward that was paid. Null, with nothing changed, when the player doesn't hold what the level costs.</summary>
    public static ItemsSet? RaisePopularity(Entity porch)
    {
        if (!porch.Match(out Match3 circle) || IsMostPopular(porch))
            return null;
        var level = Design.PopularityLevels[circle.Level];
        if (!Resource.Has(Popularity, level.PopularityMax) || !Resource.RemoveWithoutAnalytics(Popularity, level.PopularityMax))
            return null;
        porch.Set(circle with { Level = circle.Level + 1 });
        return Pay(level.Reward, "match3_level");
    }

    /// <summary>Gives the copy that was paid.</summary>
    public static ItemsSet Pay(ItemsSet reward, string reason)
    {
        var copy = new ItemsSet(reward, completeCopy: true);
        Resource.Add(copy, reason, IncomeSource.Reward, UpdateMode.Model);
        Game.Save();
        return copy;
    }
}
