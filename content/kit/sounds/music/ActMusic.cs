using System.Threading.Tasks;
using Engine;

namespace Vimbrel.Content;

/// <summary>The music of an act: a walk, its fight, which is the same song in another dress, and the short
/// end of a fight that is won.</summary>
public sealed class ActMusic
{
    /// <param name="page">The page among the scores.</param>
    internal ActMusic(string page)
    {
        Music? walk = null, fight = null, end = null;
        Parallel.Invoke(() => walk = Music.Read(page, $"{page}Walk", leadsThere: true), () => fight = Music.Read(page, $"{page}Fight"),
            () => end = Music.Read(page, $"{page}Won"));
        (Walk, Fight, Won) = (walk!, fight!, end!);
        var won = Score.Of(page, $"{page}Won");
        Bar = won.Beat * won.BeatsInBar;
    }

    public Music Walk { get; }

    /// <summary>As long as the walk.</summary>
    public Music Fight { get; }

    public Music Won { get; }

    /// <summary>Seconds of a bar of the fight.</summary>
    internal double Bar { get; }

    /// <summary>Makes a band that plays both at the same time.</summary>
    public Band MakeBand(SceneObject? at = null, bool plays = true) => Band.Make(Walk, Fight, at, plays);
}
