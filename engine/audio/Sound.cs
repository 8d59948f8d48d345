using System;
using System.Collections.Generic;

namespace Engine;

/// <summary>The sound of the whole game: its clock and its pause.</summary>
public static class Sound
{
    /// <summary>Frames of sound a second, in the mixer and in the output.</summary>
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

    /// <summary>What is heard now, in seconds since the game began. Runs on through pause, scene loads and loss of
    /// focus, and never steps back.</summary>
    public static double Clock => (double)heardFrame / Rate;

    /// <summary>Holds every source that does not ignore the pause.</summary>
    public static bool IsPaused { get; set; }

    /// <summary>Seconds of sound that have been mixed but are not heard yet: a start within them comes too late to be exact.</summary>
    public static double Latency => (double)(Mixer.MixedFrames - heardFrame) / Rate;

    /// <summary>Adds all sources that somebody hears now: they sound, and near enough.</summary>
    public static void FindHeard(List<AudioSource> heard)
    {
        foreach (var source in Sources)
            if (source.IsHeard) heard.Add(source);
    }

    internal static long HeardFrame => heardFrame;

    internal static SoundMixer Mixer { get; private set; } = new();

    /// <summary>Phase 1: clock and positions of this frame, read together.</summary>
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

    /// <summary>The frame's end: all changes made in the frame reach the mixer together.</summary>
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

    /// <summary>The frame of the output at a time of the clock; a time that never comes stays far away, however long the pause.</summary>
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

    /// <summary>A clip goes: nobody plays it any more.</summary>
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
