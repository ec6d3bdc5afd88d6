using VazuZududuv.Actions;

namespace VazuZududuv;

/// <summary>
/// What is said before or after a quest: a window without a screen of its own, which runs its steps one after another.
/// The quest owes its dialogue until the last step is over, so one that is cut short is told again.
/// </summary>
public class QuestDialog(IReadOnlyList<IQuestAction> questActions, Entity entity) : IWindowBehaviour
{
    readonly IReadOnlyList<IQuestAction> _questActions = questActions;
    readonly Entity _entity = entity;
    readonly World _world = Game.CurrentWorld;
    System.Action? _onComplete;
    WindowBehaviour.Manager? _manager;
    int _currentAction;
    bool _isActive;

    public Entity Entity => _entity;
    public WindowPriority Priority { get; private set; }
    public bool IsOpen => _isActive;
    public bool CloseOnEscape => false;
    public bool NeedBlur => false;

    /// <summary>Its last step is over.</summary>
    public bool IsTold => _currentAction >= _questActions.Count;

    /// <summary>False once the player has left the quest's world.</summary>
    public bool IsHere => _world == Game.CurrentWorld;

    public void StartDialog(System.Action onComplete)
    {
        _onComplete = onComplete;
        Game.Settings.Sounds.Gui.NewDialog.Play();
        Game.Gui!.WindowManager.OpenQueued(this, WindowPriority.Quest);
        Game.Gui.HideQuestTooltips();
    }

    public void OpenFromQueue(WindowBehaviour.Manager? manager, WindowPriority priority)
    {
        (_manager, Priority, _isActive, _currentAction) = (manager, priority, true, 0);
        manager?.OnOpenWindow(this);
        StartNextStep(0);
    }

    public void StartNextStep(int step)
    {
        if (step >= _questActions.Count)
        {
            Close();
            return;
        }
        if (_questActions[step] is not CompletableAction action)
        {
            LeaveOut("it would never end");
            return;
        }
        action.AddCompleteAction(OnStepComplete);
        try
        {
            action.Begin(_entity);
        }
        catch (Exception exception) when (!IsTold)
        {
            LeaveOut(exception.ToString());
        }
    }

    void LeaveOut(string reason)
    {
        Log.Error($"A dialogue goes on without its {_questActions[_currentAction]?.GetType().Name}: {reason}");
        OnStepComplete();
    }

    public void OnStepComplete() => StartNextStep(++_currentAction);

    public void OnUpdate()
    {
        if (_isActive && !IsTold)
            _questActions[_currentAction].Update();
    }

    public void Close()
    {
        if (!_isActive)
            return;
        _isActive = false;
        _onComplete?.Invoke();
        if (IsTold)
        {
            MarkHeard();
            Game.Settings.Sounds.Gui.NewQuest.Play();
        }
        else
        {
            Game.Gui!.Character.Close();
        }
        _manager?.OnCloseWindow(this);
    }

    /// <summary>The quest no longer owes this dialogue.</summary>
    public void MarkHeard()
    {
        _entity.Remove<DialogNeeded>();
        if (_entity.Has<NeedConfirm>())
        {
            _entity.Remove<NeedConfirm>();
            if (_entity.Has<IsOpen>())
                _entity.Set(new NeedTooltip());
        }
        Game.Save();
        if (_entity.Has<IsCompleted>())
            Game.Quests.CheckStorylineFinished();
    }
}
