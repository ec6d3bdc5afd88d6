using Raylib_cs;
using SDL;

namespace Engine;

/// <summary>The machine's sound device. Short recordings are kept in memory and shared by their voices; long ones stream.</summary>
sealed class RaylibOutput : ISoundOutput, IDisposable
{
    /// <summary>
    /// Samples of each half of a stream's buffer, about half a second. Only a frame fills it up again, and by its own
    /// measure any frame longer than a fifteenth of a second would tear a hole into the music.
    /// </summary>
    const int StreamBuffer = 16384;

    /// <summary>
    /// Milliseconds that PulseAudio and PipeWire are given in advance. The library itself asks for so few that a busy
    /// machine tears holes into the sound several times a minute.
    /// </summary>
    const string Lead = "60";

    /// <summary>Seconds without a sample played, after which the device counts as stopped.</summary>
    const float LongestGap = 3;

    readonly Dictionary<string, Raylib_cs.Sound> _sounds = [];
    bool _hasStopped;

    /// <summary>
    /// The library also waits, half a minute or longer, for a sound server that is there and doesn't answer. The game then
    /// starts without sound; what the waiting thread may still open stays unused.
    /// </summary>
    public static RaylibOutput? TryOpen()
    {
        // Read by the client library of both. What the player has set himself stays.
        SDL3.SDL_setenv_unsafe("PULSE_LATENCY_MSEC", Lead, 0);
        var opening = new Thread(Raylib.InitAudioDevice) { IsBackground = true };
        opening.Start();
        if (!opening.Join(TimeSpan.FromSeconds(5)))
        {
            Audio.ReportFailure("The sound device doesn't answer; the game stays silent.");
            return null;
        }
        if (Raylib.IsAudioDeviceReady())
        {
            Raylib.SetAudioStreamBufferSizeDefault(StreamBuffer);
            return new RaylibOutput();
        }
        Log.Warning("There is no sound device; the game stays silent.");
        return null;
    }

    /// <summary>
    /// The library waits for ever for a device whose sound server has ended. The program would stay, unseen, and nobody
    /// could start it again; so it gets a second, and the end of the program does the rest.
    /// </summary>
    public void Dispose()
    {
        foreach (var sound in _sounds.Values)
            Raylib.UnloadSound(sound);
        var closing = new Thread(Raylib.CloseAudioDevice) { IsBackground = true };
        closing.Start();
        closing.Join(TimeSpan.FromSeconds(1));
    }

    public ISoundVoice? Open(string file, bool loops, bool isLong)
    {
        var streams = isLong || loops;

        // On a device that stands still no sound ends, and they would become more and more.
        if (!streams && _hasStopped)
            return null;
        if (!streams && _sounds.TryGetValue(file, out var sound))
            return new Shot(Raylib.LoadSoundAlias(sound));
        if (SoundFile.LengthOf(file) == null)
            return null;

        // Not by name: on Windows the library finds no file whose folder has letters that the system's old code page lacks.
        var bytes = SoundFile.ReadPinned(file);
        if (streams)
        {
            // One that was cut off after its head has no samples, and the library would look for the first of them for ever.
            var music = Raylib.LoadMusicStreamFromMemory(SoundFile.Extension, bytes);
            if (Raylib.IsMusicValid(music))
                return new Stream(this, bytes, music, loops);
            Raylib.UnloadMusicStream(music);
        }
        else
        {
            var wave = Raylib.LoadWaveFromMemory(SoundFile.Extension, bytes);
            sound = Raylib.LoadSoundFromWave(wave);
            Raylib.UnloadWave(wave);
            if (Raylib.IsSoundValid(sound))
            {
                _sounds[file] = sound;
                return new Shot(Raylib.LoadSoundAlias(sound));
            }
        }
        Log.Error($"The sound \"{file}\" is damaged.");
        return null;
    }

    sealed class Shot(Raylib_cs.Sound sound) : ISoundVoice
    {
        bool _ended;
        bool _paused;

        public bool IsPlaying => !_ended && (_paused || Raylib.IsSoundPlaying(sound));
        public float Volume { set { if (!_ended) Raylib.SetSoundVolume(sound, value); } }
        public float Pitch { set => Raylib.SetSoundPitch(sound, value); }
        public void Play() => Raylib.PlaySound(sound);

        public void Pause()
        {
            _paused = true;
            Raylib.PauseSound(sound);
        }

        public void Resume()
        {
            _paused = false;
            Raylib.ResumeSound(sound);
        }

        public void Stop()
        {
            if (_ended)
                return;
            _ended = true;
            Raylib.StopSound(sound);
            Raylib.UnloadSoundAlias(sound);
        }

        public void Step(float seconds)
        {
            if (!IsPlaying)
                Stop();
        }
    }

    sealed class Stream : ISoundVoice
    {
        /// <summary>The library decodes from here as long as it plays.</summary>
        readonly byte[] _file;

        readonly RaylibOutput _output;
        Music _music;
        float _played;
        float _gap;
        bool _ended;
        bool _paused;

        public Stream(RaylibOutput output, byte[] file, Music music, bool loops)
        {
            _output = output;
            _file = file;
            _music = music;
            _music.Looping = loops;
        }

        public bool IsPlaying => !_ended && (_paused || Raylib.IsMusicStreamPlaying(_music));
        public float Volume { set { if (!_ended) Raylib.SetMusicVolume(_music, value); } }
        public float Pitch { set => Raylib.SetMusicPitch(_music, value); }
        public void Play() => Raylib.PlayMusicStream(_music);

        public void Pause()
        {
            _paused = true;
            Raylib.PauseMusicStream(_music);
        }

        public void Resume()
        {
            _paused = false;
            Raylib.ResumeMusicStream(_music);
        }

        public void Stop()
        {
            if (_ended)
                return;
            _ended = true;
            Raylib.UnloadMusicStream(_music);
        }

        public void Step(float seconds)
        {
            if (_ended)
                return;
            Raylib.UpdateMusicStream(_music);
            if (!IsPlaying)
                Stop();
            else
                WatchDevice(seconds);
        }

        /// <summary>The library doesn't tell when the device stops: its sound server has ended, or the system has lent it to somebody else.</summary>
        void WatchDevice(float seconds)
        {
            var played = Raylib.GetMusicTimePlayed(_music);
            if (played != _played)
            {
                (_played, _gap) = (played, 0);
                _output._hasStopped = false;
                return;
            }

            // One long frame is no gap: the whole system may have slept.
            _gap += Math.Min(seconds, 0.1f);
            if (_gap < LongestGap || _output._hasStopped)
                return;
            _output._hasStopped = true;
            Audio.ReportFailure("The sound device has stopped. If its sound server was restarted, the game stays silent until it is started anew.");
        }
    }
}
