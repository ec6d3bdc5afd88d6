namespace VazuZududuv;

/// <summary>
/// The support team's gifts that this save holds; the server sends one again when it missed the answer. Every server counts its
/// gifts from 1, so a key is the player's support id there and the gift's number.
/// </summary>
public struct TakenGifts(List<string> keys) : IComponent, ISerializable
{
    public List<string> Keys = keys;

    public void Serialize(World.Serializer serializer) => serializer.Serialize(ref Keys);
}
