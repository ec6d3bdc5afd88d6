namespace Engine;

/// <summary>Signs in with the account that a device's maker gives its owner. No desktop that we run on has one.</summary>
public abstract class DeviceAccount
{
    /// <summary>The error codes of a failure without a reason, and of a player who changed his mind.</summary>
    public const int UnknownError = 1000, Cancelled = 1001;

    /// <summary>Makes the platform's own; null where it has none.</summary>
    public static Func<DeviceAccount>? Create { get; set; }

    public sealed record Credential(string User, byte[] IdentityToken);

    /// <param name="onSuccess">Gets null for a credential of another kind, such as a stored password.</param>
    /// <param name="onError">Gets the code, and words for the player.</param>
    public abstract void SignIn(bool withFullName, Action<Credential?> onSuccess, Action<int, string> onError);

    /// <summary>Calls back with the answers that have come meanwhile.</summary>
    public abstract void Update();
}
