namespace VazuZududuv;

public static class EnumUtils
{
    /// <summary>All values, in ascending order.</summary>
    public static T[] GetValues<T>() where T : struct, Enum => Enum.GetValues<T>();
}
