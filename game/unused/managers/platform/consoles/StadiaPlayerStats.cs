using System.Threading.Tasks;

namespace Platforms.Stadia;

/// <summary>Placeholder for the player statistics of an online service.</summary>
public static class StadiaPlayerStats
{
    public static ValueTask IncrementStat(int stat) => ValueTask.CompletedTask;
}
