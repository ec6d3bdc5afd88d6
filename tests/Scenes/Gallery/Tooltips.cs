/*
 * Shows reward and description tooltips that point at a dish made here for the purpose. Both are
 * taken from Pool, and the dish's x decides where on the screen the tooltip has to find room.
 */
using System.Numerics;

namespace TestScenes;

static class TooltipsGallery
{
    public static GalleryCase RewardAtTheEdge => GalleryCase.Of<GiftTooltip>(States.NewPlayer, () =>
        Pool.GetInstance(Game.Gui!.RewardTooltip, null).Show(RewardsGallery.Reward, Strings.Get("gui/reward_header"), Dish(820), new Vector3(0, 70, 0), null, 1, checkBounds: true));

    public static GalleryCase DescriptionBeside => GalleryCase.Of<DescriptionTooltip>(States.NewPlayer, () => Describe(0, new Vector3(260, 0, 0), isSide: true));

    /// <summary>
    /// The offset is the same 260 as in DescriptionBeside and only the dish moves, from 0 to 820,
    /// so any mirroring is the tooltip's own doing.
    /// </summary>
    public static GalleryCase DescriptionMirrored => GalleryCase.Of<DescriptionTooltip>(States.NewPlayer, () => Describe(820, new Vector3(260, 0, 0), isSide: true));

    static void Describe(float x, Vector3 offset, bool isSide) =>
        Pool.GetInstance(Game.Gui!.TooltipPrototype, null).Show(Resource.GetEntity(Game.Settings.Resources.Bombs), Dish(x), offset, isSide, showMagnifier: true);

    /// <summary>Something to point at.</summary>
    static SceneObject Dish(float x)
    {
        var dish = Pool.GetInstance(AddressableResources.LoadPrefab<ResourceGui>("Pieces/RewardDish")!, Game.Gui!.DialogsContainer);
        dish.Init(Game.Settings.Resources.Bombs, 3, ResourceGui.Style.None);
        dish.Object.Gui!.AnchoredPosition = new Vector2(x, 0);
        return dish.Object;
    }
}
