namespace TestScenes;

public static partial class States
{
    /// <summary>With a server of its own, as the real program has.</summary>
    public static State Online => new("online", static () => { }) { IsOnline = true };
}
