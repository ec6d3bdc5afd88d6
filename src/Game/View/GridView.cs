namespace VazuZududuv;

/// <summary>Lines of the grid that fade as a whole.</summary>
public sealed class GridView : Behaviour
{
    PrefabView view = null!;

    protected override void OnCreated() => view = Object.GetOrAdd<PrefabView>();

    public float Alpha
    {
        get => view.Alpha;
        set => view.Alpha = value;
    }
}
