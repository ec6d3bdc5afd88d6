namespace VazuZududuv.Goals;

/// <summary>Asks for the game to be rated.</summary>
public class RateUsGoal : Goal
{
    public override void Update()
    {
        if (RateUsDialog.Complated)
            Complete();
    }

    public override void SetIcon(EntityImage icon) => icon.Init(Icons.RateUs);

    public override void ShowHints() => SingletonWindowBehaviour.GetInstance<RateUsDialog>().Open();
}
