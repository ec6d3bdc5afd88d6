using System.Numerics;

namespace VazuZududuv;

/// <summary>Tells that the library has new entries.</summary>
public class LibraryBubble : InvitingBubble<LibraryBubble>
{
    const float Height = 1.75f;

    public void Show(Entity entity)
    {
        FadeIn(entity);

        // The building's own offset holds the height of its roof already.
        SetPosition(entity.Has<FieldIconOffset>() ? default : new Vector3(0, Height, 0));
    }
}
