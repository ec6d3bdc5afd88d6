namespace VazuZududuv;

// Not built yet.
/// <summary>Takes what a recipe costs before it can be made.</summary>
public class UnlockResourceDialog : WindowBehaviour
{
    public static void Open(Entity buildingEntity, ResourceMeta resourceMeta) { }
}
