namespace VazuZududuv;

/// <summary>A language to choose, written in itself. The one that is spoken has a tick.</summary>
public sealed class LanguageSlot : Behaviour
{
    [Field] StateLook _look = null!;
    [Field] Label _name = null!;

    Action? _onClick;

    protected override void OnCreated() => _look.Object.Get<Button>()!.Init(() => _onClick!(), addDefaultSound: true);

    public void Show(string language, Action onClick)
    {
        _onClick = onClick;
        _name.Text = Texts.GetIn(language, "common/language") ?? language;
        _look.State = language == Texts.Language ? LookState.Done : LookState.Open;
    }
}
