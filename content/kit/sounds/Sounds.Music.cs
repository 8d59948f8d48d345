using System;
using System.Linq;
using System.Runtime.CompilerServices;
using System.Threading.Tasks;
using Engine;

namespace Vimbrel.Content;

/// <summary>All music of the game; each piece is played and recorded when somebody first asks for it.</summary>
public static partial class Sounds
{
    private static readonly Lazy<Music> SquarePlayed = new(SquareMusic.Record);
    private static readonly Lazy<Music> TitlePlayed = Piece(nameof(Title));
    private static readonly Lazy<ActMusic> MeadowPlayed = Act(nameof(Meadow)), TownPlayed = Act(nameof(Town)),
        HollowPlayed = Act(nameof(Hollow));
    private static readonly Lazy<Music> LoomPlayed = Piece(nameof(Loom)), ChimneyPlayed = Piece(nameof(Chimney));
    private static readonly Lazy<Music> LastStagePlayed = Piece(nameof(LastStage)), CurtainCallPlayed = Piece(nameof(CurtainCall));

    /// <summary>The theatre's back side: the music box has the tune of the whole game.</summary>
    public static Music Title => TitlePlayed.Value;

    /// <summary>The town at dusk: a slow waltz.</summary>
    public static Music Square => SquarePlayed.Value;

    /// <summary>The first act: a stroll that swings.</summary>
    public static ActMusic Meadow => MeadowPlayed.Value;

    /// <summary>The second: the tune on a clock.</summary>
    public static ActMusic Town => TownPlayed.Value;

    /// <summary>The third breathes.</summary>
    public static ActMusic Hollow => HollowPlayed.Value;

    /// <summary>The first act's last room: a dance in figures.</summary>
    public static Music Loom => LoomPlayed.Value;

    /// <summary>The second's: each storey lies a tone higher.</summary>
    public static Music Chimney => ChimneyPlayed.Value;

    /// <summary>The third's: five notes say where things fall.</summary>
    public static Music LastStage => LastStagePlayed.Value;

    /// <summary>When everybody bows.</summary>
    public static Music CurtainCall => CurtainCallPlayed.Value;

    /// <summary>What one hears on the way to each <see cref="World"/>, by its number.</summary>
    internal static AudioClip[] Ways => Array.ConvertAll(Enum.GetValues<World>(), static world => world switch
    {
        World.ZevezozIziva => Meadow.Walk.Way!,
        World.ClockworkTown or World.MountainOfStress => Town.Walk.Way!,
        World.TheHollow => Hollow.Walk.Way!,
        _ => Square.Way!,
    });

    /// <summary>The bands play while other things are made. Nobody waits for them until he asks for their music.</summary>
    internal static void BeginMusic()
    {
        // The effects first, which the class brings along: else all bands would stand and wait for them.
        RuntimeHelpers.RunClassConstructor(typeof(Sounds).TypeHandle);
        Task.Run(static () =>
        {
            // In the order in which they are asked for: first what is heard on the ways.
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
        // Sounds are packed already.
        var bundle = workshop.Bundle(name);
        bundle.Compress = false;
        foreach (var piece in pieces)
        {
            foreach (var stem in piece.Stems) bundle.Add(stem.Name, stem);
            if (piece.Beats.Text.Length > 0) workshop.Resources.Add($"Dialogue/Srt/{piece.Beats.Name}", piece.Beats);
        }
    }
}
