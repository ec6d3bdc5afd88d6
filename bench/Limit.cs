namespace Bench;

/// <summary>A figure beside the most that it may be. <c>tools/limits</c> shows these lines of all probes, and no others.</summary>
static class Limit
{
    public static void Tell(string what, double figure, double limit, string unit, double? floor = null) =>
        Console.WriteLine($"{(figure <= limit ? "ok" : "OVER"),-4} {figure,8:0.##} of {limit,4} {unit,-7} {what}{(floor == null ? "" : $" (floor {floor:0.##})")}");
}
