using System.Numerics;

namespace Tests;

/// <summary>An empty interface on a window of the design size, and a hand to touch it. A pixel is a unit of the canvas and 0.01 of the world.</summary>
public abstract class GuiTest
{
    protected GuiTest()
    {
        Stage.Reset();
        Screen.SetSize(1920, 1080);
        new SceneObject("Camera").Add<Camera>().Size = 5.4f;
        Root = new SceneObject("Canvas");
        Root.Add<Canvas>();
        Root.Add<CanvasScaler>();
        Hand = new ScriptedInput();
    }

    protected SceneObject Root { get; }
    protected ScriptedInput Hand { get; }
    protected List<string> Calls { get; } = [];

    /// <summary>A coloured rectangle with its middle at a window pixel.</summary>
    protected SceneObject Box(string name, float x, float y, float width, float height, SceneObject? parent = null)
    {
        var box = new SceneObject(name, parent ?? Root);
        box.Add<Patch>();
        box.Gui!.SizeDelta = new Vector2(width, height);
        box.Position = new Vector3(Camera.Main!.ScreenToWorld(new Vector2(x, y)), 0);
        return box;
    }

    /// <summary>Puts a part where a template would put it.</summary>
    protected static void Fill(Behaviour owner, string name, object part) => FieldSlot.Find(owner.GetType(), name)!.Set(owner, part);

    /// <summary>Writes down these events as "name event".</summary>
    protected SceneObject Note(SceneObject item, params PointerEventKind[] kinds)
    {
        var trigger = item.GetOrAdd<EventTrigger>();
        foreach (var kind in kinds)
            trigger.Add(kind, _ => Calls.Add($"{item.Name} {kind}"));
        return item;
    }

    protected string TakeCalls()
    {
        var text = string.Join(", ", Calls);
        Calls.Clear();
        return text;
    }

    protected sealed class Patch : GuiGraphic
    {
        protected override void Describe(QuadList quads) => quads.Add(null, null, Gui.Rect, default, Color.ToPremultipliedBytes());
    }
}
