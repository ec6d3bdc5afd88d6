namespace VazuZududuv;

/// <summary>One step of a quest, a tutorial or a dialogue.</summary>
public interface IQuestRuntime
{
    bool CanStart();
    void Begin(Entity entity);
    void Update();
    void End();
    bool IsStarted { get; set; }
    bool IsCompleted { get; }

    /// <summary>Empty when the step isn't remembered.</summary>
    Guid Guid { get; }
}

/// <summary>What quest definitions are made of.</summary>
public interface IQuestSettings;

/// <summary>What may stand in a quest's requirements and dialogues.</summary>
public interface IQuestAction : IQuestRuntime;
