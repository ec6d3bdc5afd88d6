namespace VazuZududuv;

public static class AmountText
{
    /// <summary>"3/8", with the 3 in red, or in green once it is enough.</summary>
    public static string Held(int held, int needed) => $"{(held >= needed ? "<#8BC94D>" : "<#EC5564>")}{held}</color>/{needed}";
}
