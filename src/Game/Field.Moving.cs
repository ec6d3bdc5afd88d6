using Flow;

namespace VazuZududuv;

public partial class Field
{
    /// <summary>Lifts an object off the field.</summary>
    public void BeginMove(Entity entity) { }

    /// <summary>Drops the lifted object where it stood.</summary>
    public void PlaceOnMap() { }

    /// <summary>Places the lifted object where it hangs. False when it doesn't fit there.</summary>
    public bool EndMove() => false;

    /// <summary>Puts the lifted object back where it came from.</summary>
    public void CancelMove() { }

    public void PutInStorage() { }

    /// <summary>Destroys an object with all that belongs to it, unless it is worth more than its first level.</summary>
    public bool Destroy(Entity entity) => false;

    public bool CanDestroy(Entity entity) => !entity.Match(out Level level) || level.Value <= 1;

    /// <summary>The player can do something with the object.</summary>
    public bool IsInteract(Entity entity) => !entity.Has<NotInteract>() || entity.Has<ChangeStageToRemove>();
}
