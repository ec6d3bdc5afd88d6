namespace VazuZududuv;

/// <summary>Lets the player choose a language.</summary>
public sealed class LanguageDialog : WindowBehaviour
{
    [Field] SceneObject contaierTransform = null!;
    [Field] LanguageSlot buttonTemplate = null!;

    Action<string>? OnLanguageSelected;

    protected override void OnCreated() =>
        contaierTransform.Fill(buttonTemplate, Texts.Languages, (slot, language) => slot.Show(language, () => Choose(language)));

    public void Open(Action<string> onLanguageSelected)
    {
        OnLanguageSelected = onLanguageSelected;
        Enqueue(WindowPriority.OnTop);
    }

    void Choose(string language)
    {
        OnLanguageSelected?.Invoke(language);
        Close();
    }
}
