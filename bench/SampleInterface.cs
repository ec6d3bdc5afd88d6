/*
 * Builds a canvas with a HUD of 14 counters and a dialog of 72 slots in a scroll view, 505 images
 * and labels in all. Add makes the root and hands it to AddHud and AddDialog, which nest their
 * parts by passing on the object that AddGroup or AddImage returns. Sprites are looked up by key
 * while the tree is built, so GuiBench opens the assets before it calls Add.
 */
using System.Numerics;
using Engine;

namespace Bench;

/// <summary>A HUD and a dialog as full as the game ever shows them.</summary>
static class SampleInterface
{
    static readonly Color _ink = Color.FromBytes(0x4a, 0x24, 0x14, 255);
    static readonly string[] _icons = ["coin", "energy", "experience", "food", "hard", "stones", "wood"];

    public static SceneObject Add()
    {
        var canvas = new SceneObject("canvas");
        canvas.Add<Canvas>();
        canvas.Add<CanvasScaler>();
        AddHud(canvas);
        AddDialog(canvas);
        return canvas;
    }

    static void AddHud(SceneObject canvas)
    {
        var hud = AddGroup(canvas, "hud");
        for (var i = 0; i < 14; i++)
        {
            // Seven columns, 260 apart, run from -780 to 780 in two rows. With i = 9 the column is
            // 2, so x is -780 + 520 = -260 and y is -490.
            var counter = AddImage(hud, "gui/plate", new Vector2(180, 56), new Vector2(-780 + i % 7 * 260, i < 7 ? 490 : -490));
            AddImage(counter, $"icons/{_icons[i % 7]}", new Vector2(56), new Vector2(-80, 0));
            AddLabel(counter, $"{i * 1234}", 29, new Vector2(10, 0));
            AddButton(counter, "gui/button_green", "+", new Vector2(44), new Vector2(80, 0));
        }
    }

    static void AddDialog(SceneObject canvas)
    {
        var dialog = AddImage(canvas, "gui/panel", new Vector2(1500, 840), Vector2.Zero);
        AddLabel(AddImage(dialog, "gui/ribbon", new Vector2(700, 100), new Vector2(0, 410)), "Everything at once", 42, Vector2.Zero);

        var view = AddGroup(dialog, "view");
        view.Gui!.Stretch(60, 60, 60, 80);
        // The mask belongs to the view and not to the content, so it stays in place while the
        // content scrolls beneath it.
        view.Add<RectMask>();
        var content = new SceneObject("content", view);
        content.Gui!.Stretch();
        content.Gui.Pivot = new Vector2(0, 1);
        // The width is left to the stretch above; only the height follows what the grid needs.
        content.Add<ContentSizeFitter>().Width = false;
        // Six cells and their gaps take 6 * 210 + 5 * 16 = 1340 of the dialog's 1500. At six to a
        // row, 72 slots make 12 rows, 1932 high against the dialog's 840, so there is plenty to
        // scroll.
        var grid = content.Add<GridLayout>();
        (grid.CellSize, grid.Spacing) = (new Vector2(210, 150), new Vector2(16, 12));
        view.Add<ScrollView>().Content = content;

        for (var i = 0; i < 72; i++)
        {
            // The grid places the slots, so the position is left at zero, and the size repeats its
            // cell size.
            var slot = AddImage(content, "gui/slot", new Vector2(210, 150), Vector2.Zero);
            AddImage(slot, $"icons/{_icons[i % 7]}", new Vector2(70), new Vector2(-50, 25));
            AddLabel(slot, $"Slot {i + 1}", 26, new Vector2(40, 45));
            AddLabel(slot, $"x{i}", 20, new Vector2(40, 10));
            AddButton(slot, "gui/button_orange", "Buy", new Vector2(170, 50), new Vector2(0, -45));
        }
    }

    static SceneObject AddGroup(SceneObject parent, string name)
    {
        var group = new SceneObject(name, parent);
        group.Gui!.Stretch();
        group.Add<CanvasGroup>();
        return group;
    }

    static SceneObject AddImage(SceneObject parent, string sprite, Vector2 size, Vector2 position)
    {
        // The sprite's key serves as the object's name, too.
        var image = new SceneObject(sprite, parent).Add<Image>();
        image.Sprite = Sprites.Find(sprite);
        (image.Gui.SizeDelta, image.Gui.AnchoredPosition) = (size, position);
        return image.Object;
    }

    static void AddButton(SceneObject parent, string sprite, string text, Vector2 size, Vector2 position)
    {
        var button = AddImage(parent, sprite, size, position);
        button.Add<Button>();
        AddLabel(button, text, 26, new Vector2(0, 3));
    }

    /// <summary>
    /// The box has one size for all labels and may reach beyond its parent: 600 wide against a
    /// slot's 210.
    /// </summary>
    static void AddLabel(SceneObject parent, string text, float size, Vector2 position)
    {
        var label = new SceneObject("label", parent).Add<Label>();
        (label.Text, label.FontSize, label.Outline) = (text, size, _ink);
        (label.Gui.SizeDelta, label.Gui.AnchoredPosition) = (new Vector2(600, 60), position);
    }
}
