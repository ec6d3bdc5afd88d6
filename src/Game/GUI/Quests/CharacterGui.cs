using System.Numerics;

namespace VazuZududuv;

/// <summary>
/// A person of the story says one phrase after another. Whoever makes them speak hands over a phrase, waits until the panel
/// <see cref="IsEmpty"/>, and hands over the next one or closes it. While the speaker stays the same, only the sheet changes.
/// </summary>
public class CharacterGui : Behaviour, IGuiBehaviour
{
    enum Mode { Disappearing = -1, Shown, Appearing }

    /// <summary>A null character means that there is no phrase.</summary>
    readonly record struct Phrase(Entity Quest, Entity Character, string Text, bool NeedClick, Orientation Orientation, Vector2 Offset, bool ChangeCharacter);

    /// <summary>How far from the side a new speaker comes in.</summary>
    const float Slide = 200;

    [Field] CanvasGroup panelCanvas = null!;
    [Field] Image characterImage = null!;
    [Field] SceneObject characterScale = null!;
    [Field] Label text = null!;
    [Field] Label _characterName = null!;
    [Field] SceneObject tapToContinue = null!;
    [Field] Button skipButton = null!;
    [Field] SceneObject? _dialogPanel;

    /// <summary>Darkens the field behind the speaker, and stays as long as the speaker does.</summary>
    [Field] Image? _shade;

    readonly HashSet<Entity> skipQuests = [];
    Phrase current, next;
    Mode mode;
    GuiAtlasImageLazyLoad characterSettingsImage;
    bool needClick;
    bool _characterChanged;
    bool isAnyKeyUp;

    public bool IsEmpty => next.Character.IsNull && !needClick;

    public bool IsWaitingForTap => needClick && mode == Mode.Shown;

    float PortraitAlpha
    {
        get => characterImage.Color.A;
        set
        {
            characterImage.Color = characterImage.Color.WithAlpha(value);
            _shade?.Color = _shade.Color.WithAlpha(value);
        }
    }

    protected override void OnCreated()
    {
        panelCanvas.Alpha = PortraitAlpha = 0;
        skipButton.Init(OnSkipClick, addDefaultSound: true);
        Object.Get<EventTrigger>()?.Add(PointerEventKind.Up, _ => isAnyKeyUp = true);
    }

    public bool CanShowDialog(Entity quest) => !skipQuests.Contains(quest);

    /// <summary>A phrase that comes while another is shown waits until that one is tapped away.</summary>
    /// <param name="character">The speaker's settings.</param>
    /// <param name="needClick">Without it the phrase stays until it is completed, or another one waits.</param>
    /// <param name="orientation">The speaker stands on the right for all but <see cref="Orientation.Left"/>.</param>
    public void Show(Entity quest, Entity character, string text, bool needClick, Orientation orientation, Vector2 phraseOffset, bool showSkipButton)
    {
        Object.Active = _characterChanged = true;
        next = new Phrase(quest, character, text, needClick, orientation, phraseOffset, IsOtherSpeaker(character, orientation));
        skipButton.Object.Active = showSkipButton;
    }

    bool IsOtherSpeaker(Entity character, Orientation orientation) =>
        current.Character.IsNull || character.IsNull || NameOf(character) != NameOf(current.Character) || orientation != current.Orientation;

    static string? NameOf(Entity character) => character.Match(out Name name) ? name.Value : null;

    public void Complete()
    {
        Tween.StopAll(characterImage.Object);
        (needClick, mode) = (false, Mode.Disappearing);
    }

    public void Close()
    {
        Complete();
        next = default;
        _dialogPanel?.Gui!.AnchoredPosition = Vector2.Zero;
    }

    public void TapAway() => isAnyKeyUp = IsWaitingForTap;

    /// <summary>A phrase that belongs to no quest is only tapped away, or all such phrases would be skipped for good.</summary>
    void OnSkipClick()
    {
        if (!current.Quest.IsNull)
            skipQuests.Add(current.Quest);
        isAnyKeyUp = true;
    }

