using System.Diagnostics.CodeAnalysis;

namespace VazuZududuv;

public partial class WindowBehaviour
{
    /// <summary>Opens windows at once or one after another, hides the field's buttons behind them and blurs the field.</summary>
    public class Manager
    {
        /// <summary>Seconds in which a second press of Escape leaves the game.</summary>
        const double BackPressDelay = 2;
        const string LeaveQuestion = "gui/onbackpress_toast_message";
        const float PauseBetweenWindows = 0.5f;

        readonly List<IWindowBehaviour> _openedWindows = [];
        readonly List<IWindowBehaviour> _queue = [];
        readonly CompositeDisposable _disposable = new();
        double _lastBackClickTime = double.NegativeInfinity;

        /// <summary>If no window has followed the last one by then, none will.</summary>
        double _pauseEnd;
        int _showFieldGui;
        int _blurCounter;

        /// <summary>Opens the window, or lets it wait until nothing is in its way. One that waits opens with the lowest priority.</summary>
        public void OpenQueued(IWindowBehaviour window, WindowPriority priority)
        {
            if (window.IsOpen)
                return;
            if (!MustWait(window, priority))
                window.OpenFromQueue(this, priority);
            else if (!_queue.Contains(window))
                _queue.Insert(priority == WindowPriority.Low ? _queue.Count : 0, window);
        }

        bool MustWait(IWindowBehaviour window, WindowPriority priority)
        {
            foreach (var open in _openedWindows)
                if (open.Priority == WindowPriority.OnTopUltimate || open.Priority == WindowPriority.Quest && priority != WindowPriority.OnTopUltimate)
                    return true;
            return _openedWindows.Count > 0
                && (priority == WindowPriority.Low || priority == WindowPriority.Tutorial && _openedWindows[0].Priority == WindowPriority.OnTop);
        }

        internal void OnOpenWindow(IWindowBehaviour window)
        {
            if (window.Priority != WindowPriority.Tutorial)
            {
                _showFieldGui--;
                Game.Gui?.Hints.Clear();
                Game.Gui?.HideQuestTooltips();
            }
            _openedWindows.Add(window);
            if (window.NeedBlur)
                _blurCounter++;
        }

        internal void OnCloseWindow(IWindowBehaviour window)
        {
            if (window.Priority != WindowPriority.Tutorial)
                _showFieldGui++;
            _openedWindows.Remove(window);
            if (window.NeedBlur)
                _blurCounter--;

            // What waited behind the overlay of a lesson is the answer to a tap.
            var pause = window.Priority == WindowPriority.Tutorial ? 0 : PauseBetweenWindows;
            _pauseEnd = Time.Now + 2 * pause;
            var next = Game.CallAfterSecondsOld(pause, ProcessQueue);
            Game.CurrentWorld?.WorldDisposable.Add(next);
            _disposable.Add(next);
        }

        void ProcessQueue()
        {
            if (HasOpen() || !HasAnyWindowInQueue())
                return;
            var next = _queue[0];
            _queue.RemoveAt(0);
            next.OpenFromQueue(this, WindowPriority.Low);
        }

        static bool IsGone(IWindowBehaviour window) => window is Living living && !living.Exists();

        public bool HasOpen()
        {
            _openedWindows.RemoveAll(IsGone);
            return _openedWindows.Count > 0;
        }

        /// <summary>A window is open, or the people of the story are talking.</summary>
        public bool HasAnyWindow() => HasOpen() || Game.Quests is { } quests && quests.QuestDialogQueue.HasQuestDialog();

        public bool HasOpenBeside(IWindowBehaviour window) => HasOpen() && _openedWindows.Count > (window.IsOpen ? 1 : 0);

        /// <summary>Something is open that wants an answer or has to be seen to its end.</summary>
        public bool HasUnfinished() => HasOpen() && _openedWindows.Exists(static window => window is { IsOpen: true, CloseOnEscape: false });

        /// <summary>Something is open that the player couldn't simply open again, or he is writing.</summary>
        public bool HasWorthKeeping() => HasOpen() && (TextInput.Focused != null || _openedWindows.Exists(static window => window is WindowBehaviour { IsWorthKeeping: true }));

        /// <summary>One that was destroyed while it waited doesn't count, and holds up nobody behind it.</summary>
        public bool HasAnyWindowInQueue()
        {
            _queue.RemoveAll(IsGone);
            return _queue.Count > 0;
        }

        public void CloseAll()
        {
            while (HasOpen())
                if (_openedWindows[0] is { IsOpen: true } window)
                    window.Close();
                else
                    _openedWindows.RemoveAt(0);
        }

        public void ClearQueue()
        {
            var dropped = _queue.ToArray();
            _queue.Clear();
            foreach (var window in dropped)
                if (window is WindowBehaviour dialog && dialog.Exists())
                    dialog.OnDroppedFromQueue();
        }

