using System.Numerics;

namespace Engine;

public enum SoundGroup { Sounds, Music }

/// <summary>
/// Something that can be heard, by its own id: one recording or several to choose from. Its data lies in
/// "settings/Sounds", its recordings are made from the recipes in "sounds".
/// </summary>
public sealed class SoundEvent : DataAsset
{
    static Dictionary<Guid, SoundEvent>? _byId;

    [Field] public Guid Id;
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

    /// <summary>The event with this id; null for the empty id and unknown ones.</summary>
    public static SoundEvent? Find(Guid id) => id == Guid.Empty ? null : ById.GetValueOrDefault(id);

    /// <summary>The event of this name, as its file is called.</summary>
    public static SoundEvent? Find(string name) => Assets.Load<SoundEvent>($"Sounds/{name}.asset");

    static Dictionary<Guid, SoundEvent> ById
    {
        get
        {
            if (_byId != null)
                return _byId;
            _byId = [];
            foreach (var sound in Assets.LoadFolder<SoundEvent>("Sounds"))
                if (!_byId.TryAdd(sound.Id, sound))
                    Log.Error($"\"{sound.Key}\" has the id of \"{_byId[sound.Id].Key}\".");
            return _byId;
        }
    }

    internal static void Forget() => _byId = null;
}
