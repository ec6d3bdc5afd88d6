using System.Numerics;

namespace VazuZududuv.Goals;

/// <summary>Asks for a number of feedings, of any animal or of one kind.</summary>
public class FeedAnimal(bool anyAnimal, Guid animal, int count) : Goal<AnimalFed>(count)
{
    [Field] bool _anyAnimal = anyAnimal;
    [Field] Guid _animal = animal;

    public FeedAnimal() : this(anyAnimal: true, Guid.Empty, 1) { }

    bool IsWanted(Guid kind) => _anyAnimal || kind == _animal;

    protected override int CheckEvent(Entity eventEntity, AnimalFed e) => IsWanted(e.Animal) ? 1 : 0;

    public override void SetIcon(EntityImage icon)
    {
        if (_anyAnimal)
            icon.Init(Icons.DailyQuestAnimalsIcon);
        else
            icon.Init(_animal);
    }

    public override void ShowHints()
    {
        if (IsAtHome)
            ShowCameraHint(FindAnimal(), Vector2.Zero, new Vector2(0, 1.5f));
        else
            ShowWayHome();
    }

    /// <summary>One that rests can't be fed, so it is shown only when none is hungry.</summary>
    SceneObject? FindAnimal() =>
        Game.CurrentWorld.Group<AnimalBalance>().Enumerate<Settings, AnimalView>().Where(found => IsWanted(found.Component1.Value))
            .OrderBy(static found => found.Entity.Has<Timer>()).Select(static found => found.Component2.Object).FirstOrDefault();
}
