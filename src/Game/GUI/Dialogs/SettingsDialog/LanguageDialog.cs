/*
 * Fills its list of languages once, when created, while the callback is replaced on each Open; a
 * button reports back through Choose, which runs that callback before closing.
 */
namespace VazuZududuv;

/// <summary>Lets the player choose a language.</summary>
public sealed class LanguageDialog : WindowBehaviour
{
    [Field] SceneObject contaierTransform = null!;
    [Field] LanguageDialogButton buttonTemplate = null!;

    Action<string>? OnLanguageSelected;

    protected override void OnCreated() =>
        contaierTransform.Fill(buttonTemplate, Texts.Languages, (button, language) => button.Init(this, language));

    public void Open(Action<string> onLanguageSelected)
    {
        OnLanguageSelected = onLanguageSelected;
        Enqueue(WindowPriority.OnTop);
    }

    public void Choose(string language)
    {
        OnLanguageSelected?.Invoke(language);
        Close();
    }
}
