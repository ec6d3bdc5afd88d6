namespace Engine;

/// <summary>Lets one of several options be chosen from a list that opens below it.</summary>
public sealed class Dropdown : Control, IPointerClickHandler
{
    /// <summary>Shows the chosen option.</summary>
    [Field] Label? _label;

    /// <summary>Seen while it is open. Its template lies hidden in it: the part named "_row".</summary>
    [Field] SceneObject? _list;

    /// <summary>A row of the list, with a label on or below it.</summary>
    [Field] Button? _row;

    readonly List<string> _options = [];
    readonly List<SceneObject> _rows = [];
    int _value;

    /// <summary>Told of every new choice, whoever made it.</summary>
    public event Action<int>? Changed;

    public IReadOnlyList<string> Options => _options;

    public bool IsOpen => _list.Exists() && _list.Active;

    /// <summary>The number of the chosen option.</summary>
    public int Value
    {
        get => _value;
        set
        {
            value = Math.Clamp(value, 0, Math.Max(_options.Count - 1, 0));
            if (_value == value)
                return;
            _value = value;
            ShowValue();
            Listeners.Call(Changed, value);
        }
    }

    /// <summary>Replaces the options and goes back to the first one, without telling anybody.</summary>
    public void SetOptions(IEnumerable<string> options)
    {
        Close();
        _options.Clear();
        _options.AddRange(options);
        _value = 0;
        ShowValue();
    }

    public void OnPointerClick(PointerEvent pointer)
    {
        if (!IsInteractable)
            return;
        if (IsOpen)
            Close();
        else
            Open();
    }

    public void Open()
    {
        if (!_list.Exists() || !_row.Exists() || IsOpen)
            return;
        for (var i = 0; i < _options.Count; i++)
            AddRow(i);
        _list.Active = true;
        ShowInFront(_list);
    }

    public void Close()
    {
        if (_list.Exists())
            _list.Active = false;
        foreach (var row in _rows)
            row.Destroy();
        _rows.Clear();
    }

    protected override void OnCreated()
    {
        if (_row.Exists())
            _row.Object.Active = false;
        Close();
        ShowValue();
    }

    protected override void OnFrame()
    {
        if (IsOpen && Input.PressWentDown && EventSystem.LastPressed?.IsBelow(Object) != true)
            Close();
    }

    protected override void OnDisabled()
    {
        Close();
        base.OnDisabled();
    }

    void AddRow(int index)
    {
        var row = SceneObject.Copy(_row!, _row!.Object.Parent);
        _rows.Add(row.Object);
        if (row.Object.GetInChildren<Label>(includeInactive: true) is { } label)
            label.Text = _options[index];
        row.Clicked += () =>
        {
            Close();
            Value = index;
        };
    }

    static void ShowInFront(SceneObject list)
    {
        var around = list.Parent?.Scope.Canvas;
        var canvas = list.GetOrAdd<Canvas>();
        canvas.OverrideSorting = true;
        canvas.SortingLayerId = around?.SortingLayerId ?? SortingLayer.Ui;
        canvas.Order = (around?.Order ?? 0) + 1;
    }

    void ShowValue()
    {
        if (_label.Exists())
            _label.Text = _value < _options.Count ? _options[_value] : "";
    }
}
