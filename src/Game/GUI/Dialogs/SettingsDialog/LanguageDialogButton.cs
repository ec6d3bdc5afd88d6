namespace VazuZududuv;

/// <summary>A language to choose, written in itself. The one that is spoken has a tick.</summary>
public sealed class LanguageDialogButton : Behaviour
{
    [Field] StateLook _look = null!;
    [Field] Label text = null!;

    LanguageDialog languageDialog = null!;
    string lang = "";

    protected override void OnCreated() => _look.Object.Get<Button>()!.Init(() => languageDialog.Choose(lang), addDefaultSound: true);

    public void Init(LanguageDialog dialog, string language)
    {
        (languageDialog, lang) = (dialog, language);
        text.Text = Texts.GetIn(language, "common/language") ?? language;
        _look.State = language == Texts.Language ? LookState.Done : LookState.Open;
    }
}
