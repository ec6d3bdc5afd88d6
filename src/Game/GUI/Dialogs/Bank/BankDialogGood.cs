namespace VazuZududuv;

/// <summary>Tells what one thing in a pack is, and what it is good for.</summary>
public class BankDialogGood : Behaviour, IGuiBehaviour
{
    [Field] EntityImage _picture = null!;
    [Field] Label _name = null!;
    [Field] Label _description = null!;

    public void Init(Guid resource)
    {
        _picture.Init(resource);
        (_name.Text, _description.Text) = (Strings.Name(resource), Strings.Description(resource));
    }
}
