namespace VazuZududuv;

// Not built yet.
/// <summary>Hands over what clan members sent in answer to the player's requests.</summary>
public class ClanResponceDialog : SingletonWindowBehaviour
{
    public void Open(IReadOnlyList<object> responses) { }
}
