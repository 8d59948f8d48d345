using System;
using System.Collections.Generic;

namespace Engine;

/// <summary>The audio clock and the pause state of the whole game.</summary>
public static class Sound
{
    /// <summary>Sample rate of the mixer and the output, in audio frames per second.</summary>
    public const int Rate = 48000;

    private static readonly List<Voice> Voices = [];
    private static readonly List<AudioSource> Sources = [];
    private static readonly List<AudioSource> Followers = [];
    private static readonly List<AudioMixer> ChangedMixers = [];
    private static readonly List<VoiceChange> VoiceChanges = [];
    private static readonly List<GroupChange> GroupChanges = [];
    private static readonly List<GroupLevel> NewLevels = [];
    private static ISoundOutput? output;
    private static long heardFrame;

    static Sound() => CleanStart.Register(Reset);

    /// <summary>
    /// Time in seconds since the start of the game, measured by the sound that is currently heard. Continues while the game is paused,
    /// loads a scene or has lost the focus, and never goes back.
    /// </summary>
    public static double Clock => (double)heardFrame / Rate;

    /// <summary>Whether all sources are paused, except those that ignore the pause.</summary>
    public static bool IsPaused { get; set; }

    /// <summary>
    /// Seconds of sound that is mixed but not heard yet. A sound scheduled within this period can't start exactly on time.
    /// </summary>
    public static double Latency => (double)(Mixer.MixedFrames - heardFrame) / Rate;

    /// <summary>Adds to the list all sources that are playing and loud enough to be audible.</summary>
    public static void FindHeard(List<AudioSource> heard)
    {
        foreach (var source in Sources)
            if (source.IsHeard) heard.Add(source);
    }

    internal static long HeardFrame => heardFrame;

    internal static SoundMixer Mixer { get; private set; } = new();

    /// <summary>Updates the clock and all playback positions together. Called at the start of each game frame.</summary>
    internal static void BeginFrame(double seconds)
    {
        if (output is null)
        {
            output = GameLoop.Host.Sound;
            output.Open(Mixer);
        }

        ReadBack(output.Advance(seconds));
        Mixer.GoOn();
    }

    internal static void ReadBack(long frame)
    {
        heardFrame = frame;
        Mixer.ReadReports(Voices, frame);
        foreach (var voice in Voices) voice.ReadBack(frame);
    }

    /// <summary>Passes all changes of the game frame to the mixer at once. Called at the end of the frame.</summary>
    internal static void HandOver()
    {
        AudioListener.WarnOfOthers();
        foreach (var mixer in ChangedMixers) mixer.HandOver(GroupChanges);
        ChangedMixers.Clear();
        foreach (var follower in Followers) follower.FollowLeader();
        foreach (var source in Sources) source.PrepareHandOver();
        foreach (var voice in Voices) voice.HandOver(VoiceChanges);
        Mixer.HandOver(VoiceChanges, GroupChanges, NewLevels, AudioListener.CurrentFilters, IsPaused);
        VoiceChanges.Clear();
        GroupChanges.Clear();
        NewLevels.Clear();
        Sources.RemoveAll(static source => !source.IsSounding);
        Voices.RemoveAll(static voice => !voice.IsPlaying);
        UnpackedMusic.Tidy(Voices, heardFrame);
    }

    /// <summary>Converts a time on the clock to an output frame. Infinite times become one that is never reached.</summary>
    internal static long FrameAt(double clock) => (long)Math.Round(Math.Min(clock, 1e12) * Rate);

    internal static void Sounds(Voice voice)
    {
        if (!Voices.Contains(voice)) Voices.Add(voice);
    }

    internal static void Sounds(AudioSource source)
    {
        if (!Sources.Contains(source)) Sources.Add(source);
    }

    internal static void Follows(AudioSource source, bool follows)
    {
        Followers.Remove(source);
        if (follows) Followers.Add(source);
    }

    internal static void Changed(AudioMixer mixer)
    {
        if (!ChangedMixers.Contains(mixer)) ChangedMixers.Add(mixer);
    }

    internal static void Add(GroupLevel level) => NewLevels.Add(level);

    /// <summary>Stops all playback of a destroyed clip.</summary>
    internal static void Silence(AudioClip clip)
    {
        foreach (var voice in Voices)
            if (ReferenceEquals(voice.Clip, clip)) voice.Stop();
    }

    private static void Reset()
    {
        output?.Close();
        output = null;
        Mixer = new SoundMixer();
        Voices.Clear();
        Sources.Clear();
        Followers.Clear();
        ChangedMixers.Clear();
        NewLevels.Clear();
        heardFrame = 0;
        IsPaused = false;
    }
}
