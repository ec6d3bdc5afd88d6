/*
 * Shows one page at a time, with arrows to its neighbours. Open starts at the first page, and each
 * change goes through ShowTab, which keeps index, page and arrows in step.
 */
namespace VazuZududuv;

/// <summary>A few pages on where energy comes from.</summary>
public class EnergyBoostTooltipDialog : SingletonWindowBehaviour
{
    [Field] Button prevButton = null!;
    [Field] Button nextButton = null!;
    [Field] List<SceneObject> tabs = [];

    int _currentTabIndex;

    protected override void OnCreated()
    {
        prevButton.Init(OnPreviousButtonClick, addDefaultSound: true);
        nextButton.Init(OnNextButtonClick, addDefaultSound: true);
    }

    public static void Open()
    {
        var dialog = GetInstance<EnergyBoostTooltipDialog>();
        dialog.Initialize();
        dialog.Enqueue(WindowPriority.OnTop);
    }

    public void Initialize() => ShowTab(0);

    public void OnNextButtonClick() => ShowTab(_currentTabIndex + 1);

    public void OnPreviousButtonClick() => ShowTab(_currentTabIndex - 1);

    /// <summary>
    /// The index must lie within tabs, or the lookup throws. The arrows keep to this by vanishing
    /// at the ends: of three pages, the last has no next button.
    /// </summary>
    public void ShowTab(int index)
    {
        _currentTabIndex = index;
        HideAllTabs();
        tabs[index].Active = true;
        CheckButtons();
    }

    void HideAllTabs() => tabs.ForEach(static tab => tab.Active = false);

    void CheckButtons()
    {
        prevButton.Object.Active = _currentTabIndex > 0;
        nextButton.Object.Active = _currentTabIndex < tabs.Count - 1;
    }
}
