/*
 * Shows the interface around the field, and what passes over it: tooltips, flying rewards, arrows
 * and messages. Some cases need only their state and an empty action, some act through the player,
 * and some call the interface directly.
 */
using System.Numerics;

namespace TestScenes;

static class HudGallery
{
    public static GalleryCase FirstView => GalleryCase.Of<FieldGUI>(States.NewPlayer, () => { });

    public static GalleryCase Full => GalleryCase.Of<FieldGUI>(States.FullHud, () => { });

    /// <summary>
    /// The tap goes to the place of the hard currency's counter, which is looked up through the
    /// settings.
    /// </summary>
    public static GalleryCase Crystals => GalleryCase.Of<HardTooltip>(States.NewPlayer, player =>
        player.Tap(EventSystem.PlaceOf(GamePlayer.Hud.Resources.GetRectTransform(Game.Settings.Resources.Hard))));

    public static GalleryCase Rewards => GalleryCase.Of<DropProfit>(States.NewPlayer, () =>
    {
        // All rewards start from the camera's position, the middle of the view.
        var (drops, known, middle) = (Game.Gui!.DropProfit, Game.Settings.Resources, Camera.Main!.Object.Position);
        drops.Fly(middle, known.Experience, 15);
        drops.Drop(middle, known.Wood, 6);
        // Four units to the left, so that it does not start on top of the other two.
        drops.DropGoldPass(middle - Vector3.UnitX * 4, known.GoldPassCurrency, 25);
    }) with
    { Intended = ["reaches beyond"] };

    public static GalleryCase Arrows => GalleryCase.Of<HintsGui>(States.NewPlayer, () =>
    {
        foreach (var button in new[] { GamePlayer.Hud.BuildButton, GamePlayer.Hud.SettingsButton })
            Game.Gui!.Hints.Add(new Hint(button.Object, 0));
        Game.Gui!.ShowPopupFlyMessage(GamePlayer.Hud.Storage.Object, Strings.Get("common/storage_is_full"));
    });

    public static GalleryCase EventSlot => GalleryCase.Of<EventMapButton>(States.FullHud, () =>
    {
        // The slot is copied from its prefab and given the active event island by hand, which is
        // why the case is staged.
        var slot = SceneObject.Copy(Assets.Load<SceneObject>("Pieces/EventSlot.prefab")!, Game.Gui!.DialogsContainer).Get<EventMapButton>()!;
        slot.Initialize(Game.IslandsController.GetIslandEntity(Game.IslandsController.activeEventIsland));
    }) with
    { IsStaged = true };

    public static GalleryCase Travelling => GalleryCase.Of<GUILoading>(States.AtLevel(2), () => Game.Gui!.LoadingAlpha = 1) with { IsStaged = true };

    public static GalleryCase PassingMessage => GalleryCase.Of<PopupMessage>(States.NewPlayer, player => player.Escape());

    /// <summary>
    /// Grip leaves the ring in view, while Hold in the next case goes on until the altar can be
    /// placed.
    /// </summary>
    public static GalleryCase HoldRing => GalleryCase.Of<HoldGui>(States.NewPlayer, player => player.Grip(GamePlayer.Thing("altar")));

    public static GalleryCase Placing => GalleryCase.Of<ConfirmGui>(States.NewPlayer, player => player.Hold(GamePlayer.Thing("altar")));
}
