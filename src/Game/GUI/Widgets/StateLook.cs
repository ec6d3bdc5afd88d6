namespace VazuZududuv;

/// <summary>Can be had; is new, chosen or ready to take; is closed for now; is finished.</summary>
public enum LookState { Open, Chosen, Locked, Done }

/// <summary>Gives a card, a row or a dish the look of its state, so that a state looks the same in every dialog.</summary>
public sealed class StateLook : Behaviour, IGuiBehaviour
{
    static readonly Color _lockedInk = Color.FromBytes(0x6c, 0x5c, 0x8a, 255);

    [Field] Sprite? _chosenGround;
    [Field] Sprite? _lockedGround;
    [Field] Sprite? _doneGround;
    [Field] Label? title;
    [Field] Image? window;
    [Field] Image? picture;
    [Field] Image? turf;

    /// <summary>Also shown while it is chosen.</summary>
    [Field] SceneObject[] whenOpen = [];
    [Field] SceneObject[] whenLocked = [];
    [Field] SceneObject[] whenDone = [];

    /// <summary>What the template shows; null until it is first changed.</summary>
    (Sprite? Ground, Sprite? Window, Color Ink)? _open;

    [Field]
    public LookState State
    {
        get;
        set
        {
            field = value;
            if (IsCreated)
                Show();
        }
    }

    protected override void OnCreated() => Show();

    void Show()
    {
        var ground = Object.Get<Image>()!;
        var open = _open ??= (ground.Sprite, window?.Sprite, title?.Color ?? default);
        var isLocked = State == LookState.Locked;
        ground.Sprite = State switch { LookState.Chosen => _chosenGround, LookState.Locked => _lockedGround, LookState.Done => _doneGround, _ => null } ?? open.Ground;
        window?.Sprite = State switch { LookState.Chosen => Sprites.Find("gui/window_gold"), LookState.Locked => Sprites.Find("gui/window_dusk"), _ => open.Window };
        title?.Color = isLocked ? _lockedInk : open.Ink;
        var dusk = isLocked ? Material.Find("Custom/Dusk") : null;
        picture?.Material = dusk;
        turf?.Material = dusk;
        SetActive(whenOpen, State is LookState.Open or LookState.Chosen);
        SetActive(whenLocked, isLocked);
        SetActive(whenDone, State == LookState.Done);
    }

    static void SetActive(SceneObject[] parts, bool isActive)
    {
        foreach (var part in parts)
            part.Active = isActive;
    }
}
