namespace VazuZududuv;

/// <summary>What a group of tabs tells each of its headers.</summary>
public interface ITab
{
    void OnIsActiveChanged(bool isActive, bool withAnimation);
}
