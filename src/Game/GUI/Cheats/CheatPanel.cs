/*
 * Wires buttons to actions on the running game, grouped by subject, with much of the work done in
 * Cheats. There are two kinds of wiring: Bind keeps the panel open and follows the cheat with a
 * refresh and a save, while Leave hides the panel first and adds neither. Refresh reads the
 * switches back from the game instead of keeping copies, so the labels stay right when something
 * else changes them. The numbers for the purse come from text inputs, which are read at the click.
 */
using System.Globalization;

namespace VazuZududuv;

/// <summary>The developer's switchboard. Only a development build shows the button that leads here.</summary>
public partial class CheatPanel : PanelBehaviour
{
    [Field] CheatQuestPanel _questPanel = null!;
    [Field] CheatAdvertisingPanel _cheatAdvertisingPanel = null!;
    [Field] OfferCheatPanel _cheatOfferPanel = null!;
    [Field] CheatIslandsPanel _cheatIslandsPanel = null!;

    [Field] TextInput hardCount = null!, manaCount = null!, expCount = null!, _levelInputField = null!, _setBombsInputField = null!;
    [Field] Button hardButton = null!, manaButton = null!, addExpButton = null!, _setLevelButton = null!, _setBombsButton = null!;
    [Field] Button _resetEnergyButton = null!, _resetHardCurrencyButton = null!, _removeStorageResource = null!, _addStorageResource = null!, _levelUpButton = null!;

    /// <summary>A new level comes with its celebration and its rewards.</summary>
    [Field] Toggle _levelUpToggle = null!;

    [Field] SceneObject skipTutorialGroup = null!, skipAllTutorialGroup = null!, gridGroup = null!;
    [Field] Button _questsButton = null!, _advertising = null!, _offerButton = null!, _islandButton = null!, _comeBackWindow = null!, _calendar = null!, _resetDailyQuests = null!;
    [Field] Button _megaCheat = null!, _obstacleKiller = null!, _skipAllDialogsButton = null!, _showButtons = null!, _abSwitch = null!;
    [Field] Label _obstacleKillerText = null!, _skipAllDialogsText = null!, _abText = null!;
    [Field] Button _rewindTime = null!, _resetTime = null!, _completeBaseProduction = null!, timeSpeed1xButton = null!, timeSpeed5xButton = null!, timeSpeed10xButton = null!;
    [Field] Button grid = null!, _showOccupancyGridButton = null!, _showCollidersButton = null!, _debugButton = null!, _removeFog = null!, _fogTest1 = null!, _fogTest2 = null!;
    [Field] Button reset = null!, reload = null!, hideButton = null!, _serverErrorToken = null!, _forceCrash = null!, _sendNotification = null!;

    /// <summary>Dialogs that open now show their own cheat buttons.</summary>
    public static bool ShowsDialogButtons { get; set; }

    static ResourcesSettings Known => Game.Settings.Resources;

    protected override void OnCreated()
    {
        BindPurse();
        BindStory();
        BindTime();
        BindField();
        BindProgram();
    }

    /// <summary>
    /// The game goes on while the panel is hidden, so its labels are read anew each time it
    /// appears.
    /// </summary>
    protected override void OnEnabled() => Refresh();

    void BindPurse()
    {
        Bind(hardButton, hardCount, 100, static count => Cheats.Give(Known.Hard, count));
        Bind(manaButton, manaCount, 100, static count => Cheats.Give(Known.Energy, count));
        Bind(addExpButton, expCount, 100, static count => Cheats.Give(Known.Experience, count));
        Bind(_setBombsButton, _setBombsInputField, 5, static count => Cheats.SetAmount(Known.Bombs, count));
        // The toggle is read at the click, not when the button is bound.
        Bind(_setLevelButton, _levelInputField, 20, level => Cheats.SetLevel(level, _levelUpToggle.IsOn));
        // SetLevel clamps to the highest level and returns when nothing changes, so at the top
        // this click has no effect on the level.
        Bind(_levelUpButton, () => Cheats.SetLevel(Game.PlayerProfile.GetPlayerLevel() + 1, _levelUpToggle.IsOn));
        Bind(_resetEnergyButton, static () => Cheats.SetAmount(Known.Energy, 0));
        Bind(_resetHardCurrencyButton, static () => Cheats.SetAmount(Known.Hard, 0));
        // Works on each good that occupies storage: 7 held becomes 17. The next button ignores
        // what is held and sets 0.
        Bind(_addStorageResource, static () => Cheats.ChangeGoods(static held => held + 10));
        Bind(_removeStorageResource, static () => Cheats.ChangeGoods(static _ => 0));
    }

    void BindStory()
    {
        // The window is made at the click, after Leave has hidden this panel.
        Leave(_questsButton, () => Make(_questPanel).Show());
        Leave(_advertising, () => Make(_cheatAdvertisingPanel).Show());
        Leave(_offerButton, () => Make(_cheatOfferPanel).Show());
        Leave(_islandButton, () => Make(_cheatIslandsPanel).Show());
        Leave(_comeBackWindow, static () => SingletonWindowBehaviour.GetInstance<ComeBackDialog>().Open());
        Leave(_calendar, static () =>
        {
            Game.CalendarSystem.ActivateGift(cheat: true);
            Game.CalendarSystem.ActivateGift(cheat: false);
        });
        Bind(_resetDailyQuests, static () => Game.DailyQuests.GenerateNewSet());
        // The search includes inactive objects, as Refresh may hide the group. Refresh also hides
        // both groups while there is no tutorial, which is what the null-forgiving access here
        // leans on.
        Bind(skipTutorialGroup.GetInChildren<Button>(includeInactive: true)!, static () => Game.Tutorial!.Skip());
        Bind(skipAllTutorialGroup.GetInChildren<Button>(includeInactive: true)!, static () => Game.Tutorial!.SkipAll());
        // Xor with true flips the flag, and the Refresh that Bind adds then shows the new state on
        // the label.
        Bind(_megaCheat, static () => Game.IsMegaCheat ^= true);
        Bind(_obstacleKiller, static () => Game.UltimateObstacleRemoverCheat ^= true);
        Bind(_skipAllDialogsButton, static () => Game.SkipDialogsCheat ^= true);
        Bind(_showButtons, static () => ShowsDialogButtons ^= true);
    }

