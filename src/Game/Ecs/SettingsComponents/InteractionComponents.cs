namespace VazuZududuv;

public enum InteractionType { Empty, CleaningStatue, UseBomb }

public struct InteractionObject : IFieldObjectSettings
{
    [Field] public InteractionType InteractionType;
}

public struct ActionObject : IComponent;

/// <summary>What the object turns into after its last upgrade.</summary>
public struct ActionObjectReplace : IFieldObjectSettings
{
    [Field] public Settings Object;

    [Field] public SoundSettings Sound;
}

/// <summary>The object goes after its last upgrade.</summary>
public struct ActionObjectDestroy : IFieldObjectSettings
{
    [Field] public SoundSettings Sound;
}

/// <summary>Stands for something else on the field and does nothing by itself.</summary>
public struct NotInteract : IFieldObjectSettings;

public struct NotInteractChangeStage : IFieldObjectSettings;
public struct ComingSoon : IFieldObjectSettings;
