namespace VazuZududuv;

// Not built yet.
/// <summary>A tutorial's definition. None is written yet.</summary>
public class TutorialSettings : SettingsObject
{
    public void Start() { }
}
