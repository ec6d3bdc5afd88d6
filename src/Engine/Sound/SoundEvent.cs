using System.Security.Cryptography;
using System.Text;

namespace Engine;

public enum SoundGroup { Sounds, Music }

/// <summary>
/// Something that can be heard. Every recording is one by its own name; a file in "settings/Sounds" says more where that
/// is needed: several recordings to choose from, music, loops.
/// </summary>
public sealed class SoundEvent : DataAsset
{
    static readonly Dictionary<Guid, SoundEvent> _byId = [];

    [Field, Key(KeyKind.Sound)] public string[] Files = [];
    [Field] public SoundGroup Group;
    [Field] public float Volume = 1;
    [Field] public bool Loops;

    /// <summary>How far the pitch may stray at each start, so that steps and clicks don't sound stamped.</summary>
    [Field] public float PitchSpread;

    /// <summary>Seconds that a stop takes, unless it is told to be at once.</summary>
    [Field] public float FadeOut = 0.3f;

    /// <summary>It sounds from a place and grows quiet with the distance.</summary>
    [Field] public bool HasPlace;

    /// <summary>The same for a name in every run of the program.</summary>
    public Guid Id { get; private set; }

    /// <summary>The event of this name; null when there is neither a file nor a recording.</summary>
    public static SoundEvent? Find(string name)
    {
        var id = new Guid(MD5.HashData(Encoding.UTF8.GetBytes(name.ToLowerInvariant())));
        if (_byId.TryGetValue(id, out var known))
            return known;
        var sound = Assets.Load<SoundEvent>($"Sounds/{name}.asset") ?? (SoundFile.Exists(name) ? new SoundEvent { Key = name, Files = [name] } : null);
        if (sound == null)
            return null;
        sound.Id = id;
        return _byId[id] = sound;
    }

    /// <summary>The event with this id, once somebody has found it by its name; null for the empty id.</summary>
    public static SoundEvent? Find(Guid id) => _byId.GetValueOrDefault(id);

    internal static void Forget() => _byId.Clear();
}
