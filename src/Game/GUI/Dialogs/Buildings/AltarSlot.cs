namespace VazuZududuv;

/// <summary>A place on the altar. A tap takes back what lies on it.</summary>
public sealed class AltarSlot : Behaviour, IGuiBehaviour
{
    [Field] SceneObject _empty = null!;
    [Field] EntityImage _image = null!;
    [Field] Button _cancelButton = null!;

    Entity _entity;
    AltarSession _altarSession;

    /// <summary>What lies on it, if anything.</summary>
    public ResourceMeta? Resource { get; private set; }

    /// <summary>Something has lain on it since the dialog opened.</summary>
    public bool IsFill => !_entity.IsNull;

    protected override void OnCreated() => _cancelButton.Init(RemoveSession, addDefaultSound: true);

    public void Initialize(Entity altar, AltarSession offering)
    {
        (_entity, _altarSession) = (altar, offering);
        if (Resource == offering.RequiredResource)
            return;
        if (Resource == null)
            Motion.Pop([_cancelButton]);
        Resource = offering.RequiredResource;
        (_cancelButton.Object.Active, _empty.Active) = (true, false);
        _image.Init(Resource.Guid);
    }

    public void ShowEmpty() => (Resource, _cancelButton.Object.Active, _empty.Active) = (null, false, true);

    public void RemoveSession() => _entity.Remove(_altarSession);
}
