namespace VazuZududuv;

/// <summary>What the player has asked for, and how much of it has come.</summary>
public class ClanResponseDialogResource : Behaviour, IGuiBehaviour
{
    [Field] EntityImage image = null!;
    [Field] Label countText = null!;

    public void Init(Guid resource, int received, int count)
    {
        image.Init(resource);
        countText.Text = $"{received}/{count}";
    }
}
