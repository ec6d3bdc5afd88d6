/*
 * Builds settings worlds from a few lines of JSON and checks what can be looked up in them. The
 * Build overload with parameters registers the component table and hands over the content, then
 * calls the plain Build, which drops old worlds and constructs the balance manager and the
 * settings world from that content. The tests then query by id, by guid or through ResourcesCache,
 * and compare Errors with what the content should have reported. Resource names and loaded
 * templates are shared beyond a single component or call, so two tests check how that shared state
 * is replaced. The version test needs no world.
 */
namespace Tests;

public sealed class SettingsTests : StageTest
{
    const string Guid1 = "11111111-1111-1111-1111-111111111111";
    const string Guid2 = "22222222-2222-2222-2222-222222222222";

    /// <summary>
    /// The inner assignment runs first, so Game.BalanceManager is already the new one while the
    /// SettingsWorld constructor runs, but Game.Settings is replaced only after that constructor
    /// returns.
    /// </summary>
    static SettingsWorld Build()
    {
        World.DisposeAllWorlds();
        return Game.Settings = new SettingsWorld(Game.BalanceManager = new BalanceManager(false, false, AbGroupType.A, withGlobalContainer: true));
    }

    /// <summary>
    /// Content must be in place before the last call, since the worlds are built from it there. The
    /// components text goes between the brackets of a JSON array, so a caller may pass several,
    /// separated by commas; the default balance yields a single empty record.
    /// </summary>
    SettingsWorld Build(string type, string components, string guid = Guid1, string balance = "{}")
    {
        World.Register(ComponentRegistry.Table);
        GiveContent(
            ("settings/Cache/resources.json", """{ "type": "ResourcesCache", "folders": ["Things"] }"""),
            ("settings/Things/first.json", $$"""{ "type": "{{type}}", "guid": "{{guid}}", "components": [{{components}}] }"""),
            ("balance/resources.json", $$"""{ "Resources": [{{balance}}] }"""));
        return Build();
    }

    [Fact]
    public void An_object_is_found_by_guid_and_by_id()
    {
        // The ID carries spaces and mixed case, and Size comes twice. The lookups below show that
        // the stored id is trimmed and compared without regard to case while the asked one is not
        // trimmed, and that the first Size, 2 by 1, wins without an error.
        var settings = Build("DecorSettings", """{ "ID": " Bench " }, { "Size": "2 1" }, { "Size": "7 7" }, "NotMovable" """);
        Assert.True(settings.TryGet("BENCH", out Entity bench));
        Assert.False(settings.TryGet(" Bench ", out Entity _));
        Assert.True(settings.TryGet(Guid.Parse(Guid1), out Entity same));
        Assert.Equal(bench, same);
        Assert.True(settings.TryGet(Guid.Parse(Guid1), out Size size));
        Assert.Equal((2, 1), (size.x, size.y));
        Assert.True(bench.Has<NotMovable>() && bench.Has<DecorBalance>());
        // A guid that exists still fails when the object lacks the wanted component; an unknown
        // guid fails as well and leaves the out value at its default.
        Assert.False(settings.TryGet(Guid.Parse(Guid1), out QueueSettings _));
        Assert.False(settings.TryGet(Guid.Parse(Guid2), out ID id));
        Assert.Null(id.Value);
        Assert.Empty(Errors);
    }

    [Fact]
    public void A_disabled_object_is_not_there()
    {
        var settings = Build("DecorSettings", """{ "ID": "bench" }, "Disabled" """);
        Assert.False(settings.TryGet("bench", out Entity _));
        Assert.False(settings.TryGet(Guid.Parse(Guid1), out Entity _));
        // Disabled keeps the object out of the settings world only. The cache still returns one
        // and the same instance by id, by guid and by file name without its extension.
        Assert.True(ResourcesCache.TryGet("Bench", out var bench));
        Assert.Same(bench, ResourcesCache.Get(Guid.Parse(Guid1)));
        Assert.Same(bench, ResourcesCache.GetByName("first"));
    }

    [Theory]
    [InlineData("""{ "Storage": "Food", "Time": 60, "Price": 1.5, "UnlockLevel": 4, "InitialCount": 7 }""", "FoodResourceTag OccupyStorage ProductionComponent ExchangeForHardCurrency")]
    [InlineData("""{ "Storage": "None", "OccupyStorage": false, "Price": 0, "RequiredItems": {} }""", "")]
    [InlineData("""{ "Storage": 5, "CanBuy": false, "RequiredItems": {} }""", "DishesResourceTag OccupyStorage")]
    public void A_resource_is_what_its_record_says(string record, string expected)
    {
        // Each record starts with Storage, so replacing its opening brace and first letter slips
        // Name and AssetGuid in front. The guid has to equal that of the settings object, which is
        // how the record and the object meet.
        var settings = Build("ResourceSettings", """{ "ID": "soup" }""", balance: record.Replace("{ \"S", $"{{ \"Name\": \"soup\", \"AssetGuid\": \"{Guid1}\", \"S"));
        settings.TryGet("soup", out Entity soup);
        Type[] tags = [typeof(BasicResourceTag), typeof(FoodResourceTag), typeof(DishesResourceTag), typeof(OccupyStorage), typeof(ProductionComponent), typeof(ExchangeForHardCurrency)];
        // The names come out in the order of the tags array, so the expected text must keep that
        // order whatever the entity's own order is.
        Assert.Equal(expected, string.Join(' ', tags.Where(tag => soup.Has(ComponentType.Get(tag))).Select(tag => tag.Name)));
        Assert.True(soup.Has<Unique>());
        // The requirement is there even for a record without UnlockLevel, with level 0. The -1
        // stands for a missing component and equals neither expected value, so its absence fails
        // the test.
        Assert.Equal(record.Contains("UnlockLevel") ? 4 : 0, soup.Match(out PlayerLevelRequirement level) ? level.Level : -1);
        Assert.Equal(record.Contains("InitialCount") ? 7 : 0, Resource.GetDefaultValue(Guid.Parse(Guid1)));
    }

