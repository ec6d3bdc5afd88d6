namespace VazuZududuv;

/// <summary>A figure as it is, an arrow, and what it will be.</summary>
public sealed class ValueChange : Behaviour, IGuiBehaviour
{
    [Field] EntityImage icon = null!;
    [Field] Label _current = null!;
    [Field] Label _next = null!;

    public EntityImage Icon => icon;

    public void Show(int current, int next) => Show(Strings.Number(current), Strings.Number(next));

    public void Show(string current, string next) => (_current.Text, _next.Text, Object.Active) = (current, next, true);
}
