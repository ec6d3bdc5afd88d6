namespace VazuZududuv;

/// <summary>Asks which of several saved games goes on. The login waits for the answer, so it can't be closed without one.</summary>
public sealed class SelectUserDialog : WindowBehaviour
{
    [Field] SceneObject content = null!;
    [Field] SelectUserDialogItem itemTemplate = null!;

    public void Open(IReadOnlyList<Server.UserInfo> users)
    {
        content.Fill(itemTemplate, users, (item, user) => item.Init(this, user));
        Enqueue(WindowPriority.OnTopUltimate);
        CloseOnEscape = false;
    }
}
