/*
 * Adds the counts of CollectEvent for the kinds in the group into one total, so with 5 needed, 2
 * of one kind and 3 of another are enough.
 */
namespace VazuZududuv.Goals;

/// <summary>Asks for an amount to be gained of several resources together.</summary>
public class CollectGroupResource : Goal<CollectEvent>
{
    [Field] ResourceGroupObjects _resourceGroup = new();

    public override GoalType Type => GoalType.CollectResource;

    IEnumerable<Guid> Kinds => _resourceGroup.SettingsObjects.Select(static settings => settings.Guid);

    protected override int CheckEvent(Entity eventEntity, CollectEvent e) => Kinds.Contains(e.Settings) ? e.Count : 0;

    /// <summary>
    /// For an empty group FirstOrDefault yields Guid.Empty.
    /// </summary>
    public override void SetIcon(EntityImage icon) => icon.Init(Kinds.FirstOrDefault());

    public override void ShowHints() => Game.Gui!.Hints.Add(new Hints.Resource([.. Kinds], true));
}
