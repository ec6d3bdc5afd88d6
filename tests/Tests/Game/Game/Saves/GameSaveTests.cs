/*
 * Pins down the JSON that components are saved as, so that files already on players' disks stay
 * readable. One test fills every registered component by reflection and sends it through writing,
 * reading and writing again; others compare single components with literal text, or feed in text
 * and expect it back unchanged. The last one reads incomplete and outdated data and checks what it
 * turns into. Worlds, the component table and the resource names are static state, so the
 * constructor sets them up anew and Dispose clears the worlds.
 */
using System.Collections;
using System.Reflection;
using System.Text.Json;

namespace Tests;

/// <summary>How the game's components look in a save. Players have files in this form.</summary>
public class GameSaveTests : IDisposable
{
    static readonly Guid Wood = new("11111111-2222-3333-4444-555555555555");
    static readonly DateTime Time = new(2026, 12, 24, 18, 0, 0, DateTimeKind.Utc);

    readonly LogRecorder _log = new();

    public GameSaveTests()
    {
        // Worlds left over from an earlier test are removed before the component table is
        // registered.
        Flow.World.DisposeAllWorlds();
        Flow.World.Register(ComponentRegistry.Table);
        // Resources are saved by name only, as in {"Count":5,"Name":"wood"}, so reading one back
        // needs this link from "wood" to its Guid.
        ResourcesSettings.InitResourceNames([new("wood", new ResourceDescription { AssetGuid = Wood })]);
    }

    public void Dispose()
    {
        _log.Dispose();
        Flow.World.DisposeAllWorlds();
    }

    [Fact]
    public void EveryComponentComesBackAsItWas()
    {
        var world = new Flow.World();
        var entity = world.CreateEntity();
        // The first entry of the table is no component and may be null, so it is skipped here; the
        // query for the expected names gets past it with "?.".
        foreach (var type in ComponentRegistry.Table.Components.Skip(1))
            Add(entity, type!);
        var text = Saves.Write(world);

        using var json = JsonDocument.Parse(text);
        var saved = json.RootElement.GetProperty("objects").GetProperty("All")[0].EnumerateObject().Select(member => member.Name);
        // Compares order as well as presence: components are written in the order of the table.
        // OfType drops the nulls of those without serialization info, so such a component must not
        // show up in the text. One added twice still counts as one member.
        Assert.Equal(ComponentRegistry.Table.Components.Select(type => type?.SerializationInfo?.Name).OfType<string>(), saved);

        var copy = new Flow.World();
        Assert.True(Saves.Read(text, copy, "All"));
        // Comparing texts covers all that is saved without needing equality on the components. A
        // field that is written but not read would fall back to its default and show here, since
        // the samples avoid defaults.
        Assert.Equal(text, Saves.Write(copy));
        Assert.Empty(_log.Errors);
    }

    static void Add(Entity entity, Flow.World.ComponentTypeInfo type)
    {
        // Serializable names the group the entity is saved under, so it must be "All" to match the
        // lookup above. Components that are not saved get an unfilled value where they can be
        // created without arguments.
        var value = type.Type == typeof(Serializable) ? new Serializable("All") : MakeSample(type.Type, type.SerializationInfo != null);
        // The method for multi components is a static extension, so it is invoked without a target
        // and takes the entity as its first argument. The plain one is invoked on the entity
        // itself.
        var add = type.IsMulti
            ? typeof(EntityMultiExtention).GetMethod(nameof(EntityMultiExtention.Add))!
            : typeof(Entity).GetMethod(nameof(Entity.Add))!;
        var arguments = new object?[] { value, null, null, 0 };
        // Multi components are added twice, so that the text holds a list of more than one
        // element.
        for (var i = 0; i < (type.IsMulti ? 2 : 1); i++)
            add.MakeGenericMethod(type.Type).Invoke(type.IsMulti ? null : entity, type.IsMulti ? [entity, .. arguments] : arguments);
    }

