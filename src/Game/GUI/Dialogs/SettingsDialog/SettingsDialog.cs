/*
 * The main settings window. OnCreated attaches the handlers once; Open then loads the stored
 * values into the controls, queues the window and refreshes the account and notification states.
 * Handlers write to Game.Options, and most also apply the change at once to sound, window or data
 * collection. OnFrameEnd keeps following the states that other dialogs can change while this one
 * is open. The account buttons and their Refresh are in the other part of the class.
 */
namespace VazuZududuv;

/// <summary>The player's choices: every control shows what is stored and stores what it is changed to.</summary>
public sealed partial class SettingsDialog : WindowBehaviour
{
    [Field] OnOffButton musicSwitch = null!;
    [Field] OnOffButton soundSwitch = null!;
    [Field] OnOffButton notificationsSwitch = null!;
    [Field] OnOffButton cursorSwitch = null!;
    [Field] Switch confirmHardSwitch = null!;
    [Field] Switch windowedModeSwitch = null!;

    /// <summary>The template hides its row.</summary>
    [Field] Switch collectDataSwitch = null!;
    [Field] Button changeLanguageButton = null!;
    [Field] Button _aboutGameButton = null!;
    [Field] AboutGameWindow _aboutGameWindow = null!;
    [Field] TextInput _nameInput = null!;
    [Field] Button closeButton = null!;
    [Field] Button _exitButton = null!;
    [Field] Label supportID = null!;
    [Field] Label version = null!;

    protected override void OnCreated()
    {
        // The options hold a volume but the button knows only on and off: above 0.5 is on, and
        // exactly 0.5 is off.
        musicSwitch.Initialize(Game.Options.MusicVolume > 0.5f, SetMusic);
        soundSwitch.Initialize(Game.Options.SoundVolume > 0.5f, SetSound);
        // The value true is only a start; Open sets the real state through RefreshNotifications.
        // The click ignores the new value, because the choice is made in another dialog.
        notificationsSwitch.Initialize(true, _ => ChooseNotifications());
        cursorSwitch.Initialize(InGameCursor.IsActive, InGameCursor.SetCursor);
        confirmHardSwitch.onValueChanged += static isOn => Game.Options.ConfirmHard = isOn;
        windowedModeSwitch.onValueChanged += SetWindowedMode;
        collectDataSwitch.onValueChanged += SetCollectData;
        changeLanguageButton.Init(ChooseLanguage, addDefaultSound: true);
        _aboutGameButton.Init(() => Pool.GetInstance(_aboutGameWindow, Game.Gui!.dialogsContainer).Open(), addDefaultSound: true);
        _nameInput.Filter = Utils.ValidateInput;
        _nameInput.EditEnded += _ => OnNameSubmit(_nameInput);
        BindAccountButtons();
        closeButton.Init(Close, addDefaultSound: true);
        _exitButton.Init(OnExitButtonClick, addDefaultSound: true);
    }

    public void Open()
    {
        // Set silently, or opening the window would run the handlers and, for the windowed mode,
        // schedule a change of the screen.
        confirmHardSwitch.SetIsOn(Game.Options.ConfirmHard, callOnValueChanged: false);
        // Read from the window itself, not from Options.WindowedMode, so it shows the mode in
        // force.
        windowedModeSwitch.SetIsOn(!Engine.Window.IsFullScreen, callOnValueChanged: false);
        collectDataSwitch.SetIsOn(Game.Options.CCPA, callOnValueChanged: false);
        ShowNumbers();
        Enqueue(WindowPriority.Low);
        InitializeName();
        // BindAccountButtons left the button active only if DeviceAccount.Create exists, so the
        // call can't meet null. Later openings keep the first manager.
        if (appleButton.Object.Active)
            appleManager ??= DeviceAccount.Create!();
        Refresh();
        RefreshNotifications();
    }

    void ShowNumbers()
    {
        version.Text = $"{Strings.Get("gui/settings_window_version")} {Game.Build.GetVersionString()}";
        // An absent or empty ID shows the row of zeros, without a caption or group.
        supportID.Text = Game.Auth?.ServerSupportID is { Length: > 0 } id
            ? $"{Strings.Get("gui/settings_window_support_id")} {id} ({Game.GetAbGroup()})"
            : "0000-0000-0000";
    }

    public void InitializeName()
    {
        // Without a stored name the field keeps its text.
        if (Game.HomeWorld.Singleton.Match(out PlayerName name))
            _nameInput.Text = name;
    }

    protected override void OnFrame() => appleManager?.Update();

    /// <summary>Both are changed in dialogs that lie over this one.</summary>
    protected override void OnFrameEnd()
    {
        RefreshNotifications();
        if (_isShownSignedIn != IsSignedIn)
            Refresh();
    }

    /// <summary>
    /// Needs both the system's permission and at least one kind of reminder turned on.
    /// </summary>
    void RefreshNotifications() => notificationsSwitch.SetState(Notifications.IsSystemEnabled && Notifications.GetNotificationsEnabledCount() > 0);

    void ChooseNotifications()
    {
        if (Notifications.IsSystemEnabled)
            SingletonWindowBehaviour.GetInstance<NotificationsDialog>().Open();
        else
            Notifications.OpenSettings();
        // Puts the button back to the real state at once, as the click itself changed no setting.
        RefreshNotifications();
    }

    /// <summary>Takes the name that was typed, with its blanks tidied. In place of an empty one the field gets the old name back.</summary>
    public static void OnNameSubmit(TextInput field)
    {
        if (!Game.HomeWorld.Singleton.Match(out PlayerName stored))
            return;
        // A null separator array splits on white space, and empty pieces are dropped, so "  Ann
        // Lee " becomes "Ann Lee" and a name of blanks alone becomes "".
        var name = string.Join(' ', field.Text.Split(default(char[]), StringSplitOptions.RemoveEmptyEntries));
        if (field.WasCancelled || name == "")
            field.Text = stored;
        else
            ApplyName(field.Text = name);
    }

    public static void ApplyName(string name)
    {
        // The name is set first, since the save, the avatar and the upload that follow should all
        // see the new one.
        Game.HomeWorld.Singleton.Set(new PlayerName(name));
        Game.Save();
        Game.FieldView?.Gui?.RefreshAvatar();
        Game.UploadUserInfo();
    }

    static void SetMusic(bool isOn)
    {
        // Only 1 or 0 is stored, so switching off and on again gives full volume, not an earlier
        // level in between.
        Game.Options.MusicVolume = isOn ? 1 : 0;
        Sound.SetMusicVolume(Game.Options.MusicVolume);
    }

    static void SetSound(bool isOn)
    {
        Game.Options.SoundVolume = isOn ? 1 : 0;
        Sound.SetSoundVolume(Game.Options.SoundVolume);
    }

    /// <summary>The knob arrives before the window changes.</summary>
    static void SetWindowedMode(bool isWindowed)
    {
        Game.Options.WindowedMode = isWindowed;
        // The option is stored at once; only the change of the window waits for the animation.
        Game.CallAfterSeconds(Flow.Animation.DefaultDuration, () => Game.SetFullScreen(!isWindowed));
    }

    static void SetCollectData(bool isOn)
    {
        Game.Options.CCPA = isOn;
        Game.UpdateCCPA();
    }

    void ChooseLanguage() => SingletonWindowBehaviour.GetInstance<LanguageDialog>().Open(language =>
    {
        Texts.Language = language;
        // These two labels are given finished text and not a key, so they have to be put together
        // again in the new language.
        ShowNumbers();
    });

    static void OnExitButtonClick() => Engine.Window.Quit();
}
