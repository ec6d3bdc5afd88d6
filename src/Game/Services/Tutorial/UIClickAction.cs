namespace VazuZududuv;

// Not built yet.
/// <summary>The tutorial's step that waits for a click on a named button. So far it is only that name.</summary>
public class UIClickAction
{
    [Field] string _buttonName = "";

    public string UIName { get => _buttonName; init => _buttonName = value; }
}
