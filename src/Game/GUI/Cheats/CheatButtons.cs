namespace VazuZududuv;

/// <summary>The cheat buttons inside a dialog. They are there only when the <see cref="CheatPanel"/> has asked for them.</summary>
public sealed class CheatButtons : Behaviour
{
    protected override void OnCreated() => Object.Active = CheatPanel.ShowsDialogButtons;
}
