using System.Threading.Tasks;

namespace Platforms.Stadia;

/// <summary>Would count for that service.</summary>
public static class StadiaPlayerStats
{
    public static ValueTask IncrementStat(int stat) => ValueTask.CompletedTask;
}
