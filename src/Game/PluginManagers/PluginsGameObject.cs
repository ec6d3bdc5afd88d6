namespace VazuZududuv;

/// <summary>The object under which outside services keep theirs.</summary>
public class PluginsGameObject : SingletonBehaviour<PluginsGameObject>;
