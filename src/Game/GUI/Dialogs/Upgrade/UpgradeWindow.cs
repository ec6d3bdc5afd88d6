namespace VazuZududuv;

// Not built yet.
/// <summary>Takes what the next stage or level of an object needs, piece by piece, and then begins the work.</summary>
public partial class UpgradeWindow : SwitchDialog
{
    /// <summary>The window as the panel of a selected building.</summary>
    [Lasting] public static readonly FieldGuiClass FieldGui = new();

    public sealed class FieldGuiClass : IFieldGui
    {
        public void Show(Entity entity) => Open(entity);

        public void Hide() { }
    }

    /// <param name="isStorage">The arrows lead to the storages at home.</param>
    public static void Open(Entity entity, bool isStorage = false) => entity.Remove<Select>();
}
