using System.Threading.Tasks;
using Engine;

namespace Vimbrel.Content;

/// <summary>The music of an act: the normal version, the fight version of the same song, and a short ending for a won fight.</summary>
public sealed class ActMusic
{
    /// <param name="page">Name of the score file.</param>
    internal ActMusic(string page)
    {
        Music? walk = null, fight = null, end = null;
        Parallel.Invoke(() => walk = Music.Read(page, $"{page}Walk", leadsThere: true), () => fight = Music.Read(page, $"{page}Fight"),
            () => end = Music.Read(page, $"{page}Won"));
        Walk = walk!;
        Fight = fight!;
        Won = end!;
        var won = Score.Of(page, $"{page}Won");
        Bar = won.Beat * won.BeatsInBar;
    }

    public Music Walk { get; }

    /// <summary>The fight version, which is as long as the normal version.</summary>
    public Music Fight { get; }

    public Music Won { get; }

    /// <summary>Duration in seconds of a bar of the fight version.</summary>
    internal double Bar { get; }

    /// <summary>Creates a band that plays the normal and the fight version of the music in sync.</summary>
    public Band MakeBand(SceneObject? at = null, bool plays = true) => Band.Make(Walk, Fight, at, plays);
}
