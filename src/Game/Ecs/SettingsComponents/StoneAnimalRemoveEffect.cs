namespace VazuZududuv;

/// <summary>The view's first child is a figure of stone, its second the living animal, which is seen for a moment and fades.</summary>
public sealed class StoneAnimalRemoveEffect : IRemoveEffect
{
    const float AliveSeconds = 1;
    const float FadeSeconds = 2;

    public void StartEffect(Entity entity, Action onDestroyEntity)
    {
        if (!entity.Match(out PrefabView view) || view.Object.ChildCount < 2)
        {
            onDestroyEntity();
            return;
        }
        var (stone, animal) = (view.Object.GetChild(0), view.Object.GetChild(1));
        (stone.Active, animal.Active) = (false, true);
        Game.CurrentWorld.CallAfter(AliveSeconds, () =>
        {
            if (animal.Exists())
                animal.Get<SpriteRenderer>()?.FadeTo(0, FadeSeconds).WhenDone(() => (stone.Active, animal.Active) = (true, false));
            onDestroyEntity();
        });
    }
}
