namespace VazuZududuv;

/// <summary>Lets the player choose a language; each is written in itself, three in a row.</summary>
public sealed class LanguageDialog : WindowBehaviour
{
    const int ButtonsInRow = 3;

    [Field] SceneObject contaierTransform = null!;
    [Field] SceneObject rowTemplate = null!;
    [Field] Button buttonTemplate = null!;

    Action<string>? OnLanguageSelected;

    protected override void OnCreated()
    {
        var row = rowTemplate;
        var count = 0;
        foreach (var language in Texts.Languages)
        {
            if (count++ % ButtonsInRow == 0)
                row = SceneObject.Copy(rowTemplate, contaierTransform);
            var button = SceneObject.Copy(buttonTemplate, row);
            button.Object.GetInChildren<Label>(includeInactive: true)!.Text = Texts.GetIn(language, "common/language") ?? language;
            button.Init(() => Choose(language), addDefaultSound: true);
        }
    }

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
