namespace VazuZududuv;

// Not built yet.
/// <summary>Shows what a place has paid.</summary>
public class CompetitionRewardWindow : Behaviour
{
    public static void Show(ItemsSet reward, int place, WindowPriority priority) { }
}
