using System;
using System.Linq;
using System.Runtime.CompilerServices;
using System.Threading.Tasks;
using Engine;

namespace Vimbrel.Content;

/// <summary>All music of the game. Each piece is synthesized when it is first requested.</summary>
public static partial class Sounds
{
    private static readonly Lazy<Music> SquarePlayed = new(SquareMusic.Record);
    private static readonly Lazy<Music> TitlePlayed = Piece(nameof(Title));
    private static readonly Lazy<ActMusic> MeadowPlayed = Act(nameof(Meadow)), TownPlayed = Act(nameof(Town)),
        HollowPlayed = Act(nameof(Hollow));
    private static readonly Lazy<Music> LoomPlayed = Piece(nameof(Loom)), ChimneyPlayed = Piece(nameof(Chimney));
    private static readonly Lazy<Music> LastStagePlayed = Piece(nameof(LastStage)), CurtainCallPlayed = Piece(nameof(CurtainCall));

    /// <summary>Music of the main menu, which takes place behind the theatre: a music box plays the game's main tune.</summary>
    public static Music Title => TitlePlayed.Value;

    /// <summary>Music of the town square at dusk: a slow waltz.</summary>
    public static Music Square => SquarePlayed.Value;

    /// <summary>Music of the first act: a relaxed swing.</summary>
    public static ActMusic Meadow => MeadowPlayed.Value;

    /// <summary>Music of the second act: the main tune, played so that it sounds like a clock.</summary>
    public static ActMusic Town => TownPlayed.Value;

    /// <summary>Music of the third act: slow, like breathing.</summary>
    public static ActMusic Hollow => HollowPlayed.Value;

    /// <summary>Music of the first act's last room: a folk dance.</summary>
    public static Music Loom => LoomPlayed.Value;

    /// <summary>Music of the second act's last room. It rises by a whole tone for each storey of the building.</summary>
    public static Music Chimney => ChimneyPlayed.Value;

    /// <summary>Music of the third act's last room. Its five notes show where objects will fall.</summary>
    public static Music LastStage => LastStagePlayed.Value;

    public static Music CurtainCall => CurtainCallPlayed.Value;

    /// <summary>Music of the load screen on the way to each <see cref="World"/>, indexed by the world's number.</summary>
    internal static AudioClip[] Ways => Array.ConvertAll(Enum.GetValues<World>(), static world => world switch
    {
        World.ZevezozIziva => Meadow.Walk.Way!,
        World.ClockworkTown or World.MountainOfStress => Town.Walk.Way!,
        World.TheHollow => Hollow.Walk.Way!,
        _ => Square.Way!,
    });

    /// <summary>Starts to synthesize all music in the background. Only code that requests a piece waits for it.</summary>
    internal static void BeginMusic()
    {
        // Runs this class's static constructor, which creates the sound effects, before the music threads start. Otherwise all of them
        // would have to wait for it.
        RuntimeHelpers.RunClassConstructor(typeof(Sounds).TypeHandle);
        Task.Run(static () =>
        {
            // In the order in which the pieces are needed, with the load screen's music first.
            Parallel.Invoke(static () => _ = Square, static () => _ = Meadow, static () => _ = Town, static () => _ = Hollow);
            Parallel.Invoke(static () => _ = Title, static () => _ = CurtainCall, static () => _ = Loom, static () => _ = Chimney,
                static () => _ = LastStage);
        });
    }

    private static Lazy<Music> Piece(string name) => new(() => Music.Read(name, name));

    private static Lazy<ActMusic> Act(string name) => new(() => new ActMusic(name));

    internal static void AddMusic(Workshop workshop)
    {
        Pack(workshop, "music-title", Title);
        Pack(workshop, "music-square", Square);
        Pack(workshop, "music-meadow", Meadow.Walk, Meadow.Fight, Meadow.Won);
        Pack(workshop, "music-town", Town.Walk, Town.Fight, Town.Won);
        Pack(workshop, "music-hollow", Hollow.Walk, Hollow.Fight, Hollow.Won);
        Pack(workshop, "music-loom", Loom);
        Pack(workshop, "music-chimney", Chimney);
        Pack(workshop, "music-last-stage", LastStage);
        Pack(workshop, "music-curtain-call", CurtainCall);
        var ways = workshop.Bundle("music-ways");
        ways.Compress = false;
        foreach (var clip in Ways.Distinct()) ways.Add(clip.Name, clip);
    }

    private static void Pack(Workshop workshop, string name, params Music[] pieces)
    {
        // Not compressed, because sound files are compressed already.
        var bundle = workshop.Bundle(name);
        bundle.Compress = false;
        foreach (var piece in pieces)
        {
            foreach (var stem in piece.Stems) bundle.Add(stem.Name, stem);
            if (piece.Beats.Text.Length > 0) workshop.Resources.Add($"Dialogue/Srt/{piece.Beats.Name}", piece.Beats);
        }
    }
}
