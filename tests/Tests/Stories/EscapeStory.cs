namespace Tests;

/// <summary>Escape puts away whatever is open over the field, and asks about leaving only when nothing is.</summary>
public sealed class EscapeStory : IDisposable
{
    readonly GamePlayer _player = new();

    static bool IsAskedToLeave => GamePlayer.TextsOf(Game.Gui!).Contains(Strings.Get("gui/onbackpress_toast_message"));

    static bool IsShown(Type type) => Stage.Root.GetAllInChildren<Behaviour>().Exists(type.IsInstanceOfType);

    [Theory]
    [InlineData("garden_field", typeof(GardenFieldGui))]
    [InlineData("thistle", typeof(ObstacleBubble))]
    [InlineData("hen", typeof(AnimalGui))]
    [InlineData("berry_bush_picked", typeof(WaitBubble))]
    public void What_a_tap_has_opened_goes_first(string id, Type opened)
    {
        _player.StartIn(States.WithAnimalsOfLevel(6));
        States.PutBesideTheHouse("berry_bush_picked").Set(new Timer(600));
        _player.Wait(0.5);
        SelectSystem.SelectEntity(Game.HomeWorld.Group<PrefabView>().Enumerate().First(thing => thing.GetId() == id && !Game.FieldView!.IsUnderFog(thing)));
        _player.Wait(0.5);
        Assert.True(IsShown(opened));

        _player.Escape();
        _player.Wait(1);
        Assert.False(IsShown(opened) || IsAskedToLeave || GamePlayer.Hud.IsHidden);
        _player.Escape();
        Assert.True(IsAskedToLeave);
    }

    [Fact]
    public void A_tooltip_does_not_outlive_its_dialog()
    {
        _player.StartIn(States.Owning("wood", 3));
        _player.Answer(_player.OpenStorage(), "_selfButton");
        _player.WaitFor<Tooltip>();
        _player.Escape();
        _player.Wait(1);
        Assert.False(IsShown(typeof(Tooltip)) || IsShown(typeof(StorageDialog)));
    }

    public void Dispose()
    {
        var errors = _player.Errors.ToArray();
        _player.Dispose();
        Assert.Empty(errors);
    }
}
