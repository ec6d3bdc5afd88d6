namespace VazuZududuv;

/// <summary>One kind of piece at dominoes, and the colour of the chain through it.</summary>
public class ItemTemplate : Behaviour
{
    [Field] public Color Color;
    [Field] public Match3Piece Template = null!;
}
