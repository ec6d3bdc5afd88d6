namespace VazuZududuv;

/// <summary>Asks once more before something is done to a clan or a member.</summary>
public class ClanMessageDialog : MessageDialog
{
    public static void Confirm(string textKey, string captionKey, Action onYes) =>
        SingletonWindowBehaviour.GetInstance<ClanMessageDialog>().OpenConfirm(textKey, onYes, null, WindowPriority.OnTop, TextAlignment.Left, captionKey);
}
