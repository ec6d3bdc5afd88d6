/*
 * Shows one resource with its amount and, when clicked, hands both back to the dialog's
 * SelectResource, which then calls ShowChoice on the rows in the list.
 */
namespace VazuZududuv;

/// <summary>A resource that the clan can be asked for.</summary>
public class ClanRequestDialogItem : Behaviour, IGuiBehaviour
{
    [Field] EntityImage image = null!;
    [Field] Label count = null!;
    [Field] StateLook _dish = null!;

    ClanRequestDialog dialog = null!;
    Guid resource;
    int resourceCount;

    protected override void OnCreated() => Object.Get<Button>()!.Init(OnClick, addDefaultSound: true);

    public void Init(ClanRequestDialog dialog, Guid resource, int count)
    {
        (this.dialog, this.resource, resourceCount) = (dialog, resource, count);
        image.Init(resource);
        this.count.Text = Strings.Number(count);
    }

    /// <summary>
    /// Each row compares the chosen resource with its own, so the same call marks the new choice
    /// and clears the old one.
    /// </summary>
    public void ShowChoice(Guid chosen) => _dish.State = chosen == resource ? LookState.Chosen : LookState.Open;

    void OnClick() => dialog.SelectResource(resource, resourceCount);
}
