using System;
using System.Collections.Generic;
using System.Linq;
using System.Text.RegularExpressions;
using Engine;
using QuenbyCore.Identifiable;

namespace Vimbrel.Content;

/// <summary>
/// Synthesizes the characters' lines: a murmur in the voice of each character, with subtitles that stay long enough to be read.
/// </summary>
public static partial class Speech
{
    private const string Prefix = "SPEAK_";
    private const float Loudness = 0.5f;

    /// <summary>Part of the text keys of the stoker's lines. These keys have an older format than those of the other characters.</summary>
    private const string Stoker = "_Plague";

    /// <summary>Prefix of the text keys of sung lines. The clips are named without it.</summary>
    private const string Song = "Songs/";

    /// <summary>The five notes of the old toad's song, as frequencies relative to the first note.</summary>
    private static readonly double[] Tune = [1, 0.794, 0.891, 1.335, 1.189];

    /// <summary>Voices of individual characters. All other characters are townspeople, whose pitch depends on their name.</summary>
    private static readonly Dictionary<string, Voice> Voices = new(StringComparer.Ordinal)
    {
        ["MOUSE"] = new() { Pitch = 470, Smallness = 1.5, Roughness = 0.2 },
        ["WORM"] = new() { Pitch = 320, Smallness = 1.3, Roughness = 0.2 },
        ["CLERK"] = new() { Pitch = 340, Smallness = 1.2, Roughness = 0.25 },
        ["SPIDERQUEEN"] = new() { Pitch = 340, Smallness = 1.1, Roughness = 0.7 },
        ["KETTLEBROTHER"] = new() { Pitch = 520, Smallness = 1.3, Roughness = 0.3 },
        ["LAMPLIGHTER"] = new() { Pitch = 180, Smallness = 0.95, Roughness = 0.8 },
        ["GENTLEMAN"] = new() { Pitch = 165, Smallness = 0.95, Roughness = 0.5 },
        ["ANGLER"] = new() { Pitch = 150, Smallness = 0.9, Roughness = 0.8 },
        ["STOKER"] = new() { Pitch = 130, Smallness = 0.85, Roughness = 0.9 },
        ["TOAD"] = new() { Pitch = 104, Smallness = 0.78, Roughness = 0.4 },
    };

    private static readonly Lazy<Dictionary<string, AudioClip>> Spoken = new(static () => Recordings.PlayAll(
        Texts.Ids.Where(static id => id.StartsWith(Prefix, StringComparison.Ordinal) || id.Contains(Stoker, StringComparison.Ordinal)
            || id.StartsWith(Song, StringComparison.Ordinal)),
        static id => id.StartsWith(Song, StringComparison.Ordinal) ? Sing(id) : Speak(id))
        .ToDictionary(static clip => clip.Name, StringComparer.Ordinal));

    /// <summary>Creates an order that makes a character say a line.</summary>
    /// <param name="line">Text key of the line.</param>
    /// <param name="isSaved">Whether saves contain the line, so that it is also heard if the game is loaded before its end.</param>
    public static Order Says(this SceneObject speaker, string line, bool isSaved = false)
    {
        var voice = speaker.SpokenSpeaker(line, [Spoken.Value[line]], Mixing.Voice);
        voice.LowerOthers().seconds = EndOf(Spoken.Value[line]);
        voice.prioritizedClips[0]!.priority = RankOf(line);
        var player = voice.Object.Add<AudioSourcePingable>();
        player.controlledAudioSource = voice;
        if (isSaved) player.saveAudioState = true;
        else player.Identifier = (short)Identifier.Ignore;
        return Order.Switch(player, true);
    }

    /// <summary>Returns the duration of a line in seconds, including the time for reading its subtitle.</summary>
    public static float LengthOf(string line) => Spoken.Value[line].Length;

    internal static void Add(Workshop workshop)
    {
        foreach (var (id, clip) in Spoken.Value)
        {
            workshop.Shared.Add($"Sounds/{id}", clip);
            // Subtitle files have the same name as their clip.
            workshop.Resources.Add($"Dialogue/Srt/{id}",
                new TextAsset(new Srt.Entry(1, 0f, clip.Length, [id], []).ToSRTEntry()) { Name = id });
        }
    }

    /// <summary>
    /// Returns the priority of a line. Lower values interrupt higher ones: songs come first, then bosses, then all others.
    /// </summary>
    private static float RankOf(string line) => line switch
    {
        _ when line.StartsWith("SONG_", StringComparison.Ordinal) => 1f,
        _ when line.Contains(Stoker, StringComparison.Ordinal) || line.StartsWith("SPEAK_TOAD", StringComparison.Ordinal)
            || line.StartsWith("SPEAK_SPIDERQUEEN", StringComparison.Ordinal) => 2f,
        _ => 3f,
    };

    /// <summary>Returns the time in seconds at which the voice ends. The clip is longer, so that the subtitles can be read.</summary>
    private static float EndOf(AudioClip clip)
    {
        var samples = new float[clip.FrameCount * clip.Channels];
        clip.Read(samples, 0);
        return (float)(Array.FindLastIndex(samples, static sample => MathF.Abs(sample) > 0.004f) + 1) / samples.Length * clip.Length;
    }

    private static AudioClip Speak(string id)
    {
        var words = Texts.In(Language.English, id);
        var chance = new Chance(id.Sum(static letter => letter));
        var who = id.Contains(Stoker, StringComparison.Ordinal) ? "STOKER" : id[Prefix.Length..id.IndexOf('_', Prefix.Length)];
        var voice = Voices.GetValueOrDefault(who) ?? new Voice
        {
            Pitch = 200 + 90 * (who.Sum(static letter => letter) % 10 / 10f), Roughness = 0.2
        };
        var said = voice.Mutter(chance, words);
        // The clip is longer than the speech, so that the player has enough time to read the subtitle.
        var sound = Sounding.Stretch(Math.Max((double)said.Length / Tape.Rate + 0.3, Math.Max(1.8, 1.0 + 0.065 * words.Length))).Add(said);
        return Sounds.Master(id, new Tape((double)sound.Length / Tape.Rate).Add(sound).OnStage(), Loudness);
    }

    /// <summary>Synthesizes a line that the old toad sings, with one note per syllable.</summary>
    private static AudioClip Sing(string id)
    {
        const double note = 0.75;
        var vowels = Syllables().Matches(Texts.In(Language.English, id).ToLowerInvariant())
            .Select(static found => found.Value[^1] == 'y' ? 'i' : found.Value[^1]);
        var (voice, chance) = (new Voice { Pitch = 110, Smallness = 0.8, Roughness = 0.2 }, new Chance(id.Sum(static letter => letter)));
        var sound = Sounding.Stretch(note * (Tune.Length + 1));
        foreach (var (i, vowel) in vowels.Take(Tune.Length).Index())
            sound.Add(voice.Say(chance, i < Tune.Length - 1 ? note : 1.8 * note, Tune[i], Tune[i], vowel, vowel), i * note);
        return Sounds.Master(id[Song.Length..], new Tape((double)sound.Length / Tape.Rate).Add(sound).OnStage().Trim(),
            Loudness);
    }

    [GeneratedRegex("[aeiouy]+", RegexOptions.IgnoreCase)]
    private static partial Regex Syllables();
}
