namespace VazuZududuv;

/// <summary>An element of the interface that the tutorial can point at.</summary>
public interface ITutorialGui
{
    string Name { get; }
    GuiRect RectTransform { get; }
}