    protected override void OnFrame()
    {
        var step = Time.Delta / Animation.DefaultDuration;
        if (current.Character.IsNull && !BeginNext())
            Object.Active = false;
        else if (mode == Mode.Appearing)
            Appear(step);
        else if (mode == Mode.Shown)
            WaitForTap();
        else
            Disappear(step);
        isAnyKeyUp = false;
    }

    bool BeginNext()
    {
        (current, next) = (CanShowDialog(next.Quest) ? next : default, default);
        if (current.Character.IsNull)
        {
            PortraitAlpha = 0;
            return false;
        }
        text.Text = current.Text;
        _characterName.Text = NameOf(current.Character) is { } name ? Strings.Get("dialogs/" + name) : ". . .";
        needClick = current.NeedClick;
        Face(current.Orientation);
        ShowPortrait();
        tapToContinue.Active = false;
        _dialogPanel?.Gui!.AnchoredPosition = current.Offset;
        mode = Mode.Appearing;
        return true;
    }

    /// <summary>What is to be read is turned twice.</summary>
    void Face(Orientation orientation) =>
        Object.LocalScale = text.Object.LocalScale = tapToContinue.LocalScale = _characterName.Object.LocalScale = skipButton.Object.LocalScale =
            new Vector3(orientation == Orientation.Left ? -1 : 1, 1, 1);

    void ShowPortrait()
    {
        current.Character.Match(out characterSettingsImage);
        characterImage.Sprite = characterSettingsImage.Sprite;
        characterImage.Enabled = characterImage.Sprite != null;
        characterScale.LocalScale = new Vector3(Vector2.One + characterSettingsImage.ScaleOffset / 100, 1);
        if (_characterChanged)
            Breathe();
        else
            Nod();
    }

    void Breathe()
    {
        var portrait = characterImage.Object;
        Tween.StopAll(portrait);
        portrait.LocalScale = Vector3.One;
        portrait.ScaleTo(new Vector3(1.01f, 0.992f, 1), 1.6f).Ease(EaseKind.SineInOut).Loops(-1, LoopMode.BackAndForth);
    }

    void Nod()
    {
        var portrait = characterImage.Object;
        Tween.StopAll(portrait);
        TweenSequence.Start(portrait)
            .Append(portrait.ScaleTo(new Vector3(0.99f, 1.01f, 1), 0.2f).Ease(EaseKind.ExpoOut))
            .Append(portrait.ScaleTo(1, 0.8f).Ease(Engine.Ease.Elastic(10, 1.5f)))
            .Call(Breathe);
    }

    void Appear(float step)
    {
        panelCanvas.Alpha = Math.Min(panelCanvas.Alpha + step, 1);
        PortraitAlpha = current.ChangeCharacter ? panelCanvas.Alpha : Math.Min(PortraitAlpha + step, 1);
        characterImage.Gui.AnchoredPosition = characterSettingsImage.Offset + new Vector2(Slide * Flow.Ease.QuadraticIn(1 - PortraitAlpha), 0);
        if (panelCanvas.Alpha >= 1 && PortraitAlpha >= 1)
            mode = Mode.Shown;
    }

    void WaitForTap()
    {
        tapToContinue.Active = !IsEmpty;
        if (IsEmpty || !isAnyKeyUp || Game.Gui!.SystemDialogsContainer.ChildCount > 0)
            return;
        Complete();
        Game.Settings.Sounds.Gui.ChangeDialog.Play();
    }

    void Disappear(float step)
    {
        _characterChanged = !CanShowDialog(next.Quest) || IsOtherSpeaker(next.Character, next.Orientation);
        panelCanvas.Alpha = _characterChanged ? Math.Max(panelCanvas.Alpha - step, 0) : 0;
        PortraitAlpha = _characterChanged ? panelCanvas.Alpha : 1;
        if (panelCanvas.Alpha <= 0)
            current = default;
    }
}
