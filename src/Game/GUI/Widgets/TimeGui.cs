namespace VazuZududuv;

/// <summary>A countdown in a label, on the server's clock.</summary>
public class TimeGui : Behaviour, IGuiBehaviour
{
    /// <summary>The one on its own object, unless the template names another.</summary>
    [Field] Label? text;

    DateTime beginTime;
    TimeSpan timeSpan;
    TimeText _remain;
    bool isActive;

    /// <summary>Comes once for each countdown.</summary>
    public event Action? onEnd;

    public bool IsEnd { get; private set; }

    public void Initialize() => text ??= Object.Get<Label>();

    public void Init(DateTime end, bool isActive) => Init(end - Game.GetServerTime(), isActive);

    /// <param name="isActive">Else the length only stands there.</param>
    public void Init(TimeSpan length, bool isActive)
    {
        Initialize();
        (IsEnd, this.isActive, beginTime, timeSpan) = (false, isActive, Game.GetServerTime(), length);
        Refresh(init: true);
    }

    public void Refresh(bool init)
    {
        if (init)
            _remain = default;
        else if (!isActive)
            return;
        var remain = isActive ? timeSpan - (Game.GetServerTime() - beginTime) : timeSpan;
        _remain.Show(text!, remain > TimeSpan.Zero ? remain : TimeSpan.Zero);
        if (!isActive || IsEnd || remain > TimeSpan.Zero)
            return;
        IsEnd = true;
        onEnd?.Invoke();
    }

    protected override void OnFrame() => Refresh(init: false);
}
