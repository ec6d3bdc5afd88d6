/*
 * Plain data that tells what kind of hero, character or creature an entity is, with no behaviour
 * of its own.
 */
namespace VazuZududuv;

public enum HeroType { Jack, Sophie }

public struct Hero(HeroType heroType) : IComponent
{
    public HeroType HeroType = heroType;
}

public struct Character : IComponent;

public enum ConcreteType { Cyclope, Ghost, Chicken, Cow, Sheep, Pig, Minotaur }

/// <summary>Which sound answers a tap.</summary>
public struct ObjectType : IFieldObjectSettings
{
    [Field] public ConcreteType Type;
}
