namespace VazuZududuv;

/// <summary>The buttons and panels around the field.</summary>
public class FieldGUI : GuiModule
{
    [Field] public EnergyBoostIcon? EnergyBoostIcon;
    [Field] public BlurPanel? _blurPanel;

    /// <summary>What goes out of the way while a window is open.</summary>
    [Field] CanvasGroup? _panels;

    [Field] public ResourcePanelGui topPanel = null!;
    [Field] SceneObject containerTop = null!;
    [Field] SceneObject containerBottom = null!;

    int _hidden;

    public ResourcePanelGui Resources => topPanel;

    /// <summary>For what hangs over the field in front of the bubbles.</summary>
    public SceneObject ContainerTop => containerTop;

    /// <summary>For what hangs over the field behind the bubbles.</summary>
    public SceneObject ContainerButton => containerBottom;

    public bool IsHidden => _hidden > 0;

    public void OnWorldLoaded() { } // Not built yet.

    public void OnWorldLeave()
    {
        _hidden = 0;
        ShowPanels(true);
    }

    /// <summary>Counts: only as many <see cref="Show"/> bring the panels back.</summary>
    public void Hide(bool includeResources)
    {
        if (_hidden++ == 0)
            ShowPanels(false);
    }

    public void Show()
    {
        if (_hidden > 0 && --_hidden == 0)
            ShowPanels(true);
    }

    void ShowPanels(bool isShown)
    {
        if (_panels == null)
            return;
        _panels.BlocksRaycasts = isShown;
        _panels.FadeTo(isShown ? 1 : 0);
    }

    public void OnSettingsClick() => SingletonWindowBehaviour.GetInstance<SettingsDialog>().Open();

    public void OnStorageClick(bool hintForUpgrade) { } // Not built yet.

    public void ShowOlimpObjectCounter(bool show) { } // Not built yet.

    public void ShowPopupMessageWithKey(string key) => Game.Gui?.ShowPopupMessageWithKey(key);

    public void OnLevelUp() { } // Not built yet.

    public void UpdateBombButton() { } // Not built yet.

    public void RefreshAvatar() { } // Not built yet.

    public void CheckEventButton() { } // Not built yet.

    public void CheckCompetitionButton() { } // Not built yet.

    public void ShowPopupMessage(string text) => Game.Gui?.ShowPopupMessage(text);
}
