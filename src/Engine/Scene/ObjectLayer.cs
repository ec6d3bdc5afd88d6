namespace Engine;

/// <summary>The numbers for <see cref="SceneObject.Layer"/> that mean something to the stage.</summary>
public static class ObjectLayer
{
    public const int Default = 0;
    public const int IgnoreRaycast = 2;
    public const int Ui = 5;
    public const int Perspective = 8;

    public static int FromName(string name) => name switch
    {
        "UI" => Ui,
        "Perspective" => Perspective,
        _ => Default,
    };
}
