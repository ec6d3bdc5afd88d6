using Newtonsoft.Json;

namespace VazuZududuv.Balance;

/// <summary>The season pass: its seasons, its quests, and what it makes better.</summary>
public class GoldPass
{
    public Dictionary<int, RandomList<Quest>> QuestsLong = [];
    public Dictionary<int, RandomList<Quest>> QuestsShort = [];

    /// <summary>What a season gives, by the name that the season calls it.</summary>
    public Dictionary<string, Reward> Rewards = new(StringComparer.OrdinalIgnoreCase);
    public List<Period> Periods = [];

    /// <summary>Energy that comes with the pass.</summary>
    public int EnergyAdd = 30;

    /// <summary>Percent by which energy recovers sooner.</summary>
    public int EnergyBoost = 10;
    public int EnergyMax = 15;
    public int PandoraBoost = 25;
    public int StartLevel = 9;
    public float BankEnergyFactor = 1;
    public int BankMaxEnergy = 1000;
    public string InApp = "com.valdrix.kovaneisland_pass_10";
    public float Price = 10;

    public void CorrectInApp() => InApp = Utils.CorrectInApp(InApp);

    /// <summary>Without a server there are no seasons.</summary>
    public void Clear() => Periods.Clear();

    public class Quest
    {
        public string GoalType = "";
        public Guid GoalGuid;
        public List<int> GoalCount = [];
        public ResourceMeta Reward = new();
    }

    public class Reward
    {
        public List<int> Points = [];
        public List<ItemsSet> Free = [];
        [JsonProperty("FreeFinish")] public ItemsSet FreeFinal = [];
        public List<ItemsSet> GoldPass = [];
        [JsonProperty("GoldPassFinish")] public ItemsSet GoldPassFinal = [];
    }

    public class Period
    {
        [JsonProperty("StartTime")] public DateTime Start;
        public TimeSpan Length;
        public string? Reward;
        [JsonProperty("decor")] public ItemsSet? Decor;

        [JsonIgnore] public DateTime End => Start + Length;
    }
}

/// <summary>The pass of an event island.</summary>
public class SweetPass
{
    public Reward Rewards = new();
    public string InApp = "com.valdrix.kovaneisland_pass_7";
    public float Price = 7;

    public void CorrectInApp() => InApp = Utils.CorrectInApp(InApp);

    public class Reward
    {
        public List<int> Points = [];
        public List<ItemsSet> Free = [];
        public List<ItemsSet> SweetPass = [];
    }
}
