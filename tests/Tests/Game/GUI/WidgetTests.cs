/*
 * Puts single widgets on the interface of a running game and checks them as frames pass. The
 * constructor plays up to the island, because `Make` hangs its elements under the hints of
 * `Game.Gui` and some tests need the game's worlds. `Note` and `Amount` record what their base
 * classes report to them. Most effects arrive with the frames, so a test changes something, steps
 * or waits with `_player`, and only then looks.
 */
using System.Numerics;

namespace Tests;

/// <summary>The small widgets, on the interface of a running game.</summary>
public sealed class WidgetTests : PlayerTest
{
    sealed class Note : TooltipBehaviour
    {
        public int Hidden { get; private set; }
        public bool IsMirrored { get; private set; }

        /// <summary>
        /// The tooltip stands 150 to the right of its element, or as far to the left when mirrored:
        /// -800 + 150 = -650, but 880 - 150 = 730.
        /// </summary>
        public void ShowFor(SceneObject element) => Show(element, new Vector2(150, 0));

        public override void Mirror() => IsMirrored = true;

        protected override void OnHide() => Hidden++;
    }

    sealed class Amount : EntityListener<ResourceView>
    {
        public List<int> Heard { get; } = [];

        protected override void OnChanged(ResourceView value) => Heard.Add(value.Value);
    }

    public WidgetTests() => _player.StartToIsland();

    static T Make<T>(float x = 0) where T : Behaviour, new()
    {
        var element = new SceneObject(typeof(T).Name, Game.Gui!.Hints.Object);
        element.MakeGui().AnchoredPosition = new Vector2(x, 0);
        return element.Add<T>();
    }

    [Fact]
    public void OneTooltipAtATimeStandsOnTheSideWithRoomAndHearsOfItsEndOnce()
    {
        var (left, right) = (Make<Image>(-800).Object, Make<Image>(880).Object);
        var (first, again, second) = (Make<Note>(), Make<Note>(), Make<Note>());
        first.ShowFor(left);
        // A second tooltip for the same element gives way: the newcomer is destroyed and the first
        // stays, without hearing of an end.
        again.ShowFor(left);
        Assert.Equal((true, 0), (again.IsDestroyed, first.Hidden));
        second.ShowFor(right);
        Assert.Equal((-650, false, 1), ((int)MathF.Round(first.Object.LocalPosition.X), first.IsMirrored, first.Hidden));
        Assert.Equal((730, true), ((int)MathF.Round(second.Object.LocalPosition.X), second.IsMirrored));

        _player.Frame();
        // This click on another element ends the second tooltip. The first had its `OnHide` when
        // the second appeared and must not get another.
        _player.Hand.Click(left);
        _player.Wait(1);
        Assert.Equal((1, 1, true), (first.Hidden, second.Hidden, second.IsDestroyed));
    }

    [Fact]
    public void ABubbleFollowsItsObjectThroughAPanAndGoesWithTheTimer()
    {
        var bed = Game.CurrentWorld.Group<GardenFieldSettings, PrefabView>().Enumerate().First();
        bed.Match(out PrefabView view, out Size size);
        bed.Set(new Timer(600));
        var bubble = Make<TimerBubble>();
        bed.Add(bubble);
        bubble.BaseShow(bed);
        _player.Hand.Drag(new Vector2(900, 500), new Vector2(1100, 600));
        // The pan moves the view, so the bubble has to be placed anew from the bed's position and
        // its icon offset.
        Assert.InRange(Vector2.Distance(view.Object.Position.XY() + BaseBubble.IconPosition(bed, size), bubble.Object.Position.XY()), 0, 0.001f);

        // Nobody tells the bubble to hide; losing the timer component is enough.
        bed.Remove<Timer>();
        _player.Wait(1);
        Assert.True(bubble.IsDestroyed);
    }

    [Fact]
    public void AListenerHearsOnlyItsPresentEntity()
    {
        var amount = Make<Amount>();
        var (a, b) = (Game.HomeWorld.CreateEntity(), Game.HomeWorld.CreateEntity());
        a.Add(new ResourceView());
        b.Add(new ResourceView());
        amount.ListenEntity = a;
        // Taking a new entity lets go of the old one, so the 1 set on `a` is not heard. Neither
        // assignment reports the 0 that the entities hold.
        amount.ListenEntity = b;
        a.Set(new ResourceView { Value = 1 });
        b.Set(new ResourceView { Value = 2 });
        _player.Frame();
        // Going back to the pool ends the listening, so the 3 is lost and only the 2 remains.
        amount.OnPoolRecycled();
        b.Set(new ResourceView { Value = 3 });
        _player.Frame();
        Assert.Equal([2], amount.Heard.Distinct());
    }

    /// <summary>
    /// Level and count must both allow it: the freshly started player has not reached level 5, so
    /// even a count of 3 stays hidden.
    /// </summary>
    [Theory]
    [InlineData(1, 3, 1)]
    [InlineData(1, 0, 0)]
    [InlineData(5, 3, 0)]
    public void ABadgeShowsFromItsLevelOnAndNotAtZero(int level, int count, float alpha)
    {
        var badge = Make<ObjectsCounter>();
        FieldSlot.Find(typeof(ObjectsCounter), "playerLevelRequired")!.Set(badge, level);
        // The count changes only after `Init`, so a badge that kept its first answer would fail.
        var counted = 1;
        badge.Init(() => counted);
        counted = count;
        _player.Wait(0.1);
        Assert.Equal(alpha, badge.Object.Get<CanvasGroup>()!.Alpha);
    }

    [Fact]
    public void APanelSlidesOutOfTheScreenAndBack()
    {
        var panel = Make<PanelBehaviour>();
        panel.Hide();
        _player.Wait(1);
        Assert.Equal((false, -100), (panel.Object.Active, (int)MathF.Round(panel.Object.Gui!.AnchoredPosition.Y)));
        // Hiding has switched the object off, so `Show` must switch it on again before it can
        // slide back.
        panel.Show();
        _player.Wait(1);
        Assert.Equal((true, 0), (panel.Object.Active, (int)MathF.Round(panel.Object.Gui.AnchoredPosition.Y)));
    }

    [Fact]
    public void TheWaitingOverlayStaysUntilTheLastWaitHasEnded()
    {
        var wait = Game.Gui!.WaitPanel;
        // A `Hide` too many must not count below zero. Otherwise the two waits would come to 1,
        // and the next `Hide` would take the overlay away too early.
        wait.Hide();
        wait.Show();
        wait.Show();
        wait.Hide();
        _player.Wait(1);
        Assert.True(wait.Object.Active);
        wait.Hide();
        _player.Wait(1);
        Assert.False(wait.Object.Active);
    }

    /// <summary>
    /// The Chinese character and the lone surrogate go, but the spaces around them stay, hence two
    /// in a row.
    /// </summary>
    [Fact]
    public void WhatTheFontsCannotDrawIsTakenOutOfATypedText() =>
        Assert.Equal("Grüße  Ж!", TextCorrectorGui.Correct("Grüße 漢\ud800 Ж!", Game.Settings.Fonts));
}
