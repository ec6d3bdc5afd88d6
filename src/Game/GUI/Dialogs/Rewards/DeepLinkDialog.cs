namespace VazuZududuv;

// Not built yet.
/// <summary>The gift for a new player who came through a link.</summary>
public class DeepLinkDialog : WindowBehaviour
{
    public static void Open() { }
}