    void BindTime()
    {
        // Each click moves the game clock an hour forward from where it stands, so three clicks
        // add up to three hours. The next button brings it back to the server's time.
        Bind(_rewindTime, static () => Cheats.SetGameTime(Game.GetInGameTime().AddHours(1)));
        Bind(_resetTime, static () => Cheats.SetGameTime(Game.GetServerTime()));
        Bind(_completeBaseProduction, World.CompleteProductionTimers);
        // The speed belongs to the whole game and stays after the panel closes. Refresh disables
        // the button whose speed is already set.
        Bind(timeSpeed1xButton, static () => Time.Scale = 1);
        Bind(timeSpeed5xButton, static () => Time.Scale = 5);
        Bind(timeSpeed10xButton, static () => Time.Scale = 10);
    }

    void BindProgram()
    {
        // Everything here is wired with Leave, so no save or refresh follows a reset, a reload or
        // a change of group from this panel.
        Leave(reset, static () => Game.Reset(null, keepAside: true));
        Leave(reload, static () => Game.Reload(superForce: true));
        Leave(_abSwitch, Cheats.SwitchAbGroup);
        Leave(hideButton, static () => Game.Gui!.IsCheatsVisible = false);
        Leave(_serverErrorToken, static () => Game.Server.SpoilToken());
        Leave(_forceCrash, static () => throw new InvalidOperationException("The cheat panel was asked for a crash."));
        Leave(_sendNotification, static () =>
        {
            Notifications.SetTestMode();
            Game.Gui!.ShowPopupMessage("Leave the window: the reminders come a minute apart.");
        });
    }

    /// <summary>
    /// Combined delegates run in the order they are added: the cheat, then Refresh to show its
    /// result, then the save that keeps it. If the cheat throws, the other two don't run.
    /// </summary>
    void Bind(Button button, Action cheat) => button.Init(cheat + Refresh + (static () => Game.Save()), addDefaultSound: true);

    /// <summary>
    /// Wires a cheat that takes a number. The proposal is written into the input only once, at
    /// binding, so a number typed later stays there for the next click.
    /// </summary>
    void Bind(Button button, TextInput input, int proposal, Action<int> cheat)
    {
        input.Text = proposal.ToString(CultureInfo.InvariantCulture);
        Bind(button, () =>
        {
            // NumberStyles.None allows digits alone: "250" passes, while "-5", "1 000", an empty
            // text or a number too large for an int is refused and the cheat is skipped. The outer
            // Bind still refreshes and saves after a refusal.
            if (int.TryParse(input.Text, NumberStyles.None, CultureInfo.InvariantCulture, out var number))
                cheat(number);
            else
                Motion.Refuse(input.Object);
        });
    }

    /// <summary>For what the panel would be in the way of.</summary>
    void Leave(Button button, Action cheat) => button.Init(Hide + cheat, addDefaultSound: true);

    /// <summary>
    /// Only gets the window and places it among the dialogs; the callers follow with Show.
    /// </summary>
    static T Make<T>(T template) where T : WindowBehaviour => Pool.GetInstance(template, Game.Gui!.DialogsContainer);

    void Refresh()
    {
        // The skip buttons appear while a lesson is running or the default tutorial is unfinished,
        // and not at all without a tutorial.
        skipTutorialGroup.Active = skipAllTutorialGroup.Active = Game.Tutorial is { } lessons && (lessons.IsTutorialActive() || !lessons.IsDefaultTutorialFinished());
        ShowSwitch(LabelOf(_megaCheat), "No limits", Game.IsMegaCheat);
        ShowSwitch(_obstacleKillerText, "Quick clearing", Game.UltimateObstacleRemoverCheat);
        ShowSwitch(_skipAllDialogsText, "Skip dialogues", Game.SkipDialogsCheat);
        ShowSwitch(LabelOf(_showButtons), "Dialog cheats", ShowsDialogButtons);
        _abText.Text = $"Group: {Game.GetAbGroup()}";
        (timeSpeed1xButton.Interactable, timeSpeed5xButton.Interactable, timeSpeed10xButton.Interactable) = (Time.Scale != 1, Time.Scale != 5, Time.Scale != 10);
        RefreshField();
    }

    /// <summary>
    /// Inactive children count too, since a button may sit in a hidden group. The button has to
    /// have a Label somewhere below it.
    /// </summary>
    static Label LabelOf(Button button) => button.Object.GetInChildren<Label>(includeInactive: true)!;

    static void ShowSwitch(Label label, string name, bool isOn) => label.Text = $"{name}: {(isOn ? "ON" : "off")}";

    /// <summary>
    /// The flag is static and outlives the panel, so it has to be cleared explicitly. CheatButtons
    /// reads it once, on creation, so dialogs that already exist don't change.
    /// </summary>
    public static void Forget() => ShowsDialogButtons = false;
}
