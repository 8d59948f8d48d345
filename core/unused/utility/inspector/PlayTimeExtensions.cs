/*
 * Tests play-time flags by their overlap with the current state: Default (3) contains both 1 and
 * 2, so it is satisfied in either.
 */
using Engine;

namespace QuenbyCore.Utility;

public static class PlayTimeExtensions
{
    public static PlayTime GetPlayTime(bool isPlaying) => isPlaying ? PlayTime.Runtime : PlayTime.EditorTime;
    public static bool IsSatisfied(this PlayTime playTime, bool isPlaying) => (playTime & GetPlayTime(isPlaying)) != 0;
    public static bool IsSatisfied(this PlayTime playTime) => playTime.IsSatisfied(Application.IsRunning);
}
