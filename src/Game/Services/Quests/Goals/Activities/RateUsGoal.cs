/*
 * Polls a flag of the rating dialog, so it doesn't matter whether the hint opened it.
 */
namespace VazuZududuv.Goals;

/// <summary>Asks for the game to be rated.</summary>
public class RateUsGoal : Goal
{
    public override string Description => Strings.Get("quest_goals/rate_us");

    public override void Update()
    {
        if (RateUsDialog.Complated)
            Complete();
    }

    public override void SetIcon(EntityImage icon) => icon.Init(Icons.RateUs);

    public override void ShowHints()
    {
        // This closes all windows, so it has to come before the dialog opens.
        Game.Gui!.PrepareForHint();
        SingletonWindowBehaviour.GetInstance<RateUsDialog>().Open();
    }
}
