namespace VazuZududuv;

/// <summary>A tutorial's definition. None is written yet.</summary>
public class TutorialSettings : SettingsObject
{
    public void Start() { }
}
