namespace VazuZududuv;

// What a component implements decides which kinds of settings objects may list it.

public interface IFieldObjectSettings : IComponent;
public interface IResourceSettings : IComponent;
public interface IIslandSettings : IComponent;
public interface IAvatarSettings : IComponent;
public interface ICharacterSettings : IComponent;
public interface IFriendSettings : IComponent;
public interface ILibraryItemSettings : IComponent;
public interface IPuzzleSettings : IComponent;
