/*
 * Holds the steps that the porch's dialogs share: opening the next dialog a frame later, showing a
 * friend's picture, and showing rewards as a tooltip or as rows. It keeps no state; callers pass
 * in the objects to fill.
 */
using System.Numerics;

namespace VazuZududuv;

/// <summary>What the dialogs of the porch do alike.</summary>
static class PorchGui
{
    const float TooltipScale = 1.1f;

    /// <summary>One dialog hands over to the next, unless the world is left before.</summary>
    public static void NextFrame(Action open) => Game.CurrentWorld.CallNextFrame(open);

    public static void ShowFriend(Match3.Friend friend, bool isHappy, Image image, SceneObject container)
    {
        // If the friend's settings, character or picture can't be found, the image and container
        // stay as they were.
        if (!Game.Settings.TryGet(friend.ID!, out Entity settings) || !settings.Match(out FriendCharacter character)
            || !Game.Settings.TryGet(isHappy ? character.Happy : character.Normal, out GuiAtlasImageLazyLoad picture))
            return;
        (image.Sprite, image.Gui.AnchoredPosition) = (picture.Sprite, picture.Offset);
        // ScaleOffset is in percent: 10 on both axes gives a scale of 1.1.
        container.LocalScale = new Vector3(Vector2.One + picture.ScaleOffset / 100, 1);
    }

    public static void ShowPrize(ItemsSet reward, Button button) =>
        Pool.GetInstance(Game.Gui!.RewardTooltip, button.Object).Show(
            reward, Strings.Get("gui/event_window_gift1"), button.Object, new Vector3(0, button.Object.Gui!.Size.Y / 3, 0), null, TooltipScale, checkBounds: true);

    /// <summary>
    /// A null reward gives an empty list, never null, so callers can loop over it.
    /// </summary>
    public static List<ResourceCountGui> ShowRewards(SceneObject container, ResourceCountGui template, ItemsSet? reward)
    {
        var rows = container.Fill(template, (reward ?? []).Values, static (row, item) => row.Initialize(item, needX: false));
        Motion.Pop(rows);
        return rows;
    }
}
