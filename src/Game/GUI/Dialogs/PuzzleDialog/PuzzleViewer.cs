namespace VazuZududuv;

/// <summary>One picture, as large as it goes. Closing it leads back to the jigsaw's dialog.</summary>
public class PuzzleViewer : SingletonWindowBehaviour
{
    const float FireworksDelay = 0.5f;

    [Field] Puzzle puzzle = null!;
    [Field] FireworksFX fireworks = null!;
    [Field] SceneObject _confetti = null!;
    [Field] Button _backButton = null!;

    Entity _entity;
    int _puzzleDialogTabIndex;
    bool _withFireworks;

    protected override void OnCreated() => _backButton.Init(Close, addDefaultSound: true);

    public static void Open(Entity entity, int puzzleDialogTabIndex, bool withFireworks) => GetInstance<PuzzleViewer>().OpenInternal(entity, puzzleDialogTabIndex, withFireworks);

    void OpenInternal(Entity entity, int puzzleDialogTabIndex, bool withFireworks)
    {
        (_entity, _puzzleDialogTabIndex, _withFireworks) = (entity, puzzleDialogTabIndex, withFireworks);
        Enqueue(WindowPriority.Low);
    }

    protected override void OnOpen()
    {
        Game.FieldView?.Gui?.Hide(includeResource: true);
        puzzle.Initialize(_entity);
        _confetti.Active = _withFireworks;
        if (_withFireworks)
            Own(Delay.After(FireworksDelay, fireworks.Initialize));
    }

    protected override void OnClosing() => Game.FieldView?.Gui?.Show();

    protected override void OnClosed() => PuzzleDialog.Open(_puzzleDialogTabIndex);
}
