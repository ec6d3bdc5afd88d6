using Engine;

namespace VazuZududuv;

/// <summary>A sound of which one plays at a time.</summary>
public struct SoundInstanceSettings : IFieldGroup
{
    public void Play(bool fadeIn) { }
}
