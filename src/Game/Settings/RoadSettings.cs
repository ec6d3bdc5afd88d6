namespace VazuZududuv;

/// <summary>The pieces that a road is drawn with, by where it goes on. Only the cross is indispensable.</summary>
public class RoadSettings : DataAsset
{
    public class SpriteInfo : IFieldGroup
    {
        [Field] public Sprite? Sprite;
        [Field] public bool FlipX;
        [Field] public bool FlipY;
    }

    [Field] public SpriteInfo? Cross;
    [Field] public SpriteInfo? CrossDown;
    [Field] public SpriteInfo? CrossLeft;
    [Field] public SpriteInfo? CrossRight;
    [Field] public SpriteInfo? CrossUp;
    [Field] public SpriteInfo? EndDown;
    [Field] public SpriteInfo? EndLeft;
    [Field] public SpriteInfo? EndRight;
    [Field] public SpriteInfo? EndUp;
    [Field] public SpriteInfo? LineLeft;
    [Field] public SpriteInfo? LineUp;
    [Field] public SpriteInfo? TurnLeftDown;
    [Field] public SpriteInfo? TurnLeftUp;
    [Field] public SpriteInfo? TurnRightDown;
    [Field] public SpriteInfo? TurnRightUp;
}