    /// <summary>A value in which no field is left at its default.</summary>
    static object MakeSample(Type type, bool isFilled = true)
    {
        // The same word as the registered resource, so a string that is used as a resource name
        // can be resolved.
        if (type == typeof(string))
            return "wood";
        if (type == typeof(Guid))
            return Wood;
        if (type == typeof(DateTime))
            return Time;
        // More than a day, so the day part of the format is exercised too: 1.06:00:00.
        if (type == typeof(TimeSpan))
            return TimeSpan.FromHours(30);
        if (type == typeof(bool))
            return true;
        // Takes the second value in numeric order, which is not zero for an enum counted from 0.
        // An enum with a single member would throw here.
        if (type.IsEnum)
            return Enum.GetValues(type).GetValue(1)!;
        // Bool is handled above, because ChangeType would turn 7 into true by a detour; what is
        // left are the numbers and char.
        if (type.IsPrimitive)
            return Convert.ChangeType(7, type);
        if (type == typeof(ResourceMeta))
            return new ResourceMeta("wood", Wood, 12);
        if (type.IsArray)
        {
            var array = Array.CreateInstance(type.GetElementType()!, 2);
            for (var i = 0; i < array.Length; i++)
                array.SetValue(MakeSample(type.GetElementType()!), i);
            return array;
        }

        // Classes without a public parameterless constructor are built through their only public
        // one, with a sample for each parameter. Single throws if there are several, so a new
        // component with two such constructors needs a case of its own. Structs pass on to the
        // code below.
        if (type.IsClass && type.GetConstructor([]) == null)
        {
            var constructor = type.GetConstructors().Single();
            return constructor.Invoke([.. constructor.GetParameters().Select(parameter => MakeSample(parameter.ParameterType))]);
        }

        var value = Activator.CreateInstance(type)!;
        // An asset is left as created: its fields are not filled.
        if (!isFilled || value is DataAsset)
            return value;
        // Must come before the test for IEnumerable, which dictionaries also satisfy.
        if (value is IDictionary dictionary)
        {
            var types = GetArguments(type, typeof(IDictionary<,>));
            dictionary.Add(MakeSample(types[0]), MakeSample(types[1]));
        }
        else if (value is IEnumerable)
        {
            var element = GetArguments(type, typeof(ICollection<>))[0];
            // Add is looked up on the interface, so it is also found where a collection implements
            // it explicitly.
            typeof(ICollection<>).MakeGenericType(element).GetMethod("Add")!.Invoke(value, [MakeSample(element)]);
        }
        else
            foreach (var field in type.GetFields(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic))
                if (!field.FieldType.IsInterface)
                    field.SetValue(value, MakeSample(field.FieldType));
        return value;
    }

    /// <summary>
    /// Finds the type arguments a collection was closed with: for a dictionary from string to
    /// ResourceMeta they are those two types. First throws if the type does not implement the
    /// interface.
    /// </summary>
    static Type[] GetArguments(Type type, Type collection) =>
        type.GetInterfaces().First(itf => itf.IsGenericType && itf.GetGenericTypeDefinition() == collection).GetGenericArguments();

    static ItemsSet Items => new() { ["wood"] = new ResourceMeta("wood", Wood, 3) };
    const string ItemsText = """{"wood":{"Name":"wood","Guid":"11111111-2222-3333-4444-555555555555","Count":3}}""";

