namespace VazuZududuv;

/// <summary>One ingredient of a recipe. While there is too little of it, a magnifier shows where to get more.</summary>
public sealed class IngredientRow : Behaviour, IGuiBehaviour
{
    [Field] EntityImage ImageResource = null!;
    [Field] Label TextName = null!;
    [Field] Label TextCount = null!;
    [Field] Label TextNeeded = null!;
    [Field] Button ImageMagnifier = null!;
    [Field] Color _greenColor;
    [Field] Color _redColor;

    ResourceMeta _needed = null!;
    Action<Guid, int> _onFind = null!;
    int _held;

    protected override void OnCreated() => ImageMagnifier.Init(() => _onFind(_needed.Guid, _needed.Count), addDefaultSound: true);

    /// <param name="needed">Null hides the row.</param>
    public void Show(ResourceMeta? needed, Action<Guid, int> onFind)
    {
        Object.Active = needed != null;
        if (needed == null)
            return;
        (_needed, _onFind) = (needed, onFind);
        ImageResource.Init(needed.Guid);
        TextName.Text = Strings.Name(needed.Guid);
        TextNeeded.Text = "/" + Strings.Number(needed.Count);
        ShowHeld();
    }

    /// <summary>A hero may bring some while the window is open.</summary>
    protected override void OnFrame()
    {
        if (_held != Resource.GetValue(_needed.Guid))
            ShowHeld();
    }

    void ShowHeld()
    {
        _held = Resource.GetValue(_needed.Guid);
        TextCount.Text = Strings.Number(_held);
        TextCount.Color = _held < _needed.Count ? _redColor : _greenColor;
        ImageMagnifier.Object.Active = _held < _needed.Count;
    }
}
