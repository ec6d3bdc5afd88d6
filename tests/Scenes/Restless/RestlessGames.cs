using System.Reflection;
using static TestScenes.States;

namespace TestScenes;

/// <summary>The prepared games that the restless player starts from: every public property of this class. A feature adds its own.</summary>
public static partial class RestlessGames
{
    /// <summary>The first building sites, with what they ask for, and a level within reach.</summary>
    public static State Builder => BuiltUpTo(3) + Stocked(8) + Owning("hard", 400) + Owning("energy", 150) + NearlyALevel;

    public static State Cook => BuiltUpTo(8) + LongTable + Ordered("kitchen", 1, "turnip_mash", "porridge") + Ripe("turnip") + Stocked(3) + Owning("hard", 300) + NearlyALevel;

    public static State Decorator => BuiltUpTo(12) + PutAway("bucket", "path", "path") + BesideTheHouse("wrong_bench") + Stocked(12) + Owning("hard", 2000) + Owning("bomb", 6) + AskingBeforeCrystals;

    public static State Farmer => BuiltUpTo(16) + WithNewPet("toast") + WithPet("crumpet", 5) + Stocked(6) + Owning("hard", 200);

    public static State Pauper => BuiltUpTo(6) + LongTable + ShortOfEverything + Owning("hard", 4);

    public static State Hoarder => BuiltUpTo(10) + LongTable + Ripe("turnip") + FullStorage + Lying("wood", 5) + Lying("energy", 5) + Owning("hard", 60) + Owning("bomb", 2);

    public static State Voyager => ReadyToSail + BuiltUpTo(9) + Stocked(10) + Owning("energy", 600) + Owning("hard", 300) + Owning("bomb", 4);

    public static State Veteran => BuiltUpTo(30) + LongTable + Stocked(40) + Owning("hard", 20000) + Owning("energy", 900) + Owning("bomb", 10) + NearlyALevel;

    /// <summary>Chores to tick off, pages to read and portraits to choose from.</summary>
    public static State Reader => BuiltUpTo(22) + ChoresDone(4) + Stocked(10) + Owning("hard", 800) + Owning("energy", 300);

    /// <summary>Weeks of real play.</summary>
    public static State Regular => PlayedTo(30);

    // Really played games, with all that a server brings: a season, a contest, the jigsaw and offers.
    public static State YoungLive => PlayedTo(12) + Live;

    public static State GrownLive => PlayedTo(20) + Live;

    public static State OldLive => PlayedTo(40) + Live;

    /// <summary>Both merchants are in.</summary>
    public static State Trader => BuiltUpTo(11) + MerchantsIn(11) + WithWares(12) + Owning("hard", 600) + AskingBeforeCrystals;

    /// <summary>Too poor for anything, and the store is open.</summary>
    public static State Shopper => Online + BuiltUpTo(6) + ShortOfEverything;

    /// <summary>A season is in its last hours, with presents waiting in both rows and energy in the Teapot.</summary>
    public static State SpoonCollector => InSeason(27.7, 1700, isBought: true);

    /// <summary>All four small games stand at home, and both merchants are in.</summary>
    public static State Gambler =>
        ParcelOffice(1) + WithPorch() + Befriended(0, 0, 500) + IceArguedWith(30) + SluiceWithBoard(1) + MerchantsIn(28) + Stocked(30) + WithWares(40)
        + Owning("hard", 3000) + Owning("energy", 400) + Owning("popularity", 300) + AskingBeforeCrystals;

    public static State Deckhand => OnTheGravyBoat + Stocked(20) + Owning("energy", 600);

    public static State SweetTooth => SugarBowl(45) + Stocked(20) + Owning("energy", 600);

    /// <summary>A few clearings short of a place in the contest.</summary>
    public static State Baker => Contestant(290) + Owning("energy", 600);

    /// <summary>A jigsaw that wants few more pieces, with four chests to open, and the calendar.</summary>
    public static State Puzzler => Jigsaw(25) + BuiltUpTo(10) + Stocked(6) + Owning("energy", 600) + Owning("hard", 400);

    /// <summary>Everything is on offer at once.</summary>
    public static State Customer => BuiltUpTo(24) + Stocked(10) + Owning("energy", 300) + OddLot("offer_hinges") + Flask(230) + Stall("stall_shed");

    /// <summary>Host of a clan, with members to rank, two at the door and a request to give to.</summary>
    public static State Clubber => HostOfAClan + Stocked(6) + AskingBeforeCrystals;

    /// <summary>In these the quests speak, pay and lock, and the lessons are given. In the others the story is told already.</summary>
    public static partial class WithStory
    {
        public static State FirstHour => NewPlayer;

        public static State RichFirstHour => Stocked(4) + Owning("hard", 2000) + Owning("energy", 500);

        public static State FirstVoyage => BuiltUpTo(9) + StoryToldUpTo("follow_the_tonk") + Stocked(8) + Owning("hard", 500) + Owning("energy", 600);

        public static State LateComer => BuiltUpTo(9) + Stocked(8) + Owning("hard", 2000) + Owning("energy", 500) + Owning("bomb", 5);

        // Each of these begins with a lesson.
        public static State Gardener => BuildingAtLevel("house", 1) + AtLevel(3) + StoryToldUpTo("man_of_turnips") + Stocked(4) + Owning("hard", 2000) + Owning("energy", 500);

        public static State KitchenHand => BuildingAtLevel("house", 1) + AtLevel(4) + LongTable + StoryToldUpTo("something_hot") + Stocked(6) + Owning("hard", 500) + Owning("energy", 300);

        public static State Diner => BuiltUpTo(4) + LongTable + StoryToldUpTo("three_at_table") + Owning("turnip_mash", 4) + Owning("hard", 500);

        public static State HenKeeper => BuiltUpTo(5) + LongTable + StoryToldUpTo("never_in_a_line") + NextLesson("chores") + Stocked(3) + Owning("hard", 500);

        public static State LatePupil => BuiltUpTo(13) + LongTable + StoryToldUpTo("for_balance") + NextLesson("spring") + Stocked(8) + Owning("hard", 500) + Owning("energy", 600);
    }

    public static SortedDictionary<string, (State State, bool FollowsTheStory)> All() => new(
        new[] { typeof(RestlessGames), typeof(WithStory) }.SelectMany(games => games.GetProperties(BindingFlags.Public | BindingFlags.Static))
            .ToDictionary(game => game.Name, game => ((State)game.GetValue(null)!, game.DeclaringType == typeof(WithStory))),
        StringComparer.Ordinal);
}
