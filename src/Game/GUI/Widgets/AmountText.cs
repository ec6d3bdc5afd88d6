namespace VazuZududuv;

public static class AmountText
{
    /// <summary>"3/8", with the 3 in red, or in green once it is enough.</summary>
    public static string Held(int held, int needed) => $"{(held >= needed ? "<#8BC94D>" : "<#EC5564>")}{held}</color>/{needed}";

    /// <summary>"40%" for a share of 0.4.</summary>
    public static string Percent(float share) => Strings.Percent((int)MathF.Round(100 * share));
}
