namespace VazuZududuv;

/// <summary>The star with the player's level, and the bar that fills towards the next one. A full bar leads to what is still missing.</summary>
public class ExperiencePanel : EntityListener<ResourceView>, IGuiBehaviour
{
    const float FillSeconds = 0.8f;

    [Lasting] static readonly RunningNumber<ExperiencePanel> _sizeAnimation = new(static panel => panel._currentValue, static (panel, value) => panel.Write(value, panel._neededValue));
    [Lasting] static readonly RunningNumber<ExperiencePanel> _capacityAnimation = new(static panel => panel._neededValue, static (panel, value) => panel.Write(panel._currentValue, value));

    [Field] Button _button = null!;
    [Field] Image _progressbar = null!;
    [Field] SceneObject? _notification;
    [Field] Label _levelText = null!;
    [Field] Label _experienceText = null!;

    int _currentLevel;
    int _currentValue;
    int _neededValue;
    Entity _entity;
    bool _isExpBarFull;

    /// <summary>No level follows, so there is nothing to count towards.</summary>
    bool IsAtTop => _currentLevel >= Game.BalanceManager.Profile.GetMaxLevel();

    protected override void OnCreated() => _button.Init(ShowLevelUpPanel, addDefaultSound: true);

    protected override void OnEnabled() => SetUp();

    /// <summary>The first panel is switched on before the game has read its save.</summary>
    protected override void OnStarted() => SetUp();

    void SetUp()
    {
        if (Game.HomeWorld is not { } home || !home.Singleton.Match(out PlayerLevel level))
            return;
        ListenEntity = _entity = Resource.GetEntity(Game.Settings.Resources.Experience);
        Animation.StopAnimations(Object);
        Tween.StopAll(_progressbar);
        _currentLevel = level;
        Write(Earned(Resource.GetValueView(Game.Settings.Resources.Experience)), Game.BalanceManager.Profile.GetXpForLevelUp(level));
        _progressbar.FillAmount = Share(_currentValue, _neededValue);
        MarkFull(_currentValue >= _neededValue);
    }

    protected override void OnChanged(ResourceView view)
    {
        var (end, needed) = (Earned(view), _neededValue);
        if (Game.HomeWorld.Singleton.Match(out PlayerLevel level))
        {
            (_currentLevel, needed) = (level, Game.BalanceManager.Profile.GetXpForLevelUp(level));
            Tween.StopAll(_progressbar);
            _progressbar.FillTo(Share(end, needed), FillSeconds).Ease(EaseKind.ExpoOut);
            MarkFull(end >= needed);
        }
        _sizeAnimation.RunTo(this, end);
        _capacityAnimation.RunTo(this, needed);
    }

    /// <summary>A new level takes its experience at once, also what is still flying here.</summary>
    int Earned(int shown) => _entity.Match(out Resource amount) ? Math.Clamp(shown, 0, amount.Value) : 0;

    float Share(int current, int needed) => IsAtTop ? 1 : (float)current / needed;

    void MarkFull(bool isFull)
    {
        _isExpBarFull = isFull || IsAtTop;
        // Later the arrow beside the bar wears the mark.
        _notification?.Active = isFull && _currentLevel < FieldGUI.ProgressionLevel;
    }

    void Write(int current, int needed)
    {
        (_currentValue, _neededValue) = (current, needed);
        _levelText.Text = Strings.Number(_currentLevel);
        if (IsAtTop)
            _experienceText.Key = "gui/progression/at_top";
        else
            _experienceText.Text = $"{Strings.Number(current)} / {Strings.Number(needed)}";
    }

    public void ShowLevelUpPanel()
    {
        if (_isExpBarFull)
            OlimpProgressionDialog.Open(false);
        else
            Motion.Refuse(_progressbar.Object.Parent!);
    }
}
