namespace VazuZududuv;

/// <summary>Words that the dialogs of the player's level share.</summary>
static class LevelTexts
{
    public static string GetExperience => Strings.Get("gui/requirements_for_level_up_dialog/get_exp_text");

    /// <summary>"3/8", with the 3 in red, or in green once it is enough.</summary>
    public static string Held(int held, int needed) => $"{(held >= needed ? "<#8BC94D>" : "<#EC5564>")}{held}</color>/{needed}";
}