    /// <summary>
    /// Each pair is a component and the exact text it must be saved as. Some values are left out on
    /// purpose of the check: the Stage of GardenFieldSession is set to 2 but does not appear.
    /// "null" is the form of a component that has nothing to say beyond being there, and also of
    /// IsCompleted when false. Enums appear as numbers, and OffersHistory keeps its dictionaries as
    /// JSON inside a string. Changing a text here means that existing saves are affected.
    /// </summary>
    public static TheoryData<object, string> Forms => new()
    {
        { new Position(3, -4), """{"x":3,"y":-4}""" },
        { new Level(3), "3" },
        { new InStorage(), "null" },
        { new CameraPosition(1.5f, 2), """{"x":1.5,"y":2.0}""" },
        { new UpgradeCompletedGoal([0, 2]), "[0,2]" },
        { new UsedProductionBuildings(["mill"]), """{"UsedBuildingIds":["mill"]}""" },
        { Running, """{"frozen":false,"start":"2026-12-24T17:59:00","length":"00:05:00"}""" },
        { Frozen, """{"frozen":true,"length":"00:05:00","passed":"00:01:00"}""" },
        { new Upgrading(), "null" },
        { new Upgrading(TimeSpan.Zero, TimeSpan.FromSeconds(1)), """{"AfterUpgradeTimerPassed":"00:00:00","AfterUpgradeTimerLength":"00:00:01"}""" },
        { new GardenFieldSession("wheat") { Stage = 2 }, """{"resource":"wheat"}""" },
        { new Resource(5, Wood), """{"Count":5,"Name":"wood"}""" },
        { new IsCompleted(false), "null" },
        { new IsCompleted(true), "true" },
        { new AbGroup(AbGroupType.B), "1" },
        { new Offer("summer"), """{"name":"summer"}""" },
        { new DailyQuest(Wood, 1, 2, DailyQuestType.FeedAny, 3), """{"guid":"11111111-2222-3333-4444-555555555555","current_value":1,"needed_value":2,"reward_points":3,"type":2}""" },
        { new DailyQuestChest(Items, 10, 1), $$"""{"reward":{{ItemsText}},"required_points":10,"index":1}""" },
        { new OffersHistory { OffersFinishTime = new() { ["a"] = 5 }, PreviousOffers = [] }, """{"finish_time":"{\"a\":5}","previous":"{}","bonus_collected":false}""" },
        { new AdvertisingPlacement(AdvertisingPlacementType.Altar), """{"Meta":{"AdvertisingPlacementType":4,"TimeOfFirstAdvToday":0,"TimeOfLastAdv":0,"CooldownStep":0,"AdvCountInCurrentStep":0,"Reward":null},"PlacementType":4}""" },
        { new Island(new IslandMeta { State = IslandState.Active, IsVisited = true }, "Reef", "Home", default, true), """{"Meta":{"State":1,"CompetitionID":0,"IsNew":false,"StartTime":0,"EndTime":0,"Stars":0,"EnergySpent":0,"EnergyEarned":0,"CrystalSpent":0,"QuestsComplated":0},"Name":"Reef"}""" },
        { new Merchant(4, [new() { Resource = new("wood", Wood, 2), State = DealSlotState.Open }], [Items], MerchantType.Tia), $$"""{"Deck":[{"Resource":{"Name":"wood","Guid":"11111111-2222-3333-4444-555555555555","Count":2},"State":1}],"GeneratedReward":[{{ItemsText}}],"StartedLevel":4,"Type":1}""" },
        { new SweetPass { Points = [5], FreeReward = [new() { Items = Items }] }, $$$"""{"IsSweetPass":false,"Points":[5],"FreeReward":[{"IsReceived":false,"Items":{{{ItemsText}}}}],"SweetPassReward":null,"HasNewRewards":false,"CurrentPoints":0,"ShowTutorial":false}""" },
        { new Match3 { Friends = [new() { ID = "pell" }] }, """{"Level":0,"Friends":[{"ID":"pell","Level":0,"Points":0,"ComplateIndices":null}]}""" },
    };

    /// <summary>
    /// The start has no DateTimeKind, so it is written without the "Z" that the UTC times in this
    /// class carry.
    /// </summary>
    static Timer Running => new() { StartTime = new DateTime(2026, 12, 24, 17, 59, 0), Length = TimeSpan.FromMinutes(5) };

    static Timer Frozen
    {
        get
        {
            // Sets the global clock one minute after the start at 17:59, which gives the expected
            // "passed" of 00:01:00.
            VazuZududuv.Game.Now = new DateTime(2026, 12, 24, 18, 0, 0);
            return Running with { IsFrozen = true };
        }
    }

