namespace VazuZududuv;

// Not built yet.
/// <summary>The pass of an event island. There is no event yet.</summary>
public class SweetPassService
{
    public bool IsActive => false;

    public void InitSweetPass(bool reset) { }

    public void StopSweetPass() { }

    public void OnResourceChanged(int value) { }

    public void ActiveateSweetPass() { }
}
