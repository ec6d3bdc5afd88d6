using Flow;

namespace VazuZududuv;

/// <summary>The play field of one island.</summary>
public partial class Field : ViewModule
{
    public World? World { get; private set; }

    public FieldGUI? Gui { get; private set; }

    public void InjectWorld(World? world) => World = world;

    public override void OnInitialized() => Gui = GameBehaviour.GetGuiModule<FieldGUI>();

    public void OnWorldLeave() { }

    public void UpdateReachable(bool fullUpdate, Position position = default, Size size = default) { }
}
