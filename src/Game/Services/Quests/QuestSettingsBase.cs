namespace VazuZududuv.Internal;

/// <summary>What the definitions of all kinds of quests share: they can make the list of their stages.</summary>
public abstract class QuestSettings : SettingsObject, IQuestSettings
{
    public virtual bool IsActionsVisible => true;

    /// <summary>The list is new each time, but the goals in it are the definition's own: only one runtime may be stepped.</summary>
    public QuestRuntime CreateRuntime()
    {
        var actions = new List<IQuestRuntime>();
        OnBeforeCreateRuntime(actions);
        OnAfterCreateRuntime(actions);
        return new QuestRuntime(this, actions);
    }

    protected virtual void OnBeforeCreateRuntime(List<IQuestRuntime> actions) { }

    protected virtual void OnAfterCreateRuntime(List<IQuestRuntime> actions) { }

    /// <summary>A resource that is listed twice is added up; one that doesn't exist is named in the log and left out.</summary>
    internal static ItemsSet CreateReward(List<ResourceSet> items)
    {
        var reward = new ItemsSet();
        foreach (var item in items)
        {
            var name = ResourcesSettings.GetResourceName(item.Resource);
            if (reward.TryGetValue(name, out var listed))
                listed.SetCount(listed.Count + item.Count);
            else if (ResourcesSettings.CreateResourceMeta(name, item.Count) is var meta && meta.Guid != Guid.Empty)
                reward.Add(name, meta);
        }
        return reward;
    }
}
