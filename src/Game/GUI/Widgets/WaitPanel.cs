namespace VazuZududuv;

// Not built yet.
/// <summary>Covers the screen while something has to be waited for.</summary>
public class WaitPanel : Behaviour
{
    int _requests;

    public bool IsVisible => _requests > 0;

    public void Show() => Change(1);

    public void Hide() => Change(-1);

    void Change(int by)
    {
        _requests = Math.Max(_requests + by, 0);
        Object.Active = IsVisible;
    }
}
