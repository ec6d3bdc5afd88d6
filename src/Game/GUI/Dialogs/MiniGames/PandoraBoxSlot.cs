/*
 * Turns a tap on a chest into a played game: it closes the choosing window, lets PandoraGames
 * draw, and opens PandoraBoxReward with the result.
 */
namespace VazuZududuv;

/// <summary>A chest to choose. All of them play the same game.</summary>
public class PandoraBoxSlot : Behaviour, IGuiBehaviour
{
    static readonly Color Unavailable = new(0.5f, 0.5f, 0.5f);

    [Field] Label _textMultiplier = null!;
    [Field] SceneObject _multiplierMark = null!;
    [Field] Image _chest = null!;

    Entity _pandoraBoxEntity;

    protected override void OnCreated() => Object.Get<Button>()!.Init(OnSlotClick, addDefaultSound: true);

    public void Initialize(Entity box, int multiplier)
    {
        _pandoraBoxEntity = box;
        SetMultiplier(multiplier);
    }

    /// <summary>
    /// At 1 the mark is hidden, so the "x1" written anyway is not seen; from 2 on it shows.
    /// </summary>
    public void SetMultiplier(int multiplier) => (_multiplierMark.Active, _textMultiplier.Text) = (multiplier >= 2, $"x{multiplier}");

    public void SetActive(bool isActive) => _chest.Color = isActive ? Color.White : Unavailable;

    public void OnSlotClick()
    {
        // Asked anew at the tap, because SetActive only tints the chest and leaves the button
        // working.
        if (!_pandoraBoxEntity.Match(out PandoraBoxGame game) || !game.IsAvailableGame)
        {
            Motion.Refuse(_chest.Object);
            return;
        }
        if (Game.Gui!.WindowManager.TryGet(out PandoraBoxWindow? window))
            window.Close();
        // The chest index comes from the draw; only the sprite is that of the tapped slot.
        var (chest, reward) = PandoraGames.Play(_pandoraBoxEntity);
        SingletonWindowBehaviour.GetInstance<PandoraBoxReward>().Open(_pandoraBoxEntity, reward, chest, _chest.Sprite);
    }
}
