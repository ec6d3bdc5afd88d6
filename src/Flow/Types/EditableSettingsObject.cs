namespace Flow.Internal;

/// <summary>The base of the settings objects that say which components a designer may give them.</summary>
public class EditableSettingsObject : SettingsObject;
