namespace VazuZududuv;

/// <summary>A picture that changes with the story: it is that of the last moment that has come, and none before the first.</summary>
public sealed class StoryPicture : Behaviour
{
    [Field] StoryMoment[] _moments = [];
    StoryMoment? _shown;

    protected override void OnFrame()
    {
        var moment = Array.FindLast(_moments, static moment => moment.HasCome);
        if (moment == _shown)
            return;
        _shown = moment;
        Object.Get<SpriteRenderer>()!.Sprite = moment == null ? null : Sprites.Find(moment.Picture);
    }
}
