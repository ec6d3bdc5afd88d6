namespace VazuZududuv;

/// <summary>A header in a row of <see cref="Tabs"/>, with the content that it stands for.</summary>
public class Tab : Behaviour, IGuiBehaviour, IPointerClickHandler, ITab, ITutorialGui
{
    [Field] SceneObject? content;
    [Field] string id = "";

    Tabs? _tabs;
    Action? _onClick;

    public string ID { get => id; set => id = value; }
    public bool IsActive { get; private set; }
    public SceneObject? Content => content;
    public string Name => Object.Name;
    public GuiRect RectTransform => Object.Gui!;

    public void Initialize(Tabs tabs) => _tabs = tabs;

    public void SetContent(SceneObject value)
    {
        content = value;
        value.Active = IsActive;
    }

    public void Select() => _tabs?.SelectTab(this, fast: false);

    public void OnPointerClick(PointerEvent pointer)
    {
        if (_tabs == null)
            return;
        Select();
        _onClick?.Invoke();
    }

    /// <summary>Called at every click, also when the tab is chosen already. There is one listener.</summary>
    public void AddListener(Action callback) => _onClick = callback;

    public void RemoveListener() => _onClick = null;

    void ITab.OnIsActiveChanged(bool isActive, bool withAnimation)
    {
        IsActive = isActive;
        content?.Active = isActive;
        OnIsActiveChanged(isActive, withAnimation);
    }

    protected virtual void OnIsActiveChanged(bool isActive, bool withAnimation) { }

    protected override void OnEnabled() => Game.Tutorial?.RegistrationGui(this);
    protected override void OnDisabled() => Game.Tutorial?.RemoveGui(this);
}

/// <summary>A header with a word and an icon, which clicks when it is chosen.</summary>
public abstract class WordTab : Tab
{
    static readonly Color _ink = Color.FromBytes(0x6b, 0x3e, 0x20, 255);

    [Field] Label? _word;

    /// <summary>Stands in a row with the word, and leaves it when the word would have to shrink.</summary>
    [Field] Image? icon;

    /// <summary>The word and the width for which the icon was last shown or hidden.</summary>
    (string Word, float Width) _fitted;

    protected override void OnFrame()
    {
        if (icon == null || _word?.Object.Parent?.Get<HorizontalLayout>() is not { } row)
            return;
        var width = row.Object.Gui!.Size.X;
        if (_fitted == (_word.Text, width))
            return;
        _fitted = (_word.Text, width);
        icon.Object.Active = icon.Sprite != null && icon.Gui.Size.X + row.Spacing + _word.NaturalSize.X <= width;
    }

    protected override void OnIsActiveChanged(bool isActive, bool withAnimation)
    {
        if (isActive && withAnimation)
            Game.Settings?.Sounds?.Gui.Button.Play();
        if (_word != null)
            Paint(_word, isActive);
    }

    /// <summary>Brown on the paper of the chosen tab, white with an outline on the wood of the others.</summary>
    public static void Paint(Label word, bool isActive) => (word.Color, word.Outline) = isActive ? (_ink, Color.Clear) : (Color.White, _ink);
}

/// <summary>A header that changes its back when it is chosen.</summary>
public class DialogTab : WordTab
{
    [Field] ObjectsCounter? counter;
    [Field] Image[] activeBackgrounds = [];
    [Field] Image[] inactiveBackgrounds = [];

    public ObjectsCounter? Counter => counter;

    protected override void OnIsActiveChanged(bool isActive, bool withAnimation)
    {
        base.OnIsActiveChanged(isActive, withAnimation);
        Show(activeBackgrounds, isActive ? 1 : 0, withAnimation);
        Show(inactiveBackgrounds, isActive ? 0 : 1, withAnimation);
    }

    static void Show(Image[] images, float alpha, bool withAnimation)
    {
        foreach (var image in images)
            if (withAnimation)
                image.FadeTo(alpha);
            else
                image.Color = image.Color.WithAlpha(alpha);
    }
}

/// <summary>A header that also rises when it is chosen.</summary>
public class MovableTab : DialogTab
{
    [Field] SceneObject movableTransform = null!;
    [Field] float activeY;
    [Field] float inactiveY = 4;
    [Field] float activeHeight = 192;
    [Field] float inactiveHeight = 165;
    [Field] Label? header;

    public string HeaderText => header?.Text ?? "";

    protected override void OnIsActiveChanged(bool isActive, bool withAnimation)
    {
        base.OnIsActiveChanged(isActive, withAnimation);
        var (y, height) = isActive ? (activeY, activeHeight) : (inactiveY, inactiveHeight);
        if (withAnimation)
        {
            movableTransform.To(() => movableTransform.LocalPosition.Y, value => movableTransform.LocalPosition = movableTransform.LocalPosition with { Y = value }, y);
            movableTransform.To(() => movableTransform.Gui!.SizeDelta.Y, SetHeight, height);
        }
        else
        {
            movableTransform.LocalPosition = new(0, y, 0);
            SetHeight(height);
        }

        void SetHeight(float value) => movableTransform.Gui!.SizeDelta = movableTransform.Gui.SizeDelta with { Y = value };
    }
}

/// <summary>A header over shelves, whose back changes at once.</summary>
public class StorageTab : WordTab
{
    [Field] ObjectsCounter? _counter;
    [Field] Image? _unactiveBack;
    [Field] Image? _activeBack;

    public ObjectsCounter? Counter => _counter;

    protected override void OnIsActiveChanged(bool isActive, bool withAnimation)
    {
        base.OnIsActiveChanged(isActive, withAnimation);
        _activeBack?.Object.Active = isActive;
        _unactiveBack?.Object.Active = !isActive;
    }
}

/// <summary>A header that is only half there until it is chosen.</summary>
public class TempTab : Tab
{
    protected override void OnIsActiveChanged(bool isActive, bool withAnimation)
    {
        if (Object.Get<Image>() is { } image)
            image.Color = image.Color.WithAlpha(isActive ? 1 : 0.5f);
    }
}