        /// <summary>The window no longer waits for its turn.</summary>
        public void Dequeue(IWindowBehaviour window) => _queue.Remove(window);

        /// <summary>A window of exactly this type is open.</summary>
        public bool HasWindow(Type type)
        {
            foreach (var window in _openedWindows)
                if (window.GetType() == type)
                    return true;
            return false;
        }

        public bool HasWindowOpenOrQueue(Type type) => HasWindow(type) || HasAnyWindowInQueue() && _queue.Exists(window => window.GetType() == type);

        /// <summary>The first open dialog of exactly this type.</summary>
        public bool TryGet(Type type, [NotNullWhen(true)] out WindowBehaviour? window)
        {
            _openedWindows.RemoveAll(IsGone);
            window = _openedWindows.Find(open => open.GetType() == type) as WindowBehaviour;
            return window != null;
        }

        public bool TryGet<T>([NotNullWhen(true)] out T? window) where T : class => TryFind(_openedWindows, out window);

        public bool TryGetQueued<T>([NotNullWhen(true)] out T? window) where T : class => TryFind(_queue, out window);

        static bool TryFind<T>(List<IWindowBehaviour> windows, [NotNullWhen(true)] out T? found) where T : class
        {
            windows.RemoveAll(IsGone);
            found = windows.Find(static window => window is T) as T;
            return found != null;
        }

        public void Update()
        {
            if (IsBetweenWindows)
            {
                // What the last window gave is flying to them.
                Game.FieldView?.Gui?.ShowCountersAhead(_showFieldGui);
            }
            else
            {
                ShowFieldGui();
                ShowBlur();
            }
            if (_lastBackClickTime > double.NegativeInfinity && (HasOpen() || Time.SinceStartup - _lastBackClickTime > BackPressDelay))
                StopAsking();
            if (Game.Gui is { IsRaycasts: true } && !Valdrix.IAP.PurchaseInProgress && !Game.AdvertisingManager.IsWatching && WasEscapePressed && !TryPutAway() && !IsBetweenWindows)
                TryClose();
        }

        /// <summary>Whoever is writing only takes back what he has written, and keeps the dialog with all the rest.</summary>
        public static bool WasEscapePressed => Input.WentDown(Key.Escape) && TextInput.Focused == null;

        /// <summary>The field stays as it is for the short pause, or it would flash up between the windows of a row.</summary>
        bool IsBetweenWindows => _openedWindows.Count == 0 && _queue.Count > 0 && Time.Now < _pauseEnd;

        /// <summary>A tooltip goes together with its window: left alone, it would hang over the field.</summary>
        bool TryPutAway() => Tooltip.TryHideCurrent() | (TryCloseTop() || TryTalkOn() || !HasAnyWindow() && Game.Gui!.HideQuestTooltips() | SelectSystem.TryPutAwayBubble());

        void ShowFieldGui()
        {
            if (Game.FieldView?.Gui is not { } gui)
                return;
            for (; _showFieldGui < 0; _showFieldGui++)
                gui.Hide(includeResource: false);
            for (; _showFieldGui > 0; _showFieldGui--)
                gui.Show();
        }

        void ShowBlur()
        {
            _blurCounter = Math.Max(_blurCounter, 0);
            if (Game.FieldView?.Gui?._blurPanel is not { } panel || panel.IsShown == _blurCounter > 0)
                return;
            if (_blurCounter > 0)
                panel.Show();
            else
                panel.Hide();
        }

        bool TryCloseTop() => TryCloseTop(_openedWindows);

        /// <param name="windows">The one in front comes last.</param>
        public static bool TryCloseTop(IReadOnlyList<IWindowBehaviour> windows)
        {
            for (var i = windows.Count - 1; i >= 0; i--)
                if (windows[i] is WindowBehaviour { IsOpen: true } dialog && dialog.AnswerEscape())
                    return true;
                else if (windows[i] is { IsOpen: true, CloseOnEscape: true } window)
                {
                    window.Close();
                    return true;
                }
            return false;
        }

        /// <summary>One line only: a press too many, after a row of windows, must not cost a piece of the story.</summary>
        bool TryTalkOn()
        {
            if (_openedWindows is not [.., QuestDialog])
                return false;
            Game.Gui!.Character.TapAway();
            return true;
        }

        /// <summary>The question goes as soon as a press would no longer answer it.</summary>
        void StopAsking()
        {
            _lastBackClickTime = double.NegativeInfinity;
            Game.Gui?.HidePopupMessage(Texts.Get(LeaveQuestion));
        }

        /// <summary>The first press asks, a second one soon after puts the game aside.</summary>
        void TryClose()
        {
            if (Time.SinceStartup - _lastBackClickTime > BackPressDelay)
                Game.Gui?.ShowPopupMessageWithKey(LeaveQuestion);
            else
                Engine.Window.Minimize();
            _lastBackClickTime = Time.SinceStartup;
        }

        public void OnDestroy() => _disposable.Clear();
    }
}
