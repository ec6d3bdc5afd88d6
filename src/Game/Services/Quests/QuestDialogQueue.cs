namespace VazuZududuv;

/// <summary>The dialogues of the story, one after another. None interrupts the player, and what ends a quest is told before what begins one.</summary>
public class QuestDialogQueue
{
    /// <summary>Seconds of rest after a dialogue.</summary>
    const float _dialogOffsest = 2;

    /// <summary>Seconds in which a finished quest's reward has the screen to itself.</summary>
    const float _endDialogDelay = 4;

    readonly List<QuestDialog> _startDialog = [];
    readonly List<QuestDialog> _endDialog = [];
    QuestDialog? _currentDialog;
    bool _isCurrentStart;
    bool _pause;

    /// <summary>A dialogue is running.</summary>
    public bool HasQuestDialog() => _currentDialog != null;

    /// <summary>A dialogue is running or waits for its turn.</summary>
    public bool HasPendingDialog() => HasQuestDialog() || _startDialog.Count + _endDialog.Count > 0;

    /// <summary>
    /// A quest has one place in the queue, however often it is asked for. Its last lines take the place of its first ones,
    /// because they bring those along if nobody has heard them.
    /// </summary>
    public void AddDialog(QuestDialog dialog, bool startDialog)
    {
        var queue = startDialog ? _startDialog : _endDialog;
        if (queue.Exists(IsOfSameQuest) || _currentDialog != null && _isCurrentStart == startDialog && IsOfSameQuest(_currentDialog))
            return;
        if (!startDialog)
        {
            _startDialog.RemoveAll(IsOfSameQuest);
            SetPause(_endDialogDelay);
        }
        queue.Add(dialog);

        bool IsOfSameQuest(QuestDialog other) => other.IsHere && other.Entity == dialog.Entity;
    }

    /// <summary>Pauses don't add up: the first one to run out ends them all.</summary>
    public void SetPause(float duration)
    {
        _pause = true;
        Game.CallAfterSecondsOld(duration, () => _pause = false);
    }

    public void OnUpdate()
    {
        // Their quests ask again when the player comes back.
        _startDialog.RemoveAll(static dialog => !dialog.IsHere);
        _endDialog.RemoveAll(static dialog => !dialog.IsHere);

        if (CanStartDialog())
            StartDialog(GetNextDialog());
        _currentDialog?.OnUpdate();
    }

    /// <summary>Cuts the rest before a quest's last lines short, for a player who is about to sail away from them.</summary>
    public void TellLastLinesNow()
    {
        if (!HasQuestDialog())
            StartDialog(GetQuestDialog(_endDialog));
    }

    /// <summary>While the interface is closed, no click is on its way that a dialogue could catch.</summary>
    public bool CanStartDialog() =>
        !_pause && !HasQuestDialog() && HasPendingDialog()
        && Game.Gui is { LoadingAlpha: <= 0, WindowManager: var windows } gui && !windows.HasAnyWindowInQueue() && !windows.HasOpen()
        && !LevelUpDialog.IsAboutToOpen && (gui.IsBlocked || PlayerRest.HasPause());

    QuestDialog? GetNextDialog() => GetQuestDialog(_endDialog) ?? GetQuestDialog(_startDialog);

    /// <summary>A player who has skipped a quest's lines is spared the rest of them, after a restart too.</summary>
    QuestDialog? GetQuestDialog(List<QuestDialog> queue)
    {
        _isCurrentStart = queue == _startDialog;
        while (queue.Count > 0)
        {
            var dialog = queue[0];
            queue.RemoveAt(0);
            if (!Game.SkipDialogsCheat && !Quests.IsWithdrawn(dialog.Entity) && Game.Gui!.Character.CanShowDialog(dialog.Entity))
                return dialog;
            dialog.MarkHeard();
        }
        return null;
    }

    void StartDialog(QuestDialog? dialog)
    {
        if (dialog == null)
            return;
        _currentDialog = dialog;
        Game.FieldView?.Gui?.Hide(includeResource: true);
        Game.FieldView?.Gui?.ShowBubbles(false);
        dialog.StartDialog(OnDialogComplete);
    }

    void OnDialogComplete()
    {
        if (_currentDialog is { IsTold: false })
            (_isCurrentStart ? _startDialog : _endDialog).Insert(0, _currentDialog);
        _currentDialog = null;
        SetPause(_dialogOffsest);
        Game.FieldView?.Gui?.Show();
        Game.FieldView?.Gui?.ShowBubbles(true);
    }
}
