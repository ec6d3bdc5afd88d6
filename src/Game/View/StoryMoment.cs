namespace VazuZududuv;

/// <summary>The end of a quest at home, and what a <see cref="StoryPicture"/> shows from then on.</summary>
public sealed class StoryMoment : Behaviour
{
    [Field] string _quest = "";

    /// <summary>The picture would give away the quest's last lines, so it waits for them.</summary>
    [Field] bool _onceTold;

    /// <summary>A key, so that its atlas isn't loaded before the story needs it.</summary>
    [Field, Key(KeyKind.Sprite)] string _picture = "";

    Guid _guid;

    public string Picture => _picture;

    public bool HasCome => Quests.HasEndedHere(_guid, _onceTold);

    protected override void OnEnabled() => _guid = Game.Quests?.GuidOf(_quest) ?? Guid.Empty;
}