    /// <summary>
    /// The rows hold arbitrary objects, so they are enumerated when the test runs and not at
    /// discovery.
    /// </summary>
    [Theory, MemberData(nameof(Forms), DisableDiscoveryEnumeration = true)]
    public void ComponentsKeepTheirForm(object component, string text)
    {
        var world = new Flow.World();
        var entity = world.CreateEntity();
        entity.Add(new Serializable("All"));
        // The component arrives as object, so Add has to be closed over its runtime type; a direct
        // call would infer the wrong one.
        typeof(Entity).GetMethod(nameof(Entity.Add))!.MakeGenericMethod(component.GetType()).Invoke(entity, [component, null, null, 0]);
        // The Serializable component does not appear among the members; its value is the key of
        // the list.
        Assert.Equal("{\"All\":[{\"" + component.GetType().Name + "\":" + text + "}]}", Saves.WriteObjects(world));
    }

    /// <summary>No value here is a default, so a key that is renamed on either side shows.</summary>
    [Theory]
    [InlineData("ConstructorPosition", """{"x":1,"y":2}""")]
    [InlineData("Passability", """{"MinX":-1,"MinY":-2,"MaxX":3,"MaxY":4,"Data":"0110"}""")]
    [InlineData("Draft", """[{"index":1,"count":2}]""")]
    [InlineData("RemovedObstacle", """{"tag":"gate","settings":"11111111-2222-3333-4444-555555555555"}""")]
    [InlineData("GiftResource", """{"Count":5,"Name":"wood"}""")]
    [InlineData("GlobalStorage", """{"capacity":1,"size":2,"dishes_capacity":3,"dishes_size":4}""")]
    [InlineData("Pet", """{"Energy":7,"State":2}""")]
    [InlineData("ProductionSession", """[{"start":"2026-12-24T18:00:00Z","resource":"bread","count":2,"status":1}]""")]
    [InlineData("GenerateSession", """[{"Count":5,"Name":"wood"}]""")]
    [InlineData("Stage", """["11111111-2222-3333-4444-555555555555"]""")]
    [InlineData("Goal", """[{"guid":"11111111-2222-3333-4444-555555555555","current_value":4}]""")]
    [InlineData("NeedConfirm", """{"IsConfirmed":true}""")]
    [InlineData("GoldPassQuest", """{"Group":1,"GoalType":"Collect","GoalGuid":"11111111-2222-3333-4444-555555555555","GoalCount":2,"Reward":{"Name":"wood","Guid":"11111111-2222-3333-4444-555555555555","Count":3}}""")]
    [InlineData("EventQuestGift", """{"reward":{"wood":{"Name":"wood","Guid":"11111111-2222-3333-4444-555555555555","Count":3}},"required_points":10,"index":1}""")]
    [InlineData("Preset", """{"name":"first"}""")]
    [InlineData("PredefinedOfferTag", """{"offerGiver":"crate"}""")]
    [InlineData("Purchased", """[{"id":"pack","time":"2026-12-24T18:00:00Z"}]""")]
    [InlineData("PurchasingData", """{"is_paying":true,"total_dollar_spent":1.5,"max_purchase":2.5,"last_payment_time":"2026-12-24T18:00:00Z","payments_count":3}""")]
    [InlineData("Avatar", """{"Avatar":"11111111-2222-3333-4444-555555555555","Frame":"11111111-2222-3333-4444-555555555555","ItemsViewed":1,"ItemsAvailable":2}""")]
    [InlineData("ServerData", """{"ClanID":1,"UserSearchID":5000000000}""")]
    [InlineData("GameTime", """{"ServerSideTime":"2026-12-24T18:00:00Z","ServerSyncTime":"2026-12-24T18:00:00Z","CurrentTime":"2026-12-24T18:00:00Z","CurrentTicks":4}""")]
    [InlineData("ZuviAnalyticsData", """{"zuvi-interstitials-views":1,"zuvi-rewarded-videos":2,"zuvi-total-sessions":3,"zuvi-total-playtime":4,"zuvi_ltv":0.5}""")]
    [InlineData("TotalIncome", """{"hard":9}""")]
    [InlineData("CalendarProgress", """{"collectedIndex":2,"time":"2026-12-24T18:00:00Z"}""")]
    [InlineData("Library", """{"OpenItems":["11111111-2222-3333-4444-555555555555"],"HasNewItems":true}""")]
    [InlineData("PuzzleInfo", """{"puzzlePieces":[1],"chestCollectedIndexes":[2],"time":"2026-12-24T18:00:00Z","lastTimeUsed":"2026-12-24T18:00:00Z","CurrentDayPuzzlePieceCount":3,"NewPuzzlePiecesCount":4}""")]
    [InlineData("EventIteration", """{"Iteration":2}""")]
    [InlineData("LocalEventCompleted", """{"FinishTimestamp":5}""")]
    [InlineData("LastVisitingTime", """{"VisitTimestamp":5}""")]
    [InlineData("StartTimestamp", """{"timestamp":5}""")]
    [InlineData("PandoraBoxGame", """{"game_number":1,"rewards":[2],"avail_free_game":true,"avail_game":true,"is_first_game":true,"is_second_game":true}""")]
    public void SavedKeysAreReadAndWrittenBack(string component, string text)
    {
        var entities = "[{\"" + component + "\":" + text + "}]";
        var world = new Flow.World();
        // Entities read without a named group end up under "All", as the comparison below shows.
        Assert.True(Saves.ReadEntities(entities, world));
        // A key that is not recognised on reading is missing from the output, and one that is
        // written differently no longer matches. The order of the keys counts as well.
        Assert.Equal("{\"All\":" + entities + "}", Saves.WriteObjects(world));
    }

