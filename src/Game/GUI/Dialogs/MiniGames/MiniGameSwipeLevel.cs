namespace VazuZududuv;

/// <summary>A board of the swipe puzzle, as the dialog's template lists it.</summary>
public class MiniGameSwipeLevel : Behaviour, IGuiBehaviour
{
    /// <summary>Written as <see cref="SwipeBoard"/> reads it.</summary>
    [Field] public string Tiles = "";

    [Field, Key(KeyKind.Text)] public string Title = "";

    /// <summary>Who stands beside the board.</summary>
    [Field] public Sprite? Bust;
    [Field, Key(KeyKind.Text)] public string Host = "";
}
