namespace VazuZududuv.Goals;

/// <summary>Asks for a number of exchanges in the storage, however large.</summary>
public class ExchangeResource(int count) : Goal<ResourceExchanged>(count)
{
    [Field] bool _anyResource = true;
    [Field] Guid _resource;

    public ExchangeResource() : this(1) { }

    protected override int CheckEvent(Entity eventEntity, ResourceExchanged e) => _anyResource || e.Resource == _resource ? 1 : 0;

    public override void SetIcon(EntityImage icon) => icon.Init(Icons.ExchangeIcon);

    public override void ShowHints() => ShowButtonHint(Game.FieldView!.Gui!.Storage);
}
