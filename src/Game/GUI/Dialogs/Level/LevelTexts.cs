namespace VazuZududuv;

/// <summary>Words that the dialogs of the player's level share.</summary>
static class LevelTexts
{
    public static string GetExperience => Strings.Get("gui/requirements_for_level_up_dialog/get_exp_text");
}
