/*
 * Guards the numbering and the event links of the component table, and the rule that serialized
 * read-only components hold nothing that can change in place. The constructor registers the table
 * with World, and the tests then read it through IndexOf and Components. Components have positive
 * numbers and the event types negative ones, so inserting a type can shift the numbers of others.
 */
namespace Tests;

/// <summary>The order of the table decides how saves look, so a few of its places are nailed down.</summary>
public class ComponentRegistryTests
{
    static readonly ComponentTable Table = ComponentRegistry.Table;

    public ComponentRegistryTests()
    {
        World.Register(Table);
    }

    /// <summary>
    /// Place 0 holds no component. A link of 0 therefore can mean that there is no such event.
    /// </summary>
    static IEnumerable<World.ComponentTypeInfo> Components => Table.Components.Skip(1)!;

    [Fact]
    public void HoldsEveryTypeOnce() => Assert.Distinct(Components.Select(type => type.Type));

    [Theory]
    [InlineData(typeof(AvatarDescription), 1)]
    [InlineData(typeof(FogView), 20)]
    [InlineData(typeof(Parent), 21)]
    [InlineData(typeof(Position), 35)]
    [InlineData(typeof(ProductionSession), 65)]
    [InlineData(typeof(Multi<ProductionSession>), 65)]
    [InlineData(typeof(Resource), 72)]
    [InlineData(typeof(Island), 145)]
    [InlineData(typeof(FriendCharacter), 271)]
    [InlineData(typeof(SellView), 272)]
    [InlineData(typeof(TerritoryView), 346)]
    [InlineData(typeof(Created), -1)]
    [InlineData(typeof(Destroy), -2)]
    [InlineData(typeof(FastView), -3)]
    [InlineData(typeof(PrefabView.Added), -4)]
    [InlineData(typeof(Resource.Removed), -27)]
    [InlineData(typeof(Resource.Changed), -28)]
    [InlineData(typeof(PetView.Added), -41)]
    [InlineData(typeof(StatefulObjectView.Added), -43)]
    public void NumbersTypesInOrder(Type type, int index) => Assert.Equal(index, Table.IndexOf(type));

    [Fact]
    public void LinksEventsToTheirComponents()
    {
        var open = Table.Components[Table.IndexOf(typeof(IsOpen))]!;
        // IsOpen uses one event, -29, for being added and removed and has none for changes, while
        // Resource has a separate event for each of the three.
        Assert.Equal((-29, 0, -29), (open.AddedEvent, open.ChangedEvent, open.RemovedEvent));
        var resource = Table.Components[Table.IndexOf(typeof(Resource))]!;
        Assert.Equal((-26, -28, -27), (resource.AddedEvent, resource.ChangedEvent, resource.RemovedEvent));
    }

    /// <summary>The text of a read-only value is kept, so nothing in it may change behind the framework's back.</summary>
    [Fact]
    public void KeepsNoTextOfWhatCanChangeInPlace()
    {
        // NonPublic brings in the backing fields of auto properties too. A field passes if its
        // type is a value type, a string or the one list type named here, so a new field of
        // another reference type fails with its component's name.
        foreach (var type in Components.Where(type => type is { IsReadOnly: true, SerializationInfo: not null }))
            foreach (var field in type.Type.GetFields(
                System.Reflection.BindingFlags.Instance | System.Reflection.BindingFlags.Public | System.Reflection.BindingFlags.NonPublic))
                Assert.True(field.FieldType.IsValueType || field.FieldType == typeof(string)
                    || field.FieldType == typeof(IReadOnlyList<IQuestRuntime>), $"{type.Type.Name}.{field.Name}");
    }
}
