namespace Engine;

/// <summary>A picture on the graphics card; without a window only its size exists. Row 0 is the lowest.</summary>
public class Texture : Living
{
    public Texture(int width, int height)
    {
        Width = width;
        Height = height;
    }

    public string Name { get; init; } = "";
    public int Width { get; protected set; }
    public int Height { get; protected set; }
}
