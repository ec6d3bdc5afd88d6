/*
 * Lets an item report a click without knowing its dialog's type parameters.
 */
namespace VazuZududuv;

public interface IAvatarDialog
{
    void OnSelectItem(AvatarDialogItem? item);
}
