/*
 * Keeps a list of headers and which of them is chosen, and switches their contents on and off
 * through ITab.OnIsActiveChanged. A click on a Tab comes in through SelectTab, which turns the old
 * tab off, the new one on and then raises OnTabChanged. Members that use the list call Initialize
 * first, so they work before OnCreated has run.
 */
using System.Diagnostics.CodeAnalysis;

namespace VazuZududuv;

/// <summary>A row of headers of which one is chosen; its content is shown.</summary>
public sealed class Tabs : Behaviour, IGuiBehaviour
{
    [Field] SceneObject? headersContainer;
    [Field] SceneObject? contentContainer;

    readonly List<Tab> tabs = [];
    Tab? currentTab;
    bool isInitialized;

    /// <summary>
    /// Raised by SelectTab only; the first choice made in Initialize or Add is silent.
    /// </summary>
    public event Action<int>? OnTabChanged;

    public SceneObject? ContentContainer => contentContainer;

    public Tab? SelectedTab
    {
        get
        {
            Initialize();
            return currentTab;
        }
    }

    public int Count
    {
        get
        {
            Initialize();
            return tabs.Count;
        }
    }

    public Tab this[int index]
    {
        get
        {
            Initialize();
            return tabs[index];
        }
    }

    protected override void OnCreated() => Initialize();

    /// <summary>Finds the headers below, switched-off ones too, and chooses the first.</summary>
    public void Initialize()
    {
        if (isInitialized)
            return;
        // Set before the loop, so a tab that asks for something here while it is being switched
        // doesn't start the search again.
        isInitialized = true;
        Object.GetAllInChildren(tabs, includeInactive: true);
        for (var i = 0; i < tabs.Count; i++)
        {
            tabs[i].Initialize(this);
            ((ITab)tabs[i]).OnIsActiveChanged(i == 0, withAnimation: false);
        }
        // Null if there are no headers.
        currentTab = tabs.FirstOrDefault();
    }

    public void Add(Tab header, SceneObject content)
    {
        // Comes before the header gets its new parent, so the one-time search doesn't take in the
        // new header as well.
        Initialize();
        header.Object.Parent = headersContainer;
        content.Parent = contentContainer;
        header.SetContent(content);
        header.Initialize(this);
        tabs.Add(header);
        ((ITab)header).OnIsActiveChanged(tabs.Count == 1, withAnimation: false);
        // The first header of an empty list becomes the chosen one, as in Initialize.
        if (tabs.Count == 1)
            currentTab = header;
    }

    public void Clear()
    {
        Initialize();
        tabs.Clear();
    }

    public void SelectTab(Tab tab, bool fast)
    {
        Initialize();
        // A tab that isn't in the list gives -1, which the other overload ignores.
        SelectTab(tabs.IndexOf(tab), fast, force: false);
    }

    /// <param name="force">Also chooses the tab that is chosen already, and says so.</param>
    public void SelectTab(int index, bool fast, bool force)
    {
        Initialize();
        // Force lifts only the check for the same tab. With three tabs, -1 and 3 are ignored even
        // then.
        if (index < 0 || index >= tabs.Count || tabs[index] == currentTab && !force)
            return;
        if (currentTab != null && tabs.Contains(currentTab))
            ((ITab)currentTab).OnIsActiveChanged(false, !fast);
        currentTab = tabs[index];
        ((ITab)currentTab).OnIsActiveChanged(true, !fast);
        // Comes last, so listeners that read SelectedTab get the new tab.
        OnTabChanged?.Invoke(index);
    }

    /// <summary>The first header whose id contains the text.</summary>
    public bool TryGet(string id, [NotNullWhen(true)] out Tab? tab)
    {
        Initialize();
        // A part of the id is enough and case counts, so where several ids contain the text, the
        // order of the tabs decides.
        return (tab = tabs.Find(known => known.ID.Contains(id))) != null;
    }

    public bool TryGet(ShopTab.Tab tabType, [NotNullWhen(true)] out Tab? tab) => TryGet(tabType.ToString(), out tab);

    /// <summary>The first content that carries a behaviour of the type.</summary>
    public bool TryGetContent<T>([NotNullWhen(true)] out T? content) where T : class
    {
        Initialize();
        content = tabs.Select(static tab => tab.Content?.Get<T>()).FirstOrDefault(static found => found != null);
        return content != null;
    }
}
