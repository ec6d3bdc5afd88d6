using Engine;

namespace VazuZududuv;

/// <summary>The buttons and panels around the field.</summary>
public class FieldGUI : GuiModule
{
    int _hidden;

    [Field] public EnergyBoostIcon? EnergyBoostIcon;
    [Field] public BlurPanel? _blurPanel;

    public bool IsHidden => _hidden > 0;

    public void OnWorldLoaded() { }

    public void OnWorldLeave() => _hidden = 0;

    /// <summary>Counts: only as many <see cref="Show"/> bring the panels back.</summary>
    public void Hide(bool includeResources) => _hidden++;

    public void Show() => _hidden = Math.Max(_hidden - 1, 0);

    public void OnLevelUp() { }

    public void UpdateBombButton() { }

    public void RefreshAvatar() { }

    public void CheckEventButton() { }

    public void CheckCompetitionButton() { }

    public void ShowPopupMessage(string text) => Game.Gui?.ShowPopupMessage(text);
}