    [Fact]
    public void LoadsWhatOlderGamesWrote()
    {
        var world = new Flow.World();
        Assert.True(Saves.ReadEntities(
            """
            [{"Settings":"11111111-2222-3333-4444-555555555555","Level":0,"Resource":{"Count":4,"Name":"timber"},"ProductionSession":[{"resource":"bread"}],
              "CameraPosition":{"x":1,"y":2},"UpgradeCompletedGoal":5,"AbGroup":1,"OffersHistory":{"finish_time":"{}"}}]
            """, world));
        var entity = world.Group<Serializable>().Enumerate().Single();
        // Throws with the name of the component if it is missing, so a dropped component is not
        // mistaken for one with default values.
        T Get<T>() where T : IComponent => entity.Match(out T component) ? component : throw new KeyNotFoundException(typeof(T).Name);

        // A saved level of 0 becomes 1.
        Assert.Equal(1, Get<Level>().Value);
        // The name "timber" is not registered, so the resource is identified by the Guid in the
        // entity's Settings and gets its present name.
        Assert.Equal(("wood", Wood, 4), (Get<Resource>().Meta!.Name, Get<Resource>().Guid, Get<Resource>().Value));
        // A session saved without count, start and status counts as one piece that is still
        // waiting.
        Assert.Equal((1, true), (Get<Multi<ProductionSession>>()[0].Count, Get<Multi<ProductionSession>>()[0].IsWait));
        Assert.Equal(new System.Numerics.Vector3(1, 2, -10), Get<CameraPosition>().Position);
        Assert.Equal(AbGroupType.B, Get<AbGroup>().Group);
        // A number stands where a list is expected. It is read as an empty list and does not make
        // the whole load fail.
        Assert.Empty(Get<UpgradeCompletedGoal>().Indexes);
        Assert.Empty(Get<OffersHistory>().OffersFinishTime);

        // To the systems it is an entity like any other new one.
        Assert.True(entity.Has<Created>() && entity.Has<Resource.Added>());
        // The Added mark lasts until the end of the update, so systems get one chance to react to
        // loaded resources.
        world.PostUpdate();
        Assert.False(entity.Has<Resource.Added>());
    }
}
