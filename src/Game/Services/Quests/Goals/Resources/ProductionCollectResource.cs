namespace VazuZududuv.Goals;

/// <summary>Asks for an amount to be made: in a building, in the garden, by an animal or at the Long Table.</summary>
public class ProductionCollectResource(Guid resource, int count) : ResourceGoal<ProductionCollectEvent>(resource, count)
{
    public ProductionCollectResource() : this(Guid.Empty, 1) { }

    public override GoalType Type => GoalType.CollectResource;

    protected override int CheckEvent(Entity eventEntity, ProductionCollectEvent e) => e.Settings == _resource ? Marked(e.Count) : 0;

    public override void SetIcon(EntityImage icon)
    {
        if (_resource == Game.Settings.Resources.Energy)
            icon.Init(Icons.DailyQuestAltarIcon);
        else
            base.SetIcon(icon);
    }

    public override void ShowHints() => Game.Gui!.Hints.Add(new Hints.Resource(_resource, false, false));
}
