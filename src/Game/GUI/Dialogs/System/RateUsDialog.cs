namespace VazuZududuv;

/// <summary>Asks how the player likes the game.</summary>
public sealed class RateUsDialog : SingletonWindowBehaviour
{
    [Field] Button _likeButton = null!;
    [Field] Button _dislikeButton = null!;

    /// <summary>The player has answered since the program was started.</summary>
    public static bool Complated { get; set; }

    protected override void OnCreated()
    {
        _likeButton.Init(OnLike, addDefaultSound: true);
        _dislikeButton.Init(OnDislike, addDefaultSound: true);
    }

    public void Open() => Enqueue(WindowPriority.Low);

    void OnLike()
    {
        Complated = true;
        Close();
        Pages.Open(Strings.StoreUrl, "rate");
    }

    void OnDislike()
    {
        Close();
        GetInstance<RateUsFeedbackDialog>().Open();
    }

    public static void Forget() => Complated = false;
}
