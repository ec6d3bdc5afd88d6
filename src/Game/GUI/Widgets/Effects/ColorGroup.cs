namespace VazuZududuv;

/// <summary>Tints all that is drawn on its object and below it, each on top of the colour that it had.</summary>
public sealed class ColorGroup : Behaviour, IPoolRecycleHandler
{
    readonly List<Renderer> _renderers = [];
    readonly List<Color> _baseColors = [];

    /// <summary>Takes the tint off, and looks anew for what is there.</summary>
    public void Refresh()
    {
        Clear();
        Object.GetAllInChildren(_renderers);
        foreach (var renderer in _renderers)
            _baseColors.Add(renderer.Color);
    }

    public void SetColor(Color color)
    {
        for (var i = 0; i < _renderers.Count; i++)
            if (_renderers[i].Exists())
                _renderers[i].Color = color * _baseColors[i];
    }

    public void Clear()
    {
        SetColor(Color.White);
        _renderers.Clear();
        _baseColors.Clear();
    }

    public void OnPoolRecycled() => Clear();
}