    [Fact]
    public void Of_two_objects_with_one_id_the_first_is_found_and_the_rest_too()
    {
        // Soup and soup differ only in case and therefore clash. The object from 1.json keeps the
        // name, and stew after it is still registered.
        GiveContent(
            ("settings/Cache/resources.json", """{ "type": "ResourcesCache", "folders": ["Things"] }"""),
            ("settings/Things/1.json", $$"""{ "type": "ResourceSettings", "guid": "{{Guid1}}", "components": [{ "ID": "Soup" }] }"""),
            ("settings/Things/2.json", $$"""{ "type": "ResourceSettings", "guid": "{{Guid2}}", "components": [{ "ID": "soup" }] }"""),
            ("settings/Things/3.json", """{ "type": "ResourceSettings", "guid": "33333333-3333-3333-3333-333333333333", "components": [{ "ID": "stew" }] }"""));
        World.Register(ComponentRegistry.Table);
        var known = Build().Resources;
        Assert.True(known.TryGet("SOUP", out var soup));
        Assert.Equal(Guid.Parse(Guid1), soup.Value);
        Assert.True(known.Contains("stew"));
        Assert.Equal(default, known.Get("salad", default));
        // The clash and the failed lookup of salad together leave exactly one error.
        Assert.Single(Errors);
    }

    [Fact]
    public void Resources_are_called_what_the_latest_data_calls_them()
    {
        // Each call passes a list with one name. The second gives the same guid a new name, after
        // which the old name no longer leads to it: soup yields an empty guid and an error, while
        // asking for the name of an unknown guid yields an empty string.
        static void Name(string name, string guid) =>
            ResourcesSettings.InitResourceNames([new(name, new ResourceDescription { Name = name, AssetGuid = Guid.Parse(guid) })]);
        Name("soup", Guid1);
        Name("stew", Guid1);
        Assert.Equal("stew", ResourcesSettings.GetResourceName(Guid.Parse(Guid1)));
        Assert.Equal("", ResourcesSettings.GetResourceName(Guid.Parse(Guid2)));
        Assert.Equal(Guid.Parse(Guid1), ResourcesSettings.CreateResourceMeta("stew", 3).Guid);
        Assert.Equal(Guid.Empty, ResourcesSettings.CreateResourceMeta("soup", 3).Guid);
        Assert.Contains("soup", Assert.Single(Errors));
    }

    [Fact]
    public void A_template_is_loaded_once_for_all_and_again_after_it_was_let_go()
    {
        var settings = Build("DecorSettings", """{ "ID": "bench" }, { "PrefabLazyLoad": "Bench" }""");
        // The templates arrive after the settings were built, which works because the component
        // loads its template only when Template is read.
        GiveContent(("templates/Bench.xml", "<PrefabView />"), ("templates/Plain.xml", "<Object />"));
        settings.TryGet("bench", out Entity bench);
        bench.Match(out PrefabLazyLoad first);
        // The new entity gets its own copy of the component, yet both copies return the same
        // loaded template. Unloading through one therefore makes the other load a fresh instance.
        var other = settings.CreateEntity(bench);
        other.Match(out PrefabLazyLoad second);

        var template = first.Template;
        Assert.NotNull(template);
        Assert.Same(template, second.Template);
        first.Unload();
        Assert.NotNull(second.Template);
        Assert.NotSame(template, second.Template);
        PrefabLazyLoad.UnloadAll();
        // A default component names no template and returns null instead of throwing.
        Assert.Null(default(PrefabLazyLoad).Template);

        // A component made from a view returns that very view, with nothing to load.
        var view = new SceneObject("view").Add<PrefabView>();
        Assert.Same(view, new PrefabLazyLoad(view).Template);
    }

    /// <summary>
    /// Only the major number decides the result. In "2.y.3" the unreadable middle becomes 0 and the
    /// 3 is still read, while "x.1.2" fails at once and leaves all three numbers at 0.
    /// </summary>
    [Theory]
    [InlineData("2", true, 2, 0, 0)]
    [InlineData("2.7", true, 2, 7, 0)]
    [InlineData("2.7.13", true, 2, 7, 13)]
    [InlineData("x.1.2", false, 0, 0, 0)]
    [InlineData("2.y.3", true, 2, 0, 3)]
    public void A_version_is_read_as_far_as_it_goes(string text, bool expected, int major, int minor, int fix)
    {
        Assert.Equal(expected, BuildSettings.TryParseVersion(text, out var a, out var b, out var c));
        Assert.Equal((major, minor, fix), (a, b, c));
    }
}
